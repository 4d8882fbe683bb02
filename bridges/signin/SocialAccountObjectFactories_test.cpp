#include <gmock/gmock.h>

#include "bridges/signin/apple/AppleSignInAccountFactory.h"
#include "bridges/signin/facebook/FacebookAccountFactories.h"
#include "bridges/signin/google/GoogleAccountFactories.h"

namespace Veltro {
namespace {

std::string Told(const Ref<INativeSocialAccount>& account) {
  if (!account) return "nobody";
  const Text members[] = {account->Id,    account->Token,    account->FirstName,   account->LastName,
                          account->Email, account->PhotoUrl, account->TrackingMode};
  std::string told = ToText(account->Type);
  for (const Text& member : members) told += " " + member.value_or("-");
  return told;
}
std::string Told(const Ref<ISocialAccountStatus>& status) {
  return (status->IsSignedIn ? "in: " : "out: ") + Told(status->Account);
}
std::string Told(const Ref<ISocialAccountNativeError>& error) {
  return error ? Format("{0} {1}: {2}", error->Type, error->Code, error->what()) : "none";
}

struct Row {
  const char* Json;
  const char* Told;
};

template <class Factory, class Created>
void Check(Created (Factory::*create)(const Text&) const, std::initializer_list<Row> rows) {
  for (const auto& [json, told] : rows) {
    try {
      EXPECT_EQ(Told((Factory().*create)(json)), told) << json;
    } catch (const SocialAccountError& error) {
      EXPECT_STREQ(told, "unreadable") << json << FullText(error);
      EXPECT_EQ(ToText(error), "Unable to parse json (0)");
      EXPECT_EQ(error.Type, NativeErrorType::InternalError);
    }
  }
}

TEST(GoogleAccountFactoryTest, ReadsTheAnswersOfBothPlugins) {
  using Android = Android::GoogleAccountFactory;
  constexpr const char* ada = R"({"id": "g1", "idToken": "T", "givenName": "Ada", "familyName": "Quay",
                                  "email": "a@b", "photoUrl": null})";
  Check(&Android::CreateAccount, {{" ", "nobody"},
                                  {ada, "Google g1 T Ada Quay a@b - -"},
                                  {"{}", "unreadable"},
                                  {"[]", "unreadable"},
                                  {R"({"id": "g1", "idToken": "T)", "unreadable"}});
  Check(&Android::CreateAccountStatus,
        {{"", "out: nobody"}, {"{}", "unreadable"}, {ada, "in: Google g1 T Ada Quay a@b - -"}});
  Check(&Android::CreateError,
        {{"", "none"},
         {R"({"statusCode": 12501, "message": "No"})", "Cancelled 12501: No"},
         {R"({"statusCode": 16, "message": ""})", "Cancelled 16: "},
         {R"({"statusCode": 12502, "message": ""})", "SignInCurrentlyInProgress 12502: "},
         {R"({"statusCode": 10, "message": ""})", "Unknown 10: "},
         {R"({"statusCode": 10})", "unreadable"}});

  using Ios = Ios::GoogleAccountFactory;
  Check(&Ios::CreateAccountStatus,
        {{"", "out: nobody"},
         {R"({"profile": {"email": "a@b"}})", "out: nobody"},
         {R"({"userID": "g1", "profile": {"givenName": "Ada"}})", "out: Google g1 - Ada - - - -"},
         {R"({"userID": "g1", "authentication": {"idToken": "T"}})", "in: Google g1 T - - - - -"}});
  Check(&Ios::CreateError, {{"{}", "none"},
                            {R"({"code": -5, "description": "No"})", "Cancelled -5: No"},
                            {R"({"code": -4})", "SignInRequired -4: "},
                            {R"({"code": -1})", "Unknown -1: "}});
}

TEST(AppleSignInAccountFactoryTest, ReadsTheAnswersOfThePlugin) {
  using Apple = AppleSignInAccountFactory;
  Check(&Apple::CreateAccount,
        {{"{}", "nobody"},
         {R"({"email": "a@b"})", "nobody"},
         {R"({"user": "a1", "authorizationCode": "T", "email": "a@b"})", "Apple a1 T - - a@b - -"},
         {R"({"user": "a1", "fullName": {"givenName": "Ada"}})", "Apple a1 - Ada - - - -"}});
  Check(&Apple::CreateAccountStatus,
        {{"", "out: nobody"},
         {R"({"isSignedIn": true})", "in: nobody"},
         {R"({"account": "{\"user\":\"a1\"}"})", "out: nobody"},
         {R"({"isSignedIn": true, "account": "{\"user\":\"a1\"}"})", "in: Apple a1 - - - - - -"},
         {R"({"isSignedIn": true, "account": "{"})", "unreadable"}});
  Check(&Apple::CreateError,
        {{"{}", "none"},
         {R"({"domain": "com.apple.AuthenticationServices.AuthorizationError", "code": 1001,
              "description": "No"})",
          "Cancelled 1001: No"},
         {R"({"domain": "com.apple.AuthenticationServices.AuthorizationError", "code": 1000})",
          "Unknown 1000: "},
         {R"({"domain": "com.kelvane.signinwithapple", "code": 1000})", "Unsupported 1000: "},
         {R"({"domain": "com.kelvane.signinwithapple", "code": 1001})", "Unknown 1001: "},
         {R"({"code": 1001})", "Unknown 1001: "}});
  Check(&Apple::CreateInitError,
        {{"", "none"}, {R"({"code": 1000})", "Unsupported 1000: "}, {R"({"code": 1002})", "Unknown 1002: "}});
}

TEST(FacebookAccountFactoryTest, ReadsTheAnswersOfBothPlugins) {
  using Android = Android::FacebookAccountFactory;
  Check(&Android::CreateAccountStatus,
        {{"{}", "out: nobody"},
         {R"({"id": "f1", "name": "Ada"})", "out: Facebook f1 - - - - - -"},
         {R"({"id": "f1", "accessToken": {"token": "T"}, "first_name": "Ada", "last_name": "Quay",
              "email": "a@b", "picture": {"data": {"url": "p"}}, "tracking_mode": "x"})",
          "in: Facebook f1 T Ada Quay a@b p -"}});
  Check(
      &Android::CreateError,
      {{"{}", "none"},
       {R"({"errorType": "NativePluginException", "errorCode": 0, "errorMessage": "No"})", "Cancelled 0: No"},
       {R"({"errorType": "NativePluginException", "errorCode": 9999})", "SignInRequired 9999: "},
       {R"({"errorType": "NativePluginException", "errorCode": 190})", "Unknown 190: "},
       {R"({"errorType": "OAuthException", "errorCode": 1})", "SignInRequired 1: "},
       {R"({"errorCode": 250, "subErrorCode": 460})", "SignInRequired 250: "},
       {R"({"errorCode": 250})", "InternalError 250: "},
       {R"({"errorCode": 1609005})", "InternalError 1609005: "},
       {R"({"errorCode": 1})", "Unknown 1: "}});

  using Ios = Ios::FacebookAccountFactory;
  Check(&Ios::CreateAccount, {{R"({"id": "f1", "accessToken": {"tokenString": "T"}, "name": "Ada Quay",
                                   "tracking_mode": "limited"})",
                               "Facebook f1 T Ada Quay - - - limited"}});
  Check(&Ios::CreateError,
        {{R"({"domain": "com.facebook.sdk.login", "code": 10})", "SignInFailed 10: "},
         {R"({"domain": "com.kelvane.facebook", "code": 0, "description": "No"})", "Cancelled 0: No"},
         {R"({"domain": "com.facebook.sdk.core", "code": 4})", "NoNetwork 4: "},
         {R"({"domain": "com.facebook.sdk.core", "code": 10})", "SignInRequired 10: "},
         {R"({"domain": "com.facebook.sdk.core", "code": 8})", "Unknown 8: "},
         {R"({"domain": "com.facebook.sdk.core", "code": 8, "userInfo": {
              "com.facebook.sdk:FBSDKGraphRequestErrorParsedJSONResponseKey":
                {"body": {"error": {"type": "OAuthException"}}}}})",
          "SignInRequired 8: "},
         {R"({"domain": "com.facebook.sdk.core", "code": 8, "userInfo": {},
              "com.facebook.sdk:FBSDKGraphRequestErrorGraphErrorCodeKey": 341})",
          "InternalError 8: "},
         {R"({"domain": "com.facebook.sdk.core", "code": 8, "userInfo": {
              "com.facebook.sdk:FBSDKGraphRequestErrorGraphErrorCodeKey": 341}})",
          "Unknown 8: "},
         {R"({"code": 4})", "Unknown 4: "}});
}

TEST(NativeSocialAccountTest, ItsTextTellsNoToken) {
  for (const char* json : {R"({"id":"g1","idToken":"abc"})", R"({"user":"a1","authorizationCode":"abc"})",
                           R"({"id":"f1","accessToken":{"token":"abc"}})",
                           R"({"id":"f1","accessToken":{"tokenString":"abc"}})"}) {
    NativeSocialAccount account;
    account.Json = json;
    EXPECT_EQ(ToText(account), Replace(json, "abc", "***"));
    EXPECT_EQ(ToText(SocialAccountError("No", 0, {}, json)), Replace(json, "abc", "***"));
  }
}

}  // namespace
}  // namespace Veltro
