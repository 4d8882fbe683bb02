/*
 * Presses the buttons of both collection screens and checks what the player would see or where it
 * leads. Tabs are tried with separate pictures for idle and chosen, and with a single one. Leaving
 * the state must cut the buttons off, while entering it again must connect them and start afresh.
 */
#include "app/liveops/screens/CollectionViews.h"

#include <gtest/gtest.h>

#include "app/lobby/TestScreens.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "lumen/ui/Image.h"

namespace Veltro {
namespace {

TEST(CollectionViewsTest, ATabShowsItsCollectionAndThatItIsChosen) {
  // The button's target names Idle, and Active comes first among the children, so it is the one
  // found as the tab's first image.
  const std::string tab = R"({"name": "{0}", "components": [{"class": "Lumen.Button", "Target": "#{0}/Idle"}],
      "children": [{"name": "Active", "components": [{"class": "Lumen.Image"}]},
                   {"name": "Idle", "components": [{"class": "Lumen.Image"}]}]})";
  const auto screen =
      PrefabObject::Instantiate(Design("Prefabs.Views.CollectionsProperties",
                                       {Format(tab, "CharmsTabButton"), Format(tab, "AvatarsTabButton"),
                                        Part("CollectionActiveViewSelector", "ActiveViewSelector",
                                             {R"({"name": "CharmsParent"}, {"name": "AvatarsParent"})"})}),
                                {}, false, false, false);
  // Gives the name of the active parent and then the pictures that are enabled, in a fixed order,
  // so one comparison covers both tabs and the content.
  const auto shown = [&] {
    std::string all = screen->Find("CollectionActiveViewSelector")
                          ->Get<ActiveViewSelector>()
                          ->CurrentActiveGameObject()
                          ->Name();
    for (const std::string_view picture : {"CharmsTabButton/Active", "CharmsTabButton/Idle",
                                           "AvatarsTabButton/Active", "AvatarsTabButton/Idle"}) {
      if (screen->Find(picture)->Get<Lumen::Image>()->Enabled()) all += Format(" {0}", picture);
    }
    return all;
  };
  for (int visit = 0; visit < 2; ++visit) {  // it always begins with the charms
    OpenScreen(screen);
    EXPECT_EQ(shown(), "CharmsParent CharmsTabButton/Active AvatarsTabButton/Idle");
    Press(screen, "AvatarsTabButton");
    EXPECT_EQ(shown(), "AvatarsParent CharmsTabButton/Idle AvatarsTabButton/Active");
    // The press after this must change nothing. The avatars are thus still open when the second
    // visit begins, which proves that entering goes back to the charms.
    screen->Get<CollectionsView>()->ExitState();
    Press(screen, "CharmsTabButton");
    EXPECT_EQ(shown(), "AvatarsParent CharmsTabButton/Idle AvatarsTabButton/Active");
  }
}

TEST(CollectionViewsTest, ATabWithASinglePictureStaysThere) {
  const auto screen = ShowScreen(Part(
      "Collections", "Prefabs.Views.CollectionsProperties",
      {R"({"name": "CharmsTabButton", "components": [{"class": "Lumen.Image"}, {"class": "Lumen.Button"}]})",
       R"({"name": "AvatarsTabButton", "components": [{"class": "Lumen.Image"}, {"class": "Lumen.Button"}]})",
       Part("CollectionActiveViewSelector", "ActiveViewSelector",
            {R"({"name": "CharmsParent"}, {"name": "AvatarsParent"})"})}));
  Press(screen, "AvatarsTabButton");
  // The only picture sits on the button itself. If it were turned off with the idle state, the tab
  // that isn't chosen would disappear.
  EXPECT_TRUE(screen->Find("CharmsTabButton")->Get<Lumen::Image>()->Enabled());
  EXPECT_TRUE(screen->Find("AvatarsTabButton")->Get<Lumen::Image>()->Enabled());
}

TEST(CollectionViewsTest, TheLockerHasThreeWaysOut) {
  const auto screen = ShowScreen(Part("Locker", "Prefabs.Views.CollectionLockerProperties",
                                      {Each("Lumen.Button", "BackButton LobbyButton ClubSettingsButton")}));
  const auto presenter = screen->Get<CollectionLockerPresenter>();
  std::string ways;
  presenter->Closed.Add([&] { ways += "back "; });
  presenter->BackToLobby.Add([&] { ways += "lobby "; });
  presenter->OpenClubSettings.Add([&] { ways += "settings "; });
  const auto tapAll = [&] {
    for (const char* button : {"BackButton", "LobbyButton", "ClubSettingsButton"}) Press(screen, button);
    // Hands over the words collected so far and clears them for the next round. Their order shows
    // that each button fires its own trigger.
    return std::exchange(ways, "");
  };
  EXPECT_EQ(tapAll(), "back lobby settings ");
  screen->Get<CollectionLockerView>()->ExitState();
  EXPECT_EQ(tapAll(), "");
}

}  // namespace
}  // namespace Veltro
