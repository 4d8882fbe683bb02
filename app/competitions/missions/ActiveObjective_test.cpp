/*
 * Checks how mission rows are built, measured, flagged and sorted, and how a text in several
 * languages is read. Builders fill in just the fields that a case needs, with defaults for the
 * rest. The locale and the host of games are test classes whose language and session each test
 * sets directly, so no backend is involved.
 */
#include "app/competitions/missions/ActiveObjective.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "games/catalogue/TestGameSession.h"
#include "games/kit/host/TestPavexModel.h"
#include "games/locale/LocaleModel.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using enum MissionObjectiveStatusType;

// Gives the objective exactly one target. Leaving out the last argument makes a target without a
// value to reach.
Ref<IMissionObjective> ObjectiveOf(MissionObjectiveStatusType status, std::int64_t value = 0,
                                   std::optional<std::int64_t> target = {}) {
  const auto progress = MakeRef<MissionObjectiveTarget>();
  progress->Value = value;
  progress->TargetValue = target;
  const auto objective = MakeRef<MissionObjective>();
  objective->Status = status;
  objective->Targets = MakeList<Ref<IMissionObjectiveTarget>>({progress});
  return objective;
}

Ref<DataContracts::Missions::IMission> MissionOf(std::vector<Ref<IMissionObjective>> objectives,
                                                 List<Text> gameIds = {}) {
  const auto mission = MakeRef<DataContracts::Missions::Mission>();
  mission->Objectives = MakeList(std::move(objectives));
  mission->GameIds = std::move(gameIds);
  return mission;
}

// Reports the language and the number of languages that a case asks for. The entries of the list
// are all the same, as LocalisedDescription only looks at its size.
class SpokenLanguages final : public Norvik::LocaleModel {
 public:
  Lumen::SystemLanguage Player = {};
  std::size_t Supported = 0;

  Lumen::SystemLanguage Language() const override { return Player; }
  std::vector<Lumen::SystemLanguage> SupportedLanguages() const override {
    return std::vector<Lumen::SystemLanguage>(Supported);
  }
};

TEST(ActiveObjectiveTest, DescriptionsHoldAllLanguages) {
  using enum Lumen::SystemLanguage;
  struct Case {
    Lumen::SystemLanguage Language;
    std::size_t Languages;
    Text Description;
    const char* Shown;
  };
  // Covers a part for each language, too few parts for the supported languages, a text without
  // commas, an absent text, and a comma that belongs to a number.
  const Case cases[] = {
      {English, 3, "Spin,A,B", "Spin"},         {ChineseSimplified, 3, "Spin,A,B", "A"},
      {ChineseTraditional, 3, "Spin,A,B", "B"}, {ChineseSimplified, 4, "Spin,A,B", "Spin,A,B"},
      {ChineseTraditional, 1, "Spin", "Spin"},  {English, 3, {}, ""},
      {English, 2, "Win 2,000", "Win 2,000"}};
  SpokenLanguages locale;
  for (const Case& text : cases) {
    // One locale serves all cases, so both fields are set each time.
    locale.Player = text.Language;
    locale.Supported = text.Languages;
    EXPECT_EQ(LocalisedDescription(text.Description, locale), text.Shown);
  }
}

TEST(ActiveObjectiveTest, ProgressIsThatOfTheFirstTarget) {
  struct Case {
    Ref<IMissionObjective> Objective;
    float Progress;
  };
  // 50 of 200 is .25 and 300 of 200 is 1.5, so progress is not capped at 1. A target of 0, or
  // none, gives 0. Status outranks the numbers: the same 50 of 200 gives 0 when not started and 1
  // when completed. The fractions are exact in binary, so plain equality will do.
  const Case cases[] = {{ObjectiveOf(InProgress, 50, 200), .25f}, {ObjectiveOf(InProgress, 300, 200), 1.5f},
                        {ObjectiveOf(InProgress, 50), 0},         {ObjectiveOf(InProgress, 0, 0), 0},
                        {ObjectiveOf(NotStarted, 50, 200), 0},    {ObjectiveOf(Completed, 50, 200), 1},
                        {ObjectiveOf(Unknown, 50, 200), 0}};
  for (const Case& objective : cases) {
    EXPECT_EQ(MissionsObjectiveHelper::CalculateMissionItemProgress(*objective.Objective),
              objective.Progress);
  }
  // Targets is left unset here, unlike in what ObjectiveOf makes.
  const auto aimless = MakeRef<MissionObjective>();
  aimless->Status = InProgress;
  EXPECT_EQ(MissionsObjectiveHelper::CalculateMissionItemProgress(*aimless), 0);
}

TEST(ActiveObjectiveTest, EachMissionShowsItsFirstKnownObjective) {
  const auto second = ObjectiveOf(InProgress, 1, 2);
  // The first mission skips its unknown objective and takes the next, though a completed one
  // follows. The other two, one empty and one with only an unknown objective, give no row.
  const auto rows = MissionsObjectiveHelper::InitializeMissionList(
      MakeList<Ref<DataContracts::Missions::IMission>>(
          {MissionOf({ObjectiveOf(Unknown), second, ObjectiveOf(Completed)}), MissionOf({}),
           MissionOf({ObjectiveOf(Unknown)})}),
      nullptr);
  // Stops the test here if the number is wrong, as front() must not be called on an empty vector.
  ASSERT_EQ(rows.size(), 1);
  EXPECT_EQ(rows.front().Objective, second);
  EXPECT_EQ(rows.front().Status, InProgress);
  EXPECT_FALSE(rows.front().IsCurrentGame);
}

TEST(ActiveObjectiveTest, AMissionForAllGamesIsOneOfTheRunningGame) {
  const auto game = MakeRef<GameConfiguration>();
  game->GameId = 123;
  TestPavexModel host;
  // Builds the rows anew on each call, so the same four missions can be judged before and after a
  // session starts.
  const auto current = [&] {
    std::vector<bool> found;
    for (const List<Text>& games :
         {List<Text>(), MakeList<Text>({"123", "5"}), MakeList<Text>({"5", "123"}), MakeList<Text>({"x"})}) {
      const auto missions =
          MakeList<Ref<DataContracts::Missions::IMission>>({MissionOf({ObjectiveOf(NotStarted)}, games)});
      found.push_back(MissionsObjectiveHelper::InitializeMissionList(missions, &host).front().IsCurrentGame);
    }
    return found;
  };
  // Without a session not even the mission for all games is current.
  EXPECT_THAT(current(), ElementsAre(false, false, false, false));
  host.Session = SessionOf(game);
  // The third mission does name game 123, but only as its second id.
  EXPECT_THAT(current(), ElementsAre(true, true, false, false));
}

TEST(ActiveObjectiveTest, TheRunningGameGoesFirstThenWhatHasBegun) {
  std::vector<std::string> order;
  // The ids spell the expected order. Row d has .9 and still follows b and c, which have no
  // progress but are of the current game. It precedes e, which is completed. Rows b and c are
  // equal, so they show that the sort is stable.
  for (const auto& row : MissionsObjectiveHelper::OrderMissions(
           {{.GameId = "d", .Progress = .9f, .Status = InProgress},
            {.GameId = "b", .IsCurrentGame = true, .Status = NotStarted},
            {.GameId = "e", .Progress = 1, .Status = Completed},
            {.GameId = "c", .IsCurrentGame = true, .Status = NotStarted},
            {.GameId = "a", .IsCurrentGame = true, .Progress = .1f, .Status = InProgress}})) {
    order.push_back(row.GameId);
  }
  EXPECT_THAT(order, ElementsAre("a", "b", "c", "d", "e"));
}

}  // namespace
}  // namespace Veltro
