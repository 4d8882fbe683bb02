/*
 * Checks that pushes become the right records and that broken ones are rejected. The progress
 * pushes are parsed through Factory, as whole messages, while the updates of clubs and
 * thermometers are read directly with Read<T>. Together the cases show the two policies: progress
 * records put up with gaps, updates fail on them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/leagues/ParticipantStatus.h"
#include "contracts/missions/MissionObjective.h"
#include "contracts/pushes/Progress.h"
#include "contracts/pushes/Updates.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"
#include "contracts/thermometer/ThermometerConfig.h"

namespace Veltro {
namespace {

TEST(PushesTest, ProgressIsReadByTheRegistry) {
  const auto stashes = Factory<IStashesProgressMessage>::Parse(*KeptJson::Parse(
      R"({"event": "stashes_progress", "timestamp": "2021-03-04T05:06:07+02:00",
          "stashes": [null, {"id": 3, "current_reward_amount": 5000000000, "previous_reward_amount": 4000000000}]})"));
  // 05:06:07 at two hours ahead of UTC is 03:06:07 in UTC.
  EXPECT_EQ(stashes->Timestamp, DateTime::Of(2021, 3, 4, 3, 6, 7));
  // The null was dropped, so the stash with id 3 comes first. The size is asserted because front()
  // needs an item.
  ASSERT_EQ(stashes->Stashes->size(), 1);
  EXPECT_EQ(stashes->Stashes->front()->CurrentRewardAmmount, 5'000'000'000);
  EXPECT_EQ(stashes->Stashes->front()->PreviousRewardAmount, 4'000'000'000);

  const auto passes = Factory<IBattlePassProgressMessage>::Parse(*KeptJson::Parse(
      R"({"battle_passes": [{"source": {"type": "currency"}, "tiers": [{"status": "unlocked", "previous_status": "Locked"}]}]})"));
  const auto pass = passes->BattlePasses->front();
  EXPECT_EQ(pass->Source->Type, BattlePassSourceType::Currency);
  EXPECT_EQ(pass->Tiers->front()->Status, BattlePassTierStatus::Unlocked);
  // "Locked" with a capital isn't the text "locked", so it is not recognised.
  EXPECT_EQ(pass->Tiers->front()->PreviousStatus, BattlePassTierStatus::Unknown);

  // The record has no fields; all that counts is that there is one.
  EXPECT_TRUE(Factory<ISeasonUnlockedPush>::Parse(*KeptJson::Parse(R"({"event": "season_unlocked"})")));
}

TEST(PushesTest, AClubHearsOfItsObjectives) {
  const auto update = Read<MissionProgressUpdate>(R"({"club_id": 4, "objectives": [{"instance_id": "daily",
      "status": "in_progress", "difficulty_label": "hard", "targets": [{"value": 50, "target_value": 200, "percent": 25}]}]})");
  const auto objective = update->MissionObjectives->front();
  EXPECT_EQ(objective->InstanceId, "daily");
  EXPECT_EQ(objective->Status, MissionObjectiveStatusType::InProgress);
  // The label "hard" alone doesn't make an objective count as hard.
  EXPECT_FALSE(MissionObjectiveExtensions::IsDifficultyHard(*objective));
  // The cast gives null if the target was read as another class, so the two checks below depend on
  // it.
  const auto target = dynamic_pointer_cast<IPlwMissionObjectiveTarget>(objective->Targets->front());
  EXPECT_EQ(target->TargetValue, 200);
  EXPECT_EQ(target->Percentage, 25);
  // The list of objectives is required, although the field starts as an empty one.
  EXPECT_THROW(Read<MissionProgressUpdate>(R"({"club_id": 4})"), JsonException);
}

TEST(PushesTest, WhatAnUpdateNestsMayBeEmpty) {
  // A null status is valid and means there is none, but an empty object lacks members that a
  // status needs.
  EXPECT_FALSE(Read<ParticipantStatusUpdate>(R"({"participant_status": null})")->ParticipantStatus);
  EXPECT_THROW(Read<ParticipantStatusUpdate>(R"({"participant_status": {}})"), JsonException);
  const auto thermometer = Read<ThermometerUpdate>(R"({"current_value": 5, "thermometer_config": {}})");
  // An empty config is accepted, and its maximum stays unset.
  EXPECT_EQ(thermometer->Config->MaxValue, std::nullopt);
}

}  // namespace
}  // namespace Veltro
