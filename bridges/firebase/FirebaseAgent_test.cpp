/*
 * Runs FirebaseAgent against a Java plug-in played by the test, with a clock that the test moves
 * by hand. The fixture's id and error are what the plug-in answers next, reads counts the
 * questions about ids, and refreshed is the listener by which the plug-in announces a new id.
 * Tests set these, let time pass with Wait and then look at the events, the promises or the
 * collection switches.
 */
#include "bridges/firebase/FirebaseAgent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "base/Clock.h"
#include "bridges/firebase/Firebase.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "sandbox/device/AndroidHost.h"

namespace Veltro {
namespace {

using Lumen::Java;
using testing::ElementsAre;

constexpr const char* Provider = "com.kelvane.android.firebase.FirebaseProvider.";

// A plug-in that answers from another thread what the test has laid ready.
class FirebaseAgentTest : public testing::Test {
 protected:
  FirebaseAgentTest() {
    Java::SetHost(host);
    const auto answer = [this](const char* method) {
      return [this, method](std::span<const Java::Value> arguments) {
        ++reads;
        // The listener is taken as the last argument, whatever comes before it.
        const auto listener = std::get<Ref<Java::Object>>(arguments.back());
        // Answers from another thread, but joins it before returning, so the captured references
        // stay valid and the fields aren't changed meanwhile.
        std::thread([&] { listener->Call(method, id, error); }).join();
      };
    };
    const auto plugin =
        Java::Implement("FirebaseProvider",
                        {{"setOnInstanceIdRefreshedListener",
                          [this](auto arguments) { refreshed = std::get<Ref<Java::Object>>(arguments[0]); }},
                         {"getAppInstanceId", answer("onAppInstanceIdReceived")},
                         {"getInstanceId", answer("onInstanceIdReceived")},
                         {"deleteInstanceId",
                          [this](auto arguments) {
                            // Unlike the questions about ids, this one is answered on the calling
                            // thread and isn't counted in reads.
                            std::get<Ref<Java::Object>>(arguments[0])->Call("onInstanceIdDeleted", error);
                          }},
                         {"setAnalyticsCollectionEnabled",
                          [this](auto arguments) { collects.push_back(std::get<bool>(arguments[1])); }}});
    host->SetAnswer(std::string(Provider) + "isAvailable", true);
    host->SetAnswer(std::string(Provider) + "getInstance", plugin);
  }

  // Moves the clock before the world steps, so that an attempt that has fallen due is seen in
  // these frames.
  void Wait(double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
    Lumen::World::Step(0.02);
  }
  template <class... T>
  static std::string OutcomeOf(const Ref<IFirebase::Promise<T...>>& promise) {
    // The answer was given on another thread and needs a step to arrive. Handlers added to a
    // settled promise run at once, so outcome is ready on return; "pending" means that neither was
    // called.
    Lumen::World::Step(0.02);
    std::string outcome = "pending";
    promise->Then([&](const T&... id) { outcome = (std::string("done") + ... + (" " + id)); });
    promise->Fail([&](const Failure& why) { outcome = why->what(); });
    return outcome;
  }

  TestClock clock;
  const Lumen::TestFolders folders;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  // Uses folders, which therefore has to be declared above it.
  const Ref<AndroidHost> host = MakeRef<AndroidHost>(folders.Root() / "system.log");
  Ref<Java::Object> refreshed;
  int reads = 0;
  // Both start as null, so unless a test sets an id, questions about it fail.
  Text id, error;
  std::vector<bool> collects;
};

TEST_F(FirebaseAgentTest, ANewIdIsAskedForUntilItCanBeRead) {
  FirebaseAgent agent;
  std::vector<std::string> told;
  agent.AppInstanceIdRefreshedEvent().Add([&](const std::string& appId) { told.push_back(appId); });
  error = "Busy";
  refreshed->Call("onInstanceIdRefreshed");
  Wait(0);
  EXPECT_EQ(reads, 1);
  // 1.9 seconds are short of the two between attempts, so reads stays at 1; the next 0.1 completes
  // them and makes it 2.
  Wait(1.9);
  EXPECT_EQ(reads, 1);
  Wait(0.1);
  EXPECT_EQ(reads, 2);
  id = "A1";
  Wait(2);
  EXPECT_EQ(reads, 3);
  // After a success the asking stops, even though error still says "Busy".
  Wait(10);
  EXPECT_EQ(reads, 3);
  EXPECT_THAT(told, ElementsAre("A1"));

  id = "";
  refreshed->Call("onInstanceIdRefreshed");
  Wait(1);
  id = "A2";
  refreshed->Call("onInstanceIdRefreshed");  // takes the place of the next attempt
  Wait(10);
  // Read 4 met the empty id and read 5 found "A2". Had the repeat of read 4 stayed due as well,
  // there would be a sixth.
  EXPECT_EQ(reads, 5);
  EXPECT_THAT(told, ElementsAre("A1", "A2"));
}

TEST_F(FirebaseAgentTest, AnIdCountsWhateverElseIsSaid) {
  FirebaseAgent agent;
  error = "Odd";
  EXPECT_EQ(OutcomeOf(agent.GetInstanceId()), "Odd");
  EXPECT_EQ(OutcomeOf(agent.DeleteInstanceId()), "Odd");
  // The error is still "Odd" here, and yet the id wins.
  id = "A1";
  EXPECT_EQ(OutcomeOf(agent.GetAppInstanceId()), "done A1");
  error = "";
  EXPECT_EQ(OutcomeOf(agent.DeleteInstanceId()), "done");
}

TEST_F(FirebaseAgentTest, WithoutThePluginThereIsNoIdAndNothingElseFails) {
  host->SetAnswer(std::string(Provider) + "isAvailable", false);
  // Tries both a device whose plug-in says it isn't available and no host at all.
  for (const Ref<Java::Host>& device : {Ref<Java::Host>(host), Ref<Java::Host>()}) {
    Java::SetHost(device);
    FirebaseAgent agent;
    agent.SetAnalyticsCollectionEnabled(true);
    // No step of the world is needed: the stub answers within the call.
    EXPECT_EQ(agent.GetAppInstanceId()->State(), PromiseState::Failed);
    EXPECT_EQ(OutcomeOf(agent.DeleteInstanceId()), "done");
  }
  EXPECT_EQ(reads, 0);
}

TEST_F(FirebaseAgentTest, CollectsOnlyWhileThePlayerPermitsIt) {
  struct Permission final : IAnalyticsCollectionPermissionProvider {
    bool IsCollectionEnabled() const override { return false; }
  };
  const auto permission = MakeRef<Permission>();
  const Firebase firebase(MakeRef<FirebaseAgent>(), permission);
  permission->OnPermissionChanged.Raise(true);
  // The false comes from the constructor, which applies the permission as it stands, and the true
  // from the event.
  EXPECT_THAT(collects, ElementsAre(false, true));
}

}  // namespace
}  // namespace Veltro
