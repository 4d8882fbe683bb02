/*
 * Turns a total bet and a player level into a line bet, a multiplier and the range of bets the
 * level may play. All of it is looked up in the game's denominations, whose amounts are copied
 * once into a list that the indices refer to. Either change ends in FindLevels, so the range is
 * renewed each time.
 */
#include "games/catalogue/BetConfiguration.h"

#include <algorithm>
#include <cmath>

#include "games/catalogue/GameConfigurationExtension.h"

namespace Veltro {
namespace {

// Keeps the order of the denominations, so an index fits both lists.
List<std::int64_t> AmountsOf(const IGameConfiguration& game) {
  std::vector<std::int64_t> amounts;
  for (const auto& denomination : *game.CoinDenominations) amounts.push_back(denomination->Amount);
  return MakeList(std::move(amounts));
}

}  // namespace

// The amounts are read from game_, not from the parameter, which has been moved from by then. This
// needs game_ to be declared first.
BetConfiguration::BetConfiguration(Ref<IGameConfiguration> game, std::int32_t level, std::int64_t totalBet)
    : game_(std::move(game)), availableBets_(AmountsOf(*game_)), level_(level) {
  ChangeTotalBet(totalBet);
}

std::uint32_t BetConfiguration::IndexOf(std::int64_t amount) const {
  const auto found = std::ranges::find(*availableBets_, amount);
  return found == availableBets_->end() ? NoIndex
                                        : static_cast<std::uint32_t>(found - availableBets_->begin());
}

void BetConfiguration::ChangeLevel(std::int32_t level) {
  level_ = level;
  FindLevels();
}

// What no denomination yields leaves the line's bet as it was.
void BetConfiguration::ChangeTotalBet(std::int64_t totalBet) {
  totalBet_ = totalBet;
  const auto& denominations = *game_->CoinDenominations;
  const auto played = std::ranges::find(denominations, totalBet, [](const auto& denomination) {
    return CoinDenominationExtensions::GetTotalBet(*denomination);
  });
  if (played != denominations.end()) lineBet_ = (*played)->Amount;
  // Searches by line bet, as no denomination may have matched the total and the earlier line bet
  // still counts.
  const auto first =
      std::ranges::find(denominations, lineBet_, [](const auto& one) { return std::int64_t{one->Amount}; });
  if (first != denominations.end()) {
    // Halves go to the even neighbour by default: 2.5 gives 2, 3.5 gives 4.
    betMultiplier_ = static_cast<std::int64_t>(std::nearbyint((*first)->BetMultiplier.value_or(1)));
  }
  FindLevels();
}

void BetConfiguration::FindLevels() {
  const ICoinDenomination* lowest = nullptr;
  const ICoinDenomination* highest = nullptr;
  for (const auto& denomination : *game_->CoinDenominations) {
    if (!CoinDenominationExtensions::IsOpenTo(*denomination, level_)) continue;
    if (!lowest || denomination->Amount < lowest->Amount) lowest = denomination.Get();
    if (!highest || denomination->Amount > highest->Amount) highest = denomination.Get();
  }
  // If nothing is open to the level, both ends are 0, the first bet.
  minBetLevel_ = lowest ? IndexOf(lowest->Amount) : 0;
  maxBetLevel_ = highest ? IndexOf(highest->Amount) : 0;
}

}  // namespace Veltro
