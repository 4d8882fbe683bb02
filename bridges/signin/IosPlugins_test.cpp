#include <gmock/gmock.h>

#include "bridges/signin/NativeBridgeFactory.h"
#include "bridges/signin/SocialAccountClient.h"
#include "core/log/LogTargets.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/App.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using SocialAccount::AppTrackingStatus;
using testing::ElementsAre;
using testing::HasSubstr;

std::vector<std::string> calls;  // of all plug-ins

template <class... Arguments>
void Note(const char* what, const Arguments&... arguments) {
  calls.push_back((what + ... + (" " + ToText(arguments))));
}
std::string Listed(const char* const* texts, std::int32_t count) {
  return Join(std::vector<std::string>(texts, texts + count), ",");
}

Ios::GooglePlugin::GoogleAccountResultHandler googleSignIn, googleSignOut, googleRevoked, googleStatus;
AppleSignInPlugin::NativeTwoParamsHandler appleSignIn, appleStatus;
FacebookLogin::IosPlugin::FacebookResultHandler facebookLogin, facebookStatus;

const SocialAccount::IosPlugins Plugins = [] {
  SocialAccount::IosPlugins plugins;
  plugins.Google = {
      .InitGoogleAccount =
          [](const char* clientId, auto signIn, auto signOut, auto disconnect, auto status) {
            Note("google", clientId);
            googleSignIn = signIn, googleSignOut = signOut, googleRevoked = disconnect, googleStatus = status;
          },
      .RequestGoogleAccountStatus = [] { googleStatus(nullptr, nullptr); },
      .SignInGoogleAccount = [] { googleSignIn(R"({"userID":"g1"})", ""); },
      .SignOutGoogleAccount = [] { googleSignOut("ignored", R"({"code":-2,"description":"No"})"); },
  };
  plugins.Apple = {
      .OXSocialSignInInit = [](auto signIn, auto, auto status, auto) -> const char* {
        appleSignIn = signIn, appleStatus = status;
        return R"({"code":1000,"description":"Too old"})";
      },
      .signIn = [] { appleSignIn(R"({"user":"a1"})", nullptr); },
      .requestStatus = [] { appleStatus(R"({"isSignedIn":false})", nullptr); },
      .nativeIsSupported = [] { return true; },
      .nativeIsInitialised = [] { return true; },
  };
  plugins.Facebook = {
      .InitNative =
          [](auto login, auto status, auto, auto, std::int32_t mode, bool stays) {
            Note("facebook", mode, stays);
            facebookLogin = login, facebookStatus = status;
          },
      .LoginWithUserFieldsNative =
          [](auto permissions, std::int32_t permissionCount, auto fields, std::int32_t fieldCount) {
            Note("login", Listed(permissions, permissionCount), Listed(fields, fieldCount));
            facebookLogin(R"({"id":"f1"})", nullptr);
          },
      .RequestStatusNative = [] { facebookStatus("{}", nullptr); },
      .SetLoginTrackingModeNative = [](std::int32_t mode) { Note("mode", mode); },
  };
  return plugins;
}();

// Follows what the device says.
class TestTracking final : public Tracked, public IAppTrackingStatusProvider {
 public:
  explicit TestTracking(Event<SocialAccount::AppTrackingStatus>& device) {
    device.Add(this,
               [this](SocialAccount::AppTrackingStatus status) { AppTrackingStatusUpdated.Raise(status); });
  }
  SocialAccount::AppTrackingStatus AppTrackingStatus() const override {
    return AppTrackingStatus::Restricted;
  }
};

TEST(IosPluginsTest, SignInThroughTheirFunctions) {
  calls.clear();
  Scheduler::Instance();
  Lumen::App::SetPlatform(Lumen::RuntimePlatform::IPhone);
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  Event<AppTrackingStatus> device;
  SocialAccountClient client(
      SocialAccount::NativeBridgeFactory(Plugins).Create(MakeRef<TestTracking>(device), true, {}));
  device.Raise(AppTrackingStatus::NotDetermined);

  const auto configs =
      MakeRef<ISocialAccountConfigs>(MakeRef<IGoogleConfig>("sandbox"),
                                     MakeRef<IFacebookConfig>(MakeList<std::string>({"email", "friends"})));
  for (const auto type : {AccountType::Google, AccountType::Apple, AccountType::Facebook}) {
    client.Init(type, configs);
    client.SignIn(type)->Then([](const Ref<INativeSocialAccount>& account) { Note("is", account->Id); });
  }
  client.SignOut(AccountType::Google)->Fail([](const Failure& why) { Note("failed:", why->what()); });
  client.Revoked.Add([](const Ref<INativeSocialAccount>&, const Ref<ISocialAccountNativeError>& why) {
    Note("revoked:", why->what());
  });
  googleRevoked(R"({"description":"Gone"})", R"({"description":"ignored"})");

  EXPECT_THAT(calls, ElementsAre("facebook 1 True", "mode 0", "google sandbox", "is g1", "is a1",
                                 "login email,friends picture,name,email,id,permissions,first_name,last_name",
                                 "is f1", "failed: No", "revoked: Gone"));
  EXPECT_THAT(log, ElementsAre(HasSubstr("Sign in with Apple can't be initialised: {\"code\":1000")));
}

TEST(IosPluginsTest, ADeviceWithoutThemSupportsNoAppleAccount) {
  Lumen::App::SetPlatform(Lumen::RuntimePlatform::IPhone);
  SocialAccountClient client(SocialAccount::NativeBridgeFactory().Create(nullptr, false, {}));
  client.Init(AccountType::Apple, nullptr);
  EXPECT_FALSE(client.IsAccountTypeSupported(AccountType::Apple));
  EXPECT_FALSE(client.IsSignedIn(AccountType::Facebook));
}

}  // namespace
}  // namespace Veltro
