/*
 * Decides whether an answer is good. Validate looks at the headers; Read then parses the body,
 * where ValidateJson looks for a required version and Take for the record. What is wrong leaves as
 * an exception that holds the response.
 */
#include "backend/api/EbrixHttpResponse.h"

#include <limits>

#include "backend/api/EbrixException.h"
#include "backend/transport/JsonResponse.h"
#include "contracts/configuration/VersionControl.h"

namespace Veltro {
namespace {

// The first match counts if a header is repeated. No header gives an empty optional, which differs
// from a header with empty text.
Text Header(const Lumen::HeaderList& headers, std::string_view name) {
  const auto found = std::ranges::find_if(headers, Lumen::IsNamed(name));
  return found == headers.end() ? Text() : found->second;
}

// Any number that fits 32 bits passes, named or not; 4294967296 doesn't fit and throws.
EbrixError ToError(std::string_view code) {
  const auto number = ParseInteger<std::int32_t>(code);
  if (!number) throw FormatException("The code of the backend's error is no number");
  return EbrixError{*number};
}

}  // namespace

void EbrixHttpResponse::Validate() {
  const Text code = Header(Headers, "KVN_ERROR_CODE");
  const Text message = Header(Headers, "KVN_ERROR_MESSAGE");
  // Both headers are needed; a code alone is left to the base check.
  if (code && message) throw EbrixException(shared_from_this(), message, ToError(*code));
  HttpResponse::Validate();
}

void EbrixRecordResponse::Read(const Text& rawData) {
  IsValid = JsonResponse::ReadJson(
      rawData, [this](const JsonValue& json) { ValidateJson(json); },
      [this](const std::optional<JsonValue>& json) {
        Ref<const ParseException> exception;
        const bool taken = json && Take(*json, exception);
        if (exception) throw Http::HttpException(shared_from_this(), exception);
        return taken;
      });
}

void EbrixRecordResponse::ValidateJson(const JsonValue& json) {
  const auto version = json.Find("version");
  if (!version) return;
  Ref<const ParseException> exception;
  // Stored before the test below, so a good answer still shows an optional version.
  Versioning = Factory<IVersionControl>::Parse(*version, exception);
  if (exception) throw *exception;
  if (Versioning && Versioning->IsRequired) throw VersionRequiredException(shared_from_this(), Versioning);
}

void ValidatePayments(const Ref<const HttpResponse>& response, const JsonValue& json) {
  const auto validate = [&](const JsonValue& answer) {
    const auto payment = answer.Find("payment");
    if (!payment || !payment->Has("code") || !payment->Has("message")) return;
    throw EbrixException(response, (*payment)["message"].AsText(), EbrixError{(*payment)["code"].AsInt()});
  };
  // A list, even an empty one, hides a payment beside it. The first refused item throws, and those
  // after it aren't looked at.
  if (const auto payments = json.Find("payments")) {
    for (const JsonValue payment : payments->EachItem()) validate(payment);
  } else {
    validate(json);
  }
}

}  // namespace Veltro
