/*
 * Turns a game's configured bets into the buttons of its page and tells what jackpot a bet can
 * win. The constructor settles the buttons once, for the level it is given; afterwards
 * RemoveJackpot is the one thing that changes them. Page and buttons share one jackpot object,
 * which each button asks with its own total bet.
 */
#include "app/lobby/gameinfo/GameInfoDecorator.h"

#include <algorithm>

#include "contracts/games/CoinDenominationExtensions.h"
#include "games/assets/Libraries.h"

namespace Veltro {
namespace {

constexpr std::size_t MostBetsOnPage = 4;

}  // namespace

Ref<IJackpotGameDecorator> GameInfoButtonDecorator::TryGetJackpot() const {
  return GameJackpot && GameJackpot->HasQualifyingJackpots(TotalBet) ? GameJackpot : nullptr;
}

// With tiers at positions 0, 1 and 2 of which the bet qualifies for 1 and 2, ascending gives 1 and
// descending gives 2.
std::optional<std::int32_t> GameInfoButtonDecorator::TryGetHighestQualifyingJackpotPosition(
    bool ascending) const {
  std::optional<std::int32_t> found;
  const auto jackpot = TryGetJackpot();
  if (!jackpot) return found;
  for (const auto& tier : jackpot->GetAllTiers(TotalBet)) {
    if (!tier->DoesQualify(TotalBet)) continue;
    const std::int32_t position = tier->Position();
    if (!found || (ascending ? position < *found : position > *found)) found = position;
  }
  return found;
}

GameInfoDecorator::GameInfoDecorator(Ref<IGameTile> tile, Ref<IJackpotGameDecorator> jackpot,
                                     Ref<Veltro::GamePack> pack, std::int32_t level,
                                     bool isHighRollerCategory)
    : GameTile(std::move(tile)),
      GamePack(std::move(pack)),
      IsHighRollerCategory(isHighRollerCategory),
      IsLinkGame(jackpot && jackpot->IsLinked()),
      jackpot_(std::move(jackpot)) {
  // Hidden bets don't count towards the four. Visible bets of 200, 500, 1000, 2000 and 5000 become
  // 2000, 1000, 500, 200: the fifth is dropped before the order is reversed.
  for (const auto& bet : *Game().CoinDenominations) {
    if (!bet->IsVisble) continue;
    // A page closes a bet one level before the running game does.
    const bool isUnlocked = bet->AvailableFrom <= level && level < bet->AvailableTo;
    buttons_.push_back({bet, CoinDenominationExtensions::GetTotalBet(*bet), isUnlocked, jackpot_});
    if (buttons_.size() == MostBetsOnPage) break;
  }
  std::ranges::reverse(buttons_);
}

// Icon indexes count from 1, so zero and a missing index both mean no icon.
bool GameInfoDecorator::HasValidBetUpIconIndexes() const {
  return std::ranges::any_of(
      buttons_, [](const auto& button) { return button.CoinDenomination->BetUpIndex.value_or(-1) > 0; });
}

void GameInfoDecorator::RemoveJackpot() {
  jackpot_ = nullptr;
  // The buttons hold references of their own; clearing jackpot_ alone would leave their bets with
  // the jackpot.
  for (auto& button : buttons_) button.GameJackpot = nullptr;
}

}  // namespace Veltro
