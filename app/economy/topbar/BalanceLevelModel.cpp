/*
 * Turns the wallet's balance into the id of a badge band and reports moves from one band to
 * another. Balance changes and InitializeBalanceLevels both end in CheckBalanceLevel, which uses
 * the bands loaded last. A new list by itself refreshes the badge only if InitializeBalanceLevels
 * found none before and set isAwaited_.
 */
#include "app/economy/topbar/BalanceLevelModel.h"

#include "app/economy/IWalletModel.h"
#include "backend/routing/IUserService.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "core/promises/Follow.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

constexpr std::int32_t NoLevel = -1;

// Bands come in ascending order. Only the last one should be open; another is passed over unless the balance
// lies above the bound before it.
std::int32_t LevelOf(std::int64_t balance, const std::vector<Ref<ILevelDetail>>& levels) {
  std::optional<std::int32_t> lowerBound;
  for (const auto& level : levels) {
    // An upper bound is exclusive: with bounds of 1000 and 5000, a balance of 1000 falls into the
    // second band.
    if (level->UpTo ? balance < *level->UpTo : lowerBound && balance > *lowerBound) return level->Id;
    lowerBound = level->UpTo;
  }
  // A balance equal to the bound before an open last band ends here, as does one beyond a closed
  // last band. The list must not be empty.
  return levels.back()->Id;
}

}  // namespace

void BalanceLevelModel::Initialize() {
  balanceLevelApi_.Connect(*this);
  Get<IWalletModel>()->DisplayBalance().AddListenerAndCallIt(this, &BalanceLevelModel::CheckBalanceLevel);
  VeltroContext()->User()->UserChanged.Add(this, &BalanceLevelModel::OnUserChanged);
}

Ref<Promise<>> BalanceLevelModel::UpdateBalanceLevelList() {
  const auto answer = balanceLevelApi_->BalanceLevelsListGet(balanceLevelApi_.Token());
  answer->Then(this, [this](const Ref<IBalanceLevelList>& list) {
    // An answer without bands leaves the former ones in place.
    if (list->BalanceLevels) balanceLevels_ = list->BalanceLevels;
    if (isAwaited_) InitializeBalanceLevels();
  });
  return OutcomeOf(answer);
}

void BalanceLevelModel::InitializeBalanceLevels() {
  isAwaited_ = !balanceLevels_;
  CheckBalanceLevel(Get<IWalletModel>()->DisplayBalance().Value());
}

void BalanceLevelModel::CheckBalanceLevel(std::int64_t balance) {
  // The balance is remembered even when nothing is reported, so the next difference counts from
  // the last check. After a change of user there is none to compare with, and the first check
  // stays silent.
  const auto before = std::exchange(balance_, balance);
  const std::int32_t shown = balanceLevelIconId_.Value();
  const std::int32_t level =
      balanceLevels_ && !balanceLevels_->empty() ? LevelOf(balance, *balanceLevels_) : NoLevel;
  if (before && shown != NoLevel && level != NoLevel && level != shown) {
    Get<Analytics::IAnalyticsModel>()->LogBalanceLevelChanged(level, balance - *before, balance);
  }
  balanceLevelIconId_.SetValue(level);
}

}  // namespace Veltro
