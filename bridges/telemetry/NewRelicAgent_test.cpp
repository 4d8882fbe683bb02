/*
 * Runs the agent against a sandboxed vendor that writes down the calls it gets, and compares them
 * as text. Calls empties that record, so the tests take it in stages: once after the start, and
 * again for what follows. Besides the order of the start and the form of events, the tests cover
 * how long texts are cut, that secrets are removed before the cut, and that a failing vendor costs
 * warnings but no exceptions.
 */
#include "bridges/telemetry/NewRelicAgent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/log/LogTargets.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/ServiceLog.h"
#include "sandbox/device/ThirdParty.h"

namespace Veltro {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

class NewRelicAgentTest : public testing::Test {
 protected:
  // Each test gets a host of its own, set before the agent makes a call.
  NewRelicAgentTest() { Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log")); }

  // Since the last look.
  static std::vector<std::string> Calls() { return ServiceLog::Take("NewRelic"); }

  const Lumen::TestFolders folders;
  NewRelicAgent agent;
};

// The order is part of what is tested: options first, then the attributes that were set early, and
// "start" last. The level WARNING arrives as 2, and versions that weren't set arrive as null.
TEST_F(NewRelicAgentTest, StartsWithAllThatWasSet) {
  agent.LogLevel = NewRelicLogLevel::WARNING;
  agent.ApplicationVersion = "3.41.2";
  agent.SetAttribute("application_name", "Veltro");
  agent.SetAttribute("floors", std::int64_t{3});
  EXPECT_FALSE(agent.Started());
  agent.Start("a1b2c3d4");
  EXPECT_TRUE(agent.Started());
  EXPECT_THAT(
      Calls(),
      ElementsAre(R"(withApplicationToken("a1b2c3d4"))", "usingSsl(true)", "withCrashReportingEnabled(true)",
                  "withHttpResponseBodyCaptureEnabled(true)", "enableFeature(object)",
                  "withLoggingEnabled(true)", "withLogLevel(2)", R"(withApplicationVersion("3.41.2"))",
                  "withApplicationBuild(null)", "withApplicationFramework(object)", "agentConfiguration()",
                  "setApplicationPlatformVersion(null)", R"(setAttribute("application_name", "Veltro"))",
                  R"(setAttribute("floors", 3))", "start(object)"));

  // After the start an attribute goes to the vendor at once.
  agent.SetAttribute("game_account_id", "42");
  EXPECT_THAT(Calls(), ElementsAre(R"(setAttribute("game_account_id", "42"))"));
}

// The numbers arrive as reals, so true is 1 and false is 0. An absent text becomes "No value"
// while an empty one stays empty, and the entry without a name is missing.
TEST_F(NewRelicAgentTest, EventsHaveTextsAndReals) {
  agent.RecordCustomEvent("KVN_Mobile", "Spin",
                          {{"game", "12"},
                           {"stake", std::int64_t{100}},
                           {"factor", 2.5},
                           {"won", true},
                           {"jackpot", false},
                           {"club", Text()},
                           {"note", ""},
                           {"", "nameless"}});
  EXPECT_THAT(Calls(),
              ElementsAre(R"(recordCustomEvent("KVN_Mobile", "Spin", {"game": "12", "stake": 100, )"
                          R"("factor": 2.5, "won": 1, "jackpot": 0, "club": "No value", "note": ""}))"));
}

TEST_F(NewRelicAgentTest, LongTextsGoOnBelowNumberedNames) {
  // 4002 characters make two full parts of 2000 and a rest of 2, which lands under "trace 2".
  agent.RecordBreadcrumb("Lobby", {{"trace", std::string(4000, 'x') + "yz"}});
  const std::string part(2000, 'x');
  EXPECT_THAT(Calls(), ElementsAre(R"(recordBreadcrumb("Lobby", {"trace": ")" + part + R"(", "trace 1": ")" +
                                   part + R"(", "trace 2": "yz"}))"));
}

TEST_F(NewRelicAgentTest, ExceptionsHaveTheirTypeAndCauses) {
  const Failure cause = MakeFailure<FormatException>("no number");
  // The sandbox answers false until the agent has been started, but the calls are still made and
  // can be compared. The stack trace lists the exception and its cause, one to a line.
  EXPECT_FALSE(agent.RecordHandledException(MakeFailure<Exception>("No reels", cause), {{"game", "12"}}));
  EXPECT_THAT(Calls(), ElementsAre(R"(new("No reels"))",
                                   R"(recordHandledException(object, {"exception_source": "Exception", )"
                                   R"("exception_stackTrace": "Exception: No reels)"
                                   "\n"
                                   R"(FormatException: no number", "game": "12"}))"));

  agent.Start("a1b2c3d4");
  // Throws away the calls of the start.
  Calls();
  // A caught exception has no source to name and here no stack either, so both entries fall back
  // to "No Value".
  EXPECT_TRUE(agent.RecordHandledException(MakeFailure<NewRelicCaughtException>("Broken", ""), {}));
  EXPECT_THAT(Calls().back(),
              EndsWith(R"({"exception_source": "No Value", "exception_stackTrace": "No Value"}))"));
  // Of 5000 characters 4095 are left, and the closing brace right after them shows that no further
  // part follows.
  agent.RecordHandledException(MakeFailure<NewRelicCaughtException>("Broken", std::string(5000, 'x')), {});
  EXPECT_THAT(Calls().back(), HasSubstr(": \"" + std::string(4095, 'x') + "\"}"));
}

TEST_F(NewRelicAgentTest, NoSecretReachesTheVendor) {
  const auto file = folders.Root() / "services.log";
  ServiceLog::SetFile(file);
  const std::string secret = "api_token=4f9e2a7710bc";
  // The secret begins at index 1991, so a cut at 2000 would leave nine of its characters in the
  // first part and the rest in the second, where neither half might be recognised. The check below
  // therefore looks for pieces from both ends of the value.
  const std::string across = std::string(1990, 'x') + " " + secret;  // the cut
  // Set once before the start and once after, because the stored attribute and the direct one take
  // different paths to the vendor.
  agent.SetAttribute("link", secret);
  agent.Start("a1b2c3d4");
  agent.SetAttribute("link", secret);
  agent.CrashNow(secret);
  agent.RecordCustomEvent("KVN_Mobile", "Link", {{"link", secret}, {"log", across}});
  agent.RecordHandledException(MakeFailure<Exception>(secret), {{"link", secret}});
  agent.RecordHandledException(MakeFailure<NewRelicCaughtException>(secret, across), {});
  EXPECT_THAT(Calls(), Each(Not(testing::ContainsRegex("4f9e|10bc"))));
  // The token itself has to reach the vendor, but the file must show only the call and not its
  // value.
  EXPECT_THAT(Lumen::Files::Read(file),
              testing::AllOf(HasSubstr("withApplicationToken"), Not(HasSubstr("a1b2c3d4"))));
}

TEST_F(NewRelicAgentTest, WhatTheVendorRefusesCostsAWarning) {
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  // A new agent for each kind of failure, so that Start and the held-back attributes are gone
  // through again.
  const auto callAll = [this] {
    NewRelicAgent broken;
    broken.Start("a1b2c3d4");
    broken.CrashNow({});
    broken.StopCurrentInteraction(broken.StartInteraction("Start"));
    broken.StartTracingMethod({"Started", "Start"});
    broken.EndTracingMethod();
    // The chain stops at the first true, so as long as it passes, each of the calls in it has been
    // made.
    EXPECT_FALSE(broken.SetAttribute("a", true) || broken.IncrementAttribute("a", 1) ||
                 broken.RemoveAttribute("a") || broken.RemoveAllAttributes());
    EXPECT_FALSE(broken.RecordCustomEvent("KVN_Mobile", "Spin", {}) || broken.RecordCustomEvent("Spin", {}) ||
                 broken.RecordHandledException(MakeFailure<Exception>("Broken"), {}) ||
                 broken.RecordBreadcrumb("Lobby", {}));
    return Calls().size();
  };
  for (const auto outage : {ThirdParty::Outage::Throws, ThirdParty::Outage::Silent}) {
    ThirdParty::Break("NewRelic", outage);
    // More than ten calls show that the agent goes on after the first refusal instead of giving
    // up.
    EXPECT_GT(callAll(), 10);
  }
  // Without a host no Java call can succeed. Here it matters only that nothing is thrown and that
  // the log holds nothing but the agent's warnings.
  Lumen::Java::SetHost(nullptr);
  callAll();
  EXPECT_THAT(log, testing::AllOf(Not(testing::IsEmpty()), Each(HasSubstr("[W][NewRelicAgent]"))));
}

}  // namespace
}  // namespace Veltro
