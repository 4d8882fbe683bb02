#pragma once

#include "app/ingame/jackpots/Jackpot.h"
#include "contracts/games/GameConfiguration.h"

namespace Veltro {

// The jackpots of one game: those that the game itself plays for, and others that are bolted on. They belong
// to the JackpotManager, which alone changes what stands here.
class JackpotGame {
 public:
  using Jackpot = Ref<Jackpots::Jackpot>;
  using Tiers = std::vector<Ref<Jackpots::ITier>>;

  static bool IsInGameProgressive(JackpotTemplateType type);
  static bool IsSinglePlayerJackpot(JackpotTemplateType type);

  // It takes from all jackpots those that the game names.
  JackpotGame(Ref<IGameConfiguration> game, const std::vector<Jackpot>& all);

  std::int32_t GameId() const { return game_->GameId; }
  bool IsSinglePlayerGame() const { return isSinglePlayerGame_; }  // no other player adds to its jackpots
  const std::vector<JackpotTopperDisplay>& TopperDisplays() const { return topperDisplays_; }
  const Text& LobbyComponentName() const { return lobbyComponentName_; }
  bool IsLinked() const;        // with the jackpots of a family of games
  bool IsTarnwickGame() const;  // and truly shares one with another game

  bool HasTemplates() const { return !jackpots_.empty(); }
  bool HasTemplate(std::int32_t templateId) const;
  std::vector<std::int32_t> Templates() const;
  bool HasJackpotsOfType(JackpotTemplateType type) const;
  bool HasQualifyingJackpots(std::int64_t totalBet) const;

  // For each position the richest tier that the bet reaches, or else the one that is closest.
  Tiers GetInGameProgressiveTiers(std::int64_t totalBet) const;
  Ref<Jackpots::ITier> GetSingleTierJackpot(std::int64_t totalBet) const;  // none: null
  Tiers GetMultiLevelProgressiveTiers(std::int64_t totalBet) const;
  Tiers GetAllTiers() const { return Jackpots::TiersOf(jackpots_); }

  void RemoveJackpot(std::int32_t templateId);

 private:
  Jackpot FindBoltOn(JackpotTemplateType type, std::int64_t totalBet) const;

  const Ref<IGameConfiguration> game_;
  std::vector<Jackpot> jackpots_;  // the game's own first
  std::vector<JackpotTopperDisplay> topperDisplays_;
  Text lobbyComponentName_;
  bool isSinglePlayerGame_ = false;
};
using IJackpotGame = const JackpotGame;

}  // namespace Veltro
