/*
 * Checks the replacements for native bridges that are used where there is no device: they accept
 * calls, write to the console and don't pretend that anything has happened. The fixture leads the
 * logger to a console that the tests can read, and each test compares all of its lines.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "bridges/attribution/AdvertisingInfoIosNativeBridgeStub.h"
#include "bridges/attribution/AppsFlyerLumenEditorTracker.h"
#include "bridges/support/StubHelpCenter.h"
#include "bridges/webview/WebViewStub.h"
#include "core/log/LogTargets.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class StubsTest : public testing::Test {
 protected:
  // The clock and the console are members, so both are in place before the target is added.
  StubsTest() { Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>()); }

  const TestClock clock;
  Lumen::TestLog console;
};

TEST_F(StubsTest, TheWebViewTakesEveryCallAndNeverAnswers) {
  WebViewStub page;
  // The handlers fail the test when called, so even Close must not raise OnClose.
  page.OnLoadComplete.Add([](const std::string&, bool, const Text&) { ADD_FAILURE() << "loaded"; });
  page.OnClose.Add([] { ADD_FAILURE() << "closed"; });
  page.Load();
  page.AddUrlScheme("veltro");
  page.Show();
  page.RunJavascript("spin()", [](const Ref<IWebViewResultPayload>&) { ADD_FAILURE() << "answered"; });
  page.SetContentInsetAdjustmentBehavior(ContentInsetAdjustmentBehavior::ScrollableAxes);
  page.Close();
  // ElementsAre wants exactly these lines in this order, so a stub that writes one more fails too.
  // The spelling is compared as well and has to follow the stub's own.
  EXPECT_THAT(console,
              ElementsAre("[00][D][WebViewStub] Veltro - Using WebViewStub implementation",
                          "Veltro - WebViewStub - Load",
                          "[00][D][WebViewStub] Veltro - WebViewStub - AddUrlScheme - scheme: veltro",
                          "[00][D][WebViewStub] Veltro - WebViewStub - Show",
                          "[00][D][WebViewStub] Veltro - WebViewStub - RunJavscript:spin()",
                          "[00][D][WebViewStub] Veltro - WebViewStub - SetContentInsetAdjustmentBehavior: "
                          "ScrollableAxes",
                          "[00][D][WebViewStub] Veltro - WebViewStub - Close"));
}

TEST_F(StubsTest, TrackerAndHelpCenterOnlyTellTheConsole) {
  AppsFlyerLumenEditorTracker tracker;
  tracker.TrackPayment("EUR", "4.99", 1);
  tracker.TrackEvent("level_up", {{"level", "7"}});
  tracker.UpdatePushDeviceToken("abc");
  StubHelpCenter help;
  // Support is denied, and yet Show may be called and only leaves a line.
  EXPECT_FALSE(help.IsSupported());
  help.Show({});
  // The last argument of the payment, the parameters of the event and the token itself don't
  // appear in the lines.
  EXPECT_THAT(console, ElementsAre("AppsflyerTracker - TrackPayment - currenty: EUR price: 4.99",
                                   "AppsflyerTracker - TrackEvent - EventName:level_up",
                                   "AppsflyerTracker - UpdatePushDeviceToken called",
                                   "Zendesk Lumen Plugin - ZendeskStub - Show"));
}

TEST_F(StubsTest, TheEditorHasNoAdvertisingIdentifier) {
  std::string why;
  // The reason is compared right after this statement, so the failure has to be delivered before
  // Fail returns. If it weren't, why would still be empty and the test would fail.
  AdvertisingInfoIosNativeBridgeStub().RequestAdvertisingIdentifier()->Fail(
      [&](const Failure& failure) { why = failure->what(); });
  EXPECT_EQ(why, "Request Advertising Identifier is not supported in Editor");
}

}  // namespace
}  // namespace Veltro
