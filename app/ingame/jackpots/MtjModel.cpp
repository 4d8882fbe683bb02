/*
 * Lays out the prize wheel of a multi-tier win and hands out its prizes one by one. StartMtj takes
 * the win, builds the segments with the queue of prizes, and at once has the win collected from
 * the backend. RewardCurrentWin then takes prizes from the queue and adds them up, and EndMtj
 * clears the wheel and marks the balance as due for an update.
 */
#include "app/ingame/jackpots/MtjModel.h"

#include <algorithm>

#include "app/ingame/jackpots/IJackpotsModel.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {
namespace {

constexpr std::int32_t TotalSegments = 16;

// Coins lie between the tiers.
std::optional<MultiTierType> TierAt(std::int32_t wheelPosition) {
  // Four of the 16 positions are tiers, which leaves twelve coins.
  switch (wheelPosition) {
    case 0:
      return MultiTierType::Grand;
    case 8:
      return MultiTierType::Mega;
    case 4:
    case 12:
      return MultiTierType::Mini;
    default:
      return {};
  }
}

}  // namespace

// The win must be set before CreateSegments, which reads it. The total isn't zeroed here but in
// EndMtj.
void MtjModel::StartMtj(const Ref<IJackpotMultiTierWin>& win, std::vector<std::string> assetBundles) {
  win_ = win;
  playsRemaining_ = win->MaxNumberOfWins;
  assetBundles_ = std::move(assetBundles);
  CreateSegments();
  collected_ = Get<IJackpotsModel>()->CollectAndConsumeJackpotWins<IJackpotMultiTierWin>();
}

// The backend can leave out prizes that nobody wins. They are worth nothing, and the wheel is whole.
void MtjModel::CreateSegments() {
  // Coins are numbered apart from positions: position 5 holds coin 3, since position 4 is a tier.
  segments_.clear();
  wins_.clear();
  Ref<IMultiTierSegment> wonTier;  // a wheel pays only the last one, and at its end
  std::int32_t coins = 0;
  for (std::int32_t position = 0; position < TotalSegments; ++position) {
    if (const auto type = TierAt(position)) {
      auto tier = GetJackpotTierWin(*type);
      if (!tier) {
        const auto missing = MakeRef<PossibleTierWin>();
        missing->MultiTierType = *type;
        tier = missing;
      }
      segments_.push_back(MakeRef<MtjTierSegment>(tier, position));
      // Mini lies at 4 and 12, so a won Mini is the segment at 12.
      if (std::ranges::find(*win_->TierWins, *type) != win_->TierWins->end()) wonTier = segments_.back();
    } else {
      const auto& possible = *win_->PossibleFixedWins;
      const auto index = static_cast<std::size_t>(coins);
      segments_.push_back(MakeRef<MtjCoinSegment>(
          index < possible.size() ? possible[index] : MakeRef<IPossibleFixedWin>(), coins, position));
      // The fixed wins are coin numbers, and one can occur more than once. Wins of 2, 0 and 2
      // queue coin 0 and then coin 2 twice, in the order of the wheel.
      wins_.insert(wins_.end(), std::ranges::count(*win_->FixedWins, coins), segments_.back());
      ++coins;
    }
  }
  if (wonTier) wins_.push_back(wonTier);
}

// The total is gone after this, so it has to be read before.
void MtjModel::EndMtj() {
  segments_.clear();
  wins_.clear();
  win_ = nullptr;
  totalWinnings_ = 0;
  pendingBalanceUpdate_ = true;
}

// After a reset no balance update is due, so the mark that EndMtj sets is taken back.
void MtjModel::Reset() {
  EndMtj();
  pendingBalanceUpdate_ = false;
}

// Looks at the next prize without taking it.
Ref<IMultiTierSegment> MtjModel::TryGetCurrentWin() const {
  return wins_.empty() || playsRemaining_ < 1 ? nullptr : wins_.front();
}

Ref<IMultiTierSegment> MtjModel::RewardCurrentWin() {
  if (wins_.empty()) return nullptr;
  const auto win = wins_.front();
  wins_.pop_front();
  totalWinnings_ += win->Value;
  --playsRemaining_;
  return win;
}

// Needs a started wheel, because it reads the win. Gives null for a tier that the backend left
// out.
Ref<IPossibleTierWin> MtjModel::GetJackpotTierWin(MultiTierType type) const {
  const auto& tiers = *win_->PossibleTierWins;
  const auto found = std::ranges::find(tiers, type, &IPossibleTierWin::MultiTierType);
  return found == tiers.end() ? nullptr : *found;
}

void MtjModel::SaveCurrentGameSession() { currentGameSession_ = Get<IPavexModel>()->CurrentGameSession(); }

}  // namespace Veltro
