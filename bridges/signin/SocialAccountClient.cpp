#include "bridges/signin/SocialAccountClient.h"

#include <algorithm>

#include "core/promises/PromiseFactory.h"
#include "core/threads/DeferredCall.h"
#include "lumen/device/App.h"

namespace Veltro {
namespace {

// How long a plug-in may take, not counting the time in which it asks the player: the app is paused then.
constexpr TimeSpan AnswerTime = TimeSpan::FromSeconds(30);

// What the plug-in's call throws would otherwise leave the operation pending for ever.
void AskPlugin(ISocialAccountNativeBridge& bridge, void (ISocialAccountNativeBridge::*ask)(),
               const Ref<BasePromise>& outcome) {
  try {
    (bridge.*ask)();
  } catch (...) {
    if (outcome->State() != PromiseState::Pending) throw;
    outcome->ReportFail(CurrentFailure());
  }
}

}  // namespace

template <class... T>
void SocialAccountClient::Operation<T...>::LimitTime(bool limited) {
  StopTimer(Limit);
  if (!limited || !IsPending()) return;
  Limit = GenericDeferredCall::Execute(AnswerTime, [outcome = Outcome] {
    outcome->ReportFail(
        MakeFailure<SocialAccountError>("The plug-in doesn't answer", 0, NativeErrorType::Timeout, ""));
  });
}

template <class... Arguments>
void SocialAccountClient::Tell(Veltro::LogLevel level, std::string_view message,
                               const Arguments&... arguments) const {
  if (level < logLevel_) return;
  Loggers.Raise(level, this, message, std::array<std::string, sizeof...(Arguments)>{ToText(arguments)...});
}

SocialAccountClient::SocialAccountClient(const std::vector<Ref<ISocialAccountNativeBridge>>& bridges) {
  for (const auto& bridge : bridges) {
    const AccountType type = bridge->AccountType();
    const auto answers = bridge->EventNotifier();
    answers->OnRevoked.Add(this, [this](const Ref<Error>& error) {
      Tell(LogLevel::Warn, "Social account (of unknown type) was revoked.");
      Revoked.Raise(nullptr, error);
    });
    answers->OnSignInComplete.Add(this, std::bind_front(&SocialAccountClient::OnSignInComplete, this, type));
    answers->OnSignOutComplete.Add(this,
                                   std::bind_front(&SocialAccountClient::OnSignOutComplete, this, type));
    answers->OnStatusRequestComplete.Add(
        this, std::bind_front(&SocialAccountClient::OnStatusRequestComplete, this, type));
    bridges_[type] = bridge;
  }
  Lumen::App::Paused.Add(this, [this](bool paused) {
    signIn_.LimitTime(!paused);
    signOut_.LimitTime(!paused);
  });
}

void SocialAccountClient::SetLogLevel(Veltro::LogLevel level) {
  logLevel_ = level;
  for (const auto& [type, bridge] : bridges_) bridge->SetLogLevel(level);
}

Ref<ISocialAccountNativeBridge> SocialAccountClient::FindBridge(AccountType type) const {
  const auto found = bridges_.find(type);
  return found == bridges_.end() ? nullptr : found->second;
}

void SocialAccountClient::Init(AccountType type, const Ref<ISocialAccountConfigs>& configs) {
  const auto bridge = FindBridge(type);
  if (!bridge) return Tell(LogLevel::Warn, "Failed to initialise {0}: unsupported platform", type);
  try {
    bridge->Init(configs);
  } catch (const std::exception& exception) {  // signing in fails then
    Tell(LogLevel::Warn, "Failed to initialise {0}: {1}", type, exception);
  }
}

bool SocialAccountClient::IsAccountTypeSupported(AccountType type) {
  const auto bridge = FindBridge(type);
  return bridge && bridge->IsSupported();
}

bool SocialAccountClient::IsSignedIn(AccountType type) {
  if (IsAccountTypeSupported(type)) return FindBridge(type)->IsSignedIn();
  Tell(LogLevel::Warn, "The requested account type {0} is not supported, returning false for IsSignedIn",
       type);
  return false;
}

template <class... T>
Ref<Promise<T...>> SocialAccountClient::Begin(Operation<T...>& operation, AccountType type,
                                              const Ref<Bridge>& bridge, void (Bridge::*ask)()) {
  const bool isSupported = bridge && bridge->IsSupported();
  if (!isSupported || !bridge->IsInitialised()) {
    const std::string_view why =
        isSupported ? "The native bridge for the requested account type {0} is not initialised"
                    : "The requested account type {0} is not supported";
    Tell(LogLevel::Warn, why, type);
    return PromiseFactory::CreateFailedPromise<T...>(Format(why, type));
  }
  if (operation.IsPending()) return operation.Outcome;

  const auto outcome = MakeRef<Promise<T...>>();
  operation.Type = type;
  operation.Outcome = outcome;
  operation.LimitTime(true);
  AskPlugin(*bridge, ask, outcome);
  return outcome;
}

Ref<Promise<Ref<INativeSocialAccount>>> SocialAccountClient::SignIn(AccountType type) {
  if (!signIn_.IsPending()) playerIsAsked_ = false;
  return Begin(signIn_, type, FindBridge(type), &Bridge::RequestStatus);
}

Ref<Promise<>> SocialAccountClient::SignOut(AccountType type) {
  return Begin(signOut_, type, type == AccountType::Apple ? nullptr : FindBridge(type), &Bridge::SignOut);
}

void SocialAccountClient::OnStatusRequestComplete(AccountType type, const Ref<ISocialAccountStatus>& status,
                                                  const Ref<Error>& error) {
  if (playerIsAsked_ || !signIn_.Concerns(type)) {
    return Tell(LogLevel::Info,
                "OnStatusRequestCompleteHandler was invoked without a sign-in being in progress");
  }
  const auto bridge = FindBridge(type);
  if (!bridge->IsInitialised()) {
    constexpr const char* why = "Trying to sign-in using an uninitialised native bridge";
    Tell(LogLevel::Warn, why);
    return signIn_.Outcome->ReportFail(MakeFailure<Exception>(why));
  }
  if (error || (status->IsSignedIn && !status->Account)) return FailSignIn(error);
  if (status->IsSignedIn) return signIn_.Outcome->Dispatch(status->Account);
  playerIsAsked_ = true;
  signIn_.LimitTime(!Lumen::App::InBackground());
  AskPlugin(*bridge, &Bridge::SignIn, signIn_.Outcome);
}

void SocialAccountClient::OnSignInComplete(AccountType type, const Ref<INativeSocialAccount>& account,
                                           const Ref<Error>& error) {
  if (!playerIsAsked_ || !signIn_.Concerns(type)) {
    return Tell(LogLevel::Info, "OnSignInCompleteHandler was invoked without  sign-in being in progress");
  }
  if (error || !account) return FailSignIn(error);
  Tell(LogLevel::Info, "Sign in succeeded to {0}: {1}", type, *account);
  signedInAccounts_.push_back(account);
  const Listener<> signedIn(this, [this, account] { SignedIn.Raise(account); });
  signIn_.Outcome->Dispatch(account);
  signedIn();
}

// Without an error the plug-in has said nothing at all.
void SocialAccountClient::FailSignIn(const Ref<Error>& error) {
  const auto why =
      error ? error : MakeRef<Error>("The plug-in tells no account", 0, NativeErrorType::InternalError, "");
  Tell(LogLevel::Warn, "Sign in failed to {0}: {1}", signIn_.Type, *why);
  signIn_.Outcome->ReportFail(why);
}

void SocialAccountClient::OnSignOutComplete(AccountType type, const Ref<Error>& error) {
  if (!signOut_.Concerns(type)) {
    return Tell(LogLevel::Info, "OnSignOutCompleteHandler was invoked without sign-out being in progress");
  }
  if (error) {
    Tell(LogLevel::Warn, "Sign out failed for account type  {0}: {1}", type, *error);
    return signOut_.Outcome->ReportFail(error);
  }
  Tell(LogLevel::Info, "Sign out succeeded for {0}", type);
  Ref<INativeSocialAccount> last;
  std::erase_if(signedInAccounts_, [&](const auto& account) {
    if (account->Type != type) return false;
    last = account;
    return true;
  });
  const Listener<> signedOut(this, [this, last] { SignedOut.Raise(last); });
  signOut_.Outcome->Dispatch();
  signedOut();
}

}  // namespace Veltro
