#include "app/ingame/jackpots/JackpotsModel.h"

#include <algorithm>

#include "app/ingame/jackpots/IGameUpdateService.h"
#include "app/ingame/jackpots/IJackpotWinCollection.h"
#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/DataRouterService.h"
#include "base/Clock.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/promises/Follow.h"
#include "games/catalogue/IBetConfiguration.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

constexpr float JackpotsLoadDisplayLatency = 5;  // seconds that an update may take to arrive

template <class Win>
void ConsumeAll(IJackpotWinCollection& wins) {
  for (const auto& win : wins.GetJackpotWins<Win>()) wins.ConsumeWin(win);
}

}  // namespace

void JackpotsModel::Initialize() {
  CreateStore();
  VeltroContext()->Router()->Subscribe<IInitData>(this, &JackpotsModel::OnInitData);
  VeltroContext()->Router()->Subscribe<IJackpotsWinData>(this, &JackpotsModel::OnJackpotWin);
}

void JackpotsModel::Reset() {
  if (const auto jackpots = VeltroContext()->Jackpots()) {
    ConsumeAll<IJackpotSingleWin>(*jackpots->UserWins());
    ConsumeAll<IJackpotMultiTierWin>(*jackpots->UserWins());
    ConsumeAll<IInGameProgressiveJackpotWin>(*jackpots->UserWins());
  }
  CreateStore();
}

void JackpotsModel::Dispose() {
  VeltroContext()->Router()->Unsubscribe<IInitData>(this, &JackpotsModel::OnInitData);
  VeltroContext()->Router()->Unsubscribe<IJackpotsWinData>(this, &JackpotsModel::OnJackpotWin);
  store_ = nullptr;
}

void JackpotsModel::CreateStore() {
  const auto jackpots = VeltroContext()->Jackpots();
  store_ = jackpots ? std::make_unique<JackpotStore>(jackpots) : nullptr;
  if (store_) store_->JackpotsUpdated.Add(this, &JackpotsModel::OnJackpotsUpdated);
}

void JackpotsModel::OnInitData(const Ref<IInitData>& session) {
  const auto interval = static_cast<float>(session->Settings->GameUpdates->Interval);
  displayInterval_ = interval + JackpotsLoadDisplayLatency;
  if (store_) store_->SetTickerInterval(displayInterval_);
}

void JackpotsModel::OnJackpotsUpdated() {
  lastUpdate_ = Clock::Current().LocalNow();
  JackpotsUpdated.Raise();
}

Ref<Promise<>> JackpotsModel::InitializeJackpots() {
  const auto request = MakeRef<GameUpdateRequest>();
  request->Jackpots = true;
  return Following<>(VeltroContext()->Ebrix()->GameUpdateCall(request),
                     [updates = VeltroContext()->GameUpdates()](const auto&) {
                       if (updates) updates->StartJackpotUpdate(nullptr, false);
                     });
}

Ref<IJackpotGameDecorator> JackpotsModel::TryGetJackpotGame(const Ref<IGameConfiguration>& game) {
  return store_ && game ? store_->TryGetJackpotGame(*game) : nullptr;
}

void JackpotsModel::StartGame(const Ref<IGameConfiguration>& game, const Ref<IBetConfiguration>& bet) {
  currentLineBet_ = bet->LineBet();
  currentTotalBet_ = bet->TotalBet();
  if (const auto updates = VeltroContext()->GameUpdates()) updates->StartJackpotUpdate(game, true);
}

void JackpotsModel::StopGame() {
  currentLineBet_ = currentTotalBet_ = Jackpots::NoBet;
  if (const auto updates = VeltroContext()->GameUpdates()) updates->StopJackpotUpdate();
}

bool JackpotsModel::CurrentBetChanged(const Ref<IGameConfiguration>& game,
                                      const Ref<IBetConfiguration>& bet) {
  const std::int64_t lineBet = bet->LineBet(), totalBet = bet->TotalBet();
  const std::int64_t oldLineBet = std::exchange(currentLineBet_, lineBet);
  const std::int64_t oldTotalBet = std::exchange(currentTotalBet_, totalBet);
  const auto jackpot = TryGetJackpotGame(game);
  if (!jackpot) return false;

  const std::int32_t count = jackpot->GetQualifyingTiersCount(totalBet);
  if (count != jackpot->GetQualifyingTiersCount(oldTotalBet)) return true;
  if (count > 0 && jackpot->IsScalable() &&
      jackpot->GetScalableMultiplier(lineBet) != jackpot->GetScalableMultiplier(oldLineBet)) {
    return true;
  }
  if (totalBet == oldTotalBet) return true;  // the game asks to have its display made anew
  const bool qualifies = jackpot->HasQualifyingJackpots(totalBet);
  if (qualifies != jackpot->HasQualifyingJackpots(oldTotalBet)) return true;
  return qualifies &&
         !std::ranges::is_permutation(jackpot->GetAllTiers(totalBet), jackpot->GetAllTiers(oldTotalBet));
}

std::vector<Ref<IJackpotTierDecorator>> JackpotsModel::TryGetInGameJackpotTiers(
    const Ref<IGameConfiguration>& game, std::int64_t totalBet) {
  const auto jackpot = TryGetJackpotGame(game);
  return jackpot ? jackpot->GetInGameProgressiveTiers(totalBet) : std::vector<Ref<IJackpotTierDecorator>>();
}

}  // namespace Veltro
