/*
 * Answers as the user service from plain fields that a test can set, with no router or store
 * behind them.
 */
#pragma once

#include "backend/routing/IUserService.h"
#include "contracts/player/Player.h"

namespace Veltro {

// The player that the test says.
struct TestUser final : IUserService {
  explicit TestUser(Text accountId = {}) : AccountId(std::move(accountId)) {}

  Text AccountId;
  Ref<IPlayer> Known;
  std::string Language = "en";

  // Without Known each call builds a new player, so what a test changes on the returned one is
  // lost.
  Ref<IPlayer> Player() const override {
    if (Known) return Known;
    const auto player = MakeRef<Veltro::Player>();
    player->GameAccountId = AccountId;
    return player;
  }
  std::string LanguageCode() const override { return Language; }
  void SetLanguageCode(std::string code) override { Language = std::move(code); }
  Text ApiToken() const override { return {}; }
  Text PlatformAccountId() const override { return AccountId; }
};

}  // namespace Veltro
