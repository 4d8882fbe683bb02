/*
 * Picks out the jackpots that one game names and chooses among them the tiers to show for a bet.
 * The constructor matches ids against the full list and puts the game's own jackpots before the
 * bolted-on ones. In-game tiers are then chosen position by position across jackpots, whereas
 * Single and MultiTier jackpots are found as a whole through FindBoltOn. The jackpots are shared
 * with other games, so removing one here just drops this game's reference.
 */
#include "app/ingame/jackpots/JackpotGame.h"

#include <algorithm>

namespace Veltro {
namespace {

std::int32_t TemplateIdOf(const JackpotGame::Jackpot& jackpot) { return jackpot->Template().Id; }
JackpotTemplateType TypeOf(const JackpotGame::Jackpot& jackpot) { return jackpot->Template().Type; }
bool IsTheGamesOwn(const JackpotGame::Jackpot& jackpot) {
  return JackpotGame::IsInGameProgressive(TypeOf(jackpot));
}

// Whether a jackpot from the first wager on suits the bet better than one from the second.
bool SuitsBetter(std::int64_t wager, std::int64_t other, std::int64_t bet) {
  // When just one of the wagers is within the bet, that one wins: for a bet of 200, a wager of 100
  // beats 500.
  if ((wager <= bet) != (other <= bet)) return wager <= bet;
  // Within reach the higher wager wins, so a bet of 600 prefers 500 to 100. Out of reach the lower
  // one does, so a bet of 50 prefers 100 to 500. Equal wagers give false, which keeps the earlier
  // choice.
  return wager <= bet ? wager > other : wager < other;
}

}  // namespace

bool JackpotGame::IsInGameProgressive(JackpotTemplateType type) {
  return type == JackpotTemplateType::Wap || IsSinglePlayerJackpot(type);
}

bool JackpotGame::IsSinglePlayerJackpot(JackpotTemplateType type) {
  return type == JackpotTemplateType::Sap || type == JackpotTemplateType::Fixed;
}

JackpotGame::JackpotGame(Ref<IGameConfiguration> game, const std::vector<Jackpot>& all)
    : game_(std::move(game)) {
  if (!game_->GameJackpotTemplates) return;
  for (const auto& named : *game_->GameJackpotTemplates) {
    const auto found = std::ranges::find(all, named->Id, TemplateIdOf);
    // An id without a jackpot is passed over, and an id that the game names twice is taken once.
    if (found == all.end() || HasTemplate(named->Id)) continue;
    jackpots_.push_back(*found);
    // Filled before the partition below, so an index here need not match the same index in
    // jackpots_.
    topperDisplays_.push_back((*found)->Template().TopperDisplay);
  }
  // Stable, so that within both groups the game's naming order survives. The search for a lobby
  // name below therefore tries the game's own jackpots first.
  std::ranges::stable_partition(jackpots_, IsTheGamesOwn);
  // all_of is true for an empty range, hence the check that there are jackpots at all.
  isSinglePlayerGame_ = HasTemplates() && std::ranges::all_of(jackpots_, IsSinglePlayerJackpot, TypeOf);
  for (const auto& jackpot : jackpots_) {
    // The first name that is not empty stays; a missing name counts as empty.
    if (lobbyComponentName_.value_or("").empty())
      lobbyComponentName_ = jackpot->Template().LobbyComponentName;
  }
}

bool JackpotGame::IsLinked() const {
  return std::ranges::any_of(
      jackpots_, [](const auto& jackpot) { return jackpot->Template().LinkType != LinkType::None; });
}

bool JackpotGame::IsTarnwickGame() const {
  return std::ranges::any_of(jackpots_, [](const auto& jackpot) {
    // Here the link is counted from the games assigned to the jackpot, while JackpotGame::IsLinked
    // goes by the template's link type.
    return jackpot->IsLinked() && TypeOf(jackpot) == JackpotTemplateType::Wap;
  });
}

bool JackpotGame::HasTemplate(std::int32_t templateId) const {
  return std::ranges::find(jackpots_, templateId, TemplateIdOf) != jackpots_.end();
}

std::vector<std::int32_t> JackpotGame::Templates() const {
  std::vector<std::int32_t> ids;
  std::ranges::transform(jackpots_, std::back_inserter(ids), TemplateIdOf);
  return ids;
}

bool JackpotGame::HasJackpotsOfType(JackpotTemplateType type) const {
  return std::ranges::find(jackpots_, type, TypeOf) != jackpots_.end();
}

bool JackpotGame::HasQualifyingJackpots(std::int64_t totalBet) const {
  return std::ranges::any_of(jackpots_, [&](const auto& jackpot) { return jackpot->Takes(totalBet); });
}

JackpotGame::Tiers JackpotGame::GetInGameProgressiveTiers(std::int64_t totalBet) const {
  struct Choice {
    Ref<Jackpots::ITier> Tier;
    std::int64_t MinWager = 0;
  };
  // The map is ordered by position, and so is the result.
  std::map<std::int32_t, Choice> choices;
  for (const auto& jackpot : jackpots_) {
    if (!IsTheGamesOwn(jackpot)) continue;
    const std::int64_t wager = jackpot->Template().MinWager;
    for (const auto& tier : jackpot->Tiers()) {
      // A new position starts with a null tier, so the first jackpot that has it is taken whatever
      // its wager.
      Choice& choice = choices[tier->Position()];
      if (!choice.Tier || SuitsBetter(wager, choice.MinWager, totalBet)) choice = {tier, wager};
    }
  }
  Tiers tiers;
  for (const auto& [position, choice] : choices) tiers.push_back(choice.Tier);
  return tiers;
}

Ref<Jackpots::ITier> JackpotGame::GetSingleTierJackpot(std::int64_t totalBet) const {
  const auto jackpot = FindBoltOn(JackpotTemplateType::Single, totalBet);
  return jackpot ? jackpot->Tiers().front() : nullptr;
}

JackpotGame::Tiers JackpotGame::GetMultiLevelProgressiveTiers(std::int64_t totalBet) const {
  const auto jackpot = FindBoltOn(JackpotTemplateType::MultiTier, totalBet);
  return jackpot ? Tiers(jackpot->Tiers().begin(), jackpot->Tiers().end()) : Tiers();
}

JackpotGame::Jackpot JackpotGame::FindBoltOn(JackpotTemplateType type, std::int64_t totalBet) const {
  Jackpot found;
  for (const auto& jackpot : jackpots_) {
    if (TypeOf(jackpot) != type) continue;
    // With a bet, the first jackpot that takes it wins and none may be found. With NoBet the
    // highest minimum wager wins, and on a tie the earlier jackpot stays.
    if (totalBet != Jackpots::NoBet) {
      if (jackpot->Takes(totalBet)) return jackpot;
    } else if (!found || jackpot->Template().MinWager > found->Template().MinWager) {
      found = jackpot;
    }
  }
  return found;
}

void JackpotGame::RemoveJackpot(std::int32_t templateId) {
  const auto found = std::ranges::find(jackpots_, templateId, TemplateIdOf);
  if (found == jackpots_.end()) return;
  // Must come before the jackpot is erased, because found is still read here. The constructor
  // added one display per jackpot, so an equal entry exists; if several are equal, it does not
  // matter which one goes.
  topperDisplays_.erase(std::ranges::find(topperDisplays_, (*found)->Template().TopperDisplay));
  jackpots_.erase(found);
}

}  // namespace Veltro
