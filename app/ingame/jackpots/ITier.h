#pragma once

#include <limits>

#include "contracts/jackpots/JackpotTemplate.h"

namespace Veltro::Jackpots {

// Given as a bet while there is none: it finds the largest value of all bets.
inline constexpr std::int64_t NoBet = std::numeric_limits<std::int64_t>::max();

// One of the amounts that a jackpot can pay.
class ITier {
 public:
  virtual ~ITier() = default;

  virtual JackpotDisplayType DisplayType() const = 0;
  virtual bool IsScalable() const = 0;  // with the line's bet
  virtual Veltro::LinkType LinkType() const = 0;
  virtual JackpotTemplateType Type() const = 0;
  virtual std::int32_t Position() const = 0;
  virtual Text Name() const = 0;
  virtual std::int64_t StartingFund() const = 0;  // where a sign can start to count
  virtual std::int64_t CurrentValue() const = 0;  // as the server has told it
  virtual bool HasValidStatus() const = 0;        // the server has told it at all
  virtual std::string Hash() const = 0;           // the same for the same tier in each session
  virtual bool DoesQualify(std::int64_t totalBet) const = 0;
  // Those of one game, or the largest of all games.
  virtual std::int64_t GetTopupForBet(std::int64_t lineBet,
                                      std::optional<std::int32_t> gameId = {}) const = 0;
  virtual std::int64_t GetScalingFactorForBet(std::int64_t lineBet,
                                              std::optional<std::int32_t> gameId = {}) const = 0;
  virtual List<Ref<const Requirement>> Requirements() const = 0;
};

}  // namespace Veltro::Jackpots
