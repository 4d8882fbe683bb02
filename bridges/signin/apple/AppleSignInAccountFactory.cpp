#include "bridges/signin/apple/AppleSignInAccountFactory.h"

#include "bridges/signin/SocialAccountParser.h"

namespace Veltro {
namespace {

using SocialAccount::Parser;
using enum NativeErrorType;

constexpr Parser::KnownError AuthorizationErrors[] = {
    {1001, Cancelled}, {1002, InvalidAccount}, {1003, NotHandled}, {1004, SignInFailed}};
constexpr Parser::KnownError SignInErrors[] = {{1000, Unsupported}, {1002, Unsupported}};
constexpr Parser::KnownError InitErrors[] = {{1000, Unsupported}};

std::span<const Parser::KnownError> ErrorsOf(const Text& domain) {
  if (domain == AppleSignInAccountFactory::AuthorizationErrorDomain) return AuthorizationErrors;
  if (domain == AppleSignInAccountFactory::SignInErrorDomain) return SignInErrors;
  return {};
}

}  // namespace

Ref<INativeSocialAccount> AppleSignInAccountFactory::CreateAccount(const Text& text) const {
  return Parser::ToObject(text, [&](const JsonValue& json) -> Ref<INativeSocialAccount> {
    if (!Parser::Has(json, UserIdentifierKey)) return nullptr;
    return MakeRef<INativeSocialAccount>(NativeSocialAccount{
        .Id = Parser::Value(json, UserIdentifierKey),
        .Token = Parser::Value(json, "authorizationCode"),
        .FirstName = Parser::Value(json, "fullName", "givenName"),
        .LastName = Parser::Value(json, "fullName", "familyName"),
        .Email = Parser::Value(json, "email"),
        .PhotoUrl = {},
        .Type = AccountType::Apple,
        .TrackingMode = {},
        .Json = *text,
    });
  });
}

Ref<ISocialAccountStatus> AppleSignInAccountFactory::CreateAccountStatus(const Text& text) const {
  return Parser::ToObject(text, [&](const JsonValue& json) {
    if (!Parser::Has(json, isSignedInKey)) return MakeRef<ISocialAccountStatus>();
    return MakeRef<ISocialAccountStatus>(CreateAccount(Parser::Value(json, "account")),
                                         Parser::Value<bool>(json, isSignedInKey));
  });
}

Ref<ISocialAccountNativeError> AppleSignInAccountFactory::CreateError(const Text& text) const {
  return Parser::ToError(text, "description", "code", [](const JsonValue& json, std::int32_t code) {
    return Parser::FindErrorType(ErrorsOf(Parser::Value(json, "domain")), code);
  });
}

Ref<ISocialAccountNativeError> AppleSignInAccountFactory::CreateInitError(const Text& text) const {
  return Parser::ToError(text, "description", "code", [](const JsonValue&, std::int32_t code) {
    return Parser::FindErrorType(InitErrors, code);
  });
}

}  // namespace Veltro
