#pragma once

#include "app/ingame/jackpots/IJackpotTierDecorator.h"
#include "base/Event.h"

namespace Veltro {

// The jackpots of one game as players see them. Without a bet, ask with Jackpots::NoBet.
class IJackpotGameDecorator {
 public:
  using Tiers = std::vector<Ref<IJackpotTierDecorator>>;

  virtual ~IJackpotGameDecorator() = default;

  Event<> TiersChanged;    // in each frame in which the values count
  Event<> JackpotRemoved;  // once the listeners know, everything here reads empty

  virtual bool HasQualifyingJackpots(std::int64_t totalBet) const = 0;
  virtual std::int32_t GetQualifyingTiersCount(std::int64_t totalBet) const = 0;
  virtual bool IsScalable() const = 0;
  virtual std::int64_t GetScalableMultiplier(std::int64_t lineBet) const = 0;  // 1 if nothing is scalable
  virtual std::int64_t GetHighestScalableMultiplier() const = 0;
  virtual bool HasJackpotDisplaysOfType(JackpotDisplayType type) const = 0;
  virtual bool HasJackpotsOfType(JackpotTemplateType type) const = 0;
  virtual bool HasJackpotLinksOfType(LinkType type) const = 0;
  virtual bool DoesTierWithNameQualify(std::string_view tierName, std::int64_t totalBet) const = 0;
  virtual bool IsLinked() const = 0;
  virtual std::int32_t GameId() const = 0;  // -1 without a game
  virtual bool IsValid() const = 0;
  virtual bool HasTiers() const = 0;  // of which the server has told a value
  virtual std::vector<JackpotTopperDisplay> TopperDisplays() const = 0;
  virtual Text LobbyComponentName() const = 0;

  virtual Ref<IJackpotTierDecorator> GetSingleTierJackpot(std::int64_t totalBet) const = 0;  // none: null
  virtual Tiers GetInGameProgressiveTiers(std::int64_t totalBet) const = 0;
  virtual Tiers GetMultiLevelProgressiveTiers(std::int64_t totalBet) const = 0;
  virtual const Tiers& GetAllTiers(std::int64_t totalBet) const = 0;  // of the kind that the game has
};

}  // namespace Veltro
