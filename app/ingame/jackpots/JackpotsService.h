/*
 * Connects the backend's messages about jackpots with the models that show them. The
 * JackpotManager behind Model() holds jackpots and wins, and this class adds which game is being
 * played and who the player is. Whoever starts or leaves a game has to call SetCurrentGame,
 * because that decides which messages count.
 */
#pragma once

#include "app/ingame/jackpots/IJackpotsService.h"
#include "app/ingame/jackpots/JackpotManager.h"
#include "backend/routing/BaseService.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/InitData.h"

namespace Veltro {

class IUserService;

class JackpotsService final : public BaseServiceOf<JackpotManager>, public IJackpotsService {
 public:
  JackpotsService(Ref<JackpotManager> jackpots, Ref<IEbrix> ebrix, Ref<IDataRouterService> router,
                  Ref<IUserService> user);

  Ref<IJackpotGame> TryGetJackpotGame(const GameConfiguration& game) const override {
    return Model()->TryGetJackpotGame(game.GameId);
  }
  Ref<IJackpotWinCollection> UserWins() const override { return Model()->UserWins(); }
  // Null means the lobby. A new session doesn't reset it.
  void SetCurrentGame(Ref<IGameConfiguration> game) override { currentGame_ = std::move(game); }
  Tiers GetAllTiers() const override { return Model()->GetAllTiers(); }
  // Found through the jackpot that the win names, not through the win itself.
  Ref<IAssetPackManifest> GetAssetPackManifest(IJackpotWin& win) const override {
    return Model()->GetAssetPackManifest(win.TemplateId);
  }
  std::int32_t JackpotInitialAmountPercents() const override { return initialAmountPercents_; }

 private:
  void OnInitData(const Ref<IInitData>& session);
  void OnGameUpdate(const Ref<IGameUpdate>& update);
  void OnAfterSpin(const Ref<IAfterSpinUpdateData>& round);
  void OnJackpotsWin(const Ref<IJackpotsWinData>& win);
  void OnWinOfSomebody(const Ref<IJackpotWinInfoPush>& push);

  std::optional<std::int32_t> GameId() const;
  // Takes what a round brings, and ignores it while no game is played.
  void TakePlay(const List<Ref<IJackpotStatus>>& statuses, const List<Ref<IJackpotWin>>& wins);
  bool HasUnseenWin() const;

  const Ref<IUserService> user_;
  Ref<IGameConfiguration> currentGame_;
  // Stays 0 if the session has no jackpot settings.
  std::int32_t initialAmountPercents_ = 0;
};

}  // namespace Veltro
