/*
 * Follows the prizes of a finished round from the sandbox's backend to the player's balance. A
 * test ends the round by shortening it or by moving the clock, or grants a reward directly, then
 * collects the popups that appear under "Message" and compares the balance. The sums start from
 * 100,000: a league prize of 5,000 and a tournament prize of 2,000 make 107,000. Further helpers
 * open the club's payout tables, whose rows explain those two amounts.
 */
#include <gmock/gmock.h>

#include "app/competitions/ILeaguesModel.h"
#include "app/competitions/prizes/Payouts.h"
#include "app/competitions/prizes/RoundPrizes.h"
#include "app/competitions/views/ClubRoomButton.h"
#include "sandbox/server/TestClient.h"
#include "sandbox/services/world/Club.h"
#include "sandbox/services/world/Rewards.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The player is in the first club, and has brought it 7 points.
class PaydayTest : public MachineTest {
 protected:
  PaydayTest() {
    const std::string id =
        sandbox->Backend().Change([](BackendWorld& world) { return world.Accounts[0].PlatformAccountId; });
    // Doubled braces stand for single ones in Format. The second argument fills both wager and
    // win, so the spin of 700 brings points but leaves the balance as it was.
    const char* event = R"({{"pavex_session_id": "s", "token": {0}, "wager": {1}, "win": {1}}})";
    TestClient(sandbox->Network().Port())
        .Ask(Post("/api/process_spin", "application/json",
                  Format(R"({{"place_bet_pavex_params": {0}, "settle_bet_pavex_params": {1}, "user_id": "{2}",
                              "game_id": 107}})",
                         Format(event, 1, 700), Format(event, 2, 700), id)));
  }

  void SetRoundLength(std::int64_t seconds) {
    sandbox->Backend().Change([&](BackendWorld& world) { world.Keep<ClubRules>().RoundLength = seconds; });
  }
  // Until the app knows it. No other one ends meanwhile.
  void EndRound() {
    // The short length has to be set before InitLeagues asks for the leagues, and must stay until
    // the uncollected reward is there. Only then does the day's length return, so that the next
    // round outlasts the test.
    SetRoundLength(2);
    Get<ILeaguesModel>()->InitLeagues();
    Lumen::StepUntil([] { return Get<ILeaguesModel>()->TryGetLeagueUncollectedRewards() != nullptr; });
    SetRoundLength(BackendWorld::Day);
  }

  // The backend owes the player something more, and the app hears of it.
  void Grant(const char* source, const char* round) {
    sandbox->Backend().Change([&](BackendWorld& world) {
      const KeptJson coins = KeptJson::Parse(R"({"type": "coins", "value": 300})");
      GrantReward(world.Accounts[0], {source, round, *coins}, true);
    });
    // The League from before the request is kept for comparison: once the model has another one,
    // the reply has arrived.
    const auto league = Get<ILeaguesModel>()->League();
    Get<ILeaguesModel>()->InitLeagues();
    Lumen::StepUntil([&] { return Get<ILeaguesModel>()->League() != league; });
  }

  static auto LeaguePrize() {
    return Find("Message/Popup_LeagueReward")->Get<Prefabs::Views::LeagueRewardProperties>();
  }
  static auto TournamentPrize() {
    return Find("Message/Popup_ClubTournamentReward")->Get<Prefabs::Views::ClubTournamentRewardProperties>();
  }
  static void WaitForPrize(const std::string& popup) {
    WaitFor("Message/" + popup);
    Wait(1.5);  // until it has flown in
  }
  void Collect(const std::string& popup) {
    WaitForPrize(popup);
    Press("Message/" + popup, "CollectButton");
    // Prizes of one kind share a path, so the next step must not start while this popup still
    // stands, or it could find the old one.
    Lumen::StepUntil([&] { return !Find("Message/" + popup); });
  }

  void OpenHome() {
    Press("Screen/View_LobbyClub", "Face");
    WaitFor("Screen/View_ClubHome");
    Wait(1);
  }
  void OpenPayouts(const std::string& tab, const std::string& button, const std::string& popup) {
    Tap("Screen/View_ClubHome/Stage/Tabs/" + tab + "/Button");
    Press("Screen/View_ClubHome", button);
    WaitFor("Popup/" + popup);
    // The popup opens before its amounts have arrived, so the first rank's text is empty for a
    // while.
    Lumen::StepUntil([&] {
      return !FindBelow(Find("Popup/" + popup), "FirstRankReward")->Get<Lumen::Label>()->Text().empty();
    });
    Wait(.5);
  }
  void OpenTournamentPayouts() {
    OpenPayouts("Members", "LeaderboardPayoutsButton", "Popup_LeaderboardPayouts");
  }
  void OpenLeaguePayouts() { OpenPayouts("League", "LeaguePayoutsButton", "Popup_LeaguePayouts"); }
  // What a payout table says, without the places' names.
  template <class Holder>
  static std::vector<std::string> Payouts(const Lumen::Handle<Holder>& table) {
    std::vector<std::string> rows{table->FirstRankReward->Text(), table->SecondRankReward->Text(),
                                  table->ThirdRankReward->Text()};
    // The first three places have labels of their own, while the lower ones come as rows for a
    // range of places, such as "4-8: 2,000".
    for (const auto& row : table->LowerScoresContainer
                               ->template GetAllBelow<Prefabs::Views::LeaderboardPayoutsTierProperties>()) {
      rows.push_back(row->Positions->Text() + ": " + row->Reward->Text());
    }
    return rows;
  }
};

TEST_F(PaydayTest, WhoeverIsInTheLobbyIsPaidOnce) {
  Server& network = sandbox->Network();
  // While the list of rewards is held back, the league's prize appears alone. The tournament's
  // prize follows after the release further down.
  network.Hold("/api/rewards_list");
  EndRound();
  WaitForPrize("Popup_LeagueReward");
  Picture("League prize");
  EXPECT_EQ(LeaguePrize()->CoinsValue->Text(), "5,000");
  EXPECT_EQ(LeaguePrize()->LeagueTierText->Text(), "Red League 2");

  // The connection breaks during the first collection, so the app has to send it again. Both
  // requests must have the same body, for the backend must see one collection and not two.
  network.CutNext("/api/rewards_collect_call");
  Collect("Popup_LeagueReward");
  const auto collections = network.Requests("/api/rewards_collect_call");
  ASSERT_EQ(collections.size(), 2);
  EXPECT_EQ(collections[0].Body, collections[1].Body);
  EXPECT_THAT(collections[0].Body, testing::EndsWith("uncollected_reward_ids%5B%5D=101"));
  network.Release("/api/rewards_list");

  WaitForPrize("Popup_ClubTournamentReward");
  Picture("Tournament prize");
  EXPECT_EQ(TournamentPrize()->CoinsValue->Text(), "2,000");
  EXPECT_EQ(TournamentPrize()->RankingText->Text(), "Place 4 of 4");
  EXPECT_EQ(TournamentPrize()->PointsValue->Text(), "7");
  Collect("Popup_ClubTournamentReward");

  // Checked in the running app and again after a restart: 100,000 + 5,000 + 2,000. Had the
  // repeated collection been paid twice, it would be 112,000.
  for (const bool isAfterRestart : {false, true}) {
    if (isAfterRestart) StartAgain();
    Lumen::StepUntil(&IsInLobby);
    Wait(2);
    EXPECT_EQ(Find("Message")->ChildCount(), 0);
    EXPECT_EQ(Shown(), 107'000);
  }
  EXPECT_EQ(Booked(), 107'000);
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
}

TEST_F(PaydayTest, WhoeverPlaysIsPaidAfterTheRound) {
  Play("Harbour Lights", "100");
  EndRound();
  // The round is over, but in the game no prize may appear before a spin has ended.
  Wait(2);
  EXPECT_EQ(Find("Message")->ChildCount(), 0);
  SetNextNumbers("[0,0,0]");
  PressSpin();
  for (const char* popup : {"Popup_ClubTournamentReward", "Popup_LeagueReward"}) Collect(popup);
  // The spin brings 220 more than its stake, on top of the 107,000 with both prizes.
  Lumen::StepUntil([] { return Shown() == 107'220; });
  GoHome();
  EXPECT_EQ(Booked(), 107'220);
}

TEST_F(PaydayTest, APrizeThatComesBelowAnotherIsPaidToo) {
  EndRound();
  WaitForPrize("Popup_LeagueReward");
  Grant("leagues_round_reward", "2");
  Press("Message/Popup_LeagueReward", "CollectButton");
  // The second league prize has the same path as the first, so it is known by its amount: 300
  // instead of 5,000. Collect would wait for the popup to be gone, which the second prize could
  // prevent.
  Lumen::StepUntil(
      [] { return Find("Message/Popup_LeagueReward") && LeaguePrize()->CoinsValue->Text() == "300"; });
  for (const char* popup : {"Popup_LeagueReward", "Popup_ClubTournamentReward"}) Collect(popup);
  Lumen::StepUntil([] { return Shown() == 107'300; });
}

TEST_F(PaydayTest, WhoeverIsThereHearsOfAPrizeOfTheTournamentAlone) {
  Grant("intra_group_tournament", "1");
  Collect("Popup_ClubTournamentReward");
  Lumen::StepUntil(&IsInLobby);
  Wait(1);
  OpenHome();
  Grant("intra_group_tournament", "2");
  Collect("Popup_ClubTournamentReward");
  OpenLeaguePayouts();
  Grant("leagues_round_reward", "2");  // below a popup
  Press("Popup/Popup_LeaguePayouts", "CloseButton");
  Collect("Popup_LeagueReward");
  // Collecting prizes leaves the player on the screen where she was.
  EXPECT_TRUE(Find("Screen/View_ClubHome"));
}

// Bases are constructed in the order of this list, so OwnTime is ready before the constructor of
// PaydayTest uses the sandbox, and is destroyed after it.
class NightTest : public OwnTime, public PaydayTest {};

TEST_F(NightTest, WhoeverWasAwayIsPaidAtTheNextStart) {
  StartAgain([&] { clock.Advance(TimeSpan::FromDays(3)); });
  for (const char* popup : {"Popup_LeagueReward", "Popup_ClubTournamentReward"}) Collect(popup);
  // Three days have passed, yet one prize of each kind is due, which makes 107,000.
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 107'000; });
}

TEST_F(NightTest, WhoeverIsInTheLobbySeesThePlacesOfTheNewRound) {
  const auto places = [] {
    std::vector<std::string> texts;
    for (const auto& [view, label] : {std::pair("LobbyTopBar", "ClubTournamentPositionText"),
                                      {"LobbyClub", "IntraClubRanking"},
                                      {"LobbyLeague", "LeagueRankingAmount"}}) {
      texts.push_back(
          FindBelow(Find(std::string("Screen/View_") + view), label)->Get<Lumen::Label>()->Text());
    }
    return texts;
  };
  // With 1000 more points the player leads her club and her league, where 7 points had made her
  // the last of 4 in the club.
  sandbox->Backend().Change([](BackendWorld& world) { AddClubPoints(world.Accounts[0], 1000); });
  StartAgain();
  EXPECT_THAT(places(), ElementsAre("1 of 4", "1/4", "1/12"));
  TestClient(sandbox->Network().Port())  // somebody else joins the club
      .Ask(Post("/api/install", "application/x-www-form-urlencoded",
                "device_id=d2&client=Android&version=1.2"));
  clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromDays(1));  // without each second's timers
  // The lead of the old round no longer counts: she is fourth again, now of 5 members, and eighth
  // of 12 in the league. The lobby has to show this without a restart.
  Lumen::StepInTime(clock, [&] { return places() == std::vector<std::string>{"4 of 5", "4/5", "8/12"}; });
  Picture("Lobby after the end of a round");
}

TEST_F(PaydayTest, PrizesInFrench) {
  SpeakFrench();
  OpenHome();
  OpenTournamentPayouts();
  Picture("Payouts of the tournament in French");
  PressBack();
  OpenLeaguePayouts();
  Picture("Payouts of the league in French");
  PressBack();
  Press("Screen/View_ClubHome", "LobbyButton");
  Lumen::StepUntil(&IsInLobby);
  Wait(1);

  Play("Paper Lanterns", "100");
  finger.Tap(FindBelow(Find("Screen/View_GameTopBar"), "Widget"));
  WaitFor("Popup/Popup_Missions");
  Wait(1);
  // With the missions open, the prizes come although no spin has been made in this game.
  EndRound();  // the missions stay below the prizes
  WaitForPrize("Popup_LeagueReward");
  Picture("League prize in French, upright");
  Collect("Popup_LeagueReward");
  WaitForPrize("Popup_ClubTournamentReward");
  Picture("Tournament prize in French, upright");
  Collect("Popup_ClubTournamentReward");
  Press("Popup/Popup_Missions", "CloseButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_Missions"); });
  GoHome();
  EXPECT_EQ(Shown(), 107'000);
}

TEST_F(PaydayTest, WhoeverIsThrownOutBelowAPayoutTableLearnsOfItAfterwards) {
  OpenHome();
  OpenTournamentPayouts();
  Picture("Payouts of the tournament");
  // The fourth place falls into "4-8", which is why the tournament's prize is 2,000 in the tests
  // above. In the same way "4-10" in the league's table below gives 5,000.
  EXPECT_THAT(
      Payouts(Find("Popup/Popup_LeaderboardPayouts")->Get<Prefabs::Views::LeaderboardPayoutsProperties>()),
      ElementsAre("25,000", "7,500", "7,500", "4-8: 2,000"));
  PressBack();
  Lumen::StepUntil([] { return !Find("Popup/Popup_LeaderboardPayouts"); });

  OpenLeaguePayouts();
  Picture("Payouts of the league");
  EXPECT_THAT(Payouts(Find("Popup/Popup_LeaguePayouts")->Get<Prefabs::Views::LeaguePayoutsProperties>()),
              ElementsAre("40,000", "20,000", "10,000", "4-10: 5,000"));
  sandbox->Backend().Change([](BackendWorld& world) { Expel(world, world.Accounts[0]); });
  // Gives the news of the removal time to arrive. Its popup must hold back while the payout table
  // is open, and come once that is closed.
  Wait(1);
  EXPECT_FALSE(Find("Popup/Popup_UserRemovedFromClub"));
  Press("Popup/Popup_LeaguePayouts", "CloseButton");
  Press("Popup/Popup_UserRemovedFromClub", "CloseButton");
  Lumen::StepUntil([] { return Find("Screen/View_LobbyClub") && IsInLobby(); });
  Wait(1);
  // Without a club, the lobby's club button offers to join one.
  EXPECT_TRUE(Find("Screen")
                  ->GetBelow<Prefabs::Components::ClubRoomButtonProperties>()
                  ->JoinButtonContainer->ActiveInHierarchy());
}

}  // namespace
}  // namespace Veltro
