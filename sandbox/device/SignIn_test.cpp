/*
 * Signs people in through the Google and Facebook plug-ins as the app would, and checks the lines
 * that its callback collects. A helper chooses the button, calls the plug-in and then reads the
 * collected lines, which also empties the list, so an expectation covers just what came since the
 * last reading. Starting again in the middle of a test stands for a new process: the plug-ins are
 * new, while the clock and the files stay. Tokens are new with each sign-in, so they are replaced
 * by a fixed word before anything is compared.
 */
#include "sandbox/device/SignIn.h"

#include <gmock/gmock.h>

#include "base/ProcessState.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/TestPanel.h"
#include "sandbox/services/SocialPerson.h"

namespace Veltro {
namespace {

using Lumen::Java;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

class SignInTest : public testing::Test {
 protected:
  SignInTest() { Start(); }

  // As the app does when its process begins.
  void Start() {
    // The host comes first, because the plug-ins below are created through it.
    Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
    SignIn::SetAddress("https://localhost:8443");
    Java::Methods methods;
    for (const char* method : {"signInComplete", "statusRequestComplete", "onLoginResponse",
                               "onRequestStatusResponse", "onUserDetailsResponse"}) {
      methods[method] = [this, method](std::span<const Java::Value> texts) {
        std::string line = method;
        // A text without a value reads "-", and an empty one adds just its space. So
        // "statusRequestComplete  -", with two spaces, is an empty result without an error.
        for (const auto& text : texts) line += " " + std::get<Text>(text).value_or("-");
        told.push_back(line);
      };
    }
    const auto callback = Java::Implement("Callback", methods);
    // The two plug-ins take the activity and the callback in opposite order.
    google = Java::New("com.kelvane.android.googleaccount.SocialAccountClient", Java::Activity(), callback);
    facebook = Java::New("com.kelvane.android.facebooklogin.FacebookLogin", callback, Java::Activity());
    google->Call("init", "sandbox");
    facebook->Call("init");
  }

  // What the app is told, by the end of the clock's thread. Each token reads "TOKEN".
  std::vector<std::string> Told() {
    // A step of zero delivers what is waiting without moving the time, so the ends of tokens can
    // still be compared with the clock.
    clock.Advance(TimeSpan());
    for (std::string& line : told) {
      for (const std::string& token : SignIn::Issued()) line = Replace(std::move(line), token, "TOKEN");
    }
    return std::exchange(told, {});
  }
  std::vector<std::string> EnterGoogle(const std::string& button) {
    // Must come before the call, or the sign-in would open a panel and wait for the player.
    SignIn::PressNext(button);
    google->Call("signIn");
    return Told();
  }
  std::vector<std::string> EnterFacebook(const std::string& button) {
    SignIn::PressNext(button);
    facebook->Call("loginWithUserFields", std::vector<std::string>{"email"}, std::vector<std::string>{"id"});
    return Told();
  }
  static std::string GoogleAccount(const std::string& method) {
    return method + R"( {"id":"g2","idToken":"TOKEN","givenName":"Ben","familyName":"Pier",)"
                    R"("email":"ben@pier.example",)"
                    R"("photoUrl":"https://localhost:8443/files/players/ben.png"} -)";
  }
  static std::string FacebookAccount(const std::string& method) {
    return method + R"( {"id":"f1","name":"Ada Quay","first_name":"Ada","last_name":"Quay",)"
                    R"("email":"ada@quay.example","picture":{"data":{"url":)"
                    R"("https://localhost:8443/files/players/ada.png"}},)"
                    R"("accessToken":{"token":"TOKEN","expires":"2030-01-01T00:00:00Z"}} -)";
  }
  static std::filesystem::path Choices() { return Lumen::App::Paths().Persistent / "sandbox-sign-in.json"; }

  // Declared first and so destroyed last: the folders outlive the clock and the plug-ins.
  const Lumen::TestFolders folders;
  TestClock clock;
  Ref<Java::Object> google;
  Ref<Java::Object> facebook;
  std::vector<std::string> told;
};

// The choice outlives the process, but the token doesn't: after the restart a status request names
// the same person with a new token.
TEST_F(SignInTest, GoogleRemembersWhoHasSignedIn) {
  google->Call("requestStatus");
  EXPECT_THAT(Told(), ElementsAre("statusRequestComplete  -"));
  EXPECT_THAT(EnterGoogle("Ben Pier"), ElementsAre(GoogleAccount("signInComplete")));
  const auto token = IdToken::Read(SignIn::Issued().back());
  ASSERT_TRUE(token);
  EXPECT_EQ(token->Person, "g2");
  // A token lasts one hour, counted from the clock of the test.
  EXPECT_EQ(token->End, clock.UtcNow().UnixSeconds() + 3'600);

  Start();
  clock.Advance(TimeSpan::FromSeconds(60));
  google->Call("requestStatus");
  EXPECT_THAT(Told(), ElementsAre(GoogleAccount("statusRequestComplete")));
  // The first token would still be valid for 59 minutes here, and yet a new one is issued.
  EXPECT_NE(SignIn::Issued().back(), token->Text());
  // The file names the person by id and holds no token. Its permissions let nobody but the owner
  // read or write it.
  EXPECT_EQ(Lumen::Files::Read(Choices()), R"({"Google":"g2"})");
  EXPECT_EQ(status(Choices()).permissions(), std::filesystem::perms(0600));
}

TEST_F(SignInTest, FacebookForgetsWhoLogsOut) {
  // Just the beginning of the error, up to its code, is compared; the wording of its message stays
  // free.
  const char* const nobody = R"({"errorType":"NativePluginException","errorCode":9999,)";
  facebook->Call("requestStatus");
  EXPECT_THAT(Told(), ElementsAre(StartsWith(std::string("onRequestStatusResponse - ") + nobody)));
  EXPECT_THAT(EnterFacebook("Ada Quay"), ElementsAre(FacebookAccount("onLoginResponse")));
  const std::string first = SignIn::Issued().back();
  facebook->Call("requestStatus");
  EXPECT_THAT(Told(), ElementsAre(FacebookAccount("onRequestStatusResponse")));
  EXPECT_TRUE(facebook->Call<bool>("isLoggedIn"));

  facebook->Call("logOut");
  EXPECT_FALSE(facebook->Call<bool>("isLoggedIn"));
  // Details are refused after the logout with the same error as a status request before any
  // sign-in.
  facebook->Call("requestUserDetails", std::vector<std::string>{"id"});
  EXPECT_THAT(Told(), ElementsAre(StartsWith(std::string("onUserDetailsResponse - ") + nobody)));

  // The reset clears the state of the process, but the list of issued tokens has to survive it, so
  // that a search for leaked tokens covers those of earlier tests too.
  ResetForTests();
  EXPECT_THAT(SignIn::Issued(), Contains(first)) << "whoever looks for tokens looks for all";
}

TEST_F(SignInTest, ThePlayerDecidesOnAPanel) {
  google->Call("signIn");
  EXPECT_THAT(Told(), IsEmpty());
  // The panel appears with the next frame, so one must pass before a button can be found.
  Lumen::World::Step(0.02);
  EXPECT_TRUE(FindOnPanels("Ada Quay"));
  EXPECT_TRUE(Lumen::App::InBackground()) << "who signs in has all the time";
  PressOnPanel(clock, "Cancel");
  EXPECT_FALSE(Lumen::App::InBackground());
  EXPECT_THAT(Told(), ElementsAre(StartsWith(R"(signInComplete - {"statusCode":12501,)")));
  EXPECT_THAT(
      EnterFacebook("Cancel"),
      ElementsAre(StartsWith(R"(onLoginResponse - {"errorType":"NativePluginException","errorCode":0,)")));
  // Neither of the two cancelled sign-ins has left a choice behind.
  EXPECT_FALSE(exists(Choices()));

  // A choice that can't be written makes the sign-in fail with 12500, which differs from the 12501
  // of a cancelled one.
  Lumen::TestFolders::FillDisk();
  EXPECT_THAT(EnterGoogle("Ada Quay"), ElementsAre(StartsWith(R"(signInComplete - {"statusCode":12500,)")));
  Lumen::TestFolders::FreeDisk();
}

TEST_F(SignInTest, AnswersComeLateTwiceOrBroken) {
  // Holds back one kind of answer; the Google answer below still comes through, ahead of the older
  // Facebook one.
  SignIn::Hold(SignIn::Reply::FacebookSignIn);
  EXPECT_THAT(EnterFacebook("Ada Quay"), IsEmpty());
  EXPECT_THAT(EnterGoogle("Cancel"), ElementsAre(HasSubstr("12501")));
  // The sign-in that was just cancelled is answered a second time, now with success, without a new
  // call from the app.
  SignIn::PressAgain(SignIn::Reply::GoogleSignIn, "Ben Pier");
  EXPECT_THAT(Told(), ElementsAre(GoogleAccount("signInComplete")));
  SignIn::Release();
  EXPECT_THAT(Told(), ElementsAre(StartsWith(R"(onLoginResponse {"id":"f1",)")));

  SignIn::ChangeNext(SignIn::Reply::GoogleSignIn, [](Text& result, Text&) {
    const std::string token = SignIn::Issued().back();
    // Cuts the result right behind the token, so that the closing quote and all later fields are
    // missing and the JSON is broken. The real token is searched here, since it becomes "TOKEN"
    // only when the lines are read.
    result->resize(result->find(token) + token.size());
  });
  EXPECT_THAT(EnterGoogle("Ben Pier"), ElementsAre(R"(signInComplete {"id":"g2","idToken":"TOKEN -)"));
  // The change was for one answer, so the next is whole again.
  EXPECT_THAT(EnterGoogle("Ben Pier"), ElementsAre(GoogleAccount("signInComplete")));
}

}  // namespace
}  // namespace Veltro
