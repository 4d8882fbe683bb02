/*
 * Turns the error text a Facebook plug-in hands over into a FacebookException. Create parses the
 * text and passes it to the parser of the running platform. The shared Parse maps the code and
 * gathers the message, while the platform's overrides say under which names these lie and what
 * counts as not signed in.
 */
#include "app/accounts/facebook/FacebookExceptionFactory.h"

#include "app/accounts/facebook/Parser.h"
#include "core/log/Log.h"
#include "lumen/device/App.h"

namespace Veltro {
namespace {

using Facebook::FacebookError;
using Facebook::Parser;

// The -1 that Parse starts with, for JSON without a code, lands in the default branch like an
// unlisted code, so both come out as Unknown.
FacebookError ErrorOf(std::int32_t code) {
  switch (code) {
    case 0:
      return FacebookError::UserCanceled;
    case 190:
      return FacebookError::OAuthError;
    case 460:
      return FacebookError::PasswordChanged;
    default:
      return FacebookError::Unknown;
  }
}

}  // namespace

Ref<const FacebookException> AbstractFacebookExceptionParser::Parse(const JsonValue& json) const {
  if (json.IsNull()) return MakeRef<const FacebookException>(FacebookError::Unknown, "IJsonObject is null");
  std::int32_t code = -1;
  // Leaves code at -1 if the key is missing. Digits in quotes count too: "460" ends as
  // PasswordChanged.
  Optional(json, CodeKey(), code);
  return MakeRef<const FacebookException>(
      ErrorOf(code), Parser::ValueAtPath<std::string>(json, {DescriptionKey()}),
      GetExceptionType(json) == "OAuthException", GetIsUserNotSignedInError(json, code));
}

std::string FacebookExceptionParserAndroid::GetExceptionType(const JsonValue& json) const {
  return Parser::ValueAtPath<std::string>(json, {"errorType"});
}
// The code alone doesn't settle it: 9999 with the type GraphException is not a missing sign-in.
bool FacebookExceptionParserAndroid::GetIsUserNotSignedInError(const JsonValue& json,
                                                               std::int32_t code) const {
  return code == UserNotSignedInCode && GetExceptionType(json) == "NativePluginException";
}

// The second name is a single key, for all its dots and colon. If a step is missing, the type is
// empty and the error is no OAuth exception.
std::string FacebookExceptionParserIos::GetExceptionType(const JsonValue& json) const {
  return Parser::ValueAtPath<std::string>(
      json,
      {"userInfo", "com.facebook.sdk:FBSDKGraphRequestErrorParsedJSONResponseKey", "body", "error", "type"});
}
// Goes by the error's domain, where Android goes by its type.
bool FacebookExceptionParserIos::GetIsUserNotSignedInError(const JsonValue& json, std::int32_t code) const {
  return code == UserNotSignedInCode &&
         Parser::ValueAtPath<std::string>(json, {"domain"}) == "com.kelvane.facebook";
}

// Every platform but IPhone gets the Android parser.
Ref<AbstractFacebookExceptionParser> FacebookExceptionParserFactory::Create() {
  if (Lumen::App::Platform() == Lumen::RuntimePlatform::IPhone) return MakeRef<FacebookExceptionParserIos>();
  return MakeRef<FacebookExceptionParserAndroid>();
}

Ref<const FacebookException> FacebookExceptionFactory::Create(std::string_view errorText) {
  try {
    // The parsed document is a temporary that lasts until this statement ends, so a parser must
    // not hold on to the JsonValue it is given.
    return FacebookExceptionParserFactory::Create()->Parse(*KeptJson::Parse(errorText));
  } catch (const JsonException& exception) {
    Log::Warn("FacebookExceptionFactory", "{0}", exception.what());
    return MakeRef<const FacebookException>(FacebookError::Unknown, exception.what());
  }
}

}  // namespace Veltro
