/*
 * Reads the members that bonuses have in common and finds the enum value for a type's name.
 * Without an id or a type reading throws, while the optional members keep their defaults. An
 * unknown name is no error here: GetType warns and returns UnknownBonus. BonusFactory keeps its
 * own table from the same names to classes, so a new type needs an entry in both.
 */
#include "contracts/bonuses/Bonus.h"

#include <cmath>

#include "base/Format.h"
#include "contracts/player/Loyalty.h"
#include "contracts/registry/Registry.h"

namespace Veltro {
namespace {

// Parts of a coin aren't paid: unlike other amounts, this one is never rounded up.
std::int64_t ToWholeCoins(const JsonValue& json) {
  const double coins = json.AsDouble();
  // The check must come before the cast, which is undefined for a value that int64 can't hold.
  // 0x1p63 is one more than the largest int64, so 1e19 throws; the negated comparison also catches
  // NaN, for which < is false.
  if (!(std::abs(coins) < 0x1p63)) throw JsonException("The amount of a bonus is too large");
  // The cast cuts towards zero: 99.99 gives 99 and -0.5 gives 0.
  return static_cast<std::int64_t>(coins);
}

}  // namespace

void Bonus::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "type", TypeString);
  // Needs the text read on the line before.
  Type = GetType(TypeString);
  if (const auto amount = json.Find("amount")) Amount = ToWholeCoins(*amount);
  EachItem<LoyaltyMultiplier>(json, "loyalty_multipliers", LoyaltyMultipliers);
  Optional(json, "collected", IsCollected);
  Optional(json, "notification_text", NotificationText);
  Optional(json, "localised_notification_text", LocalisedNotificationText);
  Optional(json, "display_name", DisplayName);
  Optional(json, "notification_profile", NotificationProfile);
  Optional(json, "notification_title", NotificationTitle);
  Optional(json, "localised_notification_title", LocalisedNotificationTitle);
  Optional(json, "notification_ref", NotificationRef);
  Optional(json, "banner_text", BannerText);
  Items<LeaguesMultiplier>(json, "leagues_multipliers", LeaguesMultipliers);
  Optional(json, "ch", NotificationChannel);
  Optional(json, "ca", NotificationCampaign);
}

BonusType Bonus::GetType(const Text& text) {
  // "daily_bonus" is DailyReturnBonus, while DailyRewardBonus has "daily_reward_bonus"; the two
  // are easily swapped.
  static constexpr auto Names =
      NamesOf<BonusType>({{BonusType::CashbackBonus, "cashback_bonus"},
                          {BonusType::SpinWheelBonus, "spin_wheel_bonus"},
                          {BonusType::DailyReturnBonus, "daily_bonus"},
                          {BonusType::TimeBonus, "time_bonus"},
                          {BonusType::FriendsBonus, "friends_bonus"},
                          {BonusType::FacebookConnectBonus, "facebook_connect_bonus"},
                          {BonusType::FriendsReferralBonus, "friends_referral_bonus"},
                          {BonusType::LevelUpBonus, "level_up_bonus"},
                          {BonusType::InstantRewardBonus, "instant_reward_bonus"},
                          {BonusType::TurboRewardBonus, "turbo_reward_bonus"},
                          {BonusType::DailyRewardBonus, "daily_reward_bonus"},
                          {BonusType::ManualOtherBonus, "manual_other_bonus"},
                          {BonusType::ManualVipWeeklyBonus, "manual_vip_weekly_bonus"},
                          {BonusType::ManualVipDiscretionaryBonus, "manual_vip_discretionary_bonus"},
                          {BonusType::CorrimBonus, "corrim_bonus"},
                          {BonusType::CorrimHeadStartBonus, "corrim_headstart_bonus"},
                          {BonusType::MiniBonus, "mini_bonus"},
                          {BonusType::ClubParticipationBonus, "club_participation_bonus"},
                          {BonusType::SocialConnectBonus, "social_connect_bonus"},
                          {BonusType::ItemUnlockBonus, "item_unlock_bonus"},
                          {BonusType::RangeRewardBonus, "range_reward_bonus"},
                          {BonusType::OutOfCoinsBonus, "out_of_coins_bonus"}});
  const BonusType type = Names.Create(text);
  if (type == BonusType::UnknownBonus) {
    // The record name stays empty, as this method is given only the type's text.
    DataContracts::Logger::Warn.Raise("", Format("Unsupported bonus type {0}", text));
  }
  return type;
}

}  // namespace Veltro
