/*
 * Drives an EventPage against a local server as the app and the player would. The app's calls go
 * in as scripts, the player's as taps on the panels' buttons, and whatever the page tells the app
 * is gathered as plain strings. Server handlers and page callbacks share the fixture's fields: a
 * test sets the state that the server answers with, steps frames until a field changes, and then
 * compares.
 */
#include "sandbox/device/EventPage.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"
#include "bridges/webview/WebViewMessage.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/TestFrames.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/TestFinger.h"
#include "sandbox/device/TestPanel.h"
#include "sandbox/server/Server.h"
#include "sandbox/services/FileServer.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The store's id has an ampersand and an equals sign, which would split an argument that wasn't
// escaped; the purchase below has to bring it back whole.
constexpr const char* Offer =
    R"({"catalogs":[{"catalog_id":"event","products":[{"product_id":"event_coins","store_product_id":"a&b=c",)"
    R"("localised_price_string":"$1.99","awards":[{"type":"coins","award_data":{"amount":150000}}]}]}]})";

class EventPageTest : public testing::Test {
 protected:
  EventPageTest() {
    Lumen::Object::Make("Screen")->Add<Lumen::EventSystem>();
    // The answer is written anew for each request, so a test that changes spins changes what the
    // next page shows.
    server.Serve("/liveops/page", [this](const ServerRequest&) { return ServerAnswer{.Body = Festival()}; });
    // Counts only as a POST with the token from the address that Open() uses. Any other request
    // gets the same festival with "collected" still false.
    server.Serve("/liveops/collect", [this](const ServerRequest& request) {
      isCollected = request.Method == "POST" && request.Field("token") == "t";
      return ServerAnswer{.Body = Festival()};
    });
  }

  std::string Festival() const {
    return Format(R"({"title":"Harbour Festival","spins":{0},"goal":20,"reward":5000,"collected":{1}})",
                  spins, isCollected ? "true" : "false");
  }

  // Until it has loaded, or hasn't.
  void Open(const std::string& address) {
    // A new page takes the place of the last one, so one test can open several in turn.
    page = MakeRef<EventPage>(MakeRef<IWebViewConfiguration>(WebViewConfiguration{.Url = address}));
    page->OnLoadComplete.Add([this, address](const std::string& url, bool isLoaded, const Text& why) {
      EXPECT_EQ(url, address);
      // A failure leaves its reason here. It must not be empty, or the wait below would go on.
      ended = isLoaded ? "loaded" : why.value_or("");
    });
    page->OnMessageReceived.Add([this](const Ref<IWebViewMessage>& message) {
      // Flattens a message to its path, then "name=value" for each argument: the tags arrive as
      // "catalogs", "tags=harbour".
      told.push_back(message->Path);
      for (const auto& [name, value] : message->Arguments) told.push_back(name + "=" + value.value_or(""));
    });
    page->AddUrlScheme("liveops");
    ended = "";
    page->Load();
    // Load() has to return before the outcome is told, so that an app can still finish its own
    // set-up.
    EXPECT_EQ(ended, "");
    Lumen::StepUntil([this] { return !ended.empty(); });
    page->Show();
  }
  void Open() { Open(server.Url("/liveops/page?token=t&event_id=2921")); }

  // The result's code and data.
  std::string Run(const std::string& script) {
    // Gives code and data with a space between, as in "0 true", or "0 " where there is no data.
    // The result may not come within the call itself, but has to be there one step later.
    std::string result;
    page->RunJavascript(script, [&](const Ref<IWebViewResultPayload>& payload) {
      result = payload->ResultCode + " " + payload->Data;
    });
    EXPECT_EQ(result, "");
    Lumen::World::Step(0.02);
    return result;
  }
  // Wraps the call in the check for a function that the page expects around it. "0 " means that it
  // was understood and gave no data.
  void Call(const std::string& function, const std::string& argument) {
    EXPECT_EQ(Run(Format("if(typeof {0} === 'function') {0}({1});", function, argument)), "0 ");
  }
  static std::string Shown(const std::string& label) {
    return FindOnPanels(label)->Get<Lumen::Label>()->Text();
  }
  // Empties the list as it hands it over, so the next comparison sees only what came after.
  std::vector<std::string> Told() { return std::exchange(told, {}); }

  // PICTURES=<folder> keeps what was drawn.
  static void Picture(const std::string& name) {
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    const auto harbour = FindOnPanels("Close")->Root()->Find("Scene/Harbour")->Get<Lumen::RawImage>();
    // Waits until the harbour has its texture and is fully opaque, or the picture would show it
    // missing or half faded in.
    Lumen::StepUntil([&] { return harbour->Texture() && harbour->Tint().A == 1; });
    Lumen::Screen::Capture()->SavePng(std::filesystem::path(folder) / (name + ".png"));
  }

  Server server;
  // Is given the server, so it has to be declared after it: members are made in the order of their
  // declaration.
  const FileServer files{server, Lumen::App::Paths().Packaged.parent_path() / "files"};
  int spins = 20;
  bool isCollected = false;
  Ref<EventPage> page;
  std::string ended;
  std::vector<std::string> told;
  Lumen::TestFinger finger;
};

TEST_F(EventPageTest, TheTwentiethSpinIsRewardedOnce) {
  Open();
  EXPECT_EQ(ended, "loaded");
  EXPECT_THAT(Told(), ElementsAre("event_assets_loaded", "catalogs", "tags=harbour"));
  EXPECT_EQ(Shown("Progress"), "20 of 20");
  finger.Tap(FindOnPanels("Collect"));
  // The second tap falls while the first request is still on its way, and the third, below, after
  // the reward has come. Neither may send another, so the server counts one request.
  finger.Tap(FindOnPanels("Collect"));
  Lumen::StepUntil([this] { return !told.empty(); });
  // The 2921 comes from event_id in the page's address, the 5000 from the server's "reward".
  EXPECT_THAT(Told(),
              ElementsAre("reward_collected",
                          R"(collected_rewards={"eventID":2921,"rewards":[{"type":"coins","value":5000}]})"));
  finger.Tap(FindOnPanels("Collect"));
  EXPECT_EQ(server.Requests("/liveops/collect").size(), 1);
}

TEST_F(EventPageTest, ALostRewardCanBeCollectedAgain) {
  Open();
  Told();
  // With the answer cut short the app must hear of no reward, and the button has to work again.
  // The note goes once the second try succeeds.
  server.CutNext("/liveops/collect", 5);
  finger.Tap(FindOnPanels("Collect"));
  Lumen::StepUntil([] { return !Shown("Note").empty(); });
  EXPECT_THAT(Told(), IsEmpty());
  finger.Tap(FindOnPanels("Collect"));
  Lumen::StepUntil([this] { return !told.empty(); });
  EXPECT_EQ(Shown("Note"), "");
}

TEST_F(EventPageTest, SellsWhatTheAppOffers) {
  spins = 7;
  Open();
  Told();
  // With 7 of 20 spins there is nothing to collect, and without a catalog nothing to buy, so both
  // taps stay silent.
  finger.Tap(FindOnPanels("Collect"));
  finger.Tap(FindOnPanels("Buy"));
  EXPECT_THAT(Told(), IsEmpty());
  Call("catalogSuccess", Offer);
  EXPECT_EQ(Shown("Offer") + " " + Shown("Price"), "150,000 coins $1.99");
  finger.Tap(FindOnPanels("Buy"));
  // A purchase under way blocks the next one: two taps, one message. Only the app's paymentFailed
  // lets the button sell again.
  finger.Tap(FindOnPanels("Buy"));
  EXPECT_THAT(Told(), ElementsAre("purchase", R"(product={"catalog_id":"event","product_id":"event_coins",)"
                                              R"("store_product_id":"a&b=c"})"));
  Call("paymentFailed", R"({"code":5,"message":"Another time"})");
  EXPECT_EQ(Shown("Note"), "Another time");
  finger.Tap(FindOnPanels("Buy"));
  EXPECT_EQ(Told().front(), "purchase");
  finger.Tap(FindOnPanels("Close"));
  EXPECT_THAT(Told(), ElementsAre("close"));
  EXPECT_EQ(server.Requests("/liveops/collect").size(), 0);
}

TEST_F(EventPageTest, UnderstandsOnlyWhatIsWrittenWell) {
  Open();
  const std::string check =
      "function functionCheck() {  return typeof {0} === 'function'{1};} functionCheck();";
  EXPECT_EQ(Run(Format(check, "paymentSuccess", " && typeof catalogFailed === 'function'")), "0 true");
  // The page doesn't claim to have this function, yet a guarded call to it is a success that does
  // nothing, as in a browser.
  EXPECT_EQ(Run(Format(check, "paymentSuccess", " && typeof isPaymentResumptionRequired === 'function'")),
            "0 false");
  Call("isPaymentResumptionRequired", "");
  // Each of these is refused with code 1: a statement of another form, single quotes that aren't
  // JSON, a catalog without its content, a missing semicolon and an empty script.
  for (const char* script :
       {"window.a = 1;", "if(typeof paymentFailed === 'function') paymentFailed({'code':1});",
        "if(typeof catalogSuccess === 'function') catalogSuccess({});",
        "if(typeof setAudioEnabled === 'function') setAudioEnabled(true)", ""}) {
    EXPECT_TRUE(Run(script).starts_with("1 ")) << script;
  }
  Call("setAudioEnabled", "false");
}

TEST_F(EventPageTest, AnyAnswerButThatOfAnotherHostIsAPage) {
  // An error status with no festival still counts as loaded. The page has nothing to collect, but
  // it can be closed.
  server.AnswerNext("/liveops/page", {.Status = 422});
  Open();
  EXPECT_EQ(ended, "loaded");
  finger.Tap(FindOnPanels("Collect"));
  finger.Tap(FindOnPanels("Close"));
  EXPECT_THAT(Told(), ElementsAre("close"));
  page->Close();

  // Both names lead to this machine, but they differ as text, and that makes them different hosts.
  const std::string other = Replace(server.Url("/liveops/page"), "127.0.0.1", "localhost");
  server.AnswerNext("/liveops/page", {.Status = 302, .Headers = {{"Location", other}}});
  Open();
  EXPECT_EQ(ended, "The page has moved to another host");
  EXPECT_THAT(Told(), IsEmpty());

  server.Stop();
  Open();
  EXPECT_NE(ended, "loaded");
}

TEST_F(EventPageTest, CanGoWhileItIsTalking) {
  Open();
  int closed = 0;
  page->OnClose.Add([&] { ++closed; });
  // The callback closes the page twice and drops the test's reference while the page is still
  // calling it. The page has to survive until the call returns, and OnClose may come only once.
  page->OnMessageReceived.Add([&](const auto&) {
    page->Close();
    page->Close();
    page = nullptr;
  });
  finger.Tap(FindOnPanels("Close"));
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(FindOnPanels("Close"));

  page = MakeRef<EventPage>(
      MakeRef<IWebViewConfiguration>(WebViewConfiguration{.Url = server.Url("/liveops/page")}));
  bool isLoaded = false;
  // The same from the other callback: the page goes while it is telling that it has loaded.
  page->OnLoadComplete.Add([&](const auto&...) {
    isLoaded = true;
    page->Close();
    page = nullptr;
  });
  page->Load();
  Lumen::StepUntil([&] { return isLoaded; });
}

TEST_F(EventPageTest, FitsEveryScreen) {
  // The first round has all 20 spins, the later ones 7, so the pictures show both states of the
  // reward.
  for (const auto& [name, width, height] :
       {std::tuple{"wide", 1280, 720}, {"tablet", 1024, 768}, {"upright", 720, 1280}}) {
    Lumen::Screen::Open(width, height, false);
    Lumen::Screen::DrawOnlyCaptures();
    Open();
    Call("catalogSuccess", Offer);
    // Fifty steps of 0.02 make one second; the twenty after the purchase make 0.4.
    for (int frame = 0; frame < 50; ++frame) Lumen::World::Step(0.02);
    Picture(std::string("festival-") + name);
    Call("paymentSuccess", R"({"product_id":"event_coins"})");
    for (int frame = 0; frame < 20; ++frame) Lumen::World::Step(0.02);
    Picture(std::string("festival-bought-") + name);
    Told();
    for (const char* button : {"Buy", "Close"}) finger.Tap(FindOnPanels(button));
    // Buy may send a message of its own before, so only the last one is compared. It shows that
    // Close can be hit at this size.
    EXPECT_EQ(Told().back(), "close") << name;
    page->Close();
    spins = 7;
  }
  Lumen::Screen::Close();
}

}  // namespace
}  // namespace Veltro
