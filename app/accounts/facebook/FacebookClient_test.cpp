/*
 * Drives the client through a plug-in that records requests and leaves the answers to the test,
 * which so decides when and in what order they arrive. The fixture initialises the client and
 * answers its first status request, which leaves nobody signed in. The tests then follow shared
 * logins, logouts that overtake an answer, failed answers, substitutes for absent user data and
 * the life of the token, with a clock they advance themselves.
 */
#include "app/accounts/facebook/FacebookClient.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "bridges/signin/IFacebookLoginNativeBridge.h"
#include "contracts/accounts/FacebookUser.h"
#include "contracts/configuration/SessionSettings.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Lacks a first name, a picture and a location, so that the client's substitutes show.
constexpr const char* Ada = R"({"id": "f1", "name": "Ada Quay",
    "accessToken": {"token": "T1", "expires": "2020-01-01T01:00:00Z"}})";
// Has what Ada lacks, and an expiry that can't be read as a date.
constexpr const char* Ben = R"({"id": "f2", "name": "Ben Pier", "first_name": "Ben", "timezone": -3.5,
    "picture": {"data": {"url": "https://pictures.example/ben"}}, "location": {"name": "Harbour"},
    "accessToken": {"token": "T2", "expires": "soon"}})";
// The error that makes Login go on to ask the player.
constexpr const char* SignedOut = R"({"errorCode": 9999, "errorType": "NativePluginException"})";

// Writes down what it is asked for. The test answers.
class Plugin final : public IFacebookLoginNativeBridge {
 public:
  void Init(FacebookLogin::LoginTrackingMode mode, bool) override {
    // From here on the client counts as initialised, even before the first status is answered.
    isInitialised_ = true;
    Asked.push_back(mode == FacebookLogin::LoginTrackingMode::Limited ? "init, limited" : "init");
  }
  void Login(const std::vector<std::string>&) override {}
  void LoginWithUserFields(const std::vector<std::string>& permissions,
                           const std::vector<std::string>& userFields) override {
    Asked.push_back("login " + Join(permissions, ",") + " for " + Join(userFields, ","));
  }
  void RequestUserDetails(const std::vector<std::string>&) override {}
  void RequestStatus() override { Asked.push_back("status"); }
  void LogOut() override { Asked.push_back("logout"); }
  void SetLogLevel(LogLevel) override {}
  void SetLoginTrackingMode(FacebookLogin::LoginTrackingMode) override {}
  bool IsInitialised() const override { return isInitialised_; }
  Ref<IFacebookLoginEventNotifier> EventNotifier() const override { return Answers; }
  bool IsLoggedIn() const override { return false; }

  std::vector<std::string> Asked;
  // The events the client listens to; raising one of them is the plug-in's answer.
  const Ref<IFacebookLoginEventNotifier> Answers = MakeRef<IFacebookLoginEventNotifier>();

 private:
  bool isInitialised_ = false;
};

class FacebookClientTest : public testing::Test {
 protected:
  FacebookClientTest() {
    const auto config = MakeRef<FacebookApiConfiguration>();
    // Holds one permission that has to be dropped and one that brings no user field.
    config->PermissionsToRequest =
        MakeList<Text>({"email", "publish_actions", "user_birthday", "public_profile"});
    client.SessionReset.Add([this] { ++sessions; });
    client.Initialize(config, Facebook::LoginTrackingMode::Limited, true, "");
    // Ends the request that Initialize made. Left pending, it would be joined by the first Login
    // of a test, and no "status" would be recorded.
    AnswerStatus({}, SignedOut);
    plugin->Asked.clear();
  }

  void AnswerStatus(const Text& result, const Text& error = {}) const {
    plugin->Answers->OnRequestStatusComplete.Raise(result, error);
  }
  void AnswerLogin(const Text& result, const Text& error = {}) const {
    plugin->Answers->OnLoginComplete.Raise(result, error);
  }
  // Empties the record, so each check sees only what was asked since the last one.
  std::vector<std::string> Asked() const { return std::exchange(plugin->Asked, {}); }

  // Gives "pending", "done" or the failure's text, so that one comparison covers all three
  // outcomes.
  static std::string OutcomeOf(const Ref<BasePromise>& promise) {
    std::string outcome = promise->State() == PromiseState::Pending ? "pending" : "done";
    promise->Fail([&](const Failure& why) { outcome = why->what(); });
    return outcome;
  }
  std::string Known() const {
    std::string name = "nobody";
    client.Me()->Then([&](const Ref<IFacebookUser>& user) { name = *user->Name; });
    return name;
  }

  TestClock clock;
  const Ref<Plugin> plugin = MakeRef<Plugin>();
  // Declared after plugin, since members are made in that order and this one takes the plug-in.
  FacebookClient client{plugin, "https://graph.example/"};
  int sessions = 0;
};

TEST_F(FacebookClientTest, WhoIsSignedOutIsAskedOnceWhoeverWantsToKnow) {
  EXPECT_EQ(OutcomeOf(client.Initialized()), "done");
  // Both wait on one status request. When it fails, the first logs out and asks the player and the
  // second joins, so the record shows each request once.
  const auto first = client.Login(), second = client.Login();
  AnswerStatus({}, SignedOut);
  EXPECT_THAT(Asked(), ElementsAre("status", "logout",
                                   "login email,user_birthday,public_profile for "
                                   "email,birthday,picture,name,id,first_name,last_name"));
  // Comes while the player is still being asked: the status is asked anew, but no second logout or
  // login follows.
  const auto third = client.Login();
  AnswerStatus({}, SignedOut);
  EXPECT_THAT(Asked(), ElementsAre("status"));
  for (const auto& login : {first, second, third}) EXPECT_EQ(OutcomeOf(login), "pending");

  AnswerLogin(Ada);
  for (const auto& login : {first, second, third}) EXPECT_EQ(OutcomeOf(login), "done");
  EXPECT_EQ(Known(), "Ada Quay");
  // Three callers shared one login, which resets the session once.
  EXPECT_EQ(sessions, 1);

  const auto again = client.Login();
  // This login ends with the status answer, so it brings the second reset without asking the
  // player.
  AnswerStatus(Ben);
  EXPECT_EQ(OutcomeOf(again), "done");
  EXPECT_EQ(Known(), "Ada Quay") << "the first one since the last logout";
  EXPECT_EQ(client.GetProfileImageUrl(), "https://pictures.example/ben");
  EXPECT_EQ(sessions, 2);
  EXPECT_THAT(Asked(), ElementsAre("status"));
}

TEST_F(FacebookClientTest, ALogoutEndsTheLoginThatGoesOn) {
  const auto asksPlugin = client.Login();
  client.Logout();
  EXPECT_EQ(OutcomeOf(asksPlugin), "Logged out");
  AnswerStatus(Ada);  // too late
  // The logout has emptied status_, so Ada's token isn't taken.
  EXPECT_EQ(client.FacebookToken(), "");

  const auto asksPlayer = client.Login();
  AnswerStatus({}, SignedOut);
  client.Logout();
  EXPECT_EQ(OutcomeOf(asksPlayer), "Logged out");
  AnswerLogin(Ada);
  EXPECT_EQ(Known(), "nobody");
}

TEST_F(FacebookClientTest, WhoseGrantHasEndedIsLoggedOutAndHearsWhy) {
  const auto login = client.Login();
  AnswerStatus({}, SignedOut);
  // Drops the requests recorded so far, so that the logout seen below is the one the OAuth error
  // causes.
  Asked();
  AnswerLogin({}, R"({"errorCode": 190, "errorType": "OAuthException", "errorMessage": "Taken back"})");
  // The provider's text, not "Logged out", although a logout happens on the way.
  EXPECT_EQ(OutcomeOf(login), "Taken back");
  EXPECT_THAT(Asked(), ElementsAre("logout"));
}

TEST_F(FacebookClientTest, AnAnswerWithoutAUserLogsNobodyIn) {
  // An empty result, then JSON cut off inside the token. Each serves once as the answer to a
  // status and once as the answer to a login.
  for (const char* result : {"", R"({"id": "f1", "accessToken": {"token": "T1)"}) {
    const auto status = client.Login();
    AnswerStatus(result);
    const auto login = client.Login();
    AnswerStatus({}, SignedOut);
    AnswerLogin(result);
    for (const auto& failed : {status, login}) {
      EXPECT_THAT(OutcomeOf(failed), testing::Not(testing::AnyOf("done", "pending")));
      // The broken text holds a token, which must not turn up in the failure.
      EXPECT_EQ(OutcomeOf(failed).find("T1"), std::string::npos);
    }
  }
  EXPECT_EQ(Known(), "nobody");
  EXPECT_EQ(sessions, 0);
}

TEST_F(FacebookClientTest, WhatTheNetworkKeepsToItselfIsMadeUp) {
  Ref<IFacebookUser> user;
  // Taken before the login, so this is the promise that Ada's answer fulfils.
  client.Me()->Then([&](const Ref<IFacebookUser>& known) { user = known; });
  client.Login();
  AnswerStatus(Ada);
  EXPECT_EQ(user->FirstName, "Ada Quay");
  EXPECT_EQ(user->ProfileImageUrl, "https://graph.example/f1/picture?type=large");
  EXPECT_EQ(user->Location->Name, "");
  // Not Ada's id, so the address is built, and the escaped slash and question mark can't change
  // its path.
  EXPECT_EQ(client.GetProfileImageUrl("../f2?"), "https://graph.example/..%2Ff2%3F/picture?type=large");

  client.Logout();
  EXPECT_EQ(client.GetProfileImageUrl(), Text());
  // Has to be taken again, because the logout replaced the fulfilled promise.
  client.Me()->Then([&](const Ref<IFacebookUser>& known) { user = known; });
  client.Login();
  AnswerStatus(Ben);
  EXPECT_EQ(user->FirstName, "Ben");
  EXPECT_EQ(user->Location->Name, "Harbour");
  EXPECT_EQ(user->TimeZone, -3.5);
  // Ben is the known user by now, so his own picture is given rather than a built address.
  EXPECT_EQ(client.GetProfileImageUrl("f2"), "https://pictures.example/ben");
}

TEST_F(FacebookClientTest, TheTokenEndsWithItsTimeWithTheNextOneAndWithALogout) {
  const auto change = [this](const char* token) { plugin->Answers->OnAccessTokenChanged.Raise({}, token); };
  client.Login();
  AnswerStatus(Ada);
  EXPECT_EQ(client.FacebookToken(), "T1");
  // Brings the clock to Ada's expiry, from which the token no longer counts.
  clock.Advance(TimeSpan::FromHours(1));
  EXPECT_EQ(client.FacebookToken(), "");

  // The plug-in may renew the token without a login.
  change(R"({"token": "T3", "expires": "2020-01-02"})");
  EXPECT_EQ(client.FacebookToken(), "T3");
  // Cut off, so no new token is read, and T3 is gone as well.
  change(R"({"token": "T4)");
  EXPECT_EQ(client.FacebookToken(), "");

  client.Login();
  AnswerStatus(Ben);
  // More than 270 years, which the token outlasts because Ben's expiry can't be read.
  clock.Advance(TimeSpan::FromDays(100'000));
  EXPECT_EQ(client.FacebookToken(), "T2") << "nobody knows when it ends";
  client.Logout();
  EXPECT_EQ(client.FacebookToken(), "");
}

TEST_F(FacebookClientTest, WithoutAPluginNobodyGetsIn) {
  // With no plug-in, Initialize returns early, the mode is only stored, Logout does nothing and
  // Login reports the failure.
  FacebookClient alone(nullptr, "");
  alone.Initialize({}, Facebook::LoginTrackingMode::Enabled, false, "");
  alone.SetLoginTrackingMode(Facebook::LoginTrackingMode::Limited);
  alone.Logout();
  EXPECT_EQ(OutcomeOf(alone.Login()), "Facebook is not initialised");
  EXPECT_FALSE(alone.IsSignedIn());
}

}  // namespace
}  // namespace Veltro
