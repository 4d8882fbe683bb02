/*
 * Joins the jackpots service, the store of shown values and the server calls for the rest of the
 * app. Session data sets how long values count up and turns on the notices about other players'
 * wins, and each update of the store is stamped with the time and passed on. The bets of the
 * running game are kept here, with NoBet while none is played, and decide which notifications are
 * queued. Wins stay in the service's collection until they are consumed.
 */
#include "app/ingame/jackpots/JackpotsModel.h"

#include <algorithm>

#include "app/ingame/jackpots/AssetPackManifest.h"
#include "app/ingame/jackpots/IGameUpdateService.h"
#include "app/ingame/jackpots/IJackpotWinCollection.h"
#include "app/ingame/notifications/GameNotifications.h"
#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/DataRouterService.h"
#include "base/Clock.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseChain.h"
#include "games/catalogue/IBetConfiguration.h"
#include "games/catalogue/IGameModel.h"
#include "games/packages/pictures/DownloadImageModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

constexpr float JackpotsLoadDisplayLatency = 5;  // seconds that an update may take to arrive

}  // namespace

void JackpotsModel::Initialize() {
  jackpots_ = VeltroContext()->Jackpots();
  // OnInitData uses the store without a check whenever there is a service, so it has to exist
  // before the subscription.
  CreateStore();
  VeltroContext()->Router()->Subscribe<IInitData>(this, &JackpotsModel::OnInitData);
  VeltroContext()->Router()->Subscribe<IJackpotsWinData>(this, &JackpotsModel::OnJackpotWin);
}

void JackpotsModel::Reset() {
  currentLineBet_ = currentTotalBet_ = Jackpots::NoBet;
  if (const auto updates = VeltroContext()->GameUpdates()) updates->StopJackpotUpdate();
  // One call for each interface, because JackpotWinCollection throws when asked for the common
  // base type.
  ConsumeJackpotWins(typeid(IJackpotSingleWin));
  ConsumeJackpotWins(typeid(IJackpotMultiTierWin));
  ConsumeJackpotWins(typeid(IInGameProgressiveJackpotWin));
  // The new store starts without decorators, and its ticker interval is 0 until session data comes
  // again.
  CreateStore();
  if (jackpots_) {
    jackpots_->OtherPlayerJackpotWinsReceived.Remove(this, &JackpotsModel::NotifyOtherPlayJackpotWin);
  }
}

void JackpotsModel::CreateStore() {
  store_ = jackpots_ ? std::make_unique<JackpotStore>(jackpots_) : nullptr;
  if (store_) store_->JackpotsUpdated.Add(this, &JackpotsModel::OnJackpotsUpdated);
}

void JackpotsModel::OnInitData(const Ref<IInitData>& session) {
  const auto interval = static_cast<float>(session->Settings->GameUpdates->Interval);
  // With an interval of 30 the values count for 35 seconds, so they are still moving when the next
  // update comes up to 5 seconds late.
  displayInterval_ = interval + JackpotsLoadDisplayLatency;
  if (!jackpots_) return;
  store_->SetTickerInterval(displayInterval_);
  // A session can start anew.
  jackpots_->OtherPlayerJackpotWinsReceived.Remove(this, &JackpotsModel::NotifyOtherPlayJackpotWin);
  jackpots_->OtherPlayerJackpotWinsReceived.Add(this, &JackpotsModel::NotifyOtherPlayJackpotWin);
}

void JackpotsModel::OnJackpotsUpdated() {
  lastUpdate_ = Clock::Current().LocalNow();
  JackpotsUpdated.Raise();
}

Ref<Promise<>> JackpotsModel::InitializeJackpots() {
  const auto request = MakeRef<GameUpdateRequest>();
  request->Jackpots = true;
  // The answer may come so late that the app has started anew and a game is played.
  const Listener<Ref<IGameUpdate>> startUpdates(this, [this](const auto&) {
    const auto updates = VeltroContext()->GameUpdates();
    // StartGame has already asked for updates of its own game, and a start without a game must not
    // replace them.
    if (updates && currentTotalBet_ == Jackpots::NoBet) updates->StartJackpotUpdate(nullptr, false);
  });
  return Following<>(VeltroContext()->Ebrix()->GameUpdateCall(request), startUpdates);
}

Ref<IJackpotGameDecorator> JackpotsModel::TryGetJackpotGame(const Ref<IGameConfiguration>& game) {
  return store_ && game ? store_->TryGetJackpotGame(*game) : nullptr;
}

void JackpotsModel::StartGame(const Ref<IGameConfiguration>& game, const Ref<IBetConfiguration>& bet) {
  // The bets have to be set before the notification below, which reads the total bet from the
  // field.
  currentLineBet_ = bet->LineBet();
  currentTotalBet_ = bet->TotalBet();
  if (const auto updates = VeltroContext()->GameUpdates()) updates->StartJackpotUpdate(game, true);
  if (const auto jackpot = TryGetJackpotGame(game)) NotifyJackpotQualificationChanged(jackpot, game);
}

void JackpotsModel::StopGame() {
  currentLineBet_ = currentTotalBet_ = Jackpots::NoBet;
  if (const auto updates = VeltroContext()->GameUpdates()) updates->StartJackpotUpdate(nullptr, false);
}

// Looks for the strongest change first and stops at the first one found. So one change of bet
// queues at most one notification, and the one about qualification goes before the one about the
// multiplier.
bool JackpotsModel::CurrentBetChanged(const Ref<IGameConfiguration>& game,
                                      const Ref<IBetConfiguration>& bet) {
  const std::int64_t lineBet = bet->LineBet(), totalBet = bet->TotalBet();
  // Both bets are stored before the jackpot is looked up, so they are also kept for a game without
  // one, and a later call compares with the right values.
  const std::int64_t oldLineBet = std::exchange(currentLineBet_, lineBet);
  const std::int64_t oldTotalBet = std::exchange(currentTotalBet_, totalBet);
  const auto jackpot = TryGetJackpotGame(game);
  if (!jackpot) return false;

  const std::int32_t count = jackpot->GetQualifyingTiersCount(totalBet);
  if (count != jackpot->GetQualifyingTiersCount(oldTotalBet)) {
    NotifyJackpotQualificationChanged(jackpot, game);
    return true;
  }
  if (count > 0 && jackpot->IsScalable() &&
      jackpot->GetScalableMultiplier(lineBet) != jackpot->GetScalableMultiplier(oldLineBet)) {
    Get<INotificationsModel>()->Queue(MakeRef<JackpotScalableNotification>(jackpot, lineBet, game));
    return true;
  }
  if (totalBet == oldTotalBet) return true;  // the game asks to have its display made anew
  const bool qualifies = jackpot->HasQualifyingJackpots(totalBet);
  if (qualifies != jackpot->HasQualifyingJackpots(oldTotalBet)) return true;
  // The count can stay the same while the tiers differ. Order plays no part: going from A, B to B,
  // A gives false, and to A, C gives true.
  return qualifies &&
         !std::ranges::is_permutation(jackpot->GetAllTiers(totalBet), jackpot->GetAllTiers(oldTotalBet));
}

std::vector<Ref<IJackpotTierDecorator>> JackpotsModel::TryGetInGameJackpotTiers(
    const Ref<IGameConfiguration>& game, std::int64_t totalBet) {
  const auto jackpot = TryGetJackpotGame(game);
  return jackpot ? jackpot->GetInGameProgressiveTiers(totalBet) : std::vector<Ref<IJackpotTierDecorator>>();
}

void JackpotsModel::NotifyJackpotQualificationChanged(const Ref<IJackpotGameDecorator>& jackpot,
                                                      const Ref<IGameConfiguration>& game) const {
  const bool isQualifying = jackpot->GetQualifyingTiersCount(currentTotalBet_) > 0;
  Get<INotificationsModel>()->Queue(
      MakeRef<JackpotQualifyingNotification>(jackpot, currentTotalBet_, isQualifying, game));
}

void JackpotsModel::NotifyOtherPlayJackpotWin(const WinInfoNotification& win) {
  // The callback takes a copy of the win, as the picture may arrive long after this reference has
  // ended. Without a picture no notification is queued.
  Get<IDownloadImageModel>()
      ->DownloadImageWithUrl(win.WinInfo->Image)
      ->Then(this,
             [this, win](const Ref<Lumen::Texture>& picture) {
               const std::int32_t gameId = win.WinInfo->GameId;
               if (const auto game = Get<IGameModel>()->TryGetGameById(gameId)) {
                 Get<INotificationsModel>()->Queue(MakeRef<JackpotWinNotification>(win, picture, game));
               } else {
                 Log::Warn(this, "Game configuration was null for GameId: {0}", gameId);
               }
             })
      ->Fail(this, [this](const Failure&) {
        Log::Info(this, "Failed to download user image, dismissing notification");
      });
}

// The session start tells of a win, and the round that the last process didn't finish tells of it again.
std::vector<Ref<IJackpotWin>> JackpotsModel::GetJackpotWins(const std::type_info& type) const {
  std::vector<Ref<IJackpotWin>> wins;
  if (!jackpots_) return wins;
  for (const auto& win : jackpots_->UserWins()->GetJackpotWins(type)) {
    if (std::ranges::find(wins, win->Id, &IJackpotWin::Id) == wins.end()) wins.push_back(win);
  }
  return wins;
}

Ref<Promise<>> JackpotsModel::CollectJackpotWins(const std::type_info& type) {
  const auto chain = PromiseChain::Make();
  for (const auto& win : GetJackpotWins(type)) {
    // Each step carries its own copy of the id, since it may run after the loop has ended. Without
    // wins the chain is run with no steps.
    chain->Chain(this,
                 [this, id = win->Id] { return OutcomeOf(VeltroContext()->Ebrix()->CollectJackpotWin(id)); });
  }
  return chain->Do();
}

void JackpotsModel::ConsumeJackpotWins(const std::type_info& type) {
  if (!jackpots_) return;
  const auto held = jackpots_->UserWins();
  // Walks the collection itself and not the model's GetJackpotWins, which leaves out a second win
  // with the same id and would let it stay behind. The list is a copy, so consuming doesn't
  // disturb the loop.
  for (const auto& win : held->GetJackpotWins(type)) held->ConsumeWin(win);
}

// The callbacks may hold the type by reference, because a type_info from typeid lives until the
// program ends. Wins are consumed after a failure as well as after a success.
Ref<Promise<>> JackpotsModel::CollectAndConsumeJackpotWins(const std::type_info& type) {
  return CollectJackpotWins(type)
      ->Then(this, [this, &type] { ConsumeJackpotWins(type); })
      ->Fail(this, [this, &type](const Failure&) { ConsumeJackpotWins(type); });
}

std::vector<std::string> JackpotsModel::TryGetAssetBundlesForWin(const Ref<IJackpotWin>& win) const {
  const auto manifest = jackpots_ ? jackpots_->GetAssetPackManifest(*win) : nullptr;
  return manifest ? manifest->Files() : std::vector<std::string>();
}

}  // namespace Veltro
