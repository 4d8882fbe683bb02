/*
 * Makes the bonus object that fits the "type" in its JSON. CreateFrom looks the name up in a fixed
 * table and lets the matching class read the JSON; ReadAll does this for each item of "bonuses".
 * An unknown type loses only its own item, but a known one with broken members throws and ends the
 * reading of the whole list.
 */
#include "contracts/bonuses/BonusFactory.h"

#include "base/Format.h"
#include "contracts/bonuses/RewardingBonus.h"
#include "contracts/bonuses/ScheduledBonus.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/progress/CorrimBonus.h"
#include "contracts/progress/Level.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

Ref<IBonus> BonusFactory::CreateFrom(const JsonValue& json) {
  // The names must match those in Bonus::GetType. A name found only here still makes a bonus, but
  // with the type UnknownBonus; one found only there makes none.
  static constexpr std::array Kinds{
      KindOf<IBonus, CashbackBonus>("cashback_bonus"),
      KindOf<IBonus, SpinWheelBonus>("spin_wheel_bonus"),
      KindOf<IBonus, DailyReturnBonus>("daily_bonus"),
      KindOf<IBonus, TimeBonus>("time_bonus"),
      KindOf<IBonus, FriendsBonus>("friends_bonus"),
      KindOf<IBonus, FacebookConnectBonus>("facebook_connect_bonus"),
      KindOf<IBonus, FriendsReferralBonus>("friends_referral_bonus"),
      KindOf<IBonus, LevelUpBonus>("level_up_bonus"),
      KindOf<IBonus, InstantRewardBonus>("instant_reward_bonus"),
      KindOf<IBonus, TurboRewardBonus>("turbo_reward_bonus"),
      KindOf<IBonus, DailyRewardBonus>("daily_reward_bonus"),
      KindOf<IBonus, ManualOtherBonus>("manual_other_bonus"),
      KindOf<IBonus, ManualVipWeeklyBonus>("manual_vip_weekly_bonus"),
      KindOf<IBonus, ManualVipDiscretionaryBonus>("manual_vip_discretionary_bonus"),
      KindOf<IBonus, CorrimBonus>("corrim_bonus"),
      KindOf<IBonus, CorrimHeadStartBonus>("corrim_headstart_bonus"),
      KindOf<IBonus, MiniBonus>("mini_bonus"),
      KindOf<IBonus, ClubParticipationBonus>("club_participation_bonus"),
      KindOf<IBonus, SocialConnectBonus>("social_connect_bonus"),
      KindOf<IBonus, ItemUnlockBonus>("item_unlock_bonus"),
      KindOf<IBonus, RangeRewardBonus>("range_reward_bonus"),
      KindOf<IBonus, OutOfCoinsBonus>("out_of_coins_bonus")};
  const auto type = json.Find("type");
  // Gives null without a warning; ReadAll is the one that warns.
  return type ? ReadKind(Kinds, type->AsText(), json) : nullptr;
}

void BonusFactory::ReadAll(const JsonValue& json, const std::string& record, List<Ref<IBonus>>& bonuses,
                           Absent absent) {
  const auto read = [&record](const JsonValue& item) {
    auto bonus = CreateFrom(item);
    if (!bonus) {
      DataContracts::Logger::Warn.Raise(record, Format("Not supported bonus [{0}]", item.Compact()));
    }
    // Null tells EachKnownItem to leave this item out of the list.
    return bonus;
  };
  EachKnownItem(json, "bonuses", bonuses, read, absent);
}

}  // namespace Veltro
