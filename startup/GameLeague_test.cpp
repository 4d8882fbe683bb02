#include <gmock/gmock.h>

#include "app/holders/Views.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/PlainLabel.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class GameLeagueTest : public MachineTest {
 protected:
  static auto Table() {
    return Find("Screen/View_GameLeague")->Get<Prefabs::Views::LeaguesLeaderboardWidgetProperties>();
  }
  static std::vector<std::string> Rows() {
    std::vector<std::string> rows;
    for (const auto& row : Table()->WidgetLeaguesClubProperties) {
      rows.push_back(Format("{0} {1} {2}", row->Rank->Text(), row->ClubName->Text(), row->Points->Text()));
    }
    return rows;
  }
  static std::string State() {
    return std::string(Table()->ChangeRankingsAnimation->Owner().Get<Lumen::Animator>()->State());
  }
  std::size_t CallsOfTable() { return Calls("/api/leagues/leaderboard") + Calls("/api/clubs"); }
};

TEST_F(GameLeagueTest, TheClubOvertakesAnotherWhileThePlayerSpins) {
  Wait(1);
  const std::size_t before = CallsOfTable();
  Play("Harbour Lights", "500");
  Wait(1);
  EXPECT_EQ(CallsOfTable() - before, 2);
  EXPECT_THAT(Rows(), ElementsAre("07 Quiet Hunters 160", "08 The Lamplighters 145", "09 Jade Tide 120"));
  for (std::size_t round = 1; round <= 3; ++round) {
    SetNextNumbers("[0,0,0]");
    PressSpin();
    Lumen::StepUntil(
        [&] { return Calls("/api/process_spin") == round && Get<IApplicationModel>()->UIEnabled().Value(); });
  }
  EXPECT_EQ(CallsOfTable() - before, 2) << "the others' points don't concern these rounds";
  EXPECT_EQ(Rows()[1], "08 The Lamplighters 160");

  PressSpin();
  Lumen::StepUntil([&] { return State() == "MidUp"; });
  Wait(.4);
  Picture("The club overtakes another");
  Wait(2);
  EXPECT_THAT(Rows(),
              ElementsAre("06 Copper Feathers 200", "07 The Lamplighters 165", "08 Quiet Hunters 160"));
  EXPECT_EQ(CallsOfTable() - before, 4);

  finger.Tap(&Table()->ShowWidget->Owner());
  Wait(1);
  EXPECT_EQ(State(), "Hidden");
  Picture("The table folds into a tab");
  finger.Tap(&Table()->ShowWidget->Owner());
  Wait(1);
  EXPECT_EQ(State(), "Shown");
  GoHome();
}

}  // namespace
}  // namespace Veltro
