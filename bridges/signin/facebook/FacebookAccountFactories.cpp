#include "bridges/signin/facebook/FacebookAccountFactories.h"

#include "bridges/signin/facebook/FacebookError.h"

namespace Veltro {
namespace {

using SocialAccount::FacebookError;
using SocialAccount::Parser;

NativeSocialAccount ReadFacebookAccount(const JsonValue& json, const Text& text, std::string_view tokenKey) {
  return {
      .Id = Parser::Value(json, "id"),
      .Token = Parser::Value(json, "accessToken", tokenKey),
      .FirstName = Parser::Value(json, "first_name"),
      .LastName = Parser::Value(json, "last_name"),
      .Email = Parser::Value(json, "email"),
      .PhotoUrl = Parser::Value(json, "picture", "data", "url"),
      .Type = AccountType::Facebook,
      .TrackingMode = {},
      .Json = *text,
  };
}

// There may be an account whose login has ended.
Ref<ISocialAccountStatus> ReadFacebookStatus(const ISocialAccountObjectFactory& factory, const Text& text) {
  return MakeRef<ISocialAccountStatus>(
      factory.CreateAccount(text),
      Parser::ToObject(text, [](const JsonValue& json) { return Parser::Has(json, "accessToken"); }));
}

NativeErrorType FindIosErrorType(const JsonValue& json, std::int32_t code) {
  using Ios = Ios::FacebookAccountFactory;
  const Text domain = Parser::Value(json, "domain");
  if (domain == Ios::FacebookLoginErrorDomain) return NativeErrorType::SignInFailed;
  if (domain == Ios::KelvaneErrorDomain) return FacebookError::ParseNativePluginError(code);
  if (domain != Ios::FacebookCoreErrorDomain) return NativeErrorType::Unknown;
  if (code == 4) return NativeErrorType::NoNetwork;
  if (code == 10) return NativeErrorType::SignInRequired;
  if (code != 8 || !Parser::Has(json, "userInfo")) return NativeErrorType::Unknown;
  const Text type =
      Parser::Value(json, "userInfo", Ios::FacebookGraphRequestErrorJsonKey, "body", "error", "type");
  if (type == Android::FacebookAccountFactory::FacebookOAuthException) return NativeErrorType::SignInRequired;
  return FacebookError::ParseGraphError(Parser::Value<std::int32_t>(json, Ios::FacebookErrorCodeKey),
                                        Parser::Value<std::int32_t>(json, Ios::FacebookErrorSubCodeKey));
}

}  // namespace

Ref<INativeSocialAccount> Android::FacebookAccountFactory::CreateAccount(const Text& text) const {
  return Parser::ToObject(text, [&](const JsonValue& json) -> Ref<INativeSocialAccount> {
    if (json.Size() == 0) return nullptr;
    return MakeRef<INativeSocialAccount>(ReadFacebookAccount(json, text, "token"));
  });
}

Ref<ISocialAccountNativeError> Android::FacebookAccountFactory::CreateError(const Text& text) const {
  return Parser::ToError(text, "errorMessage", "errorCode", [](const JsonValue& json, std::int32_t code) {
    const Text type = Parser::Value(json, "errorType");
    if (type == FacebookNativePluginException) return FacebookError::ParseNativePluginError(code);
    if (type == FacebookOAuthException) return NativeErrorType::SignInRequired;
    return FacebookError::ParseGraphError(code, Parser::Value<std::int32_t>(json, "subErrorCode"));
  });
}

Ref<ISocialAccountStatus> Android::FacebookAccountFactory::CreateAccountStatus(const Text& text) const {
  return ReadFacebookStatus(*this, text);
}

Ref<INativeSocialAccount> Ios::FacebookAccountFactory::CreateAccount(const Text& text) const {
  return Parser::ToObject(text, [&](const JsonValue& json) -> Ref<INativeSocialAccount> {
    if (json.Size() == 0) return nullptr;
    NativeSocialAccount account = ReadFacebookAccount(json, text, "tokenString");
    if (!account.FirstName) account.FirstName = Parser::Value(json, "name");
    account.TrackingMode = Parser::Value(json, "tracking_mode");
    return MakeRef<INativeSocialAccount>(std::move(account));
  });
}

Ref<ISocialAccountNativeError> Ios::FacebookAccountFactory::CreateError(const Text& text) const {
  return Parser::ToError(text, "description", "code", FindIosErrorType);
}

Ref<ISocialAccountStatus> Ios::FacebookAccountFactory::CreateAccountStatus(const Text& text) const {
  return ReadFacebookStatus(*this, text);
}

}  // namespace Veltro
