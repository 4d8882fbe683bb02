#pragma once

#include <map>
#include <vector>

#include "bridges/signin/ISocialAccountClient.h"
#include "bridges/signin/ISocialAccountNativeBridge.h"
#include "core/threads/IDeferredCall.h"

namespace Veltro {

// Has one sign-in and one sign-out at a time. Only the answer that the pending one waits for settles it, so
// what a network tells late or twice can't connect anybody.
class SocialAccountClient final : public ISocialAccountClient, public Tracked {
 public:
  explicit SocialAccountClient(const std::vector<Ref<ISocialAccountNativeBridge>>& bridges);

  Event<Ref<INativeSocialAccount>> SignedIn;
  Event<Ref<INativeSocialAccount>> SignedOut;  // none when the account wasn't signed in through this client
  Event<Ref<INativeSocialAccount>, Ref<ISocialAccountNativeError>> Revoked;

  void Init(AccountType type, const Ref<ISocialAccountConfigs>& configs) override;
  Ref<Promise<Ref<INativeSocialAccount>>> SignIn(AccountType type) override;
  Ref<Promise<>> SignOut(AccountType type) override;
  bool IsAccountTypeSupported(AccountType type) override;
  bool IsSignedIn(AccountType type) override;

  Veltro::LogLevel LogLevel() const override { return logLevel_; }
  void SetLogLevel(Veltro::LogLevel level);  // the plug-ins' too
  const std::vector<Ref<INativeSocialAccount>>& SignedInAccounts() const { return signedInAccounts_; }

 private:
  // What one network's plug-in was asked for. It is kept when it has ended.
  template <class... T>
  struct Operation {
    AccountType Type{};
    Ref<Promise<T...>> Outcome;
    Ref<IDeferredCall> Limit;

    bool IsPending() const { return Outcome && Outcome->State() == PromiseState::Pending; }
    bool Concerns(AccountType type) const { return type == Type && IsPending(); }
    void LimitTime(bool limited);
  };

  using Bridge = ISocialAccountNativeBridge;
  using Error = ISocialAccountNativeError;

  Ref<Bridge> FindBridge(AccountType type) const;
  template <class... T>
  Ref<Promise<T...>> Begin(Operation<T...>& operation, AccountType type, const Ref<Bridge>& bridge,
                           void (Bridge::*ask)());
  void FailSignIn(const Ref<Error>& error);

  void OnStatusRequestComplete(AccountType type, const Ref<ISocialAccountStatus>& status,
                               const Ref<Error>& error);
  void OnSignInComplete(AccountType type, const Ref<INativeSocialAccount>& account, const Ref<Error>& error);
  void OnSignOutComplete(AccountType type, const Ref<Error>& error);

  template <class... Arguments>
  void Tell(Veltro::LogLevel level, std::string_view message, const Arguments&... arguments) const;

  std::map<AccountType, Ref<Bridge>> bridges_;
  std::vector<Ref<INativeSocialAccount>> signedInAccounts_;
  Operation<Ref<INativeSocialAccount>> signIn_;
  Operation<> signOut_;
  bool playerIsAsked_ = false;  // by the sign-in, which waits for its network's status before
  Veltro::LogLevel logLevel_ = LogLevel::Debug;
};

}  // namespace Veltro
