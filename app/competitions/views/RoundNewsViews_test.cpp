/*
 * Shows the popups from made-up prefabs, taps their buttons and reads from the string ways which
 * triggers have fired. Note ties a trigger to a word, which is appended with a space when it
 * fires. So the expected strings check the order and number of firings too.
 */
#include "app/competitions/views/RoundNewsViews.h"

#include <gtest/gtest.h>

#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

// SeasonRewardsView translates its header on entry; this supplies a locale model without running
// LocaleModel's own Initialize.
class NewsTexts final : public Norvik::LocaleModel {
  void Initialize() override {}
};

class NewsModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<NewsTexts>();
  }
};

class RoundNewsViewsTest : public testing::Test, public WaysOut {
 protected:
  const Lumen::Handle<NewsModels> models = Lumen::Object::Make("Models")->Add<NewsModels>();
};

TEST_F(RoundNewsViewsTest, EachIsClosedByItsButton) {
  struct Popup {
    const char *holder, *labels;
  };
  // Only the first entry names its type; the others take theirs from it. The holder gives both the
  // prefab's name, as ClubPromoted gives Prefabs.Views.ClubPromotedProperties, and the word to be
  // noted.
  for (const auto& [holder, labels] : {Popup{"ClubPromoted", "ClubPromotedTitle ClubPromotedMessage"},
                                       {"ClubDemoted", "ClubDemotedTitle ClubDemotedMessage"},
                                       {"ClubRewards", "Title"},
                                       {"SeasonRewards", "HeaderText"}}) {
    const auto popup = ShowScreen(Part("Popup", Format("Prefabs.Views.{0}Properties", holder),
                                       {Each("Lumen.Button", "CloseButton"), Each("Lumen.Label", labels)}));
    Note(popup->Get<RoundNewsPresenter>()->Closed, holder);
    Tap(popup, "CloseButton");
  }
  EXPECT_EQ(ways, "ClubPromoted ClubDemoted ClubRewards SeasonRewards ");
}

TEST_F(RoundNewsViewsTest, TheSeasonIsCollectedBeforeOneCanLeave) {
  const auto popup =
      ShowScreen(Part("Popup", "Prefabs.Views.EndOfSeasonProperties",
                      {Each("Lumen.Button", "CloseButton"),
                       Each("Lumen.Label", "CollectingSeasonRewardsText CollectingSpecialMentionsText")}));
  Note(popup->Get<EndOfSeasonPresenter>()->Closed, "closed");
  const auto lit = [&](const char* line) {
    return popup->Find(line)->Get<Lumen::Label>()->Color() == Lumen::White;
  };
  for (int seconds = 0; seconds < 6; ++seconds) {
    Tap(popup, "CloseButton");
    EXPECT_EQ(lit("CollectingSeasonRewardsText"), seconds >= 2) << seconds;
    EXPECT_EQ(lit("CollectingSpecialMentionsText"), seconds >= 4) << seconds;
    // Slightly over a second, so that the waits of two seconds have run out when they are checked:
    // 2.02 seconds have passed when seconds is 2, and 4.04 when it is 4.
    Lumen::World::Step(1.01);
  }
  // The last of the six taps came at 5.05 seconds, while the button was still disabled.
  EXPECT_EQ(ways, "");
  // Brings the time to 6.16 seconds, past all three waits.
  Lumen::World::Step(.1);
  Tap(popup, "CloseButton");
  EXPECT_EQ(ways, "closed ");
}

TEST_F(RoundNewsViewsTest, OnlyTheSeasonsContributionLeadsOn) {
  const auto panel = ShowScreen(Part("Panel", "Prefabs.Views.SeasonLeagueContributionProperties",
                                     {Each("Lumen.Button", "SeasonButton LeagueButton")}));
  Note(panel->Get<SeasonLeagueContributionPresenter>()->SeasonRewards, "season");
  // Tapped first: had it fired the same trigger, the word would stand there twice.
  Tap(panel, "LeagueButton");
  Tap(panel, "SeasonButton");
  EXPECT_EQ(ways, "season ");
}

}  // namespace
}  // namespace Veltro
