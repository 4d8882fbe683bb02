#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/competitions/missions/Quest.h"
#include "app/competitions/missions/TestMissions.h"
#include "core/threads/DeferredCall.h"
#include "core/utilities/Time.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Domains::Missions::Mission;
using Domains::Missions::MissionCollection;
using Domains::Missions::Objective;
using Domains::Missions::Quest;

std::string MissionFor(const std::string& games, int id = 1) {
  return Format(R"({{"instance_id": "{0}", "game_assignment": "list", "game_ids": {1},
      "objectives": [{{"instance_id": "{0}/1"}}]}})",
                id, games);
}

class MissionCollectionTest : public testing::Test {
 protected:
  MissionCollectionTest() { Follow(missions); }

  void Follow(MissionCollection& followed) {
    followed.MissionsAdded.Add(&followed, [this](const auto& all) { Note("+", *all); });
    followed.MissionsRemoved.Add(&followed, [this](const auto& all) { Note("-", *all); });
    followed.ObjectivesAdded.Add(&followed, [this](const auto& all) { Note("+", *all); });
    followed.ObjectivesRemoved.Add(&followed, [this](const auto& all) { Note("-", *all); });
  }
  template <class T>
  void Note(const std::string& sign, const std::vector<Ref<T>>& all) {
    for (const auto& one : all) changes.push_back(sign + one->InstanceId().value_or("?"));
  }
  std::vector<std::string> Changes() { return std::exchange(changes, {}); }

  static List<Ref<DataContracts::Missions::IMission>> Records(const std::vector<std::string>& missions) {
    return Read<DataContracts::Missions::Quest>(R"({"missions": [)" + Join(missions, ", ") + "]}")->Missions;
  }

  TestClock clock;
  const Ref<Time> time = MakeRef<Time>();
  const Ref<DeferredCallFactory> calls = MakeRef<DeferredCallFactory>();
  MissionCollection missions{[this] { return MakeRef<Mission>(time, calls); }};
  std::vector<std::string> changes;
};

TEST_F(MissionCollectionTest, AMissionStaysAsLongAsOneOfItsGamesIsOnOffer) {
  const auto records = Records({MissionFor(R"(["1", "daily", 2, 9])")});
  missions.Update(records);
  EXPECT_THAT(Changes(), IsEmpty());
  missions.Update(GamesOnOffer({1, 2, 3}));
  missions.Update(records);
  EXPECT_THAT(Changes(), ElementsAre("+1/1", "+1"));
  EXPECT_THAT(missions.Items().front()->GameIds(), ElementsAre(1, 2, 9));

  missions.Update(GamesOnOffer({2, 4}));
  EXPECT_THAT(Changes(), IsEmpty());
  missions.Update(GamesOnOffer({4}));
  EXPECT_THAT(Changes(), ElementsAre("-1/1", "-1"));
  EXPECT_THAT(missions.Items(), IsEmpty());
}

TEST_F(MissionCollectionTest, OneForAllGamesHasThoseThatWereKnownWhenItCame) {
  missions.Update(GamesOnOffer({1, 2}));
  missions.Update(Records({R"({"instance_id": "1", "game_assignment": "all"})"}));
  missions.Update(GamesOnOffer({2, 3}));
  EXPECT_THAT(Changes(), ElementsAre("+1"));
  missions.Update(GamesOnOffer({3}));
  EXPECT_THAT(Changes(), ElementsAre("-1"));
}

TEST_F(MissionCollectionTest, AListSaysWhichMissionsThereAre) {
  missions.Update(GamesOnOffer({1}));
  missions.Update(Records({MissionFor("[1]", 1), MissionFor("[1]", 2)}));
  EXPECT_THAT(Changes(), ElementsAre("+1/1", "+2/1", "+1", "+2"));
  const auto first = missions.Items().front();
  int completions = 0;
  missions.MissionCompleted.Add(&missions, [&](const auto&) { ++completions; });

  missions.Update(Records({MissionFor("[8]", 1), R"({"instance_id": "3", "game_ids": null})"}));
  EXPECT_THAT(Changes(), ElementsAre("-2/1", "-2"));
  EXPECT_THAT(missions.Items(), ElementsAre(first));  // named, though without a game that is known
  first->Update(Read<DataContracts::Missions::Mission>(R"({"instance_id": "1", "status": "completed"})"));
  EXPECT_EQ(completions, 1);

  missions.Dispose();
  EXPECT_THAT(Changes(), ElementsAre("-1/1", "-1"));
  first->Update(Read<DataContracts::Missions::Mission>(R"({"status": "in_progress"})"));
  first->Update(Read<DataContracts::Missions::Mission>(R"({"status": "completed"})"));
  EXPECT_EQ(completions, 1);
}

TEST_F(MissionCollectionTest, MissionsOfAQuestRunInItsTimeUntilItIsGone) {
  auto quest = std::make_unique<Quest>(time, calls);
  quest->Update(GamesOnOffer({1}));
  const auto record = MakeRef<DataContracts::Missions::Quest>();
  record->StartTime = time->Now() - TimeSpan::FromHours(1);
  record->EndTime = time->Now() + TimeSpan::FromHours(1);
  record->Missions = Records({MissionFor("[1]")});
  quest->Update(record);
  EXPECT_EQ(quest->Lifecycle().State(), Missions::State::Running);
  const auto mission = quest->Items().front();
  EXPECT_EQ(mission->Lifecycle().EndTime(), record->EndTime);

  Follow(*quest);
  quest->Update(record);
  EXPECT_THAT(Changes(), IsEmpty());
  quest.reset();
  EXPECT_EQ(mission->Lifecycle().EndTime(), DateTime());
}

TEST_F(MissionCollectionTest, CanNotDoWithoutItsCollaborators) {
  EXPECT_THROW(MissionCollection(nullptr), ArgumentException);
  EXPECT_THROW(Mission(nullptr, calls), ArgumentException);
  EXPECT_THROW(Quest(time, nullptr), ArgumentException);
}

}  // namespace
}  // namespace Veltro
