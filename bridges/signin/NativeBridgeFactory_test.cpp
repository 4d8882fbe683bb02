#include "bridges/signin/NativeBridgeFactory.h"

#include <gmock/gmock.h>

#include <thread>

#include "bridges/signin/FacebookLoginNativeBridgeFactory.h"
#include "bridges/signin/SocialAccountClient.h"
#include "core/log/LogTargets.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using Lumen::Java;
using Lumen::RuntimePlatform;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

std::string ValueText(const Java::Value& value) {
  if (const auto* text = std::get_if<Text>(&value)) return text->value_or("-");
  if (const auto* number = std::get_if<std::int64_t>(&value)) return NumberText(*number);
  if (const auto* list = std::get_if<std::vector<std::string>>(&value)) return "[" + Join(*list, ",") + "]";
  return "object";
}

// Has any class but those that are missing. Its objects note their calls, and the test answers.
class TestPhone final : public Java::Host {
 public:
  std::vector<std::string> Calls;
  std::vector<Ref<Java::Object>> Callbacks;  // in the order of the plug-ins' making
  std::string Missing;

  Java::Value CallStatic(std::string_view type, std::string_view,
                         std::span<const Java::Value> made) override {
    if (type == Missing) throw Lumen::JavaException(Format("There is no {0}", type));
    for (const auto& argument : made) {
      const auto& object = std::get<Ref<Java::Object>>(argument);
      if (object != activity_) Callbacks.push_back(object);
    }
    return Ref<Java::Object>(MakeRef<Plugin>(Calls));
  }
  Java::Value GetStatic(std::string_view, std::string_view) override { return {}; }
  Ref<Java::Object> Activity() override { return activity_; }
  void OnUiThread(std::function<void()> work) override { work(); }

 private:
  class Plugin final : public Java::Object {
   public:
    explicit Plugin(std::vector<std::string>& calls) : calls_(calls) {}

   private:
    Java::Value Answer(std::string_view method, std::span<const Java::Value> arguments) override {
      std::string call(method);
      for (const auto& argument : arguments) call += " " + ValueText(argument);
      calls_.push_back(call);
      return method == "isLoggedIn" ? Java::Value(true) : Java::Value();
    }

    std::vector<std::string>& calls_;
  };

  const Ref<Java::Object> activity_ = Java::Implement("android.app.Activity", {});
};

class NativeBridgeFactoryTest : public testing::Test {
 protected:
  NativeBridgeFactoryTest() {
    Scheduler::Instance();
    Java::SetHost(phone);
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  }

  static std::string Networks(const std::vector<AccountType>& types = {}) {
    std::string networks;
    for (const auto& bridge : SocialAccount::NativeBridgeFactory().Create(nullptr, false, types)) {
      networks += ToText(bridge->AccountType()) + " ";
    }
    return networks;
  }
  // On a thread of the plug-in's own.
  void Answer(std::size_t plugin, const char* method, const Text& first, const Text& second) {
    std::thread([&] { phone->Callbacks.at(plugin)->Call(method, first, second); }).join();
    Lumen::World::Step(0.02);
  }

  const Ref<TestPhone> phone = MakeRef<TestPhone>();
  const Lumen::TestLog log;
};

TEST_F(NativeBridgeFactoryTest, MakesABridgeForEachNetworkOfThePlatform) {
  using enum AccountType;
  EXPECT_EQ(Networks(), "Facebook Google ");
  EXPECT_EQ(Networks({Google, Apple, Facebook}), "Google Facebook ");
  Lumen::Facts::SetDeviceModel("Amazon Fire");
  EXPECT_EQ(Networks(), "Facebook ");
  Lumen::App::SetPlatform(RuntimePlatform::IPhone);
  EXPECT_EQ(Networks(), "Apple Facebook Google ");
  Lumen::App::SetPlatform(RuntimePlatform::Other);
  EXPECT_EQ(Networks(), "");
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(NativeBridgeFactoryTest, ANetworkWithoutPluginIsLeftOutWithOneWarning) {
  phone->Missing = "com.kelvane.android.facebooklogin.FacebookLogin";
  EXPECT_EQ(Networks(), "Google ");
  phone->Missing = "com.kelvane.android.googleaccount.SocialAccountClient";
  EXPECT_EQ(Networks(), "Facebook ");
  EXPECT_THAT(log, ElementsAre(HasSubstr("Facebook's plug-in"), HasSubstr("The plug-in for Google")));
}

TEST_F(NativeBridgeFactoryTest, SignsInThroughThePluginsOfAndroid) {
  SocialAccountClient client(SocialAccount::NativeBridgeFactory().Create(nullptr, false, {}));
  std::string who;
  const auto signIn = [&](AccountType type) {
    client.SignIn(type)->Then([&, type](const Ref<INativeSocialAccount>& account) {
      who = Format("{0} {1} {2}", type, account->Id, account->Token);
    });
  };
  const auto configs = [](const char* clientId) {
    return MakeRef<ISocialAccountConfigs>(MakeRef<IGoogleConfig>(clientId),
                                          MakeRef<IFacebookConfig>(MakeList<std::string>({"email"})));
  };
  EXPECT_THAT(phone->Calls, ElementsAre("init"));
  phone->Calls.clear();

  client.Init(AccountType::Google, nullptr);
  EXPECT_THAT(log, ElementsAre(HasSubstr("configs can not be null")));
  for (const char* clientId : {"sandbox", "other"}) client.Init(AccountType::Google, configs(clientId));
  signIn(AccountType::Google);
  Answer(1, "statusRequestComplete", "", {});
  Answer(1, "signInComplete",
         R"({"id":"g1","idToken":"T","givenName":"","familyName":"","email":"","photoUrl":""})", "");
  EXPECT_EQ(who, "Google g1 T");
  EXPECT_EQ(client.SignOut(AccountType::Google)->State(), PromiseState::Fulfilled);
  EXPECT_THAT(phone->Calls, ElementsAre("init sandbox", "requestStatus", "signIn"));
  phone->Calls.clear();

  client.Init(AccountType::Facebook, configs(""));
  signIn(AccountType::Facebook);
  Answer(0, "onRequestStatusResponse", {}, R"({"errorType":"NativePluginException","errorCode":9999})");
  Answer(0, "onLoginResponse", R"({"id":"f1","accessToken":{"token":"T"}})", {});
  EXPECT_EQ(who, "Facebook f1 T");
  EXPECT_TRUE(client.IsSignedIn(AccountType::Facebook));
  EXPECT_EQ(client.SignOut(AccountType::Facebook)->State(), PromiseState::Fulfilled);
  for (const auto level : {LogLevel::Debug, LogLevel::Warn, LogLevel::Warn}) client.SetLogLevel(level);
  EXPECT_THAT(
      phone->Calls,
      ElementsAre("requestStatus",
                  "loginWithUserFields [email] [picture,name,email,id,permissions,first_name,last_name]",
                  "isLoggedIn", "logOut", "setLogLevel 0", "setLogLevel 2", "setLogLevel 2",
                  "setLogLevel 2"));
}

TEST_F(NativeBridgeFactoryTest, AnswersForWhichNobodyListensAreDropped) {
  const auto bridge = FacebookLogin::NativeBridgeFactory().Create();
  EXPECT_NE(bridge, FacebookLogin::NativeBridgeFactory().Create());
  std::string told;
  std::thread([&] { phone->Callbacks[0]->Call("onUserDetailsResponse", Text("early"), Text()); }).join();
  bridge->EventNotifier()->OnRequestUserDetailsComplete.Add(
      [&](const Text& result, const Text&) { told += *result; });
  Lumen::World::Step(0.02);
  Answer(0, "onUserDetailsResponse", "Ada", {});
  EXPECT_EQ(told, "Ada");
}

}  // namespace
}  // namespace Veltro
