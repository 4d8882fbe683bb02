/*
 * Keeps a jackpot's tiers in step with what the backend tells, and answers which bets qualify and
 * what the games' tables add. The constructor builds the tiers from the template. Statuses then
 * pass IsNews, which drops old ones, and reach Apply, which hands each tier its part. Update
 * applies a status as it comes, while UpdateWinningJackpot first merges it into the last one.
 * AssignGame and UnassignGame tell the tiers whose tables to use.
 */
#include "app/ingame/jackpots/Jackpot.h"

#include <algorithm>

#include "core/log/Log.h"

namespace Veltro::Jackpots {
namespace {

// The largest of the amounts that the games' tables have for a bet.
class Largest {
 public:
  explicit Largest(std::int64_t bet) : bet_(bet) {}

  void Add(std::int64_t bet, std::int64_t amount) {
    // For a bet of 10, the entries 10:3, 20:8 and 10:5 give 5; for NoBet they give 8. The first
    // match counts whatever its amount, as it is compared with itself.
    if (bet_ == NoBet || bet_ == bet) found_ = std::max(found_.value_or(amount), amount);
  }
  std::int64_t Or(std::int64_t otherwise) const { return found_.value_or(otherwise); }

 private:
  const std::int64_t bet_;
  std::optional<std::int64_t> found_;
};

}  // namespace

// ---- JackpotTier

std::string JackpotTier::Hash() const { return Format("{0}-{1}-{2}", template_->Id, Type(), Position()); }

bool JackpotTier::DoesQualify(std::int64_t totalBet) const {
  // Both ends belong to the range. With MinWager 50, QualifyingBet 100 and MaxWager 500, a bet of
  // 100 or 500 qualifies, one of 50 doesn't.
  return totalBet >= std::max(template_->MinWager, tier_->QualifyingBet) && totalBet <= template_->MaxWager;
}

std::int64_t JackpotTier::GetTopupForBet(std::int64_t lineBet, std::optional<std::int32_t> gameId) const {
  Largest topup(lineBet);
  for (const auto& [id, game] : games_) {
    // Without a gameId, value_or yields the id itself, so no game is left out for its id.
    if (id != gameId.value_or(id) || !game->WinTopups) continue;
    for (const auto& level : *game->WinTopups) {
      const auto found = level->TopupsPerTier.find(Position());
      topup.Add(level->BetLevel, found == level->TopupsPerTier.end() ? 0 : found->second);
    }
  }
  return topup.Or(0);
}

std::int64_t JackpotTier::GetScalingFactorForBet(std::int64_t lineBet,
                                                 std::optional<std::int32_t> gameId) const {
  Largest factor(lineBet);
  for (const auto& [id, game] : games_) {
    if (id != gameId.value_or(id) || !game->ScalableMultipliers) continue;
    for (const auto& [bet, multiplier] : *game->ScalableMultipliers) factor.Add(bet, multiplier);
  }
  // Without a matching entry the factor is 1, which leaves an amount as it is.
  return factor.Or(1);
}

void JackpotTier::Update(const IJackpotTierStatus& status) {
  hasValidStatus_ = true;
  startingFund_ = status.StartingFund;
  currentValue_ = status.Value;
  // A status without a name keeps the one known so far.
  if (status.TierName) name_ = status.TierName;
}

// ---- Jackpot

Jackpot::Jackpot(Ref<IJackpotTemplate> jackpot) : template_(std::move(jackpot)) {
  const auto addAll = [this](const auto& tiers) {
    for (const auto& tier : tiers) {
      // Two at one position would share a hash, and one of them never hears of its value.
      if (!TryGetTier(tier->Position)) tiers_.push_back(MakeRef<JackpotTier>(template_, tier));
    }
  };
  if (const auto multiTier = dynamic_pointer_cast<IJackpotMultiTierTemplate>(template_)) {
    addAll(*multiTier->Tiers);
  } else if (const auto inGame = dynamic_pointer_cast<IInGameProgressiveJackpotTemplate>(template_)) {
    addAll(*inGame->Tiers);
  } else {
    // Any other template describes no tiers, so the jackpot as a whole becomes its only one.
    // Veltro::JackpotTier is the template's record, JackpotTier the class of this namespace that
    // wraps it.
    const auto whole = MakeRef<Veltro::JackpotTier>(template_->Type);
    whole->QualifyingBet = template_->MinWager;
    tiers_.push_back(MakeRef<JackpotTier>(template_, whole));
  }
}

Ref<JackpotTier> Jackpot::TryGetTier(std::int32_t position) const {
  const auto found = std::ranges::find(tiers_, position, [](const auto& tier) { return tier->Position(); });
  return found == tiers_.end() ? nullptr : *found;
}

// Looks at the template's limits alone. A tier's QualifyingBet can be higher, so a bet may be
// taken here without any tier qualifying.
bool Jackpot::Takes(std::int64_t totalBet) const {
  return template_->MinWager <= totalBet && totalBet <= template_->MaxWager;
}

// Also remembers the time of what it lets through, so ask once per status: a second call with the
// same timestamp says no.
bool Jackpot::IsNews(const Ref<IJackpotStatus>& status) {
  if (!status) return false;
  // A status without a time is always news and leaves lastUpdated_ alone.
  if (!status->Timestamp) return true;
  // After 100, both 90 and another 100 are dropped, and 101 is taken.
  if (*status->Timestamp <= lastUpdated_) return false;
  lastUpdated_ = *status->Timestamp;
  return true;
}

void Jackpot::Update(const Ref<IJackpotStatus>& status) {
  if (IsNews(status)) Apply(status);
}

void Jackpot::UpdateWinningJackpot(const Ref<IJackpotStatus>& status) {
  // The order matters: with no earlier status to merge into, IsNews isn't asked, so the time isn't
  // recorded and a full Update with the same timestamp still gets through.
  if (!status_ || !IsNews(status)) return;
  // A copy, so that the list in status_ stays unchanged while entries are replaced.
  std::vector<Ref<IJackpotTierStatus>> tiers = *status_->JackpotTierStatuses;
  for (auto& known : tiers) {
    const auto tier = TryGetTier(known->Position);
    if (tier && tier->Type() == JackpotTemplateType::Sap) continue;  // each player has her own
    const auto& news = *status->JackpotTierStatuses;
    const auto found = std::ranges::find(news, known->Position, &IJackpotTierStatus::Position);
    // A tier that the news leaves out keeps its known status, and a position found only in the
    // news is ignored.
    if (found != news.end()) known = *found;
  }
  // Everything but the tiers and IsScalable comes from the new status.
  const auto merged = MakeRef<JackpotStatus>(*status);
  merged->JackpotTierStatuses = MakeList(std::move(tiers));
  merged->IsScalable = status_->IsScalable;
  Apply(merged);
}

void Jackpot::Apply(Ref<IJackpotStatus> status) {
  status_ = std::move(status);
  // A Single jackpot has its amounts in the status itself, so they are wrapped as a tier's status
  // and the list of tier statuses isn't read.
  if (template_->Type == JackpotTemplateType::Single) {
    JackpotTierStatus whole;
    whole.StartingFund = status_->StartingFund;
    whole.Value = status_->Value;
    return tiers_.front()->Update(whole);
  }
  for (const auto& told : *status_->JackpotTierStatuses) {
    if (const auto tier = TryGetTier(told->Position)) {
      tier->Update(*told);
    } else {
      Log::Warn("Jackpot", "Jackpot {0} has no tier at position {1}", template_->Id, told->Position);
    }
  }
}

void Jackpot::AssignGame(std::int32_t gameId, const Ref<IGameJackpotTemplate>& game) {
  games_.insert(gameId);
  for (const auto& tier : tiers_) tier->AssignGame(gameId, game);
}

void Jackpot::UnassignGame(std::int32_t gameId) {
  games_.erase(gameId);
  for (const auto& tier : tiers_) tier->UnassignGame(gameId);
}

// Keeps the order of the jackpots and, within each, of its tiers. A jackpot given twice has its
// tiers listed twice.
std::vector<Ref<ITier>> TiersOf(const std::vector<Ref<Jackpot>>& jackpots) {
  std::vector<Ref<ITier>> tiers;
  for (const auto& jackpot : jackpots) {
    tiers.insert(tiers.end(), jackpot->Tiers().begin(), jackpot->Tiers().end());
  }
  return tiers;
}

}  // namespace Veltro::Jackpots
