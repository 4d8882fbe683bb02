/*
 * Checks what a caller sees for good, refused and unreadable answers, by posting real requests to
 * a local server. Outcome serves one answer, waits for the promise and turns the result into text:
 * "fine", or the full text of the failure. It also leaves the response or the failure in the
 * fixture, where a test can look at details that the text doesn't show.
 */
#include "backend/api/EbrixHttpResponse.h"

#include <gtest/gtest.h>

#include "backend/api/EbrixException.h"
#include "backend/transport/RestConnectionFactory.h"
#include "backend/transport/UrlVariables.h"
#include "contracts/campaigns/Crm.h"
#include "contracts/configuration/Account.h"
#include "contracts/configuration/VersionControl.h"
#include "contracts/store/Payments.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

// Neither answered nor failure is cleared between calls, so each holds the last of its kind. Read
// them right after the outcome they belong to.
class EbrixHttpResponseTest : public testing::Test {
 protected:
  // What comes of an answer. None of these is worth another attempt, so there is only one request.
  template <class Response>
  std::string Outcome(ServerAnswer answer) {
    server.Serve("/call", [answer](const ServerRequest&) { return answer; });
    // Addresses go by response type, so each type under test has to be given one before the post.
    connections.Cache<Response>(server.Url("/call"));
    // Requests add up over a test that calls Outcome several times, hence the count from before.
    const std::size_t before = server.Requests("/call").size();
    std::string outcome;
    connections.Post<Response>(MakeRef<HttpFormDataRequest>())
        ->Then([&](const Ref<Response>& response) {
          answered = response;
          outcome = "fine";
        })
        ->Fail([&](const Failure& why) {
          failure = why;
          outcome = FullText(why);
        });
    // An empty outcome means that nothing has come yet, so both callbacks must set some text.
    Lumen::StepUntil([&] { return !outcome.empty(); }, 0.25);
    EXPECT_EQ(server.Requests("/call").size(), before + 1);
    return outcome;
  }
  template <class Response>
  std::string Outcome(std::string body) {
    return Outcome<Response>(ServerAnswer{.Body = std::move(body)});
  }

  Server server;
  RestConnectionFactory connections{Scheduler::Instance()};
  Ref<const HttpResponse> answered;
  Failure failure;
};

using Logged = EbrixHttpResponseOf<CrmActionLoggedData>;
using Bought = PaymentEbrixHttpResponseOf<PaymentsConsumedData>;
using DeviceResponse = EmptyStringHttpResponseOf<DataContracts::DeviceData>;
using Nothing = EmptyEbrixHttpResponseOf<struct SomeRequest>;

TEST_F(EbrixHttpResponseTest, ErrorsInTheHeadersCountMoreThanTheStatus) {
  const auto answer = [](int status, HttpHeaders headers) {
    return ServerAnswer{.Status = status, .Body = "{}", .Headers = std::move(headers)};
  };
  // The same refusal comes with a good and a bad status, and the result has to be equal. The names
  // in small letters and the blanks around 42 must not matter either.
  for (const int status : {200, 503}) {
    EXPECT_EQ(Outcome<Logged>(answer(status, {{"kvn_error_code", " 42 "}, {"kvn_error_message", "x"}})),
              "EbrixException: x");
    const auto refused = dynamic_pointer_cast<const EbrixException>(failure);
    // 42 has no name in the enum, which shows that an unknown number is kept.
    EXPECT_EQ(refused->Error, EbrixError{42});
    EXPECT_EQ(refused->Url, server.Url("/call"));
    EXPECT_EQ(refused->HttpMethod, "POST");
  }
  // A response that ignores its body still checks the headers.
  EXPECT_EQ(Outcome<Nothing>(answer(200, {{"KVN_ERROR_CODE", "1002"}, {"KVN_ERROR_MESSAGE", "who?"}})),
            "EbrixException: who?");
  // Without a message the code isn't taken as an error.
  EXPECT_EQ(Outcome<Logged>(answer(200, {{"KVN_ERROR_CODE", "42"}})), "fine");
  // One isn't a number at all; the other is 2 to the power of 32, too big for the enum's type.
  for (const char* code : {"many", "4294967296"}) {
    EXPECT_EQ(Outcome<Logged>(answer(200, {{"KVN_ERROR_CODE", code}, {"KVN_ERROR_MESSAGE", "x"}})),
              "FormatException: The code of the backend's error is no number");
  }
}

TEST_F(EbrixHttpResponseTest, AnyRecordCanAskForANewerVersion) {
  EXPECT_EQ(Outcome<Logged>(R"({"version": {"required": {"version": "9.1"}}})"),
            "VersionRequiredException: Version is invalid. Required version is: 9.1");
  const auto required = dynamic_pointer_cast<const VersionRequiredException>(failure);
  EXPECT_EQ(required->Error, EbrixError::VersionIsInvalidOrNotSpecified);

  // A required part without a version asks for nothing, so the optional one is kept and the call
  // succeeds.
  EXPECT_EQ(Outcome<Logged>(R"({"version": {"required": {}, "optional": {"version": "9.2"}}})"), "fine");
  EXPECT_EQ(dynamic_pointer_cast<const Logged>(answered)->Versioning->Version, "9.2");

  // The body isn't JSON, but this type never parses it.
  EXPECT_EQ(Outcome<Nothing>("<html>"), "fine");
}

TEST_F(EbrixHttpResponseTest, PaymentsFailOneByOne) {
  const std::string refused = R"({"payment": {"code": 2002, "message": "no receipt"}})";
  EXPECT_EQ(Outcome<Bought>(refused), "EbrixException: no receipt");
  // The first item has no payment and passes, so the failure has to come from the second.
  EXPECT_EQ(Outcome<Bought>(R"({"payments": [{}, )" + refused + "]}"), "EbrixException: no receipt");
  EXPECT_EQ(dynamic_pointer_cast<const EbrixException>(failure)->Error,
            EbrixError::TransactionVerificationFailed);
  // The empty list wins, so the refused payment beside it goes unseen.
  EXPECT_EQ(Outcome<Bought>(R"({"payments": [], "payment": {"code": 2002, "message": "no receipt"}})"),
            "fine");
  // A code without a message is no refusal, as with the headers.
  EXPECT_EQ(Outcome<Bought>(R"({"payment": {"code": 2002}})"), "fine");
}

TEST_F(EbrixHttpResponseTest, OnlyTheDeviceMayHaveABlankAnswer) {
  // The blank is read as "{}", so there is a record, though nothing was sent for it.
  EXPECT_EQ(Outcome<DeviceResponse>(" "), "fine");
  EXPECT_TRUE(dynamic_pointer_cast<const DeviceResponse>(answered)->Data);
  EXPECT_EQ(Outcome<Logged>(" "), "Http.HttpException: bad or unsupported data");
}

// What it says may be secret, so the failure doesn't repeat it.
TEST_F(EbrixHttpResponseTest, TellsWhyARecordIsUnreadable) {
  // The list given for balance makes the record unreadable, while the token next to it is the text
  // to look for in the failure.
  const std::string why = Outcome<Logged>(R"({"user": {"api_token": "tell-nobody", "balance": []}})");
  // The failure from reading the record comes wrapped in one from the JSON layer, so both names
  // are expected, in this order.
  EXPECT_TRUE(why.starts_with("JsonResponse.Exception: Unable to parse Json\nHttp.HttpException: ")) << why;
  EXPECT_EQ(why.find("tell-nobody"), std::string::npos) << why;
}

}  // namespace
}  // namespace Veltro
