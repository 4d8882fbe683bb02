/*
 * Sends campaigns to a running application and checks which one comes next, where a click leads
 * and what the backend hears of it. Bring pushes a campaign to the first account, while
 * BringByLink puts it into the answer that a followed link fetches. ToldOf gathers the reports on
 * one offer from two endpoints into a single sequence, on which tests wait as well as check. The
 * offer id ties a campaign to its reports, so campaigns whose reports are compared need ids of
 * their own.
 */
#include <gmock/gmock.h>

#include <map>
#include <ranges>

#include "app/liveops/ILiveOpsEndLocationModel.h"
#include "lumen/ui/InputField.h"
#include "startup/PageTest.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

constexpr const char* CampaignPopup = "Popup/Popup_LiveOpsDisplay";
constexpr const char* CampaignForm = "Popup/Popup_LiveOpsFormDisplay";

// A player whom the house leaves alone, and who gets only the campaigns of a test.
class CampaignQueueTest : public PageTest {
 protected:
  CampaignQueueTest() {
    WatchStates();
    // Bring speaks to the application by push, so the connection has to stand before a test
    // begins.
    Lumen::StepUntil(&IsReachedByPushes);
  }

  // How a campaign is delivered that leads to this target.
  std::string ImagePopup(const std::string& target, const char* picture = "/files/campaigns/gift.png") {
    // Doubled braces are Format's way to write single ones. The target goes in without quotes
    // because it is a JSON object itself.
    return Format(R"({{"type":"image_popup","url":"{0}","target":{1}}})",
                  sandbox->Network().SecureUrl(picture), target);
  }
  // A lower number is more urgent: 1 comes before 5. The method, too, is a JSON object and not a
  // name.
  static KeptJson Campaign(const std::string& offer, const std::string& method, int priority) {
    return KeptJson::Parse(
        Format(R"({{"offer_id":"{0}","priority":{1},"delivery_method":{2}}})", offer, priority, method));
  }
  void Bring(const std::string& offer, const std::string& method, int priority = 1) {
    const KeptJson campaign = Campaign(offer, method, priority);
    sandbox->Backend().Change([&](BackendWorld& world) {
      world.Tell(world.Accounts[0], "show_crm", [&](JsonWriter& json) { json.Members(*campaign); });
    });
  }
  void BringByLink(const std::string& offer, const std::string& method, int priority) {
    sandbox->Backend().Change([&](BackendWorld& world) {
      // The answer is in place before the link is followed, since following it is what makes the
      // application ask. The campaign is captured by value because the handler runs after this
      // function's arguments are gone.
      world.Answer("/api/mobile_payload", [campaign = Campaign(offer, method, priority)](BackendCall& call) {
        call.Member("crm").Value(*campaign);
      });
    });
    FollowLink("campaign=" + offer);
  }

  // What the backend has heard of a campaign, in this order.
  std::vector<std::string> ToldOf(const std::string& offer) {
    // The map sorts by the time of the call, which merges the two endpoints into one order
    // whichever is read first.
    std::map<DateTime, std::string> events;
    for (const auto& call : sandbox->Network().Requests("/api/log_events")) {
      // Here the event is JSON text inside a form field and is called action_type; the other
      // endpoint has plain fields and calls it event_type.
      const KeptJson event = KeptJson::Parse(*call.Field("events"));
      if (event->TextOf("item_id") == offer) events[call.Time] = event->TextOf("action_type");
    }
    for (const auto& call : sandbox->Network().Requests("/api/crm_action")) {
      if (call.Field("offer_id") == offer) events[call.Time] = *call.Field("event_type");
    }
    const auto told = std::views::values(events);
    return {told.begin(), told.end()};
  }
  void WaitUntilTold(const std::string& offer, const std::string& event) {
    // An event told earlier counts too, so for an offer id that is brought twice this doesn't wait
    // for the second time.
    Lumen::StepUntil([&] { return std::ranges::count(ToldOf(offer), event) > 0; });
  }

  static constexpr const char* Nothing = R"({"type":"blank"})";
};

TEST_F(CampaignQueueTest, ATileWhoseCoinsHaveComeGoes) {
  const std::string picture = sandbox->Network().SecureUrl("/files/campaigns/gift.png");
  Bring("201",
        Format(R"({{"type":"image_tile","url":"{0}","secondary_url":"{0}","tile_id_target":"lobby_news",
                           "target":{{"type":"coins","coins_amount":2500}}}})",
               picture));
  const auto tile = FindBelow(Strip(), "LeftImage")->GetAbove<Lumen::Button>();
  Lumen::StepUntil([&] { return tile->Interactable(); });
  // Scrolls the strip to its far end and lets one step pass, so that the tile has moved to its new
  // place before the finger taps it.
  Find("Screen/View_GameScroller/Scroller")->Get<Lumen::ScrollView>()->SetHorizontalPosition(1);
  Lumen::World::Step(0.02);
  finger.Tap(&tile->Owner());
  Press(CampaignPopup, "Face");
  // The balance began at 100'000, so the 2'500 coins make 102'500. The tile must also stop taking
  // taps, or the gift could be claimed again.
  Lumen::StepUntil([&] { return IsInLobby() && Shown() == 102'500 && !tile->Interactable(); });
}

TEST_F(CampaignQueueTest, TheMostUrgentComesNextAndOneFromALinkBeforeIt) {
  // This one occupies the screen, so that those that follow have to queue.
  Bring("on screen", ImagePopup(Nothing));
  WaitFor(CampaignPopup);
  Bring("five", ImagePopup(Nothing), 5);
  Bring("one", ImagePopup(Nothing), 1);
  WaitUntilTold("one", "crm_received");
  BringByLink("nine", ImagePopup(Nothing), 9);
  // All must have arrived before the first popup is clicked; otherwise the order would depend on
  // the delivery and not on the queue.
  WaitUntilTold("nine", "crm_received");

  // "nine" arrived last and has the highest number, yet it goes ahead of the waiting ones because
  // a link brought it. Then 1 comes before 5.
  for (const char* next : {"on screen", "nine", "one", "five"}) {
    WaitUntilTold(next, "shown");
    Press(CampaignPopup, "Face");
    WaitUntilTold(next, "clicked");
    // The exact list also proves that no event was reported twice.
    EXPECT_THAT(ToldOf(next), ElementsAre("crm_received", "shown", "clicked"));
  }
  Lumen::StepUntil(&IsInLobby);
}

TEST_F(CampaignQueueTest, ThePageThatOneLeadsToOpensAlthoughTheNextOneComes) {
  Bring("festival", ImagePopup(R"({"type":"game_ui","ui_element":"live_ops"})"));
  WaitFor(CampaignPopup);
  Bring("next", ImagePopup(Nothing), 5);
  // The second campaign has to be waiting at the moment of the click, or it couldn't get in the
  // way of the page.
  WaitUntilTold("next", "crm_received");
  Press(CampaignPopup, "Face");
  WaitForPage("!find('buy').disabled");
  PressOnPage("#close");
  Lumen::StepUntil([] { return !View(); });
  // Its turn comes after the page was closed.
  WaitUntilTold("next", "shown");
  Press(CampaignPopup, "Face");
  Lumen::StepUntil(&IsInLobby);
}

TEST_F(CampaignQueueTest, NothingStopsIt) {
  const auto catalog = [](const char* type) {
    return Format(R"({{"type":"product_catalog","catalogs":[{{"id":"1","type":"{0}","products":[]}}]}})",
                  type);
  };
  const std::pair<const char*, std::string> troubles[] = {
      {"upsale only", ImagePopup(catalog("upsale"))},
      {"nothing to sell", ImagePopup(catalog("crm"))},
      {"no picture", ImagePopup(Nothing, "/files/campaigns/missing.png")},
      {"a text as picture", ImagePopup(Nothing, "/terms")},
      {"a page", R"({"type":"dynamic_crm","url":"https://backend.example/offer","target":{"type":"blank"}})"},
      {"a phone", ImagePopup(R"({"type":"user_provided_detail","detail_type":"phone"})")},
  };
  for (const auto& [trouble, method] : troubles) {
    SCOPED_TRACE(trouble);
    const std::string next = Format("after {0}", trouble);
    Bring(trouble, method);
    // With priority 9 it stands behind the trouble, which has the default 1. If it is shown, the
    // queue got past the trouble.
    Bring(next, ImagePopup(Nothing), 9);
    if (trouble == std::string("a phone")) {
      WaitFor(CampaignForm);
      Wait(1);
      Picture("A campaign asks for a phone number");
      FindBelow(Find(CampaignForm), "Field")->Get<Lumen::InputField>()->SetText("-123456789");
      Press(CampaignForm, "SubmitButton");
      // The refusal must be seen and dismissed by hand, as the message would otherwise lie over
      // the next campaign.
      Lumen::StepUntil([] { return Find("Errors")->ChildCount() > 0; });
      Wait(1);
      Picture("The number was refused");
      Press("Errors", "Button");
    }
    WaitUntilTold(next, "shown");
    Press(CampaignPopup, "Face");
    Lumen::StepUntil(&IsInLobby);
  }
  // After all the troubles the lobby must still open a game's page.
  OpenPage("Harbour Lights");
}

TEST_F(CampaignQueueTest, CoinsAreForWhoeverClicksAndThenComesTheGame) {
  const std::string gift =
      ImagePopup(R"({"type":"coins","coins_amount":2500,"end_location":{"type":"game","game_id":109}})");
  Bring("201", gift);
  Press(CampaignPopup, "CloseButton");
  Lumen::StepUntil(&IsInLobby);
  // Closing the popup is no click: neither the coins nor the game behind them may be left over for
  // later.
  EXPECT_THAT(entered, Not(Contains("Coins")));
  EXPECT_FALSE(Get<ILiveOpsEndLocationModel>()->HasEndLocation());

  Bring("201", gift);
  Press(CampaignPopup, "Face");
  Lumen::StepUntil([this] { return entered.back() == "Coins"; });
  // Checked while the coins are on the screen: the game is already known by then, but opens after
  // them.
  EXPECT_TRUE(Get<ILiveOpsEndLocationModel>()->HasReadyEndLocationOfType<ILiveOpsGameEndLocation>());
  WaitFor("Popup/Popup_GameInfoScroller");
  Wait(1);
  Picture("After the coins comes the game");
  EXPECT_EQ(Shown(), 102'500);
  // What the player sees and what the backend has booked must agree: 100'000 + 2'500, although the
  // campaign was brought twice.
  EXPECT_EQ(Booked(), 102'500);
}

TEST_F(CampaignQueueTest, CoinsWithoutAScreenAreSeenInTheBalance) {
  Bring("206", ImagePopup(R"({"type":"multiple","target_to_award":"all","targets":[
                              {"type":"app_settings"},{"type":"coins","coins_amount":1000}]})"));
  Press(CampaignPopup, "Face");
  // No coins screen comes for this combination, so the balance itself must move: 100'000 + 1'000
  // here, and 500 more through the link below.
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 101'000; });
  EXPECT_THAT(entered, Not(Contains("Coins")));

  FollowLink("promo=WELCOME500");
  Lumen::StepUntil([] { return Shown() == 101'500; });
}

TEST_F(CampaignQueueTest, SeveralTargetsComeOneAfterTheOther) {
  Lumen::App::SetOpener("true");
  std::vector<std::string> opened;
  Lumen::App::UrlOpened.Add([&](const std::string& address) { opened.push_back(address); });
  Bring("206", ImagePopup(R"({"type":"multiple","target_to_award":"all","targets":[
                              {"type":"coins","coins_amount":1000},
                              {"type":"url","target_url":"https://backend.example/terms"},
                              {"type":"blank"}]})"));
  WaitFor(CampaignPopup);
  // Cleared right before the click, so that the list checked below begins with the first target.
  entered.clear();
  Press(CampaignPopup, "Face");
  Lumen::StepUntil([&] { return !opened.empty(); });
  // Tells the application that it is in front again, as when the player returns from the opened
  // address.
  Lumen::App::SetPaused(false);
  Lumen::StepUntil(&IsInLobby);
  // Each target runs from Target to Next: the coins with Coins between them, the address with
  // OpenAddress, and the blank one with nothing. After the last Next comes the lobby.
  EXPECT_THAT(entered, ElementsAre("Target", "Coins", "Next", "Target", "OpenAddress", "Next", "Target",
                                   "Next", "Lobby"));
  EXPECT_THAT(opened, ElementsAre("https://backend.example/terms"));
  EXPECT_EQ(Shown(), 101'000);
}

}  // namespace
}  // namespace Veltro
