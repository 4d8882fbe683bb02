/*
 * Answers the views' questions about one game's jackpots in terms of decorated tiers. JackpotGame
 * chooses plain tiers for a bet, and Decorated swaps them by hash for the decorators handed over
 * at construction. GetAllTiers settles which kind of jackpot is shown and remembers the answer for
 * the bet. Once Dispose has run the game is null, and the queries fall back to empty or neutral
 * answers.
 */
#include "app/ingame/jackpots/JackpotGameDecorator.h"

#include <algorithm>

#include "app/ingame/jackpots/JackpotGame.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

// The largest of the scalable tiers' factors.
template <class Factor>
std::int64_t LargestFactor(const std::map<std::string, Ref<IJackpotTierDecorator>>& tiers, Factor factorOf) {
  // Starting from 1 means that without scalable tiers nothing is multiplied, and that a smaller
  // factor has no effect. Factors of 2 and 5 give 5.
  std::int64_t largest = 1;
  for (const auto& [hash, tier] : tiers) {
    if (tier->IsScalable()) largest = std::max(largest, factorOf(*tier));
  }
  return largest;
}

}  // namespace

// The first tier speaks for them all here; without tiers the game is not scalable.
JackpotGameDecorator::JackpotGameDecorator(Ref<IJackpotGame> game, const Tiers& tiers)
    : game_(std::move(game)), isScalable_(!tiers.empty() && tiers.front()->IsScalable()) {
  // Of two tiers with the same hash the later one stays.
  for (const auto& tier : tiers) tiers_[tier->Hash()] = tier;
}

bool JackpotGameDecorator::HasQualifyingJackpots(std::int64_t totalBet) const {
  return game_ && game_->HasQualifyingJackpots(totalBet);
}

std::int32_t JackpotGameDecorator::GetQualifyingTiersCount(std::int64_t totalBet) const {
  if (!HasQualifyingJackpots(totalBet)) return 0;
  // The chosen tiers may lie beyond the bet, since an in-game position falls back to the closest
  // tier. That is why they are asked one by one.
  const auto qualifies = [totalBet](const auto& tier) { return tier->DoesQualify(totalBet); };
  return static_cast<std::int32_t>(std::ranges::count_if(GetAllTiers(totalBet), qualifies));
}

std::int64_t JackpotGameDecorator::GetScalableMultiplier(std::int64_t lineBet) const {
  // The game is touched only when a scalable tier is asked. Dispose empties the tiers along with
  // the game, so the result is then 1.
  return LargestFactor(
      tiers_, [&](const auto& tier) { return tier.GetScalingFactorForBet(lineBet, game_->GameId()); });
}

std::int64_t JackpotGameDecorator::GetHighestScalableMultiplier() const {
  return LargestFactor(tiers_, [](const auto& tier) { return tier.GetHighestScalingFactor(); });
}

bool JackpotGameDecorator::HasJackpotDisplaysOfType(JackpotDisplayType type) const {
  // Only a Single jackpot is looked at, and without a bet that is the one with the highest minimum
  // wager.
  const auto tier = game_ ? game_->GetSingleTierJackpot(Jackpots::NoBet) : nullptr;
  return tier && tier->DisplayType() == type;
}

bool JackpotGameDecorator::HasJackpotsOfType(JackpotTemplateType type) const {
  return game_ && game_->HasJackpotsOfType(type);
}

bool JackpotGameDecorator::HasJackpotLinksOfType(LinkType type) const {
  // Bolted-on jackpots do not count: the link type is read from the in-game tiers that are chosen
  // without a bet.
  const auto tiers = GetInGameProgressiveTiers(Jackpots::NoBet);
  return std::ranges::any_of(tiers, [type](const auto& tier) { return tier->Tier()->LinkType() == type; });
}

bool JackpotGameDecorator::DoesTierWithNameQualify(std::string_view tierName, std::int64_t totalBet) const {
  return std::ranges::any_of(tiers_, [&](const auto& each) {
    const auto name = each.second->Name();
    // Searches every decorated tier, not just those chosen for the bet. A tier without a name
    // never matches, and letter case is ignored.
    return name && EqualsIgnoringCase(*name, tierName) && each.second->DoesQualify(totalBet);
  });
}

bool JackpotGameDecorator::IsLinked() const { return game_ && game_->IsLinked(); }

std::int32_t JackpotGameDecorator::GameId() const { return game_ ? game_->GameId() : -1; }

bool JackpotGameDecorator::HasTiers() const {
  return std::ranges::any_of(tiers_, [](const auto& each) { return each.second->Tier()->HasValidStatus(); });
}

std::vector<JackpotTopperDisplay> JackpotGameDecorator::TopperDisplays() const {
  return game_ ? game_->TopperDisplays() : std::vector<JackpotTopperDisplay>();
}

Text JackpotGameDecorator::LobbyComponentName() const { return game_ ? game_->LobbyComponentName() : Text(); }

Ref<IJackpotTierDecorator> JackpotGameDecorator::GetSingleTierJackpot(std::int64_t totalBet) const {
  const auto tier = game_ ? game_->GetSingleTierJackpot(totalBet) : nullptr;
  // The list can be empty even when the game has a tier, namely when no decorator has its hash.
  const auto decorated = tier ? Decorated({tier}) : Tiers();
  return decorated.empty() ? nullptr : decorated.front();
}

JackpotGameDecorator::Tiers JackpotGameDecorator::GetInGameProgressiveTiers(std::int64_t totalBet) const {
  return game_ ? Decorated(game_->GetInGameProgressiveTiers(totalBet)) : Tiers();
}

JackpotGameDecorator::Tiers JackpotGameDecorator::GetMultiLevelProgressiveTiers(std::int64_t totalBet) const {
  auto tiers = game_ ? Decorated(game_->GetMultiLevelProgressiveTiers(totalBet)) : Tiers();
  // Turns the jackpot's own order round: tiers at 0, 1, 2 are returned as 2, 1, 0.
  std::ranges::reverse(tiers);
  return tiers;
}

const JackpotGameDecorator::Tiers& JackpotGameDecorator::GetAllTiers(std::int64_t totalBet) const {
  const auto known = tiersCache_.find(totalBet);
  // A reference into the map is returned. Adding other bets does not move existing entries of a
  // std::map, so it holds until Dispose clears the cache.
  return known != tiersCache_.end() ? known->second : tiersCache_[totalBet] = FindAllTiers(totalBet);
}

JackpotGameDecorator::Tiers JackpotGameDecorator::FindAllTiers(std::int64_t totalBet) const {
  // The order of these checks is the precedence: a game with a Single and a Wap jackpot gives just
  // the Single tier, or nothing if the bet does not fit it.
  if (HasJackpotsOfType(JackpotTemplateType::Single)) {
    const auto tier = GetSingleTierJackpot(totalBet);
    return tier ? Tiers{tier} : Tiers();
  }
  if (HasJackpotsOfType(JackpotTemplateType::MultiTier)) return GetMultiLevelProgressiveTiers(totalBet);
  if (HasJackpotsOfType(JackpotTemplateType::Sap) || HasJackpotsOfType(JackpotTemplateType::Wap)) {
    return GetInGameProgressiveTiers(totalBet);
  }
  return {};
}

JackpotGameDecorator::Tiers JackpotGameDecorator::Decorated(
    const std::vector<Ref<Jackpots::ITier>>& tiers) const {
  Tiers decorated;
  for (const auto& tier : tiers) {
    const auto found = tiers_.find(tier->Hash());
    if (found != tiers_.end()) decorated.push_back(found->second);
  }
  return decorated;
}

void JackpotGameDecorator::Dispose() {
  // Raised before anything is cleared, so that handlers can still query the game and its tiers.
  Lumen::Frames::Attempt(nullptr, [this] { JackpotRemoved.Raise(); });
  game_ = nullptr;
  tiers_.clear();
  tiersCache_.clear();
}

}  // namespace Veltro
