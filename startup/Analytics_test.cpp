/*
 * Follows a player through an evening and checks which analytics events the backend hears, each
 * with the balance at that moment. The fixture keeps a count of the events already checked, so
 * every expectation covers just those since the one before. An expectation has to come before the
 * next action, or the events of both would be mixed. The last test looks at the raw requests
 * instead, to check the fields of a single call.
 */
#include <gmock/gmock.h>

#include "bridges/analytics/IAnalyticsModel.h"
#include "lumen/ui/Toggle.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAreArray;

class AnalyticsTest : public MachineTest {
 protected:
  // The daily wheel comes up at this start. It pays 21,000, which is why balances go from 100,000
  // to 121,000.
  AnalyticsTest() : MachineTest(false) {}

  // What players do. The rest tells of the device and its connections.
  std::vector<std::string> Heard() {
    std::vector<std::string> events = Events();
    // Payment events carry no balance and are kept by their names.
    std::erase_if(events, [](const std::string& event) {
      return event.find(" balance ") == event.npos && !event.starts_with("payment_");
    });
    return events;
  }
  // Since the last time. Events can overtake one another.
  void ExpectHeard(const std::vector<std::string>& events) {
    Lumen::StepUntil([&] { return Heard().size() >= known + events.size(); });
    // The wait for the expected number is followed by another second, so that an event sent twice
    // or too many has time to arrive and fail the match.
    Wait(1);
    std::vector<std::string> heard = Heard();
    heard.erase(heard.begin(), heard.begin() + static_cast<std::ptrdiff_t>(known));
    // Counts what was really heard, so a surplus event fails one expectation and doesn't shift the
    // later ones.
    known += heard.size();
    EXPECT_THAT(heard, UnorderedElementsAreArray(events));
  }

  std::size_t known = 0;
};

TEST_F(AnalyticsTest, HearsOfEachThingOnceInAnEvening) {
  ExpectHeard({"transition previous_location ApplicationPreloader balance 100000",
               "lobby_loaded balance 100000", "lobby_ready balance 100000",
               "lobby_icon_ready icon_type special_offer balance 100000",
               "daily_wheel_shown balance 100000"});
  Lumen::StepUntil(&IsInLobby);
  ExpectHeard(
      {"daily_wheel_complete balance 121000", "balance_level_crossed balance_level 3 balance 121000"});
  OpenCategory("All");
  ExpectHeard({"tab_selected position 0 balance 121000"});

  Play("Harbour Lights", "100");
  ExpectHeard({"cabinet_clicked game 101 balance 121000", "wrapper_loading_completed game 101 balance 121000",
               "transition previous_location Lobby balance 121000"});
  SetNextNumbers("[0,0,0]");
  PressSpin();
  // The round gains 220, and the balance must show it before the player goes home, as the next
  // events report 121,220.
  Lumen::StepUntil([] { return Shown() == 121'220; });
  GoHome();
  ExpectHeard({"transition previous_location harbour_lights balance 121220", "lobby_loaded balance 121220"});

  Press("Screen/View_TopBar/Balance", "Buy");
  Buy("1,000,000", "Buy");
  Press("Alert/Popup_PaymentCompleteRegular", "Button");
  // The purchase adds 1,000,000 to 121,220 and thereby crosses level 4. The wheel's coins crossed
  // level 3 before.
  ExpectHeard({"catalogue_open catalogue general balance 121220",
               "payment_started product com.veltro.coins_large",
               "payment_completed product com.veltro.coins_large",
               "balance_level_crossed balance_level 4 balance 1121220"});
  // Closing the upsale leads back to the shop, which counts as a second opening, now with the new
  // balance.
  Press("Message/Popup_Upsale", "CloseButton");
  ExpectHeard({"catalogue_open catalogue general balance 1121220"});
  Press("Popup/Popup_Shop", "CloseButton");
  Lumen::StepUntil(&IsInLobby);
  ExpectHeard({"catalogue_closed catalogue general balance 1121220"});

  OpenSettings();
  Wait(.5);
  finger.Tap(&Find("Popup/Popup_Settings")->GetBelow<Lumen::Toggle>()->Owner());
  Press("Popup/Popup_Settings", "CloseButton");
  Lumen::StepUntil(&IsInLobby);
  ExpectHeard({"audio enabled 0 balance 1121220"});
  Lumen::App::SetPaused(true);
  Lumen::App::SetPaused(false);
  ExpectHeard({"app_backgrounded balance 1121220", "app_foregrounded balance 1121220"});

  Press("Screen/View_LobbyClub", "Face");
  WaitFor("Screen/View_ClubHome");
  ExpectHeard({"club_home_screen Club 1 balance 1121220", "league_leaderboard club_id 1 balance 1121220"});
  Tap("Screen/View_ClubHome/Stage/Tabs/Missions/Button");
  ExpectHeard({"club_mission_screen Club 1 balance 1121220"});
  Press("Screen/View_ClubHome", "ClubChatOpenCloseButton");
  Press("Screen/View_ClubHome", "ClubChatCloseButton");
  ExpectHeard({"club_chat_started Club 1 balance 1121220", "club_chat_closed Club 1 balance 1121220"});
}

TEST_F(AnalyticsTest, HearsOfAnErrorAndOfTheStartThatFollows) {
  Lumen::StepUntil(&IsInLobby);
  Wait(1);
  // Skips all that the start has sent, after a second for stragglers.
  known = Heard().size();
  Lumen::EngineLog::Error("The reels are stuck");
  finger.Tap(Find("Errors")->ChildAt(0)->Find("Panel/ButtonArea/Button"));
  // The popup's button restarts the app, so the events of a start come again, led by the way out
  // of the lobby. Those of the wheel are missing because it has been turned today.
  ExpectHeard({"error_popup_shown error ERROR_GENERIC balance 121000",
               "transition previous_location Lobby balance 121000",
               "transition previous_location ApplicationPreloader balance 121000",
               "lobby_loaded balance 121000", "lobby_ready balance 121000",
               "lobby_icon_ready icon_type special_offer balance 121000"});
}

TEST_F(AnalyticsTest, ARecoveryThatEndsBadlyIsOneCall) {
  Lumen::StepUntil(&IsInLobby);
  // Changed behind the running app's back. After the new start the app knows the 5,000 and sends
  // them as the event's new value.
  sandbox->Backend().Change([](BackendWorld& world) { world.Accounts[0].Balance = 5'000; });
  StartAgain();
  Get<Analytics::IAnalyticsModel>()->LogHaldenRecoveryEnded(12, "s1", false);
  WaitForEvent("halden_recovery_ended");
  std::vector<std::string> calls;
  // Each matching request adds its method and six fields, seven texts in all. A second call would
  // make it fourteen and fail the comparison.
  for (const auto& request : sandbox->Network().Requests("/api/log_events")) {
    const auto event = KeptJson::Parse(request.Field("events").value());
    if (event->TextOf("action_type") != "halden_recovery_ended") continue;
    calls.push_back(request.Method);
    for (const char* member :
         {"item_type", "item_id", "argument_type", "argument_new_value", "arg_session_id", "arg_success"}) {
      calls.push_back(event->TextOf(member));
    }
  }
  EXPECT_THAT(calls, ElementsAre("POST", "halden", "12", "balance", "5000", "s1", "false"));
}

}  // namespace
}  // namespace Veltro
