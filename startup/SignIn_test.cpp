/*
 * Plays sign-ins with Google and Facebook and checks both what reaches the backend and what the
 * player is left with. Tests script the plug-in through SignIn (ChangeNext, Hold, Release,
 * PressAgain) and spoil the backend's answers through the sandbox's network, then press buttons
 * and step the engine until the expected state shows. What is to be held, cut or changed has to be
 * set up before the press that triggers it. ConnectingTest has the shared helpers, and
 * SilentPluginTest adds a clock of its own for the time limit.
 */
#include "core/log/Log.h"
#include "startup/GuestTest.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;
using enum SignIn::Reply;

class ConnectingTest : public GuestTest {
 protected:
  // Looked up in the log as it stands, so both blanks after "without" have to match the app's
  // line.
  static constexpr const char* TooLate = "invoked without  sign-in being in progress";

  // What an error of any kind offers, unless a sign-in still holds it off.
  void ExpectThatAppCanRestart() {
    // Watching starts before the error is raised, or the return to Landing that ends the last wait
    // could be missed.
    WatchStates();
    Log::Error("Reels", "They are stuck");
    Lumen::StepUntil(&IsErrorShown);
    CloseError();
    Lumen::StepUntil([&] { return std::ranges::count(entered, "Landing") == 1; });
  }
  // Finds the text anywhere in a line and uses nothing up, so a line from earlier in the test
  // answers as well.
  bool HasLogged(std::string_view text) const {
    return std::ranges::any_of(log, [&](const auto& line) { return line.find(text) != line.npos; });
  }
  void LeaveSettings() {
    Press("Popup/Popup_Settings", "CloseButton");
    Lumen::StepUntil(&IsInLobby);
  }
};

TEST_F(ConnectingTest, ANewAccountIsTiedToThePlayer) {
  // Read before the sign-in, so that the requests are checked against the token the account had
  // until then.
  const std::string token =
      sandbox->Backend().Change([](BackendWorld& world) { return world.Accounts[0].ApiToken; });
  std::vector<std::string> asked;
  // These two hooks leave the replies as they are and just note their order: the status has to be
  // asked for before the player.
  SignIn::ChangeNext(GoogleStatus, [&](Text&, Text&) { asked.emplace_back("status"); });
  SignIn::ChangeNext(GoogleSignIn, [&](Text&, Text&) { asked.emplace_back("player"); });
  WatchStates();
  SignInAt("Google", "Ada Quay");
  WaitForLobby();
  WaitForEvent("social_connect_clicked");

  const std::string query = "?api_token=" + token + "&network=google";
  const auto configurations = sandbox->Network().Requests("/api//social_networks/configs");
  ASSERT_EQ(configurations.size(), 1);
  EXPECT_EQ(configurations[0].Method + " " + configurations[0].Target,
            "GET /api//social_networks/configs" + query);
  EXPECT_THAT(asked, ElementsAre("status", "player"));
  const auto connections = sandbox->Network().Requests(Connect);
  ASSERT_EQ(connections.size(), 1);
  EXPECT_EQ(connections[0].Method + " " + connections[0].Target, "POST " + Connect + query);
  // The body is compared as text, so the order of its fields counts, and the token has to be the
  // one issued last.
  EXPECT_EQ(connections[0].Body,
            R"({"google":{"id":"g1","name":"Ada Quay","email":"ada@quay.example","id_token":")" +
                SignIn::Issued().back() + R"(","photo_url":")" +
                sandbox->Network().SecureUrl("/files/players/ada.png") + R"("}})");

  EXPECT_THAT(SignInEvents(), ElementsAre("social_connect_clicked Google"));
  EXPECT_EQ(std::ranges::count(entered, "ApplicationPreloader"), 1);
  EXPECT_THAT(Connected(), ElementsAre("Google: Ada Quay"));
}

TEST_F(ConnectingTest, WhatFailsAtTheNetworkLeavesTheButtonsAlive) {
  const struct {
    SignIn::Reply reply;
    Text result, error;  // the dialogue's own where both are absent
    std::string event;
  } rows[] = {
      {GoogleSignIn, {}, {}, "cancelled Google"},
      {FacebookSignIn, {}, {}, "cancelled Facebook"},
      {GoogleSignIn,
       {},
       R"({"statusCode":12500,"message":""})",
       R"(failed Google {"statusCode":12500,"message":""})"},
      {FacebookSignIn, {}, R"({"errorCode":1})", R"(failed Facebook {"errorCode":1})"},
      {GoogleSignIn, "<html>", {}, "failed Google Unable to parse json (0)"},
      {FacebookSignIn, "<html>", {}, "failed Facebook Unable to parse json (0)"},
      {GoogleSignIn, "", "", "failed Google The plug-in tells no account (0)"},
  };
  for (const auto& row : rows) {
    SCOPED_TRACE(row.event);
    if (row.result || row.error) {
      // Both values are replaced even if a row gives just one: the 12500 row takes the result
      // away, and the "<html>" rows take the error away.
      SignIn::ChangeNext(row.reply, [&](Text& result, Text& error) {
        result = row.result;
        error = row.error;
      });
    }
    SignInAt(row.reply == GoogleSignIn ? "Google" : "Facebook", "Cancel");
    // Waiting for a count of one works because no two rows expect the same event.
    Lumen::StepUntil([&] { return std::ranges::count(SignInEvents(), "social_connect_" + row.event) == 1; });
    // Leaves time for an error to come up, also after a cancelled sign-in, where the next check
    // wants none.
    Wait(.5);
    EXPECT_EQ(IsErrorShown(), row.event.starts_with("failed"));
    if (IsErrorShown()) CloseError();
    EXPECT_TRUE(CanSignIn());
  }
  ExpectThatAppCanRestart();
  EXPECT_EQ(Calls(Connect), 0);
}

TEST_F(ConnectingTest, OnlyTheNetworkThatIsAskedForCounts) {
  SignInAt("Google", "Cancel");
  // Google's sign-in is over before Facebook's begins, so the Google answer further down belongs
  // to nothing in progress.
  Lumen::StepUntil(&CanSignIn);
  SignIn::Hold(FacebookSignIn);
  const std::size_t before = SignIn::Issued().size();
  SignInAt("Facebook", "Ada Quay");
  // The token is issued although the reply is held, which shows that Facebook's sign-in is under
  // way before Google answers.
  Lumen::StepUntil([&] { return SignIn::Issued().size() > before; });
  SignIn::PressAgain(GoogleSignIn, "Ben Pier");
  Lumen::StepUntil([&] { return HasLogged(TooLate); });
  EXPECT_EQ(Calls(Connect), 0);
  EXPECT_FALSE(CanSignIn());

  SignIn::Release();
  // A second Facebook answer follows the held one. It has to be dropped: Ada Quay is expected,
  // with a single request.
  SignIn::PressAgain(FacebookSignIn, "Ben Pier");
  WaitForLobby();
  EXPECT_THAT(Connected(), ElementsAre("Facebook: Ada Quay"));
  const auto connections = sandbox->Network().Requests(Connect);
  ASSERT_EQ(connections.size(), 1);
  EXPECT_THAT(connections[0].Body, StartsWith(R"({"facebook":{"id":"f1")"));
}

TEST_F(ConnectingTest, ALostAnswerIsAskedForAgain) {
  // Loses the first connecting request. The player still has to reach the lobby through one
  // preload, without pressing again.
  sandbox->Network().CutNext(Connect);
  WatchStates();
  SignInAt("Google", "Ada Quay");
  WaitForLobby();
  EXPECT_EQ(std::ranges::count(entered, "ApplicationPreloader"), 1);
  EXPECT_THAT(Connected(), ElementsAre("Google: Ada Quay"));
}

TEST_F(ConnectingTest, WhatTheBackendRefusesChangesNothing) {
  // A status of 200 isn't enough: text that is no JSON and an object without content have to end
  // in the same error as the 422.
  const ServerAnswer answers[] = {{422, R"({"code":1017,"message":"No"})"}, {200, "<html>"}, {200, "{}"}};
  for (const ServerAnswer& answer : answers) {
    SCOPED_TRACE(answer.Body);
    sandbox->Network().AnswerNext(Connect, answer);
    SignInAt("Google", "Ada Quay");
    Lumen::StepUntil(&IsErrorShown);
    CloseError();
    EXPECT_TRUE(CanSignIn());
    EXPECT_THAT(Connected(), IsEmpty());
  }
  ExpectThatAppCanRestart();
}

TEST_F(ConnectingTest, WhoeverLeavesTheSettingsIsConnectedOnce) {
  Press(Landing, "Guest");
  WaitForLobby();
  SignIn::Hold(GoogleSignIn);
  Lumen::App::SetPaused(true);  // as a phone's own dialogue does, which has all the time
  for (int press = 0; press < 2; ++press) {
    SignInBySettings("Google", "Ada Quay");
    LeaveSettings();
  }
  // The app gets back to Landing while the replies are still held, so they arrive only after the
  // restart. Two presses then have to make one connection.
  ExpectThatAppCanRestart();
  Lumen::App::SetPaused(false);
  SignIn::Release();
  WaitForLobby();
  EXPECT_THAT(Connected(), ElementsAre("Google: Ada Quay"));
  EXPECT_EQ(Calls(Connect), 1);
}

TEST_F(ConnectingTest, AConflictThatNobodySeesComesAgain) {
  Press(Landing, "Guest");
  WaitForLobby();
  SignIn::Hold(FacebookSignIn);
  SignInBySettings("Facebook", "Ben Pier");
  LeaveSettings();
  SignIn::Release();
  Lumen::StepUntil([&] { return HasLogged("Conflicted accounts detected"); });
  // Gives the conflict a second in which it could wrongly take the player out of the lobby.
  Wait(1);
  EXPECT_TRUE(IsInLobby());
  SignInBySettings("Facebook", "");
  WaitFor("Popup/Popup_AccountConflict");
}

// OwnTime stands first among the bases, so it is constructed before the fixture and destroyed
// after it.
class SilentPluginTest : public OwnTime, public ConnectingTest {};

TEST_F(SilentPluginTest, HasHalfAMinuteOnceTheAppIsBack) {
  SignIn::Hold(GoogleSignIn);
  const std::size_t before = SignIn::Issued().size();
  SignInAt("Google", "Ada Quay");
  Lumen::StepInTime(clock, [&] { return SignIn::Issued().size() > before; });
  Lumen::App::SetPaused(true);
  // Time spent paused mustn't count: five minutes would use up the half minute ten times over.
  clock.Advance(TimeSpan::FromMinutes(5));
  Lumen::App::SetPaused(false);
  clock.Advance(TimeSpan::FromSeconds(29));
  Wait(1);
  EXPECT_FALSE(IsErrorShown());
  // With the 29 seconds before, this makes 30 since the return, and the error is due now but not
  // earlier.
  clock.Advance(TimeSpan::FromSeconds(1));
  Lumen::StepUntil(&IsErrorShown);
  CloseError();
  EXPECT_TRUE(CanSignIn());

  SignIn::Release();
  // The late answer is logged but adds no event: the two are the click and the failure.
  Lumen::PassUntil(clock, [&] { return HasLogged(TooLate) && SignInEvents().size() == 2; });
  EXPECT_THAT(SignInEvents(), Contains("social_connect_failed Google The plug-in doesn't answer (0)"));
  EXPECT_EQ(Calls(Connect), 0);
  ExpectThatAppCanRestart();
}

}  // namespace
}  // namespace Veltro
