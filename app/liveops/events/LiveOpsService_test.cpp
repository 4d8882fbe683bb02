/*
 * Runs the service against a local HTTP and websocket server, with test doubles for the web view,
 * the shop, analytics and the backend. Time is a test clock that the tests move, so hours pass at
 * once. What the service raises is collected as short texts in told, and what it reports to
 * analytics in analytics->Sent; the tests compare these two, the promises and the calls made to
 * the web view. A test usually starts a session, waits for a text to appear and then checks the
 * order of what was told.
 */
#include "app/liveops/events/LiveOpsService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/liveops/events/LiveOpsFactory.h"
#include "app/payments/TestShop.h"
#include "backend/api/GameUpdateResponse.h"
#include "backend/api/RequestRecords.h"
#include "backend/api/TestAnalyticsEvents.h"
#include "backend/api/TestEbrix.h"
#include "backend/api/TestNetwork.h"
#include "backend/transport/RestConnectionFactory.h"
#include "bridges/webview/TestWebView.h"
#include "bridges/webview/WebViewService.h"
#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/LogTargets.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/LumenHelper.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "platform/context/ApplicationContext.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/facts/TestDevice.h"
#include "sandbox/services/EventServer.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class LiveOpsServiceTest : public testing::Test {
 protected:
  LiveOpsServiceTest() {
    ebrix->SetVersion("3.1");
    const auto phone = MakeRef<TestDevice>();
    phone->Width = 1080;
    phone->Height = 1920;
    application->SetDevice(phone);
    using enum ServiceType;
    context.Register<IEbrixService>(Public, ebrix);
    context.Register<IDataRouterService>(Public, router);
    context.Register<IPaymentsService>(Public, shop);
    context.Register<IApplicationContext>(Public, application);
    context.Register<IAnalyticsEventService>(Public, analytics);
    context.Register<IHttpRequestFactory>(
        Public, MakeRef<RestRequestFactory>(MakeRef<RestConnectionFactory>(Scheduler::Instance())));
    context.Register<IWebViewService>(
        Public,
        MakeRef<WebViewService>(pages, lifecycle, MakeRef<TestNetwork>(), MakeRef<DeferredCallFactory>()));
    service = LiveOpsFactory::Create(context, lifecycle);
    // The first session result is told too, so a list begins with "on" or "off" before other
    // texts.
    service->OnActiveEventChanged.Add([this](bool isActive) { told.emplace_back(isActive ? "on" : "off"); });
    service->OnActiveEventEnded.Add(
        [this](std::int32_t id) { told.push_back(std::to_string(id) + " ended"); });
    service->OnCurrentEventUpdate.Add([this](const auto& message) { Note(*message->LiveOpsEvent); });
    service->OnCurrentEventProgress.Add([this](const auto& message) { Note(*message->LiveOpsEvent); });

    answer = Current(1);
    // Reads answer anew for each request, so a test can change it between sessions. ACCOUNT
    // becomes 22 if the query asks for that account, otherwise 21.
    server.Serve("/liveops/events/current", [this](const ServerRequest& request) {
      const bool isOther = request.Target.find("game_account_id=22") != std::string::npos;
      return ServerAnswer{.Body = Replace(answer, "ACCOUNT", isOther ? "22" : "21")};
    });
  }

  void Note(const LiveOpsEventBase& event) { told.push_back("event " + event.Id.value_or("")); }

  // The id of the event is that of the account, and so is its channel's.
  void StartSession(const std::string& account, bool hasEvents = true) {
    // Token and account change together, so another account is a new player to the service, while
    // the same one is just a refresh.
    application->SetApiToken("token" + account);
    const auto player = MakeRef<Player>();
    player->GameAccountId = account;
    const auto settings = MakeRef<ServerConfiguration>();
    if (hasEvents) {
      const auto liveOps = MakeRef<LiveOpsConfiguration>();
      liveOps->LiveOpsServerURL = server.Url("/liveops");
      liveOps->LiveOpsShowURL = "https://host/festival.html?style=harbour";
      settings->LiveOpsConfiguration = liveOps;
    }
    const auto data = MakeRef<InitData>();
    data->User = player;
    data->Settings = settings;
    router->Publish<IInitData>(data);
  }
  void Await(const std::function<bool()>& holds) { Lumen::StepInTime(clock, holds); }
  void AwaitSent(const std::string& event, std::ptrdiff_t count = 1) {
    Await([&] { return std::ranges::count(analytics->Sent, event) >= count; });
  }
  void AwaitTold(std::size_t count) {
    Await([&] { return told.size() >= count; });
  }
  // Moves the clock in one leap and then runs a single frame, in which the timers that are due can
  // fire.
  void Pass(double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }
  void Publish(const std::string& account) {
    const std::string event = R"({"liveops_event":{"id":")" + account + R"("}})";
    events.Publish("events/" + account, *KeptJson::Parse(event));
  }
  // An event that ends in so many hours.
  std::string Current(double hours) {
    // Doubled braces are literal ones for Format. The plain url leads nowhere, so a connection
    // shows that the secure one was chosen.
    return Format(R"({{"events":{{"active_events":[{{"id":ACCOUNT,"end_date":{0}}}]}},"ws_channel":)"
                  R"({{"url":"http://nowhere","secureUrl":"{1}","channel":"events/ACCOUNT"}}}})",
                  (clock.UtcNow() + TimeSpan::FromHours(hours)).UnixSeconds(), server.Url("/events"));
  }

  // Members are destroyed in reverse order: the service goes first, while its doubles still exist,
  // and answer outlives the server whose handler reads it.
  TestClock clock;
  Lumen::TestFolders folders;
  std::string answer;
  Server server;
  EventServer events{server};
  VeltroContext context;
  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  const Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  const Ref<TestShop> shop = MakeRef<TestShop>();
  const Ref<ApplicationContext> application = MakeRef<ApplicationContext>();
  const Ref<TestAnalyticsEvents> analytics = MakeRef<TestAnalyticsEvents>();
  const Ref<Infrastructure::ILumenLifecycle> lifecycle = MakeRef<Infrastructure::ILumenLifecycle>();
  const Ref<TestWebViewFactory> pages = MakeRef<TestWebViewFactory>();
  std::vector<std::string> told;
  Ref<LiveOpsService> service;
};

TEST_F(LiveOpsServiceTest, HearsTheChannelOfThePlayer) {
  // The frames sent are checked through the log, which is why the buffer is enlarged and the
  // websocket logs at debug level.
  BufferedLogTarget::SetCapacity(1000);
  Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  service->SetWebsocketLogLevel(Websocket::LogLevel::Debug);
  const auto hasSent = [](const std::string& frame) {
    return std::ranges::any_of(BufferedLogTarget::Buffer(), [&](const std::string& line) {
      return line.find("request: " + frame) != std::string::npos;
    });
  };
  StartSession("21");
  AwaitSent("liveops_ws_subscribed session_id client1");
  EXPECT_TRUE(hasSent(R"({"event":"#handshake","cid":1})"));
  EXPECT_TRUE(hasSent(R"({"event":"#subscribe","cid":2,"data":"events/21"})"));
  Publish("21");
  // Two texts: "on" from the answer and "event 21" from the channel.
  AwaitTold(2);
  // The event name makes this a progress message; the one before had no name and was taken as an
  // update.
  events.Publish("events/21",
                 *KeptJson::Parse(R"({"event":"liveops_event_progress","liveops_event":{"id":"p"}})"));
  AwaitTold(3);
  EXPECT_THAT(std::exchange(told, {}), ElementsAre("on", "event 21", "event p"));

  // The connection is cut from the server's side, and the client comes back by itself as client2.
  events.Drop();
  AwaitSent("liveops_ws_subscribed session_id client2");
  // The cid goes on counting over connections: 1 and 2 were used by the first one.
  EXPECT_TRUE(hasSent(R"({"event":"#handshake","cid":3})"));

  StartSession("22");
  AwaitSent("liveops_ws_subscribed session_id client3");
  Publish("21");
  Publish("22");
  AwaitTold(3);
  // At two requests a connection, the third uses 5 and 6. A subscription with 7 would mean that
  // the channel of account 21 had been asked for again.
  EXPECT_FALSE(hasSent(R"({"event":"#subscribe","cid":7)"));
  // "off" comes from forgetting account 21, "on" from the answer for 22. The message on the old
  // channel leaves no trace.
  EXPECT_THAT(told, ElementsAre("off", "on", "event 22"));
}

TEST_F(LiveOpsServiceTest, KeepsNothingOfAnEarlierAccount) {
  // Holds the answers back, so that the one for account 21 arrives when that account is already
  // gone.
  server.Hold("/liveops/events/current");
  StartSession("21");
  StartSession("22", false);
  StartSession("22");
  server.Requests("/liveops/events/current", 2);
  server.Release("/liveops/events/current");
  AwaitSent("liveops_ws_subscribed session_id client1");
  // Gives a late answer the time to do harm before the checks.
  for (int i = 0; i < 10; ++i) Pass(0.01);
  EXPECT_EQ(service->ActiveEvents()->ActiveEvents->at(0)->Id, 22);
  EXPECT_THAT(analytics->Sent, Contains("liveops_init_completed").Times(1));
  // The "off" comes from the session without events: no result had been told before, so even a
  // false one is news.
  EXPECT_THAT(told, ElementsAre("off", "on"));

  StartSession("22", false);
  EXPECT_FALSE(service->ActiveEvents());
  AwaitSent("liveops_ws_disconnected session_id client1");
  EXPECT_THAT(told, ElementsAre("off", "on", "off"));
}

TEST_F(LiveOpsServiceTest, KnowsWhenEventsEnd) {
  // Each answer brings a new events object, so a changed pointer shows that the refresh has been
  // taken in.
  const auto refresh = [this](std::string next) {
    answer = std::move(next);
    const auto before = service->ActiveEvents();
    StartSession("21");
    Await([&] { return service->ActiveEvents() != before; });
  };
  refresh(Current(1));
  refresh(Current(2));
  // 3700 seconds are just over the one hour of the first answer. Its timer was replaced by the
  // two-hour one, so no end is told.
  Pass(3700);
  EXPECT_THAT(told, ElementsAre("on"));
  // Now 7400 seconds have passed, more than the 7200 of the second answer.
  Pass(3700);
  EXPECT_THAT(told, ElementsAre("on", "21 ended"));
  // The end of an event alone does not change this; the next answer does.
  EXPECT_TRUE(service->HasEventsProgressData());
  // An end one hour ago sets no timer, so no event counts as active.
  refresh(Current(-1));
  EXPECT_THAT(told, ElementsAre("on", "21 ended", "off"));
  refresh(Current(1));
  // One event has no end date and the other no id, so neither counts, and the timer for 21 is
  // aborted before its hour is over.
  refresh(R"({"events":{"active_events":[{"id":1},{"end_date":99999999999}]}})");
  Pass(3700);
  EXPECT_THAT(told, ElementsAre("on", "21 ended", "off", "on", "off"));
}

TEST_F(LiveOpsServiceTest, LeavesTheChannelInTheBackground) {
  StartSession("21");
  AwaitSent("liveops_ws_subscribed session_id client1");
  lifecycle->ApplicationPaused.Raise(true);
  // Four seconds are less than the delay before the disconnect, and coming back stops the timer;
  // the next four would otherwise complete it.
  Pass(4);
  lifecycle->ApplicationPaused.Raise(false);
  Pass(4);
  EXPECT_THAT(analytics->Sent, Not(Contains("liveops_ws_disconnected session_id client1")));

  lifecycle->ApplicationPaused.Raise(true);
  // Five seconds reach the delay, so the disconnect begins.
  Pass(5);
  lifecycle->ApplicationPaused.Raise(false);  // while it still says farewell
  AwaitSent("liveops_ws_subscribed session_id client2");
  Publish("21");
  AwaitTold(2);
  EXPECT_EQ(told.back(), "event 21");
}

TEST_F(LiveOpsServiceTest, StaysConnectedUnlessThePlayerIsUnknown) {
  analytics->IsOff = true;
  StartSession("21");
  Await([this] { return service->HasEventsProgressData(); });
  // Shorter than the five seconds before a retry. The few events lost show that failed ones are
  // not sent again in each frame.
  Pass(4);
  const int lost = analytics->Lost;
  analytics->IsOff = false;
  EXPECT_LT(lost, 10);
  AwaitSent("liveops_init_completed");

  // A body that cannot be parsed fails the request and drops the events, but the channel stays.
  server.AnswerNext("/liveops/events/current", {.Body = "{"});
  StartSession("21");
  AwaitSent("liveops_init_failed");
  EXPECT_FALSE(service->ActiveEvents());
  EXPECT_THAT(told, ElementsAre("on", "off"));
  // Publishes again at each step until a message arrives, which proves that the channel is still
  // open.
  Await([this] {
    Publish("21");
    return told.size() > 2;
  });

  server.AnswerNext("/liveops/events/current", {.Status = 422});
  StartSession("21");
  Await([this] { return analytics->Sent.back().starts_with("liveops_ws_disconnected"); });
  // Two requests have failed, but this event is sent until it arrives once.
  EXPECT_THAT(analytics->Sent, Contains("liveops_init_failed").Times(1));
}

TEST_F(LiveOpsServiceTest, ShowsThePage) {
  StartSession("21");
  const auto device = MakeRef<DataContracts::DeviceData>();
  device->LiveOpsResolution = "hd";
  router->Publish<IDeviceData>(device);
  // Device data without a resolution must not clear "hd", as the address below shows.
  router->Publish<IDeviceData>(MakeRef<DataContracts::DeviceData>());
  shop->Coins->CatalogId = "event";
  shop->Coins->ProductId = "event_coins";
  shop->Coins->StoreProductId = "store.coins";

  const auto page = service->ShowEventsProgress(7);
  EXPECT_EQ(service->ShowEventsProgress(), page);
  EXPECT_EQ(pages->View->Configuration->Url,
            "https://host/festival.html?style=harbour&token=token21&game_account_id=21&callback_version=4&"
            "resolution=hd&screen_width=1080&screen_height=1920&event_id=7");
  pages->View->Finish();
  // The listener for messages is added before the page loads, and the page is shown when loading
  // has finished.
  EXPECT_THAT(pages->Told, ElementsAre("add liveops", "load", "show"));
  pages->View->Say(
      "liveops://purchase?product={\"catalog_id\":\"event\",\"product_id\":\"event_coins\","
      "\"store_product_id\":\"store.coins\"}");
  Await([&] { return !shop->Purchases.empty(); });
  shop->Purchases[0]->Dispatch(nullptr);
  EXPECT_EQ(page->State(), PromiseState::Pending);

  int updates = 0;
  // Added after the purchase, so the count covers only the update that follows the page's end.
  service->OnUserUpdated.Add([&] { ++updates; });
  Ref<Promise<>> next;
  // Asks for the next page from within the first one's promise, which works only if the first has
  // been tidied up by then.
  page->Then([&] { next = service->ShowEventsProgress(); });
  pages->View->Say("liveops://close");
  Await([&] { return page->State() == PromiseState::Fulfilled; });
  EXPECT_TRUE(ebrix->Calls.at(0).Argument<Ref<GameUpdateRequest>>()->User);
  ebrix->Reply(MakeRef<GameUpdate>());
  EXPECT_EQ(updates, 1);
  EXPECT_THAT(analytics->Sent, Contains("liveops_show_completed event_id 7"));
  EXPECT_THAT(analytics->Sent, Contains("liveops_show_started"));
  EXPECT_NE(next, page);
  // "load" comes last: the first page was closed before the second began, not after.
  EXPECT_EQ(pages->Told.back(), "load");
}

TEST_F(LiveOpsServiceTest, SaysThatThePageCannotBeShown) {
  // No session has started yet, so the promise has failed by the time it is returned.
  EXPECT_EQ(service->ShowEventsProgress()->State(), PromiseState::Failed);
  StartSession("21");
  const auto page = service->ShowEventsProgress();
  pages->View->Fail("No route");
  EXPECT_EQ(page->State(), PromiseState::Failed);
  // One for the missing configuration and one for the failed load.
  EXPECT_THAT(analytics->Sent, Contains("liveops_show_failed").Times(2));
  service->ShowEventsProgress();
  pages->View->Finish();
  EXPECT_EQ(pages->Told.back(), "show");
}

TEST_F(LiveOpsServiceTest, ThePageEndsWithItsPlayer) {
  StartSession("21");
  const auto loading = service->ShowEventsProgress();
  // The same player again leaves the page alone.
  StartSession("21");
  EXPECT_EQ(loading->State(), PromiseState::Pending);
  // Another player closes it. It was still loading, so it fails; the shown page further down is
  // fulfilled instead.
  StartSession("22");
  EXPECT_EQ(loading->State(), PromiseState::Failed);

  const auto shown = service->ShowEventsProgress();
  pages->View->Finish();
  StartSession("21");
  Await([&] { return shown->State() == PromiseState::Fulfilled; });
}

}  // namespace
}  // namespace Veltro
