#include "app/competitions/missions/Mission.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/competitions/missions/TestMissions.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "core/utilities/Time.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Domains::Missions::Mission;
using Domains::Missions::Objective;
using Missions::State;

class MissionTest : public testing::Test {
 protected:
  MissionTest() {
    Scheduler::Instance();
    mission.Completed.Add(&mission, [this](const auto&) { ++completions; });
  }

  // With "start" and "end" as seconds from now on.
  void Tell(const std::string& members, double start = -1, double end = 60) {
    const auto record = Read<DataContracts::Missions::Mission>("{" + members + "}");
    record->StartTime = time->Now() + TimeSpan::FromSeconds(start);
    record->EndTime = time->Now() + TimeSpan::FromSeconds(end);
    mission.Update(record);
  }
  static std::string ObjectivesWith(const std::vector<std::string>& statuses) {
    std::vector<std::string> all;
    for (const std::string& status : statuses) {
      all.push_back(Format(R"({{"instance_id": "m/{0}", "status": "{1}"}})", all.size() + 1, status));
    }
    return R"("objectives": [)" + Join(all, ", ") + "]";
  }
  void Wait(double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }
  State Now() { return mission.Lifecycle().State(); }

  TestClock clock;
  const Ref<Time> time = MakeRef<Time>();
  Mission mission{time, MakeRef<DeferredCallFactory>()};
  int completions = 0;
};

TEST_F(MissionTest, ItsStateFollowsTheStatusThenTheObjectivesThenTheTime) {
  struct Case {
    std::string Members;
    double Start, End;
    State Expected;
  };
  const std::string done = ObjectivesWith({"completed", "completed"});
  const std::string open = ObjectivesWith({"completed", "in_progress"});
  for (const Case& expected : {
           Case{R"("status": "not_started", )" + done, -1, 1, State::Pending},
           Case{R"("status": "completed", )" + open, 1, 2, State::Completed},
           Case{open, -2, -1, State::Completed},  // what has been completed stays so after the end
           Case{open, -1, 1, State::Running},
           Case{open, -2, -1, State::Ended},
           Case{open, 1, 2, State::Pending},
           Case{done, 1, 2, State::Completed},
           Case{R"("status": "paused", "objectives": [])", -1, 1, State::Running},
       }) {
    SCOPED_TRACE(expected.Members);
    Tell(expected.Members, expected.Start, expected.End);
    EXPECT_EQ(Now(), expected.Expected);
  }
  EXPECT_EQ(completions, 2);
}

TEST_F(MissionTest, BeginsAndEndsByTheServersTimeAlthoughThatIsSetAnew) {
  Tell("", 10, 20);
  Wait(5);
  time->Resync(time->Now() - TimeSpan::FromSeconds(0.4));
  Wait(5);
  EXPECT_EQ(Now(), State::Pending);
  Wait(0.4);
  EXPECT_EQ(Now(), State::Running);
  Wait(10);
  EXPECT_EQ(Now(), State::Ended);
}

TEST_F(MissionTest, NothingIsTimedOnceItIsDisposedOf) {
  Tell("", 10, 20);
  mission.Dispose();
  Wait(30);
  EXPECT_EQ(Now(), State::Pending);

  auto gone = std::make_unique<Mission>(time, MakeRef<DeferredCallFactory>());
  const auto record = MakeRef<DataContracts::Missions::Mission>();
  record->StartTime = time->Now() + TimeSpan::FromSeconds(1);
  gone->Update(record);
  clock.Advance(TimeSpan::FromSeconds(1));  // the call is on its way to the main thread
  gone.reset();
  Lumen::World::Step(0.02);
}

TEST_F(MissionTest, APushReachesMilestonesButDoesNotCompleteTheMission) {
  const std::string milestones =
      Format(R"("objective_count_rewards": [{{"count": 2, {0}}}, {{"count": 1, {1}}}], {2})", Pays({22}),
             Pays({21}), Pays({20}));
  std::vector<std::int32_t> reached;
  mission.MilestoneReached.Add(&mission, [&](const auto& one) { reached.push_back(one->TargetCount()); });
  Tell(ObjectivesWith({"completed", "in_progress"}) + ", " + milestones);
  EXPECT_THAT(reached, ElementsAre(1));

  const auto second = mission.Items().back();
  second->Update(
      Read<MissionObjective>(R"({"status": "completed", "targets": [{"value": 5, "target_value": 5}]})"));
  EXPECT_THAT(reached, ElementsAre(1, 2));
  EXPECT_EQ(mission.Milestones().ReachedMilestones(), 2);
  EXPECT_EQ(mission.CompletedObjectiveCount(), 2);
  EXPECT_FLOAT_EQ(mission.AverageProgress(), 0.5f);
  EXPECT_EQ(Now(), State::Running);

  // Of what has been earned, the list lacks only the mission's own reward.
  mission.Update(std::vector{Claim(1, 21), Claim(2, 22)});
  EXPECT_FALSE(mission.IsCollected(RewardWithId(20)));
  EXPECT_EQ(mission.UncollectedRewards().size(), 2U);

  Tell(ObjectivesWith({"completed", "completed"}) + ", " + milestones);
  EXPECT_EQ(completions, 1);
  EXPECT_THAT(reached, ElementsAre(1, 2));
  mission.Update(std::vector{Claim(1, 21), Claim(2, 22)});
  EXPECT_TRUE(mission.IsCollected(RewardWithId(20)));

  Tell(ObjectivesWith({"completed", "completed"}));
  EXPECT_THAT(mission.UncollectedRewards(), IsEmpty());
}

TEST_F(MissionTest, TellsWhichObjectivesComeAndGo) {
  std::vector<std::string> changes;
  const auto note = [&](const char* sign) {
    return [&changes, sign](const List<Ref<Objective>>& objectives) {
      for (const auto& objective : *objectives) changes.push_back(sign + *objective->InstanceId());
    };
  };
  mission.ObjectivesAdded.Add(&mission, note("+"));
  mission.ObjectivesRemoved.Add(&mission, note("-"));
  Tell(ObjectivesWith({"in_progress", "completed"}));
  const auto second = mission.Items().back();
  Tell(ObjectivesWith({"in_progress"}));
  Tell("");
  EXPECT_EQ(mission.Items().size(), 1U);
  Tell(ObjectivesWith({"in_progress", "in_progress"}));
  EXPECT_THAT(changes, ElementsAre("+m/1", "+m/2", "-m/2", "+m/2"));

  second->Update(Read<MissionObjective>(R"({"status": "completed"})"));
  EXPECT_EQ(mission.CompletedObjectiveCount(), 0);
}

TEST_F(MissionTest, CountsOnAfterAListenerHasThrown) {
  Tell(ObjectivesWith({"in_progress"}));
  const Listener<> broken = [] { throw Exception("Broken"); };
  const auto objective = mission.Items().front();
  objective->Updated.Add(broken);
  EXPECT_THROW(Tell(ObjectivesWith({"in_progress"})), Exception);
  objective->Updated.Remove(broken);
  objective->Update(Read<MissionObjective>(R"({"status": "completed"})"));
  EXPECT_EQ(mission.CompletedObjectiveCount(), 1);
}

}  // namespace
}  // namespace Veltro
