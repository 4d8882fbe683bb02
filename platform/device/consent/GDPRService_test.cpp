/*
 * Plays whole rounds of consent with a fake backend, whose replies a test gives by hand, and a
 * fake browser that notes the pages opened. The system's message box is the real one on a sandbox
 * host and is answered by pressing its button. What the service decides is gathered in consents as
 * "yes " or "no ", so a comparison shows both the order and the number of decisions.
 */
#include "platform/device/consent/GDPRService.h"

#include <gtest/gtest.h>

#include "backend/api/TestEbrix.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/configuration/AbTest.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/threads/LumenHelper.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/Java.h"
#include "lumen/device/TestFolders.h"
#include "platform/device/system/NativeMessageBox.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/TestPanel.h"

namespace Veltro {
namespace {

struct Browser final : ILumenApplication {
  std::string Opened;
  // Kept so that a test can report success or failure at the moment it chooses, also after the
  // player has left.
  Listener<bool> Ended;

  void OpenUrl(std::string_view url, const Listener<bool>& ended) override {
    Opened.append(url).append(" ");
    Ended = ended;
  }
  std::string ExtractStackTrace() const override { return {}; }
  std::string GetPlayerPrefsString(std::string_view) const override { return {}; }
  bool IsIos() const override { return false; }
  bool IsAndroid() const override { return true; }
};

class GDPRServiceTest : public testing::Test {
 protected:
  GDPRServiceTest() {
    Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
    const auto configuration = MakeRef<ServerConfiguration>();
    configuration->GDPRConsentUrl = "https://backend/consent";
    // The service member is already subscribed when this body runs. Without the url it would
    // settle requests at once and not call the backend.
    router->Publish<IConfiguration>(configuration);
  }
  void Answer(bool shouldAsk, Text url = {}, std::optional<bool> optionalConsent = {}) {
    const auto answer = MakeRef<GDPRConsentData>();
    answer->ShouldAsk = shouldAsk;
    answer->PromptText = "Please read";
    answer->Url = std::move(url);
    answer->OptionalConsent = optionalConsent;
    ebrix->Reply(answer);
  }
  void LeaveAndReturn() {
    service.WhenPaused(true);
    service.WhenPaused(false);
  }
  static bool IsDone(const Ref<Promise<>>& promise) { return promise->State() == PromiseState::Fulfilled; }

  TestClock clock;
  const Lumen::TestFolders folders;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  const Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  const Ref<Browser> browser = MakeRef<Browser>();
  std::string consents;
  GDPRService service{ebrix, router, MakeRef<NativeMessageBox>(scheduler), browser,
                      [this](bool consent) { consents += consent ? "yes " : "no "; }};
};

TEST_F(GDPRServiceTest, AsksWithABoxAndAPageUntilTheBackendIsContent) {
  const auto request = service.RequestConsent(nullptr);
  EXPECT_EQ(service.RequestConsent(nullptr), request);
  EXPECT_FALSE(service.CanReviewConsent());
  Answer(true, "veltro.com/consent");
  LeaveAndReturn();  // before the box is answered
  EXPECT_EQ(browser->Opened, "");
  PressOnPanel(clock, "Ok");
  EXPECT_EQ(browser->Opened, "http://veltro.com/consent ");
  LeaveAndReturn();
  // The first return asks the backend; this one finds that question still unanswered and adds no
  // call. With the call of the request itself that makes 2.
  LeaveAndReturn();
  EXPECT_EQ(ebrix->Calls.size(), 2u);
  EXPECT_FALSE(IsDone(request));
  Answer(false);
  EXPECT_TRUE(IsDone(request));
  LeaveAndReturn();
  EXPECT_EQ(consents, "yes ");
  EXPECT_EQ(ebrix->Calls.size(), 2u);
  EXPECT_FALSE(FindOnPanels("Ok"));
}

TEST_F(GDPRServiceTest, WithoutABrowserItGoesOnWithoutConsent) {
  const auto request = service.RequestConsent(nullptr);
  Answer(true, "https://veltro.com");
  PressOnPanel(clock, "Ok");
  browser->Ended(false);
  EXPECT_TRUE(IsDone(request));
  // No request is pending now, so the failed browser ends the review alone and gives no second "no
  // ".
  const auto review = service.ReviewConsent();
  browser->Ended(false);
  EXPECT_TRUE(IsDone(review));
  EXPECT_EQ(consents, "no ");

  const auto next = service.RequestConsent(nullptr);
  // No url comes this time, so the page from the earlier answer is opened again.
  Answer(true);
  PressOnPanel(clock, "Ok");
  service.WhenPaused(true);
  browser->Ended(false);  // it was closed, after it had shown the page
  EXPECT_FALSE(IsDone(next));
}

TEST_F(GDPRServiceTest, AfterTwoVainVisitsItGoesOnUntilTheNextStart) {
  for (int start = 1; start <= 2; ++start) {
    const auto request = service.RequestConsent(nullptr);
    for (int visit = 1; visit <= 2; ++visit) {
      Answer(true, "https://veltro.com");
      PressOnPanel(clock, "Ok");
      LeaveAndReturn();
      EXPECT_FALSE(IsDone(request));
    }
    // Two visits have been counted, so this answer brings no prompt but a refusal. The second
    // start shows that the count begins anew with a new request.
    Answer(true);
    EXPECT_TRUE(IsDone(request));
  }
  EXPECT_EQ(consents, "no no ");
}

TEST_F(GDPRServiceTest, TakesWhatTheBackendKnowsOfThePlayer) {
  // The first two answers don't lead to a prompt. The third does, and the exception counts as a
  // prompt that was shown.
  const auto popup = [](const std::string& text) -> Ref<Promise<>> {
    throw Exception("No popup for " + text);
  };
  service.RequestConsent(popup);
  Answer(false, {}, false);
  service.RequestConsent(popup);
  Answer(false, {}, true);
  const auto request = service.RequestConsent(popup);
  Answer(true);  // without a page, on which the player could agree
  EXPECT_TRUE(IsDone(request));
  EXPECT_EQ(consents, "no yes no ");
}

TEST_F(GDPRServiceTest, AsksABackendThatFailsLessAndLessOften) {
  service.RequestConsent(nullptr);
  // The waits double up to 32 seconds and then stay there. Each is checked 0.1 seconds early, for
  // the last at 31.9, and again when it is due.
  for (const int seconds : {1, 2, 4, 8, 16, 32, 32}) {
    const std::size_t calls = ebrix->Calls.size();
    ebrix->Refuse("busy");
    clock.Advance(TimeSpan::FromSeconds(seconds - 0.1));
    Lumen::World::Step(0.02);
    EXPECT_EQ(ebrix->Calls.size(), calls);
    clock.Advance(TimeSpan::FromSeconds(0.1));
    Lumen::World::Step(0.02);
    EXPECT_EQ(ebrix->Calls.size(), calls + 1);
  }
  Answer(false);
  EXPECT_EQ(consents, "yes ");
}

TEST_F(GDPRServiceTest, ThePlayerMayLookAtThePageAgain) {
  // No answer has brought a page yet, so there is nothing to review and the promise is fulfilled
  // at once.
  EXPECT_TRUE(IsDone(service.ReviewConsent()));
  service.RequestConsent(nullptr);
  Answer(false, "https://veltro.com");
  EXPECT_TRUE(service.CanReviewConsent());
  const auto review = service.ReviewConsent();
  EXPECT_FALSE(IsDone(review));
  LeaveAndReturn();
  EXPECT_TRUE(IsDone(review));
  EXPECT_EQ(browser->Opened, "https://veltro.com ");
  // The return ended the review; with no request pending, the backend is not asked a second time.
  EXPECT_EQ(ebrix->Calls.size(), 1u);
}

TEST_F(GDPRServiceTest, IsSettledWhereNobodyHasToBeAsked) {
  const auto test = MakeRef<AbTest>();
  test->ExperimentName = "gdpr";
  test->Value = "disabled";
  router->Publish<Sequence<IAbTest>>(MakeList<Ref<IAbTest>>({test}));
  EXPECT_TRUE(IsDone(service.RequestConsent(nullptr)));
  test->Value = "Disabled";
  router->Publish<Sequence<IAbTest>>(MakeList<Ref<IAbTest>>({test}));
  // "Disabled" has switched the service on again, so it is this configuration, which takes back
  // the fixture's url, that settles the next request.
  router->Publish<IConfiguration>(MakeRef<ServerConfiguration>());
  EXPECT_TRUE(IsDone(service.RequestConsent(nullptr)));
  EXPECT_TRUE(ebrix->Calls.empty());
  // Neither way reaches Respond, so the consent function is not called, not even with a yes.
  EXPECT_EQ(consents, "");
}

}  // namespace
}  // namespace Veltro
