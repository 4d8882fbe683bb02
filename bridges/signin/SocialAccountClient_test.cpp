#include "bridges/signin/SocialAccountClient.h"

#include <gmock/gmock.h>

#include "base/Clock.h"
#include "bridges/signin/SocialAccountNativeEventNotifier.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/App.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Reads the text itself as id or message. Whatever has a brace can't be read.
class PlainAccountFactory final : public ISocialAccountObjectFactory {
 public:
  explicit PlainAccountFactory(AccountType type) : type_(type) {}

  Ref<INativeSocialAccount> CreateAccount(const Text& text) const override {
    if (!text) return nullptr;
    if (text->starts_with('{')) {
      throw SocialAccountError("Unable to parse json", 0, NativeErrorType::InternalError, "");
    }
    const auto account = MakeRef<NativeSocialAccount>();
    account->Id = text;
    account->Type = type_;
    return account;
  }
  Ref<ISocialAccountNativeError> CreateError(const Text& text) const override {
    if (!text) return nullptr;
    return MakeRef<ISocialAccountNativeError>(text, 12501, NativeErrorType::Cancelled, *text);
  }
  Ref<ISocialAccountStatus> CreateAccountStatus(const Text& text) const override {
    if (text == "nobody") return MakeRef<ISocialAccountStatus>(nullptr, true);
    return MakeRef<ISocialAccountStatus>(CreateAccount(text), text.has_value());
  }

 private:
  const AccountType type_;
};

// Notes what it is asked for. The test answers.
class TestBridge final : public ISocialAccountNativeBridge {
 public:
  explicit TestBridge(Veltro::AccountType type)
      : Answers(MakeRef<SocialAccountNativeEventNotifier>(MakeRef<PlainAccountFactory>(type))), type_(type) {}

  const Ref<SocialAccountNativeEventNotifier> Answers;
  std::vector<std::string> Asked;
  bool Supported = true, Initialised = true, Broken = false;

  void Init(const Ref<ISocialAccountConfigs>&) override { Note("init"); }
  void RequestStatus() override { Note("status"); }
  void SignIn() override { Note("sign in"); }
  void SignOut() override { Note("sign out"); }
  void SetLogLevel(LogLevel) override { Note("log level"); }
  Veltro::AccountType AccountType() const override { return type_; }
  bool IsSupported() const override { return Supported; }
  Ref<ISocialAccountEventNotifier> EventNotifier() const override { return Answers; }
  bool IsInitialised() const override { return Initialised; }
  bool IsSignedIn() const override { return true; }

 private:
  void Note(const char* what) {
    if (Broken) throw Exception("There is no such method");
    Asked.push_back(what);
  }

  const Veltro::AccountType type_;
};

class SocialAccountClientTest : public testing::Test {
 protected:
  using enum AccountType;

  SocialAccountClientTest() {
    Scheduler::Instance();
    client.Loggers.Add(
        [this](LogLevel, LogSource, std::string_view line, std::span<const std::string> texts) {
          log.push_back(FormatWith(line, texts));
        });
    client.SignedIn.Add([this](const Ref<INativeSocialAccount>& account) { Say("signed in", account); });
    client.SignedOut.Add([this](const Ref<INativeSocialAccount>& account) { Say("signed out", account); });
  }

  void Say(const char* what, const Ref<INativeSocialAccount>& account) {
    said.push_back(Format("{0} {1}", what, account ? account->Id : "nobody"));
  }
  // Says how it ends.
  Ref<Promise<Ref<INativeSocialAccount>>> SignIn(AccountType type) {
    const auto outcome = client.SignIn(type);
    outcome->Then([this](const Ref<INativeSocialAccount>& account) { Say("is", account); });
    outcome->Fail([this](const Failure& why) {
      const auto error = dynamic_pointer_cast<ISocialAccountNativeError>(why);
      said.push_back(error ? ToText(error->Type) + ": " + ToText(*error) : why->what());
    });
    return outcome;
  }
  void Pass(double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }

  TestClock clock;
  const Ref<TestBridge> google = MakeRef<TestBridge>(Google);
  const Ref<TestBridge> facebook = MakeRef<TestBridge>(Facebook);
  const Ref<TestBridge> apple = MakeRef<TestBridge>(Apple);
  SocialAccountClient client{{google, facebook, apple}};
  std::vector<std::string> said, log;
};

TEST_F(SocialAccountClientTest, AsksThePlayerOnlyIfNobodyIsSignedIn) {
  const auto first = SignIn(Google);
  EXPECT_EQ(client.SignIn(Facebook), first);
  google->Answers->StatusRequestComplete({}, {});
  google->Answers->SignInComplete("g1", {});
  EXPECT_THAT(google->Asked, ElementsAre("status", "sign in"));
  EXPECT_TRUE(facebook->Asked.empty());

  SignIn(Facebook);
  facebook->Answers->StatusRequestComplete("f1", {});
  EXPECT_THAT(facebook->Asked, ElementsAre("status"));
  EXPECT_THAT(said, ElementsAre("is g1", "signed in g1", "is f1"));
  EXPECT_EQ(client.SignedInAccounts().size(), 1);
}

TEST_F(SocialAccountClientTest, OnlyTheAnswerThatIsAwaitedCounts) {
  SignIn(Google);
  google->Answers->StatusRequestComplete({}, {});
  google->Answers->StatusRequestComplete({}, {});
  google->Answers->SignInComplete({}, "no");
  SignIn(Facebook);
  google->Answers->SignInComplete("g2", {});
  google->Answers->StatusRequestComplete("g2", {});
  facebook->Answers->SignInComplete({}, "late");
  facebook->Answers->StatusRequestComplete({}, {});
  google->Answers->SignInComplete("g2", {});
  facebook->Answers->SignInComplete("f1", {});
  facebook->Answers->SignInComplete("f2", {});
  EXPECT_THAT(google->Asked, ElementsAre("status", "sign in"));
  EXPECT_THAT(said, ElementsAre("Cancelled: no", "is f1", "signed in f1"));
  EXPECT_EQ(client.SignedInAccounts().size(), 1);
}

TEST_F(SocialAccountClientTest, WhatTellsNoAccountFailsAndTheNextTryWorks) {
  const struct {
    Text Status, Account;
    const char* Failure;
  } rows[] = {{"{\"idToken\":\"abc", {}, "InternalError: Unable to parse json (0)"},
              {"nobody", {}, "InternalError: The plug-in tells no account (0)"},
              {{}, "{\"idToken\":\"abc", "InternalError: Unable to parse json (0)"},
              {{}, {}, "InternalError: The plug-in tells no account (0)"}};
  for (const auto& [status, account, failure] : rows) {
    said.clear();
    SignIn(Google);
    google->Answers->StatusRequestComplete(status, {});
    google->Answers->SignInComplete(account, {});
    EXPECT_THAT(said, ElementsAre(failure));
  }
  google->Broken = true;
  SignIn(Google);
  EXPECT_EQ(said.back(), "There is no such method");
  google->Broken = false;
  SignIn(Google);
  google->Answers->StatusRequestComplete("g1", {});
  EXPECT_EQ(said.back(), "is g1");
  for (const auto& line : log) EXPECT_THAT(line, Not(HasSubstr("abc")));
}

TEST_F(SocialAccountClientTest, APluginHasHalfAMinuteWhilePlayersTakeTheirTime) {
  SignIn(Google);
  Pass(29);
  google->Answers->StatusRequestComplete({}, {});
  Pass(29);
  Lumen::App::SetPaused(true);  // by its dialogue
  Pass(600);
  Lumen::App::SetPaused(false);
  Pass(29);
  EXPECT_TRUE(said.empty());
  Pass(1);
  EXPECT_THAT(said, ElementsAre("Timeout: The plug-in doesn't answer (0)"));

  SignIn(Facebook);  // never tells its status
  google->Answers->SignInComplete("g1", {});
  Pass(30);
  EXPECT_THAT(said, ElementsAre(testing::_, "Timeout: The plug-in doesn't answer (0)"));

  SignIn(Google);
  google->Answers->StatusRequestComplete({}, {});  // but no dialogue opens
  Pass(30);
  EXPECT_EQ(said.size(), 3);
}

TEST_F(SocialAccountClientTest, RefusesWhatItHasNoPluginFor) {
  google->Initialised = false;
  facebook->Supported = false;
  SignIn(Google);
  SignIn(Facebook);
  SignIn(Unknown);
  client.SignOut(Apple)->Fail([this](const Failure& why) { said.push_back(why->what()); });
  client.Init(Unknown, nullptr);
  EXPECT_FALSE(client.IsSignedIn(Facebook));
  EXPECT_TRUE(client.IsSignedIn(Google));
  EXPECT_THAT(said, ElementsAre("The native bridge for the requested account type Google is not initialised",
                                "The requested account type Facebook is not supported",
                                "The requested account type Unknown is not supported",
                                "The requested account type Apple is not supported"));
  EXPECT_THAT(
      log,
      ElementsAre(said[0], said[1], said[2], said[3], "Failed to initialise Unknown: unsupported platform",
                  "The requested account type Facebook is not supported, returning false for IsSignedIn"));
  EXPECT_TRUE(apple->Asked.empty());
}

TEST_F(SocialAccountClientTest, SigningOutForgetsAllAccountsOfANetwork) {
  for (const char* id : {"g1", "g2"}) {
    client.SignIn(Google);
    google->Answers->StatusRequestComplete({}, {});
    google->Answers->SignInComplete(id, {});
  }
  said.clear();
  for (int times = 0; times < 2; ++times) {
    const auto outcome = client.SignOut(Google);
    EXPECT_EQ(client.SignOut(Facebook), outcome);
    outcome->Then([this] { said.push_back("done"); });
    facebook->Answers->SignOutComplete({});
    google->Answers->SignOutComplete({});
  }
  EXPECT_THAT(said, ElementsAre("done", "signed out g2", "done", "signed out nobody"));
  EXPECT_TRUE(client.SignedInAccounts().empty());
}

}  // namespace
}  // namespace Veltro
