/*
 * Tests the club's home with its tabs for league, members and missions, the ways into it and out
 * of it, and the collecting of what missions pay. Much of it is arithmetic on one balance: 100,000
 * at the start, 220 more after a round with the numbers set here, 2,000 for the first mission and
 * 500 for the rest. Shown() is what the player sees and Booked() what the backend has, and several
 * tests hold or cut an answer to drive the two apart. PlaySevenRounds has to come before anything
 * is collected.
 */
#include <gmock/gmock.h>

#include "app/clubs/IClubsModel.h"
#include "app/clubs/home/ClubHomeProperties.h"
#include "app/clubs/missions/MissionItem.h"
#include "app/clubs/missions/MissionsPopup.h"
#include "app/clubs/realtime/IChat.h"
#include "app/clubs/rows/ClubMember.h"
#include "app/competitions/IMissionsService.h"
#include "app/competitions/views/ClubRoomButton.h"
#include "app/competitions/views/LeagueClub.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/PlainLabel.h"
#include "platform/context/IVeltroContext.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The player is in the first club, and what missions pay waits.
class ClubHomeTest : public MachineTest {
 protected:
  ClubHomeTest() {
    // The mission rules are put back to their defaults before a test begins.
    sandbox->Backend().Change([](BackendWorld& world) { world.Keep<MissionRules>() = {}; });
  }

  static void WaitForButtons() {
    Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
  }

  // ---- The club's home

  static Lumen::Handle<Prefabs::Views::ClubHomeProperties> Home() {
    return Find("Screen/View_ClubHome")->Get<Prefabs::Views::ClubHomeProperties>();
  }
  void OpenHome() {
    Press("Screen/View_LobbyClub", "Face");
    WaitFor("Screen/View_ClubHome");
    // The moment before the check lets the new screen block the buttons first; otherwise they
    // might still count as enabled from the lobby.
    Wait(.1);
    WaitForButtons();
    Wait(.5);
  }
  void OpenTab(const std::string& tab) {
    Tap("Screen/View_ClubHome/Stage/Tabs/" + tab + "/Button");
    Wait(.5);
  }
  // Those that opening it may make, besides events and what jackpots ask every few seconds.
  std::size_t CallsOfHome() {
    // The sum is compared with an earlier one, so a call too many is noticed whichever of these
    // paths it takes.
    std::size_t calls = 0;
    for (const char* path :
         {"club", "clubs", "leagues", "leagues/leaderboard", "leagues/participant_status", "missions/list",
          "player_profile", "players_profiles", "rewards_list", "tournaments/intra_group",
          "tournaments/intra_group/leaderboard", "user_flags"}) {
      calls += Calls(std::string("/api/") + path);
    }
    return calls;
  }

  // What one reads of a row.
  static std::string TextOf(const Lumen::Object& row) {
    // The kinds of row are tried one after the other. What is none of them, such as a line between
    // two groups of clubs, gives its first label.
    if (const auto club = row.Get<Prefabs::Views::LeagueClubProperties>()) {
      return club->Rank->Text() + " " + club->ClubName->Text() + " " + club->Points->Text();
    }
    if (const auto member = row.Get<Prefabs::Views::ClubMemberProperties>()) {
      return member->PlayerRankText->Text() + " " + member->PlayerNameText->Text() + " " +
             member->PlayerScoreText->Text();
    }
    if (const auto mission = row.Get<Prefabs::Views::MissionItemProperties>()) {
      return mission->ObjectiveUnselectedText->Text() + " " + mission->MissionPercentageText->Text();
    }
    return row.GetBelow<Lumen::Label>()->Text();
  }
  static std::vector<std::string> Rows(const Lumen::Handle<Lumen::RectTransform>& list) {
    std::vector<std::string> rows;
    for (const auto& row : list->Owner().Children()) rows.push_back(TextOf(*row));
    return rows;
  }

  // ---- Missions

  // They earn all that winning 2,000 coins pays.
  void PlaySevenRounds() {
    // A round costs 100 and wins 320. Six rounds win 1,920, which is short of the 2,000 that the
    // mission asks for, and the seventh makes it 2,240. The balance is then 101,540.
    Play("Harbour Lights", "100");
    for (int round = 1; round <= 7; ++round) {
      SetNextNumbers("[0,0,0]");
      PressSpin();
      Lumen::StepUntil([&] { return Shown() == 100'000 + round * 220; });
    }
  }
  void OpenMissions(const std::string& topBar) {
    finger.Tap(FindBelow(Find("Screen/" + topBar), "Widget"));
    WaitFor("Popup/Popup_Missions");
    // The missions may come after the popup, and FirstMission needs at least one row.
    Lumen::StepUntil([] { return Missions()->ClubMissionsContentTransform->Owner().ChildCount() > 0; });
    WaitForButtons();
    Wait(.5);
  }
  static Lumen::Handle<Prefabs::Popups::MissionsPopupProperties> Missions() {
    return Find("Popup/Popup_Missions")->Get<Prefabs::Popups::MissionsPopupProperties>();
  }
  static Lumen::Handle<Lumen::Object> FirstMission() {
    return Missions()->ClubMissionsContentTransform->Owner().ChildAt(0);
  }

  // What the first mission pays is booked, but its answer comes in the middle of the next round.
  void CollectWithoutAnswer(const std::string& topBar) {
    // Expects the 101,540 of PlaySevenRounds: with the mission's 2,000 that makes 103,540. The
    // answer stays held until ExpectRoundToStaySecret lets it go, so the two belong together.
    OpenMissions(topBar);
    sandbox->Network().Hold("/api/rewards_collect_call");
    finger.Tap(FindBelow(FirstMission(), "MissionCollectButton"));
    Lumen::StepUntil([this] { return Booked() == 103'540; });
    Press("Popup/Popup_Missions", "CloseButton");
    Lumen::StepUntil([] { return !Find("Popup/Popup_Missions"); });
  }
  void ExpectRoundToStaySecret(std::int64_t shownMeanwhile) {
    // The app knows the result of the slow round by now, 103,540 and 220. If the reward's answer
    // brought the shown coins up to date, the player would see the win before the round has ended.
    Lumen::StepUntil([] { return Get<IWalletModel>()->ServerBalance().Value() == 103'760; });
    const auto missions = Lumen::World::Find<IModelLocator>()->GetVeltroContext()->Missions();
    // Counted before the answer is released, because the drop in this number is the sign that the
    // app has taken it in.
    const std::size_t waiting = missions->UncollectedRewards().size();
    sandbox->Network().Release("/api/rewards_collect_call");
    Lumen::StepUntil([&] { return missions->UncollectedRewards().size() < waiting; });
    EXPECT_EQ(Shown(), shownMeanwhile);
    // The rest of the round is run quickly, and then both amounts may show.
    Get<IPavexModel>()->SetGameSpeed(10);
    Lumen::StepUntil([] { return Shown() == 103'760; });
  }
};

TEST_F(ClubHomeTest, AMemberLooksAround) {
  // The lobby's own calls must be over, or they would be counted as calls of the home.
  Lumen::StepUntil([this] { return Calls("/api/missions/list") == 1; });  // the last that the lobby wants
  const std::size_t before = CallsOfHome();
  const std::string club = Get<IClubsModel>()->ClubInfo()->ToJson();
  // The answer is the club as it is known, with one member more. If the home shows 5 of 50 it has
  // read the club again and not used what the lobby knew.
  sandbox->Network().AnswerNext(  // somebody has joined since
      "/api/club", {200, Replace(club, R"("members_number":4)", R"("members_number":5)")});
  OpenHome();
  // Waiting for six calls and looking again half a second later also finds a seventh.
  Lumen::StepUntil([&] { return CallsOfHome() - before >= 6; });
  Wait(.5);
  EXPECT_EQ(CallsOfHome() - before, 6);
  EXPECT_EQ(Home()->MembersCountText->Text(), "5/50");
  Picture("Club home, league");
  // Sending fails until the chat is connected, so it is tried until it works.
  Lumen::StepUntil([] { return Get<IChat>()->SendMessage("Good evening"); });
  EXPECT_EQ(TextOf(Home()->TopLeagueClubProperties->Owner()), "01 Harbour Stripes 900");
  EXPECT_THAT(Rows(Home()->LeagueClubsContentTransform),
              ElementsAre("02 Tea House Dragons 700", "03 Dawn Patrol 500", "The clubs above go up",
                          "04 Velvet Paws 400", "05 The Long Lanterns 300", "06 Copper Feathers 200",
                          "07 Quiet Hunters 160", "08 The Lamplighters 145", "09 Jade Tide 120",
                          "The clubs above stay", "10 Sunday Sparks 80", "11 The Tall Grass 40",
                          "12 Storm Kites 10", "The clubs above go down"));
  // Index 7 is the eighth row, The Lamplighters: the leader stands apart from the list, and the
  // line after the third club takes one place. The list must have scrolled so far that this row
  // lies on the screen.
  const float own = Lumen::TestFinger::MiddleOf(Home()->LeagueClubsContentTransform->Owner().ChildAt(7)).Y;
  EXPECT_TRUE(own > 100 && own < 500) << "One needn't look for the own club";

  OpenTab("Members");
  Tap("Screen/View_ClubHome/Stage/Members/List/Rows/Container/Club_Member(clone)");
  Wait(.5);
  Picture("Club home, members");
  EXPECT_EQ(TextOf(Home()->TopMemberScroll->Owner()), "01 Ann Harbour 90");
  EXPECT_THAT(Rows(Home()->ClubMemberContentTransform),
              ElementsAre("02 Leo Castell 40", "03 Mina Okafor 15", "04 Player 1 0",
                          "More members are on their way"));

  OpenTab("Missions");
  Picture("Club home, missions");
  EXPECT_THAT(
      Rows(Home()->ClubMissionsContentTransform),
      ElementsAre("Spin Orchard Row 100 times together 90%", "Win 50,000 coins with paper lanterns 40%",
                  "Bet 200,000 coins on the crowns together 70%"));
  Press("Screen/View_ClubHome/Stage/Missions", "PlayButton");
  WaitFor("Popup/Popup_GameInfoScroller");
  Wait(1);
  EXPECT_TRUE(FindBelow(Page(), "Bets"));
  PressBack();
  Lumen::StepUntil([] { return !Find("Popup/Popup_GameInfoScroller"); });
  Wait(1);
  PressBack();
  Lumen::StepUntil([] { return !Find("Screen/View_ClubHome") && IsInLobby(); });
  EXPECT_FALSE(Get<IChat>()->SendMessage("Good night")) << "One leaves the chat with the club's home";
}

// The lobby is looked at as soon as the club's button is active, without a further wait, so that a
// button which first invites to join and is put right later would be noticed.
TEST_F(ClubHomeTest, TheWayBackShowsAMembersLobbyWhoseButtonsWork) {
  OpenHome();
  Press("Screen/View_ClubHome/Stage", "LobbyButton");
  Lumen::StepUntil([] {
    const auto club = Find("Screen/View_LobbyClub");
    return club && club->ActiveInHierarchy();
  });
  Picture("On the way back from the club");
  EXPECT_TRUE(IsInLobby());
  const auto door = Find("Screen/View_LobbyClub")->GetBelow<Prefabs::Components::ClubRoomButtonProperties>();
  EXPECT_FALSE(door->JoinButtonContainer->Active());
  EXPECT_TRUE(door->ClubLogo->Active());
}

TEST_F(ClubHomeTest, ACampaignLeadsMembersToTheirMissions) {
  const auto pressCampaign = [this] {
    FollowLink("campaign=209");
    WaitFor("Popup/Popup_LiveOpsDisplay");
    Wait(1);
    Picture("A campaign for members");
    Press("Popup/Popup_LiveOpsDisplay", "Face");
  };
  // The list of missions is active just while its tab is open.
  const auto isAtMissions = [] { return Home()->ClubMissionsContentTransform->Owner().ActiveInHierarchy(); };
  const auto goToLobby = [] {
    PressBack();
    Lumen::StepUntil(&IsInLobby);
    Wait(1);
  };
  pressCampaign();
  WaitFor("Screen/View_ClubHome");
  Wait(.1);
  WaitForButtons();
  EXPECT_TRUE(isAtMissions());
  Picture("Club home, opened by a campaign");
  goToLobby();

  Play("Harbour Lights", "100");
  // Within a game the campaign leads nowhere at first, and the player stays at the table. The wish
  // is kept for the next visit to the club's home.
  pressCampaign();
  Lumen::StepUntil([] { return !Find("Popup/Popup_LiveOpsDisplay"); });
  Wait(1);
  EXPECT_TRUE(Find("Screen/View_Game"));
  GoHome();
  // The first visit opens at the missions and uses the wish up; the second one opens as usual.
  for (const bool isNextVisit : {true, false}) {
    OpenHome();
    EXPECT_EQ(isAtMissions(), isNextVisit);
    goToLobby();
  }

  sandbox->Backend().Change([](BackendWorld& world) { Expel(world, world.Accounts[0]); });
  Press("Popup/Popup_UserRemovedFromClub", "CloseButton");
  Lumen::StepUntil([] { return Find("Screen/View_LobbyClub") && IsInLobby(); });
  Wait(1);
  // Watching starts after the earlier visits, so that the club's home would be found among the
  // states just if this campaign had led there.
  WatchStates();
  pressCampaign();
  WaitForReturn();
  EXPECT_THAT(entered, testing::Not(testing::Contains("ClubHome")));
}

TEST_F(ClubHomeTest, ALostHomeStaysAsItWasBelowTheNews) {
  Lumen::StepUntil([this] { return Calls("/api/missions/list") == 1; });  // the last that the lobby wants
  const std::size_t before = Calls("/api/players_profiles");
  // The home is caught while it still waits for its members. In that time the player loses the
  // club, and then the answer comes.
  sandbox->Network().Hold("/api/players_profiles");
  Press("Screen/View_LobbyClub", "Face");
  Lumen::StepUntil([&] { return Calls("/api/players_profiles") > before; });
  sandbox->Backend().Change([](BackendWorld& world) { Expel(world, world.Accounts[0]); });
  Lumen::StepUntil([] { return !Get<IClubsModel>()->Club()->Id; });
  sandbox->Network().Release("/api/players_profiles");
  WaitFor("Popup/Popup_UserRemovedFromClub");
  Wait(2);
  // The screen below the notice keeps the name and number of the lost club instead of going blank.
  EXPECT_EQ(Home()->ClubNameText->Text(), "The Lamplighters");
  EXPECT_EQ(Home()->MembersCountText->Text(), "4/50");
}

TEST_F(ClubHomeTest, FrenchMembersPlayUpright) {
  SpeakFrench();
  OpenHome();
  Picture("Club home in French, league");
  for (const char* tab : {"Members", "Missions"}) {
    OpenTab(tab);
    Picture(Format("Club home in French, {0}", tab));
  }
  EXPECT_EQ(Home()->MissionsBannerCoinDescriptionText->Text(), "jetons pour cette mission");
  Press("Screen/View_ClubHome/Stage", "LobbyButton");
  Lumen::StepUntil(&IsInLobby);
  Wait(1);

  OpenMissions("View_LobbyTopBar");
  Picture("Missions in French");
  Press("Popup/Popup_Missions", "PlayButton");
  WaitFor("Popup/Popup_GameInfoScroller");
  Wait(1);
  PressBack();
  Lumen::StepUntil(&IsInLobby);

  Play("Paper Lanterns", "100");
  Wait(1);
  OpenMissions("View_GameTopBar");
  Picture("Missions in French, upright");
  // From the lobby the row offered a button to play, but in this game it doesn't.
  EXPECT_FALSE(FindBelow(FirstMission(), "PlayButton")->ActiveInHierarchy());
  Press("Popup/Popup_Missions", "CloseButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_Missions"); });
  GoHome();
}

TEST_F(ClubHomeTest, TheLobbyCountsUpWhatARoundHasBrought) {
  WinARound();
  GoHome();
  const auto below = [](const char* name) { return FindBelow(Find("Screen/View_LobbyTopBar"), name); };
  // Both displays fade in, so they count as seen when they are fully opaque.
  const auto isSeen = [&](const char* name) { return below(name)->Get<Lumen::CanvasGroup>()->Alpha == 1; };
  Lumen::StepUntil([&] { return isSeen("Contribution"); });
  Picture("The lobby counts up the player's points");
  Lumen::StepUntil([&] { return isSeen("Points"); });
  // The points that the player has brought the club and those in the tournament come from the same
  // round and must agree.
  EXPECT_EQ(below("ClubContributionAmountText")->Get<Lumen::Label>()->Text(),
            below("TournamentPointsText")->Get<Lumen::Label>()->Text());
}

TEST_F(ClubHomeTest, OneRewardThatFailsHidesNoOther) {
  PlaySevenRounds();
  GoHome();
  OpenHome();
  OpenTab("Missions");
  // The button stands for two amounts, 2,000 and 500.
  EXPECT_EQ(Home()->MissionsUncollectedRewardsCoinText->Text(), "2500");
  sandbox->Network().AnswerNext("/api/rewards_collect_call", {422, "{}"});
  Press("Screen/View_ClubHome", "MissionsUncollectedRewardsButton");
  Lumen::StepUntil([] { return Find("Errors")->ChildCount() > 0; });
  // One of the two has failed, and which one isn't laid down. It is enough that the other has been
  // booked on top of 101,540 and that the screen agrees with the backend.
  Lumen::StepUntil([this] { return Booked() > 101'540 && Shown() == Booked(); });
}

TEST_F(ClubHomeTest, WhatMissionsPayIsCollectedOnce) {
  PlaySevenRounds();
  OpenMissions("View_GameTopBar");
  Picture("Missions in a game");
  EXPECT_EQ(TextOf(*FirstMission()), "Win 2,000 coins 100%");
  // The first mission's 2,000 have a button in its own row, so the common button stands for the
  // other 500.
  EXPECT_EQ(Missions()->MissionsUncollectedRewardsCoinText->Text(), "500");

  sandbox->Network().CutNext("/api/rewards_collect_call", 1);  // it has been booked
  const auto collect = FindBelow(FirstMission(), "MissionCollectButton");
  // The second tap comes while the first is still being dealt with and must not collect again. If
  // it did, there would be more than two calls.
  for (int tap = 0; tap < 2; ++tap) finger.Tap(collect);
  finger.Tap(FindBelow(Missions()->ClubMissionsContentTransform->Owner().ChildAt(1), "MissionSelectButton"));
  Lumen::StepUntil([] { return Shown() == 103'540; });
  Wait(1);
  EXPECT_EQ(Calls("/api/rewards_collect_call"), 2);  // the second one because of the lost answer
  Picture("Missions in a game, one collected");
  EXPECT_TRUE(Missions()->MissionsTimerParent->Active()) << "of the mission that was chosen meanwhile";
  Press("Popup/Popup_Missions", "MissionsUncollectedRewardsButton");
  // The common button adds the 500 to 103,540.
  Lumen::StepUntil([] { return Shown() == 104'040; });
  Wait(1);
  EXPECT_EQ(Booked(), 104'040);
  EXPECT_FALSE(Missions()->SeasonMissionsUncollectedRewardsParent->Active());
  EXPECT_FALSE(collect->ActiveInHierarchy());
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
  Press("Popup/Popup_Missions", "CloseButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_Missions"); });
  GoHome();
}

TEST_F(ClubHomeTest, WhatAMissionPaysInARoundDoesntTellHowThatEnds) {
  PlaySevenRounds();
  CollectWithoutAnswer("View_GameTopBar");
  // The round is slowed down before it starts, so that it is still running when the reward's
  // answer arrives. Its wager has gone by then: 101,540 less 100 is the 101,440 expected below.
  Get<IPavexModel>()->SetGameSpeed(.1f);
  SetNextNumbers("[0,0,0]");
  PressSpin();
  ExpectRoundToStaySecret(101'440);
}

TEST_F(ClubHomeTest, WhatAMissionPaysInARecoveredRoundDoesntTellHowThatEnds) {
  PlaySevenRounds();
  // The eighth round gets no result. It isn't booked yet when the mission is collected, or the
  // balance there would be 103,760 and not 103,540.
  sandbox->Network().AnswerNext("/api/process_spin", {.Status = 503});
  SetNextNumbers("[0,0,0]");
  PressSpin();
  // Seven calls are those of the rounds before. The app ends right after the eighth, before it can
  // settle the round.
  Lumen::StepUntil([this] { return Calls("/api/process_spin") == 8; });
  StartAgain();
  CollectWithoutAnswer("View_LobbyTopBar");
  // The open round goes on by itself once the game is loaded, so the speed has to be lowered in
  // that very moment and not after Play has returned.
  Get<IPavexModel>()->Loaded.Add([](const auto&) { Get<IPavexModel>()->SetGameSpeed(.1f); });
  Play("Harbour Lights", "100", .1f);
  ExpectRoundToStaySecret(101'540);  // the wager is taken at its end, too
}

// The club's round outlasts the night, so that it pays nothing yet.
class NextDayTest : public OwnTime, public ClubHomeTest {
 protected:
  // The clock's base comes first in the list and is ready before the app starts. A round of
  // 100,000 days can't end when the test moves on by one.
  NextDayTest() {
    sandbox->Backend().Change(
        [](BackendWorld& world) { world.Keep<ClubRules>().RoundLength = 100'000 * BackendWorld::Day; });
  }
};

TEST_F(NextDayTest, WhatWasEarnedYesterdayStillWaits) {
  PlaySevenRounds();
  // The day passes in the course of the restart, so the new process starts on the next day.
  StartAgain([&] { clock.Advance(TimeSpan::FromDays(1)); });
  OpenMissions("View_LobbyTopBar");
  const auto list = Missions()->ClubMissionsContentTransform;
  Lumen::StepUntil([&] { return !Rows(list).empty(); });  // they may come after the popup
  Picture("Missions, the next day");
  EXPECT_THAT(Rows(list), testing::Contains("Spin 10 times 0%"));
  // The rows are the new day's missions, which have earned nothing yet.
  for (const auto& row : list->Owner().Children()) {
    EXPECT_FALSE(FindBelow(row, "MissionCollectButton")->ActiveInHierarchy()) << TextOf(*row);
  }
  // Yesterday's missions have no rows of their own any more, so the common button stands for the
  // whole 2,500 here, and 101,540 becomes 104,040.
  EXPECT_EQ(Missions()->MissionsUncollectedRewardsCoinText->Text(), "2500");

  Press("Popup/Popup_Missions", "MissionsUncollectedRewardsButton");
  Lumen::StepUntil([] { return Shown() == 104'040; });
  Wait(1);
  EXPECT_EQ(Booked(), 104'040);
  EXPECT_FALSE(Missions()->SeasonMissionsUncollectedRewardsParent->Active());
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
}

}  // namespace
}  // namespace Veltro
