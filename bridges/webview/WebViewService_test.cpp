/*
 * Runs the service with a fake page, network and clock, and compares what happened with an
 * expected list. The page, the listeners and the followed promises write into the same list, so
 * the tests check the order across them as well as the content. Time moves only when a test moves
 * it, which makes the delay before closing visible to the millisecond.
 */
#include "bridges/webview/WebViewService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/api/TestNetwork.h"
#include "base/Clock.h"
#include "bridges/webview/TestWebView.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/LumenHelper.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Writes a line such as "1: buy a=1;b=2", so that tests see who heard what.
class TestListener final : public IWebViewListener {
 public:
  TestListener(std::string name, std::vector<std::string>& told) : name_(std::move(name)), told_(told) {}

  void OnMessage(const std::string& path, const TextMap& arguments) override {
    told_.push_back(Format("{0}: {1} {2}", name_, path, arguments));
  }

 private:
  const std::string name_;
  std::vector<std::string>& told_;
};

class WebViewServiceTest : public testing::Test {
 protected:
  // Writes down how it ends.
  void Follow(const Ref<Promise<>>& load) {
    load->Then([this] { told.push_back("done"); });
    load->Fail([this](const Failure& why) {
      // Failures of VerifyJavascriptFunctions aren't WebViewExceptions and are written as their
      // bare message.
      const auto known = dynamic_pointer_cast<const WebViewException>(why);
      told.push_back(known ? ToText(*known) : why->what());
    });
  }
  void Load() { Follow(service->Load("https://host/page")); }
  // Moving the clock only makes deferred calls due; the step of the world lets them run.
  void Pass(int milliseconds) {
    clock.Advance(TimeSpan::FromMilliseconds(milliseconds));
    Lumen::World::Step(0.02);
  }
  void Say(const std::string& scheme) { View().Say(scheme + "://buy?a=1&b=2"); }
  TestWebView& View() const { return *factory->View; }
  // Empties the list, so each expectation covers just what came after the one before.
  std::vector<std::string> Told() { return std::exchange(told, {}); }
  static std::string Refusal(const std::string& code, const std::string& message) {
    return Format("ViewErrorCode: {0} ErrorMessage:WebViewException: {1}", code, message);
  }
  const std::string interrupted = Refusal("LoadInProgress", "WebView IsWebViewLoading interrupted by close");

  TestClock clock;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  const Ref<TestWebViewFactory> factory = MakeRef<TestWebViewFactory>();
  // Refers into the factory, which therefore has to be declared first.
  std::vector<std::string>& told = factory->Told;
  const Ref<Infrastructure::ILumenLifecycle> lifecycle = MakeRef<Infrastructure::ILumenLifecycle>();
  const Ref<TestNetwork> network = MakeRef<TestNetwork>();
  const Ref<WebViewService> service =
      MakeRef<WebViewService>(factory, lifecycle, network, MakeRef<DeferredCallFactory>());
};

TEST_F(WebViewServiceTest, ShowsAPageUntilShortlyAfterItIsClosed) {
  const auto closed = [this] { told.push_back("closed"); };
  const auto listener = MakeRef<TestListener>("L", told);
  service->OnWebViewCreated.Add([&] {
    service->Subscribe("LiveOps://", listener);
    // Not loaded yet, so this lands in the event that is never raised, and "closed" appears only
    // once at the end.
    service->OnWebViewClosed().Add(closed);  // too early
  });
  Load();
  // Does nothing before the load is done, hence no "show" in the list.
  service->Show();
  EXPECT_THAT(Told(), ElementsAre("add liveops", "load"));
  View().Finish();
  View().Finish();  // the page has gone on by itself
  service->Show();
  service->OnWebViewClosed().Add(closed);
  EXPECT_THAT(Told(), ElementsAre("done", "show"));
  service->Close();
  service->Close();
  // After 1 ms the page is still open; the next one completes the 2 ms of the delay. The second
  // Close adds nothing.
  Pass(1);
  EXPECT_THAT(Told(), IsEmpty());
  Pass(1);
  EXPECT_THAT(Told(), ElementsAre("close", "closed"));
}

TEST_F(WebViewServiceTest, TakesOnePageAtATime) {
  service->OnWebViewCreated.Add([this] { told.push_back("created"); });
  // These three are refused before a page is made, hence no "created" among the outcomes.
  Follow(service->Load(Ref<IWebViewConfiguration>()));
  Follow(service->Load(Text()));
  Follow(service->Load(""));
  const std::string noAddress =
      Refusal("NullOrEmptyUrl", "Can't initialise the WebView when the url IsNullOrEmpty");
  EXPECT_THAT(Told(), ElementsAre(Refusal("NullConfiguration",
                                          "Can't initialise the WebView with a NULL configuration"),
                                  noAddress, noAddress));
  Load();
  Load();
  EXPECT_THAT(Told(), ElementsAre("created", "load",
                                  Refusal("LoadInProgress", "Another Load is already in progress")));
  View().Finish();
  // Returns the promise of the loaded page, so following it says "done" again without a second
  // "load".
  Load();
  EXPECT_THAT(Told(), ElementsAre("done", "done"));
}

TEST_F(WebViewServiceTest, WhatFailedStaysUntilItIsClosed) {
  Load();
  View().Fail("No route");
  // Gets the failed promise back instead of a new try. Only after Close does a load reach a new
  // page.
  Load();
  const std::string failed = Refusal("InternalWebView", "No route");
  EXPECT_THAT(Told(), ElementsAre("load", failed, failed));
  service->Close();
  Load();
  EXPECT_THAT(Told(), ElementsAre("close", "load"));
}

TEST_F(WebViewServiceTest, PauseAndNetworkEndOnlyWhatStillLoads) {
  const std::vector<std::function<void()>> troubles{[this] { service->Close(); },
                                                    [this] { lifecycle->ApplicationPaused.Raise(true); },
                                                    [this] { network->Set(false); }};
  for (const auto& trouble : troubles) {
    Load();
    // Coming back from a pause and regaining the network leave a loading page alone.
    lifecycle->ApplicationPaused.Raise(false);
    network->Set(true);
    trouble();
    // The second time there is no page left, so nothing more is written.
    trouble();
    EXPECT_THAT(Told(), ElementsAre("load", "close", interrupted));
  }
  Load();
  View().Finish();
  network->Set(false);
  lifecycle->ApplicationPaused.Raise(true);
  lifecycle->ApplicationPaused.Raise(false);
  // Longer than the delay of a close, to show that none was waiting.
  Pass(10);
  EXPECT_THAT(Told(),
              ElementsAre("load", "done", "if(typeof setAudioEnabled === 'function') setAudioEnabled(false);",
                          "if(typeof setAudioEnabled === 'function') setAudioEnabled(true);"));
}

TEST_F(WebViewServiceTest, ListenersHearTheirSchemeInTheirOrder) {
  const auto first = MakeRef<TestListener>("1", told);
  const auto second = MakeRef<TestListener>("2", told);
  service->Subscribe("shop://", first);  // there is no page yet
  Load();
  Say("shop");
  // Only the scheme counts, so the rest of the address makes no difference, and the second
  // listener doesn't add the scheme again.
  service->Subscribe("shop://x", first);
  service->Subscribe("shop:", second);
  service->Subscribe("shop", second);  // has no scheme
  Say("shop");
  Say("other");
  EXPECT_THAT(Told(), ElementsAre("load", "add shop", "1: buy a=1;b=2", "2: buy a=1;b=2"));
  service->Unsubscribe("shop://", first);
  // Already gone, so the second listener keeps its place. The page forgets the scheme only when
  // that one leaves too.
  service->Unsubscribe("shop://", first);
  Say("shop");
  service->Unsubscribe("shop://", second);
  Say("shop");
  EXPECT_THAT(Told(), ElementsAre("2: buy a=1;b=2", "remove shop"));
}

TEST_F(WebViewServiceTest, ValuesReachThePageAsTheyAre) {
  // Lost, as there is no page yet, and it isn't made up for after the load.
  service->SetPageProperty("early", true);
  Load();
  service->SetPageProperty("none", {});
  service->SetPageProperty("sound", true);
  service->SetPageProperty("bets", 5);
  service->SetPageProperty("speed", 0.5f);
  service->SetPageProperty("style", "abc");
  // The value holds a quote, a backslash and a line break, and each must arrive escaped once.
  service->SetPageProperty("name", "O'Hara\\\n");
  EXPECT_THAT(Told(), ElementsAre("load", "window.sound = true;", "window.bets = 5;", "window.speed = 0.5;",
                                  "window.style = 'abc';", R"(window.name = 'O\'Hara\\\n';)"));
}

TEST_F(WebViewServiceTest, VerifiesThatThePageHasItsFunctions) {
  const auto verify = [this](const Ref<IWebViewResultPayload>& result) {
    View().Result = result;
    Follow(service->VerifyJavascriptFunctions({"a", "b"}));
    // The script is written first and the outcome last, so the last entry is the verdict.
    return Told().back();
  };
  Follow(service->VerifyJavascriptFunctions({"a"}));
  Load();
  Follow(service->VerifyJavascriptFunctions({}));
  // No result has been set yet, so the page answers with null. It is still loading as well, which
  // doesn't matter here.
  Follow(service->VerifyJavascriptFunctions({"a", "b"}));
  EXPECT_THAT(Told(),
              ElementsAre("webview is null", "load", "methodNames are null or empty",
                          "function functionCheck() {  return typeof a === 'function' && typeof b === "
                          "'function';} functionCheck();",
                          "resultPayload is null"));
  EXPECT_EQ(verify(MakeRef<IWebViewResultPayload>("7", "0", "true")), "done");
  EXPECT_EQ(verify(MakeRef<IWebViewResultPayload>("7", "0", "1")), "done");
  EXPECT_EQ(verify(MakeRef<IWebViewResultPayload>("7", "0", "false")),
            "javascript api was not verified - false");
  EXPECT_EQ(verify(MakeRef<IWebViewResultPayload>("7", "1", "true")),
            "javascript execution was not correct resultCode:1 resultData:true");
}

TEST_F(WebViewServiceTest, WhoeverThrowsOrHurriesIsNotInTheWayOfTheNextPage) {
  const Listener<> thrower = [] { throw Exception("Oh"); };
  service->OnWebViewCreated.Add(thrower);
  Load();
  // "close" comes first because the promise has already failed when Load returns, and only then is
  // it followed. There is no "load", since the listener threw before the page was started.
  EXPECT_THAT(Told(), ElementsAre("close", Refusal("InternalWebView", "Oh")));
  service->OnWebViewCreated.Remove(thrower);

  const Listener<> closer = [this] { service->Close(); };
  service->OnWebViewCreated.Add(closer);
  Load();
  EXPECT_THAT(Told(), ElementsAre("close", interrupted));
  service->OnWebViewCreated.Remove(closer);

  // The second call to close still waits when the next page begins.
  Load();
  View().Finish();
  service->OnWebViewClosed().Add([this] { service->Close(); });
  service->OnWebViewClosed().Add([this] { Load(); });
  service->OnWebViewClosed().Add(thrower);
  service->Close();
  clock.Advance(TimeSpan::FromMilliseconds(1));
  service->Close();
  Pass(1);
  Pass(5);
  // The first close is due at 2 ms, and its listener loads the next page. The second is due at 3
  // ms but holds the old page, so the new one stays open and there is just one "close".
  EXPECT_THAT(Told(), ElementsAre("load", "done", "close", "load"));
}

TEST_F(WebViewServiceTest, APageThatDiesIsClosedAtOnce) {
  Load();
  View().Finish();
  service->OnWebViewClosed().Add([this] { told.push_back("closed"); });
  View().OnDied.Raise("It hangs");
  // Works without letting time pass, since a dead page isn't closed with the usual delay.
  Load();
  EXPECT_THAT(Told(), ElementsAre("load", "done", "close", "closed", "load"));
}

}  // namespace
}  // namespace Veltro
