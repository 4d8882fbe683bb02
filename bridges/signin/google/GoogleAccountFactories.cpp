#include "bridges/signin/google/GoogleAccountFactories.h"

#include "bridges/signin/SocialAccountParser.h"

namespace Veltro {
namespace {

using SocialAccount::Parser;
using enum NativeErrorType;

constexpr Parser::KnownError AndroidGoogleErrors[] = {
    {4, SignInRequired},   {5, InvalidAccount}, {7, NoNetwork},
    {8, InternalError},    {15, Timeout},       {16, Cancelled},
    {12500, SignInFailed}, {12501, Cancelled},  {12502, SignInCurrentlyInProgress},
};

constexpr Parser::KnownError IosGoogleErrors[] = {
    {-6, InternalError}, {-5, Cancelled}, {-4, SignInRequired}, {-3, InternalError}, {-2, InternalError},
};

Ref<const Ios::GoogleAccount> ReadIosGoogleAccount(const Text& text) {
  return Parser::ToObject(text, [&](const JsonValue& json) -> Ref<const Ios::GoogleAccount> {
    if (!Parser::Has(json, "userID")) return nullptr;
    const auto account = MakeRef<Ios::GoogleAccount>();
    account->Id = Parser::Value(json, "userID");
    account->Token = Parser::Value(json, "authentication", "idToken");
    account->FirstName = Parser::Value(json, "profile", "givenName");
    account->LastName = Parser::Value(json, "profile", "familyName");
    account->Email = Parser::Value(json, "profile", "email");
    account->PhotoUrl = Parser::Value(json, "profile", "imageUrl");
    account->Type = AccountType::Google;
    account->Json = *text;
    account->IsSignedIn = Parser::Has(json, "authentication");
    return account;
  });
}

}  // namespace

Ref<INativeSocialAccount> Android::GoogleAccountFactory::CreateAccount(const Text& text) const {
  return Parser::ToObject(text, [&](const JsonValue& json) -> Ref<INativeSocialAccount> {
    if (json.IsNull()) return nullptr;
    return MakeRef<INativeSocialAccount>(NativeSocialAccount{
        .Id = json["id"].AsText(),
        .Token = json["idToken"].AsText(),
        .FirstName = json["givenName"].AsText(),
        .LastName = json["familyName"].AsText(),
        .Email = json["email"].AsText(),
        .PhotoUrl = json["photoUrl"].AsText(),
        .Type = AccountType::Google,
        .TrackingMode = {},
        .Json = *text,
    });
  });
}

Ref<ISocialAccountNativeError> Android::GoogleAccountFactory::CreateError(const Text& text) const {
  return Parser::ToObject(text, [&](const JsonValue& json) -> Ref<ISocialAccountNativeError> {
    if (json.IsNull()) return nullptr;
    const std::int32_t code = json["statusCode"].AsInt();
    return MakeRef<ISocialAccountNativeError>(json["message"].AsText(), code,
                                              Parser::FindErrorType(AndroidGoogleErrors, code), *text);
  });
}

Ref<ISocialAccountStatus> Android::GoogleAccountFactory::CreateAccountStatus(const Text& text) const {
  const auto account = CreateAccount(text);
  return MakeRef<ISocialAccountStatus>(account, account != nullptr);
}

Ref<INativeSocialAccount> Ios::GoogleAccountFactory::CreateAccount(const Text& text) const {
  return ReadIosGoogleAccount(text);
}

Ref<ISocialAccountNativeError> Ios::GoogleAccountFactory::CreateError(const Text& text) const {
  return Parser::ToError(text, "description", "code", [](const JsonValue&, std::int32_t code) {
    return Parser::FindErrorType(IosGoogleErrors, code);
  });
}

Ref<ISocialAccountStatus> Ios::GoogleAccountFactory::CreateAccountStatus(const Text& text) const {
  const auto account = ReadIosGoogleAccount(text);
  return MakeRef<ISocialAccountStatus>(account, account && account->IsSignedIn);
}

}  // namespace Veltro
