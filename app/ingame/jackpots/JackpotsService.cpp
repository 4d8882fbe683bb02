/*
 * Sorts what the backend sends about jackpots and passes it to the JackpotManager, which holds the
 * state. Session data sets the manager up, answers to regular requests bring full lists, and
 * rounds bring wins and single values for the game being played. The current game decides what is
 * accepted: answers must match it, and rounds need one. Changes come back from the manager as
 * events, which are raised again for the models unless the player has a win still to see.
 */
#include "app/ingame/jackpots/JackpotsService.h"

#include "backend/api/GameUpdateResponse.h"
#include "backend/routing/IUserService.h"
#include "contracts/session/ServerConfiguration.h"
#include "lumen/scene/Frames.h"

namespace Veltro {

// The body uses user_ because the parameter has been moved from by then.
JackpotsService::JackpotsService(Ref<JackpotManager> jackpots, Ref<IEbrix> ebrix,
                                 Ref<IDataRouterService> router, Ref<IUserService> user)
    : BaseServiceOf(std::move(jackpots), std::move(ebrix), std::move(router)), user_(std::move(user)) {
  Model()->JackpotGameRemoved.Add(this, [this](const auto& game) { JackpotGameRemoved.Raise(game); });
  // An update held back here isn't queued. The manager already has the new values, and the next
  // update after the win has been consumed brings them to the listeners. In the lobby nothing is
  // held back.
  Model()->JackpotsUpdated.Add(this, [this](const Tiers& tiers) {
    if (currentGame_ && HasUnseenWin()) return;  // a sign that falls would tell of it
    // Games listen, too. What they throw may cost neither the player's wins nor others the record.
    Lumen::Frames::Attempt(this, [&] { JackpotsUpdated.Raise(tiers); });
  });

  // Wins belong to the account, so those of the previous player must go.
  user_->UserChanged.Add(this, [this](const Ref<IPlayer>&) { Model()->UserWins()->Clear(); });
  Router()->Subscribe<IInitData>(this, &JackpotsService::OnInitData);
  Router()->Subscribe<IGameUpdate>(this, &JackpotsService::OnGameUpdate);
  // Three kinds of round share one handler, which needs no more than their common statuses and
  // wins.
  Router()->Subscribe<IBetSettledData>(this, &JackpotsService::OnAfterSpin);
  Router()->Subscribe<IProcessedSpinData>(this, &JackpotsService::OnAfterSpin);
  Router()->Subscribe<IAfterSpinUpdateData>(this, &JackpotsService::OnAfterSpin);
  Router()->Subscribe<IJackpotsWinData>(this, &JackpotsService::OnJackpotsWin);
  Router()->Subscribe<IJackpotWinInfoPush>(this, &JackpotsService::OnWinOfSomebody);
}

// The jackpot settings and the games may be missing, which gives 0 percent and no games. The
// current game is left as it is.
void JackpotsService::OnInitData(const Ref<IInitData>& session) {
  const auto settings = session->Settings->Jackpots;
  initialAmountPercents_ = settings ? settings->InitialAmountPercents : 0;
  const auto games = session->GamesConfiguration;
  Model()->Init(session->JackpotsTemplates, games ? games->Games : EmptyList());
  Model()->Update(session->JackpotsWins);
}

// New games are taken in from any update, even one that has nothing to do with jackpots. The
// jackpots need a matching answer, where two empty ids match as well and mean the lobby. The final
// true marks a full list: a jackpot that it doesn't name has ended.
void JackpotsService::OnGameUpdate(const Ref<IGameUpdate>& update) {
  if (update->GamesConfiguration) Model()->Update(update->GamesConfiguration->Games);
  const auto response = dynamic_pointer_cast<IGameUpdateResponse>(update);
  // A refusal names no jackpots, but that doesn't end them.
  if (!response || response->Error || !response->IsJackpotsRequest || !response->JackpotsUpdate) return;
  // An answer that comes after the game has changed tells of other jackpots.
  if (response->RequestGameId == GameId())
    Model()->Update(response->JackpotsUpdate->Jackpots, GameId(), true);
}

void JackpotsService::OnAfterSpin(const Ref<IAfterSpinUpdateData>& round) {
  TakePlay(round->JackpotStatuses, round->JackpotWins);
}

void JackpotsService::OnJackpotsWin(const Ref<IJackpotsWinData>& win) {
  TakePlay(win->Jackpots, win->JackpotWins);
}

// Wins go first, because updating the values raises JackpotsUpdated, whose handler looks for
// unseen wins. The other way round the signs would fall before the win is known. The final false
// marks a partial list, so jackpots that it leaves out stay. An empty list tells nothing and is
// skipped.
void JackpotsService::TakePlay(const List<Ref<IJackpotStatus>>& statuses,
                               const List<Ref<IJackpotWin>>& wins) {
  if (!currentGame_) return;
  if (wins) Model()->Update(wins);
  if (statuses && !statuses->empty()) Model()->Update(statuses, GameId(), false);
}

// Which a popup shows once the reels have come to rest.
bool JackpotsService::HasUnseenWin() const {
  // Only these two kinds are looked for, so another kind of win holds no update back.
  const auto wins = UserWins();
  return wins->HasJackpotWins<IJackpotSingleWin>() || wins->HasJackpotWins<IJackpotMultiTierWin>();
}

// Brings the jackpot up to date even if the win itself can't be told. The tier is looked up after
// that update, so listeners read the new value from it. A win is told if its game is known, has
// that jackpot, and the position names one of its tiers.
void JackpotsService::OnWinOfSomebody(const Ref<IJackpotWinInfoPush>& push) {
  const auto& win = push->WinInfo;
  if (win && win->PlatformAccountId == user_->PlatformAccountId()) return;  // her round tells of it
  const auto jackpot = push->Jackpot ? Model()->GetJackpot(push->Jackpot->TemplateId) : nullptr;
  if (!jackpot) return;
  Model()->UpdateWinningJackpot(push->Jackpot);
  if (!win) return;
  const auto game = Model()->TryGetJackpotGame(win->GameId);
  if (!game || !game->HasTemplate(win->TemplateId)) return;
  const auto tier = jackpot->TryGetTier(win->Position);
  if (!tier) return;
  OtherPlayerJackpotWinsReceived.Raise(
      {win, jackpot->Template().Type, tier, jackpot->Template().DisplayType});
}

// Empty in the lobby, which is also how a request made there names its game.
std::optional<std::int32_t> JackpotsService::GameId() const {
  return currentGame_ ? std::optional(currentGame_->GameId) : std::nullopt;
}

}  // namespace Veltro
