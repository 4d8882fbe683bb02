/*
 * Checks the factory from raw text to finished exception, for both platforms and for text that
 * can't be read.
 */
#include "app/accounts/facebook/FacebookExceptionFactory.h"

#include <gtest/gtest.h>

#include "base/Format.h"
#include "lumen/device/App.h"

namespace Veltro {
namespace {

using Lumen::RuntimePlatform;

// The kind is compared as a number: code 0 should give 1, 190 should give 2 and 460 should give 3,
// while the other codes here give 0. An expected line that ends in a blank stands for an empty
// message, which is what a missing or null one becomes. The last case puts a number where an
// object is expected on the way to the type, and this must read as no type rather than fail.
TEST(FacebookExceptionFactoryTest, ReadsWhatThePluginOfEachPlatformTells) {
  const auto android = RuntimePlatform::Android, iPhone = RuntimePlatform::IPhone;
  const struct {
    RuntimePlatform platform;
    const char* text;
    std::string read;  // kind, whether it is an OAuth exception, whether nobody is signed in, message
  } cases[] = {
      {android, R"({"errorCode": 0, "errorMessage": "Closed"})", "1 False False Closed"},
      {android, R"({"errorCode": 190, "errorType": "OAuthException"})", "2 True False "},
      {android, R"({"errorCode": "460", "errorMessage": null})", "3 False False "},
      {android, R"({"errorCode": 9999, "errorType": "NativePluginException"})", "0 False True "},
      {android, R"({"errorCode": 9999, "errorType": "GraphException"})", "0 False False "},
      {android, R"({"errorMessage": "Odd"})", "0 False False Odd"},
      {android, "null", "0 False False IJsonObject is null"},
      {iPhone, R"({"code": 190, "description": "Ended", "userInfo":
                   {"com.facebook.sdk:FBSDKGraphRequestErrorParsedJSONResponseKey":
                     {"body": {"error": {"type": "OAuthException"}}}}})",
       "2 True False Ended"},
      {iPhone, R"({"code": 9999, "domain": "com.kelvane.facebook"})", "0 False True "},
      {iPhone, R"({"code": 9999, "domain": "NSURLErrorDomain", "userInfo": 7})", "0 False False "},
  };
  for (const auto& [platform, text, read] : cases) {
    // Has to come before Create, which asks for the platform anew at each call.
    Lumen::App::SetPlatform(platform);
    const auto error = FacebookExceptionFactory::Create(text);
    EXPECT_EQ(Format("{0} {1} {2} {3}", static_cast<std::int32_t>(error->Error), error->IsOAuthException,
                     error->IsUserNotSignedInError, error->what()),
              read)
        << text;
  }
}

// Covers empty text, text that isn't JSON, JSON cut short, and whole JSON whose code is no number.
TEST(FacebookExceptionFactoryTest, AnUnreadableErrorIsUnknownAndKeepsItsTextToItself) {
  for (const char* text :
       {"", "Timeout of T0KEN", R"({"errorMessage": "T0KEN)", R"({"errorCode": "T0KEN"})"}) {
    const auto error = FacebookExceptionFactory::Create(text);
    EXPECT_EQ(error->Error, Facebook::FacebookError::Unknown);
    EXPECT_NE(std::string(error->what()), "");
    // The message may say what went wrong, but must not quote the input, since it also goes to the
    // log.
    EXPECT_EQ(std::string(error->what()).find("T0KEN"), std::string::npos) << error->what();
  }
}

}  // namespace
}  // namespace Veltro
