/*
 * Keeps the running state of jackpots between backend updates. A Jackpot ties one template to its
 * latest status and its tiers, and the tiers answer through ITier with fixed settings from the
 * templates and amounts that updates change. Games are assigned by id with their own templates, so
 * that a tier can give top-ups and scaling factors for one game. The number of assigned games also
 * decides whether a jackpot is linked.
 */
#pragma once

#include <map>
#include <set>

#include "app/ingame/jackpots/ITier.h"
#include "contracts/jackpots/JackpotStatus.h"

namespace Veltro::Jackpots {

class JackpotTier final : public ITier {
 public:
  // The name is read from tier_ and not from the parameter, which has been moved from by then.
  // Members are initialised in the order of their declaration, so tier_ must stay declared before
  // name_.
  JackpotTier(Ref<IJackpotTemplate> jackpot, Ref<IJackpotTier> tier)
      : template_(std::move(jackpot)), tier_(std::move(tier)), name_(tier_->Name) {}

  JackpotDisplayType DisplayType() const override { return template_->DisplayType; }
  bool IsScalable() const override { return template_->IsScalable; }
  Veltro::LinkType LinkType() const override { return template_->LinkType; }
  JackpotTemplateType Type() const override { return tier_->Type; }
  std::int32_t Position() const override { return tier_->Position; }
  Text Name() const override { return name_; }
  std::int64_t StartingFund() const override { return startingFund_; }
  std::int64_t CurrentValue() const override { return currentValue_; }
  bool HasValidStatus() const override { return hasValidStatus_; }
  std::string Hash() const override;
  bool DoesQualify(std::int64_t totalBet) const override;
  std::int64_t GetTopupForBet(std::int64_t lineBet, std::optional<std::int32_t> gameId = {}) const override;
  std::int64_t GetScalingFactorForBet(std::int64_t lineBet,
                                      std::optional<std::int32_t> gameId = {}) const override;
  List<Ref<const Requirement>> Requirements() const override { return template_->Requirements; }

  const Ref<IJackpotTier>& TierTemplate() const { return tier_; }
  void Update(const IJackpotTierStatus& status);
  // A second assignment for the same game replaces the template that stood there.
  void AssignGame(std::int32_t gameId, Ref<IGameJackpotTemplate> game) { games_[gameId] = std::move(game); }
  void UnassignGame(std::int32_t gameId) { games_.erase(gameId); }

 private:
  const Ref<IJackpotTemplate> template_;
  const Ref<IJackpotTier> tier_;
  std::map<std::int32_t, Ref<IGameJackpotTemplate>> games_;
  Text name_;
  std::int64_t startingFund_ = 0;
  std::int64_t currentValue_ = 0;
  // Starts as false; JackpotGameDecorator::HasTiers counts a tier only while this is true.
  bool hasValidStatus_ = false;
};

// A jackpot that the backend runs, with what it holds. Several games can share it.
class Jackpot {
 public:
  explicit Jackpot(Ref<IJackpotTemplate> jackpot);

  const IJackpotTemplate& Template() const { return *template_; }
  const Ref<IJackpotStatus>& Status() const { return status_; }
  const std::vector<Ref<JackpotTier>>& Tiers() const { return tiers_; }
  // Looks for a position, not an index into Tiers(). Callers must expect null, as
  // JackpotManager::GetJackpotTier does.
  Ref<JackpotTier> TryGetTier(std::int32_t position) const;
  bool Takes(std::int64_t totalBet) const;

  // A status that is older than the last one changes nothing.
  void Update(const Ref<IJackpotStatus>& status);
  void UpdateWinningJackpot(const Ref<IJackpotStatus>& status);  // after another player's win

  bool HasGames() const { return !games_.empty(); }
  // Two different games are needed. The ids are a set, so a game that is assigned again does not
  // count twice.
  bool IsLinked() const { return games_.size() > 1; }
  void AssignGame(std::int32_t gameId, const Ref<IGameJackpotTemplate>& game);
  void UnassignGame(std::int32_t gameId);

 private:
  bool IsNews(const Ref<IJackpotStatus>& status);
  void Apply(Ref<IJackpotStatus> status);

  const Ref<IJackpotTemplate> template_;
  std::vector<Ref<JackpotTier>> tiers_;  // in the template's order
  std::set<std::int32_t> games_;
  DateTime lastUpdated_;
  Ref<IJackpotStatus> status_;
};

std::vector<Ref<ITier>> TiersOf(const std::vector<Ref<Jackpot>>& jackpots);

}  // namespace Veltro::Jackpots
