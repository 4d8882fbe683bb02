#pragma once

#include "app/ingame/jackpots/AssetPackManifest.h"
#include "app/ingame/jackpots/JackpotGame.h"
#include "app/ingame/jackpots/JackpotWinCollection.h"
#include "base/Event.h"

namespace Veltro {

// Every jackpot, the games that have some, and the player's wins. Events are raised when all has changed.
class JackpotManager {
 public:
  using Tiers = JackpotGame::Tiers;

  Event<Ref<IJackpotGame>> JackpotGameRemoved;
  Event<Tiers> JackpotsUpdated;

  // Jackpots that were there before keep what they hold.
  void Init(const List<Ref<IJackpotTemplate>>& templates, const List<Ref<IGameConfiguration>>& games);
  void Update(const List<Ref<IGameConfiguration>>& games);
  // When others are to be removed, that means from the game, or altogether if there is none.
  void Update(const List<Ref<IJackpotStatus>>& statuses, std::optional<std::int32_t> gameId,
              bool shouldTryRemove);
  void Update(const List<Ref<IJackpotWin>>& wins) { userWins_->Add(*wins); }
  void UpdateWinningJackpot(const Ref<IJackpotStatus>& status);

  Ref<IJackpotGame> TryGetJackpotGame(std::int32_t gameId) const { return FindGame(gameId); }
  Ref<Jackpots::Jackpot> GetJackpot(std::int32_t templateId) const;  // none: null
  Ref<IJackpotTier> GetJackpotTier(std::int32_t templateId, std::int32_t position) const;
  Tiers GetAllTiers() const { return Jackpots::TiersOf(jackpots_); }
  bool IsJackpotLinked(std::int32_t templateId) const;
  bool IsTarnwickJackpot(std::int32_t templateId) const;
  // Of a jackpot with several tiers. It is read once a session.
  Ref<IAssetPackManifest> GetAssetPackManifest(std::int32_t templateId);
  const Ref<JackpotWinCollection>& UserWins() const { return userWins_; }

 private:
  Ref<JackpotGame> FindGame(std::int32_t gameId) const;
  void RemoveGame(std::int32_t gameId);
  void RemoveFromGame(const Ref<JackpotGame>& game, std::int32_t templateId);
  void RaiseChanges(std::optional<std::int32_t> gameId = {});

  std::vector<Ref<Jackpots::Jackpot>> jackpots_;
  std::vector<Ref<JackpotGame>> games_;
  std::vector<Ref<IJackpotGame>> removedGames_;                // of which nobody knows yet
  std::map<std::int32_t, Ref<IAssetPackManifest>> manifests_;  // by template
  const Ref<JackpotWinCollection> userWins_ = MakeRef<JackpotWinCollection>();
};

}  // namespace Veltro
