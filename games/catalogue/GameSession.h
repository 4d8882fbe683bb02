/*
 * Ties the tile that a player opened to the bet and, later, to the backend's answer. Tile and bet
 * are fixed for the session's life, while the configuration is null until SetConfiguration is
 * called.
 */
#pragma once

#include "base/Format.h"
#include "games/catalogue/IBetConfiguration.h"
#include "games/catalogue/IGameSession.h"

namespace Veltro {

class GameSession final : public IGameSession {
 public:
  GameSession(Ref<IGameTile> tile, Ref<IBetConfiguration> bet)
      : tile_(std::move(tile)), bet_(std::move(bet)) {}

  // Needs a tile, as do Game and the members that read from it; ToString alone manages without.
  std::int32_t TileId() const override { return tile_->TileId; }
  Ref<IGameTile> GameTile() const override { return tile_; }
  Ref<IGameConfiguration> Game() const override { return tile_->Game; }
  Ref<IBetConfiguration> Bet() const override { return bet_; }
  Ref<ISelectedGameConfigurationDecorator> Configuration() const override { return configuration_; }
  void SetConfiguration(const Ref<ISelectedGameConfigurationDecorator>& configuration) override {
    // Replaces a token set earlier, and needs a configuration that is not null.
    token_ = configuration->Token;
    configuration_ = configuration;
  }
  bool HasConfiguration() const override { return static_cast<bool>(configuration_); }
  std::int64_t Token() const override { return token_; }
  void SetToken(std::int64_t token) override { token_ = token; }

  std::string ToString() const override {
    const auto game = tile_ ? tile_->Game : nullptr;
    return Format("Game: {0}, Bet: {1}, Configuration: {2}", game ? game->InternalName : "null",
                  bet_ ? ToText(bet_->TotalBet()) : "null", configuration_ ? configuration_->GameId : "null");
  }

 private:
  const Ref<IGameTile> tile_;
  const Ref<IBetConfiguration> bet_;
  Ref<ISelectedGameConfigurationDecorator> configuration_;
  // Kept apart from the configuration, so that SetToken can move it on without touching the answer
  // it came from.
  std::int64_t token_ = 0;
};

}  // namespace Veltro
