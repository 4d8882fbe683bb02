/*
 * Walks through the lobby as a player would and checks what the screen says: tiles, game pages and
 * their bets, the high roller room, the French texts, missions and other window sizes. The
 * fixtures tap, open pages and start games, while the tests read labels and positions back from
 * the scene. WatchStates comes before the step whose states are to be checked, since the tests
 * then compare what has gathered in entered. Many waits let an animation end before a picture is
 * taken or a place is measured.
 */
#include <gmock/gmock.h>

#include "app/economy/ILoyaltyModel.h"
#include "contracts/player/LoyaltyTable.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Dropdown.h"
#include "sandbox/services/world/Levels.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// More may follow them.
const std::vector<std::string> Featured{"Sugar Comet", "Harbour Lights", "Orchard Row", "Paper Lanterns"};

// The games among the tiles, or so many of them.
std::vector<std::string> Games(const std::vector<std::string>& tiles, std::size_t most = std::string::npos) {
  std::vector<std::string> games;
  // Tiles whose names begin with Tile_ are no games, such as the one that leads to the high roller
  // room.
  std::ranges::copy_if(tiles, std::back_inserter(games),
                       [](const std::string& name) { return !name.starts_with("Tile_"); });
  // The minimum keeps resize from adding empty names when there are fewer games than asked for;
  // the default npos leaves the list as it is.
  games.resize(std::min(games.size(), most));
  return games;
}

TEST_F(MachineTest, AGameStartsWithTheBetOfItsPage) {
  EXPECT_EQ(Games(Tiles(), Featured.size()), Featured);
  OpenPage("Sugar Comet");
  EXPECT_THAT(Bets(), ElementsAre("From level 5", "Bet 1,000", "Bet 500", "Bet 200"));
  // This bet is still locked for the player, so the page must stay open after the tap.
  Bet("From level 5");
  Wait(.5);
  EXPECT_TRUE(Find("Popup/Popup_GameInfoScroller"));

  WatchStates();
  Bet("500");
  Lumen::StepUntil([&] { return !entered.empty() && entered.back() == "Game"; });
  Wait(.3);
  Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
  PressSpin();
  // The numbers aren't set here, so the win is unknown. The wait ends at the first change, which
  // is the stake leaving the balance: 100,000 - 500 = 99,500.
  Lumen::StepUntil([] { return Shown() != 100'000; });
  EXPECT_EQ(Shown(), 99'500);
}

TEST_F(LobbyTest, APageOffersTheBetWhoseJackpotItShows) {
  sandbox->Backend().Change(
      [](BackendWorld& world) { world.Accounts[0].Keep<LevelsCorner>().Xp = LevelsCorner::BeginOf(10); });
  // The experience was changed in the backend behind the app's back; a new start makes the app
  // read it.
  StartAgain();
  OpenPage("Orchard Row");
  EXPECT_THAT(Bets(), ElementsAre("Bet 50,000", "Bet 10,000", "Bet 2,000", "Bet 100"));
  EXPECT_EQ(FindBelow(Page(), "Number")->Get<Lumen::Label>()->Text(), "50,000,000");
}

TEST_F(LobbyTest, TheHighRollerRoomLiesBehindACurtain) {
  WatchStates();
  finger.Tap(FindBelow(Strip(), "Tile_HighRollerRoom(clone)"));
  Wait(.1);
  Tap("Screen/View_LobbyCategories/Tabs/All");  // the curtain closes, and no press gets through
  Wait(.2);
  Picture("High roller, the curtain closes");
  // Going in adds two states, EnterRoom and Lobby. The size is checked along with IsInLobby
  // because the old lobby could satisfy the latter before the change has begun.
  Lumen::StepUntil([&] { return entered.size() == 2 && IsInLobby(); });
  EXPECT_THAT(entered, ElementsAre("EnterRoom", "Lobby"));
  Wait(1);
  Picture("High roller");
  EXPECT_THAT(Games(Tiles()), ElementsAre("Velvet Nights", "Midnight Regatta"));
  // A sum of 1280 means that the two middles average 640, half of a window 1280 wide. The
  // tolerance of 2 on the sum lets the pair stand one pixel off.
  EXPECT_NEAR(Lumen::TestFinger::MiddleOf(FindBelow(Strip(), "Velvet Nights")).X +
                  Lumen::TestFinger::MiddleOf(FindBelow(Strip(), "Midnight Regatta")).X,
              1280, 2)
      << "Two stand in the middle";

  finger.Tap(&Find("Screen/View_LobbyTopBar/HomeContainer")->GetBelow<Lumen::Button>()->Owner());
  Lumen::StepUntil([&] { return entered.size() == 4 && IsInLobby(); });
  EXPECT_THAT(entered, ElementsAre("EnterRoom", "Lobby", "LeaveRoom", "Lobby"));
  Wait(1);
  EXPECT_EQ(Games(Tiles(), Featured.size()), Featured);
  EXPECT_LT(Lumen::TestFinger::MiddleOf(Strip()->ChildAt(0)).X, 200) << "A longer strip begins at its start";
  // The scroller must be fully opaque again after the curtain.
  EXPECT_EQ(Find("Screen/View_GameScroller")->Get<Lumen::CanvasGroup>()->Alpha, 1);
}

TEST_F(MachineTest, ADayInFrench) {
  // Looks the label up anew at each call, because the change of language and the restart build the
  // lobby again.
  const auto tab = [] {
    return Find("Screen/View_LobbyCategories/Tabs/Featured")->GetBelow<Lumen::Label>()->Text();
  };
  EXPECT_EQ(tab(), "Featured");
  Picture("Lobby");
  OpenSettings();
  Wait(.5);
  Picture("Settings");
  WatchStates();
  Find("Popup/Popup_Settings")->GetBelow<Lumen::Dropdown>()->SetIndex(1);
  WaitForReturn();
  EXPECT_EQ(tab(), "À la une");
  Wait(1);
  Picture("Lobby in French");

  WinARound();
  GoHome();
  const auto balance = [] { return Find("Screen/View_TopBar")->GetBelow<Lumen::Label>()->Text(); };
  // 100,000 plus the 220 of the round, with the narrow no-break space that French puts between
  // thousands.
  EXPECT_EQ(balance(), "100\u202F220");

  StartAgain();
  EXPECT_EQ(tab(), "À la une");
  EXPECT_EQ(balance(), "100\u202F220");
  const auto mission = FindBelow(Find("Screen/View_LobbyTopBar"), "Title")->Get<Lumen::Label>();
  // The missions take turns in this label, so the wait lasts until the wanted one comes round.
  Lumen::StepUntil([&] { return mission->Text() == "Jouez 10 tours"; });

  Press("Screen/View_LobbyTopBar/Buttons/LoyaltyButton", "Button");
  WaitFor("Popup/Popup_Loyalty");
  EXPECT_EQ(FindBelow(Find("Popup/Popup_Loyalty"), "NextStatusName")->Get<Lumen::Image>()->Sprite()->Name(),
            "TierSilver_French");
  EXPECT_EQ(Get<ILoyaltyModel>()->NextLevel()->Name, "Argent");
  Press("Popup/Popup_Loyalty", "LoyaltyBenefitsButton");
  Wait(1.5);
  Picture("Loyalty benefits in French");
}

// A long one has to run through before the next one comes.
TEST_F(LobbyTest, MissionsTakeTurns) {
  const auto title = FindBelow(Find("Screen/View_LobbyTopBar"), "Title")->Get<Lumen::Label>();
  // The first mission stands at the end again, so the list covers one full turn.
  for (const char* mission :
       {"Spin 10 times", "Spin Harbour Lights 20 times", "Bet 20,000 coins on the crowns", "Spin 10 times"}) {
    Lumen::StepUntil([&] { return title->Text() == mission; });
  }
}

TEST_F(LobbyTest, ItIsCompleteWhenItComesIntoView) {
  // SpeakFrench isn't used here, as it waits another second at its end. The checks below have to
  // hold as soon as the lobby is active, without any time to fill in texts or pictures late.
  OpenSettings();
  Wait(.5);
  Find("Popup/Popup_Settings")->GetBelow<Lumen::Dropdown>()->SetIndex(1);
  WaitFor("Screen/View_LobbyPreloader");
  Lumen::StepUntil([] {
    const auto lobby = Find("Screen/View_Lobby");
    return lobby && lobby->ActiveInHierarchy();
  });
  EXPECT_TRUE(IsInLobby());
  EXPECT_EQ(FindBelow(Find("Screen/View_Lobby"), "PlayerNameText")->Get<Lumen::Label>()->Text(), "Joueur 1");
  const auto sign = FindBelow(Find("Screen/View_LobbyCategories"), "Sign")->Get<Lumen::Image>();
  EXPECT_EQ(sign->Sprite()->Name(), "HighRollerTab_French");
}

TEST_F(LobbyTest, ANeighbourOfAPageTurnsIt) {
  OpenPage("Sugar Comet");
  // The press has to turn the page and not place the bet under it. The popup that is still there
  // shows that no game has started, and "Bet 100", which Sugar Comet doesn't offer, shows that the
  // neighbour is now in the middle.
  finger.Down({1240, 550});  // where a bet of the next game is seen
  finger.Up();
  Wait(2);
  EXPECT_TRUE(Find("Popup/Popup_GameInfoScroller"));
  EXPECT_THAT(Bets(), testing::Contains("Bet 100"));
  finger.Down({40, 550});
  finger.Up();
  Wait(2);
  EXPECT_THAT(Bets(), ElementsAre("From level 5", "Bet 1,000", "Bet 500", "Bet 200"));
}

TEST_F(LobbyTest, TilesKeepTheirShapeInAnotherWindow) {
  // Width divided by height, so a tile may grow or shrink with the window but not be stretched.
  const auto shape = [] {
    const Lumen::Vector2 size = FindBelow(Strip(), "Sugar Comet")->Rectangle().Rect().Size();
    return size.X / size.Y;
  };
  const float before = shape();
  for (const auto& [width, height] : {std::pair(1024, 768), {1600, 720}, {3840, 1080}}) {
    Lumen::Screen::SetResolution(width, height);
    Wait(.1);
    EXPECT_NEAR(shape(), before, .01) << width;
  }
}

TEST_F(MachineTest, ACardAboveTheReelsLeavesTheShopInReach) {
  Play("Harbour Lights", "100");
  Lumen::StepUntil(
      [] { return Find("Screen/View_GameNotifications")->GetBelow<Lumen::Button>().operator bool(); });
  Wait(.5);
  // Tapped at once instead of through Press, which would wait for the button to become ready.
  finger.Tap(FindBelow(Find("Screen/View_GameTopBar"), "Buy"));
  WaitFor("Popup/Popup_Shop");
}

// What designers look at: each screen, and the lobby on other screens, too.
TEST_F(MachineTest, EverythingFitsOnPhonesAndTablets) {
  const std::pair<int, int> screens[] = {{1280, 720}, {1600, 720}, {1024, 768}};
  sandbox->Backend().Change([](BackendWorld& world) { world.Keep<MissionRules>().AreOff = false; });
  Play("Harbour Lights", "100");
  PressSpin();
  Lumen::StepUntil([&] { return Calls("/api/process_spin") == 1; });
  for (const auto& [width, height] : screens) {
    Lumen::Screen::SetResolution(width, height);
    Wait(1);
    Picture(Format("{0}x{1}, game", width, height));
    // Looks at the last column, halfway down: at 1280x720 that is the pixel 1279, 360. Plain black
    // there means that nothing has been drawn up to the edge.
    EXPECT_NE(Lumen::Screen::Capture()->PixelAt(width - 1, height / 2), (Lumen::Color{0, 0, 0, 1}))
        << "the machine's backdrop ends before the window";
  }
  GoHome();

  for (const auto& [width, height] : screens) {
    Lumen::Screen::SetResolution(width, height);
    const std::string size = Format("{0}x{1}, ", width, height);
    // Featured comes last, so that OpenPage below finds Sugar Comet in the open category and
    // needn't change it.
    for (const char* tab : {"Jackpots", "All", "Featured"}) {
      OpenCategory(tab);
      Wait(1);
      Picture(size + tab);
      EXPECT_GE(Strip()->ChildCount(), 5) << size << tab;
    }
    OpenPage("Sugar Comet");
    Picture(size + "page");
    // The first Back closes the page, the second is pressed in the lobby and asks about leaving,
    // and the third takes that question away, so the next size starts from a plain lobby.
    PressBack();
    Lumen::StepUntil(&IsInLobby);
    PressBack();
    Wait(.3);
    Picture(size + "leaving");
    PressBack();
    Lumen::StepUntil(&IsInLobby);
  }
}

}  // namespace
}  // namespace Veltro
