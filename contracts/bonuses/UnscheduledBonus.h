/*
 * Declares bonuses that extend Bonus without the time left and expiry of the scheduled ones. Some
 * add amounts, limits or friends and read them in their own Read. Others add no data and use the
 * inherited Read, so that code can still tell them apart by type.
 */
#pragma once

#include "contracts/bonuses/Bonus.h"

namespace Veltro {

struct LoyaltyTier;

// Pays back a part of what was lost.
struct CashbackBonus : Bonus {
  std::int64_t MinCollectValue = 0;
  std::int64_t MaxCollectValue = 0;
  List<Ref<const LoyaltyTier>> LoyaltyTiers;

  void Read(const JsonValue& json) override;
};
using ICashbackBonus = const CashbackBonus;

struct FacebookConnectBonus : Bonus {
  std::int64_t DisplayAmount = 0;

  // An uncollected amount of 1 is ready; an amount of 0, or one already collected, is not.
  bool IsReady() const { return Amount >= 1 && !IsCollected; }
  void Read(const JsonValue& json) override;
};
using IFacebookConnectBonus = const FacebookConnectBonus;

struct SocialConnectBonus : Bonus {
  std::int64_t DisplayAmount = 0;
  std::int64_t CollectedAmount = 0;

  void Read(const JsonValue& json) override;
};
using ISocialConnectBonus = const SocialConnectBonus;

struct FriendsReferralBonus : Bonus {
  std::int64_t PerFriend = 0;
  std::int32_t NumberOfFriends = 0;
  List<Text> Friends;

  void Read(const JsonValue& json) override;
};

struct ClubParticipationBonus : Bonus {};
using IClubParticipationBonus = const ClubParticipationBonus;

// Granted by the staff.
struct ManualBonus : Bonus {
  // Looks at the amount alone, unlike FacebookConnectBonus, where collecting ends the readiness.
  bool IsReady() const { return Amount > 0; }
};
using IManualBonus = const ManualBonus;

// These three differ in type alone, so a change to ManualBonus::IsReady reaches them all.
struct ManualOtherBonus : ManualBonus {};
struct ManualVipWeeklyBonus : ManualBonus {};
struct ManualVipDiscretionaryBonus : ManualBonus {};
using IManualOtherBonus = const ManualOtherBonus;
using IManualVipWeeklyBonus = const ManualVipWeeklyBonus;
using IManualVipDiscretionaryBonus = const ManualVipDiscretionaryBonus;

}  // namespace Veltro
