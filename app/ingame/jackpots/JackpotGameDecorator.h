/*
 * Declares the view-facing wrapper of a game's jackpots, which joins a shared, read-only
 * JackpotGame with the tier decorators made for it. The lookups by bet all end in Decorated, and
 * the list for a bet is cached. Dispose ends its use, after which IsValid is false.
 */
#pragma once

#include <map>

#include "app/ingame/jackpots/IJackpotGameDecorator.h"

namespace Veltro {

class JackpotGame;

class JackpotGameDecorator final : public IJackpotGameDecorator {
 public:
  // The decorators are fixed from here on: a tier that has none in this list is left out of later
  // answers.
  JackpotGameDecorator(Ref<const JackpotGame> game, const Tiers& tiers);

  bool HasQualifyingJackpots(std::int64_t totalBet) const override;
  std::int32_t GetQualifyingTiersCount(std::int64_t totalBet) const override;
  bool IsScalable() const override { return isScalable_; }
  std::int64_t GetScalableMultiplier(std::int64_t lineBet) const override;
  std::int64_t GetHighestScalableMultiplier() const override;
  bool HasJackpotDisplaysOfType(JackpotDisplayType type) const override;
  bool HasJackpotsOfType(JackpotTemplateType type) const override;
  bool HasJackpotLinksOfType(LinkType type) const override;
  bool DoesTierWithNameQualify(std::string_view tierName, std::int64_t totalBet) const override;
  bool IsLinked() const override;
  std::int32_t GameId() const override;
  bool IsValid() const override { return static_cast<bool>(game_); }
  bool HasTiers() const override;
  std::vector<JackpotTopperDisplay> TopperDisplays() const override;
  Text LobbyComponentName() const override;

  Ref<IJackpotTierDecorator> GetSingleTierJackpot(std::int64_t totalBet) const override;
  Tiers GetInGameProgressiveTiers(std::int64_t totalBet) const override;
  Tiers GetMultiLevelProgressiveTiers(std::int64_t totalBet) const override;
  // Don't keep the reference beyond Dispose, which destroys the cached lists.
  const Tiers& GetAllTiers(std::int64_t totalBet) const override;

  void Dispose();

 private:
  Tiers FindAllTiers(std::int64_t totalBet) const;
  // Keeps the order of the given tiers and drops those whose hash is unknown, so the result can be
  // shorter.
  Tiers Decorated(const std::vector<Ref<Jackpots::ITier>>& tiers) const;

  Ref<const JackpotGame> game_;
  std::map<std::string, Ref<IJackpotTierDecorator>> tiers_;  // by hash
  mutable std::map<std::int64_t, Tiers> tiersCache_;         // by bet: views ask in each frame
  // Set once at construction, so it keeps its value after Dispose, unlike the answers that ask the
  // game.
  const bool isScalable_;
};

}  // namespace Veltro
