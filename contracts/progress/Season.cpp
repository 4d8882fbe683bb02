/*
 * Reads a season, including the ones before it, and the update that carries a season together with
 * the player and a reward set. Absent single members mostly leave the field as it was, while the
 * lists read by Values and Items become null without an array.
 */
#include "contracts/progress/Season.h"

#include "contracts/player/Player.h"
#include "contracts/player/PlayerProfile.h"
#include "contracts/progress/CorrimRewardSet.h"
#include "contracts/rewards/Reward.h"

namespace Veltro {

void DataContracts::Season::Read(const JsonValue& json) {
  Optional(json, "name", Name);
  Optional(json, "image", Image);
  // Has to come after the outer name and image, so that the inner ones win. The two dates are
  // looked for only in here.
  if (const auto season = json.Find("season")) {
    Optional(*season, "name", Name);
    Optional(*season, "image", Image);
    EpochDate(*season, "start_time", StartTime);
    EpochDate(*season, "end_time", EndTime);
  }
  Duration(json, "time_left", TimeLeft);
  Optional(json, "season_info_popup_seen", SeasonInfoPopupSeen);
  Nested<Season>(json, "previous_season_info", PreviousSeason);
  Optional(json, "corrim_collected", CorrimCollected);
  Optional(json, "biggest_win", BiggestWin);
  Optional(json, "corrim_rewards_count", CorrimRewardsCount);
  Optional(json, "objectives_completed", ObjectivesCompleted);
  // Keeps null items, unlike the Items calls below, which drop them.
  EachItemBy(json, "autocollected_rewards", AutocollectedRewards, &Reward::Create);
  Optional(json, "asset_name", AssetName);
  Optional(json, "locked", Locked);
  // Duration would cut this to whole seconds; 1.5 has to stay 1500 milliseconds.
  if (const auto time = json.Find("spin_locked_time")) SpinLockedTime = ToTimeSpan(time->AsDouble());
  Values(json, "assets", Assets);
  Items<Badge>(json, "badges", Badges);
  Items<HeadStartTierConfiguration>(json, "headstart_configuration", HeadStartConfiguration);
}

void SeasonUpdate::Read(const JsonValue& json) {
  // Fills Error from the same JSON. The members below are read even if there is an error.
  ErrorableData::Read(json);
  Nested<DataContracts::Season>(json, "season", Season);
  Nested<Player>(json, "user", User);
  Nested<Veltro::CorrimRewardSet>(json, "corrim_reward_set", CorrimRewardSet);
}

}  // namespace Veltro
