/*
 * Declares the members that bonuses have in common and the types they can have. Read fills both
 * the received type name and its enum value, and the concrete classes add what is special to them.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

struct LeaguesMultiplier;
struct LoyaltyMultiplier;

enum class BonusType : std::int32_t {
  // Being first it has the value 0, which a zeroed BonusType therefore means.
  UnknownBonus,
  CashbackBonus,
  SpinWheelBonus,
  DailyReturnBonus,
  TimeBonus,
  FriendsBonus,
  FacebookConnectBonus,
  FriendsReferralBonus,
  LevelUpBonus,
  InstantRewardBonus,
  TurboRewardBonus,
  DailyRewardBonus,
  ManualOtherBonus,
  ManualVipWeeklyBonus,
  ManualVipDiscretionaryBonus,
  CorrimBonus,
  CorrimHeadStartBonus,
  MiniBonus,
  ClubParticipationBonus,
  SocialConnectBonus,
  ItemUnlockBonus,
  RangeRewardBonus,
  OutOfCoinsBonus
};

// Free coins or rewards for the player. Its type chooses the class, see BonusFactory.
struct Bonus : IJsonReadable {
  std::int32_t Id = 0;
  // Keeps the name as it was sent, even where Type is UnknownBonus.
  Text TypeString;
  BonusType Type = BonusType::UnknownBonus;
  // Whole coins, cut towards zero when read.
  std::int64_t Amount = 0;
  List<Ref<const LoyaltyMultiplier>> LoyaltyMultipliers;
  bool IsCollected = false;
  Text NotificationText;
  Text LocalisedNotificationText;
  Text DisplayName;
  Text NotificationProfile;
  Text NotificationTitle;
  Text LocalisedNotificationTitle;
  Text NotificationRef;
  Text BannerText;
  List<Ref<const LeaguesMultiplier>> LeaguesMultipliers;
  std::int32_t NotificationChannel = 0;
  std::int32_t NotificationCampaign = 0;

  void Read(const JsonValue& json) override;

  static BonusType GetType(const Text& text);
};
using IBonus = Bonus;

}  // namespace Veltro
