#include "bridges/signin/SocialAccountNativeEventNotifier.h"

#include "base/Redact.h"
#include "core/toolkit/PluginCallbacks.h"
#include "core/utilities/Given.h"

namespace Veltro {
namespace {

// Errors repeat it in all kinds of sentences.
void KeepToken(const Ref<INativeSocialAccount>& account) {
  if (account) KeepSecret(account->Token.value_or(""));
}

}  // namespace

SocialAccountNativeEventNotifier::SocialAccountNativeEventNotifier(Ref<ISocialAccountObjectFactory> factory)
    : factory_(Given(std::move(factory), "factory")) {}

void SocialAccountNativeEventNotifier::SignInComplete(const Text& accountJson, const Text& errorJson) {
  relay_.Pass(OnSignInComplete, [self = shared_from_this(), accountJson, errorJson] {
    auto error = ReadError(*self->factory_, errorJson);
    const auto account = ReadAnswer(error, [&] { return self->factory_->CreateAccount(accountJson); });
    KeepToken(account);
    self->OnSignInComplete.Raise(account, error);
  });
}

void SocialAccountNativeEventNotifier::SignOutComplete(const Text& errorJson) {
  relay_.Pass(OnSignOutComplete, [self = shared_from_this(), errorJson] {
    self->OnSignOutComplete.Raise(ReadError(*self->factory_, errorJson));
  });
}

void SocialAccountNativeEventNotifier::StatusRequestComplete(const Text& resultJson, const Text&) {
  relay_.Pass(OnStatusRequestComplete, [self = shared_from_this(), resultJson] {
    Ref<ISocialAccountNativeError> error;
    const auto status = ReadAnswer(error, [&] { return self->factory_->CreateAccountStatus(resultJson); });
    if (status) KeepToken(status->Account);
    self->OnStatusRequestComplete.Raise(status, error);
  });
}

void SocialAccountNativeEventNotifier::Revoked(const Text& reasonJson) {
  relay_.Pass(OnRevoked, [self = shared_from_this(), reasonJson] {
    self->OnRevoked.Raise(ReadError(*self->factory_, reasonJson));
  });
}

}  // namespace Veltro
