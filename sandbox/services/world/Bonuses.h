#pragma once

#include <string_view>

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// How bonuses behave for everybody.
struct BonusRules {
  bool WheelWaits = false;                         // as if each player had turned it today
  std::int64_t SecondsToGift = BackendWorld::Day;  // after the first time bonus
  std::int32_t HotRoundsToLantern = 50;
  std::int64_t LeastInLantern = 0;  // however little was wagered for it
};
BOOST_DESCRIBE_STRUCT(BonusRules, (), (WheelWaits, SecondsToGift, HotRoundsToLantern, LeastInLantern))

// Whether a player has connected an account elsewhere, which one of the bonuses is for.
struct ConnectionCorner {
  bool IsConnected = false;
  bool IsBonusPaid = false;  // before they came here
};
BOOST_DESCRIBE_STRUCT(ConnectionCorner, (), (IsConnected, IsBonusPaid))

inline constexpr std::string_view LevelUpBonusType = "level_up_bonus";
inline constexpr std::string_view GiftBonusType = "manual_other_bonus";
inline constexpr std::string_view MeterBonusType = "manual_vip_discretionary_bonus";

// Adds coins to a bonus that waits until the player collects it, and tells them. Without any more coins, they
// hear again of those that wait.
void GrantBonus(BackendWorld& world, BackendWorld::Account& account, std::string_view type,
                std::int64_t coins);

// A part of what players lose on balance comes back. Coins below 0 were won.
void CountLoss(BackendWorld& world, BackendWorld::Account& account, std::int64_t coins);

// As if the player had just collected all of them.
void EmptyBonuses(BackendWorld& world, BackendWorld::Account& account);

}  // namespace Veltro
