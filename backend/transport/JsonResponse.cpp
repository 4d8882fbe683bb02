/*
 * Parses a body, lets the caller refuse it, then lets the caller make something of it. A failure
 * to parse or to take is wrapped together with the raw body, while what validate throws passes
 * through as it is.
 */
#include "backend/transport/JsonResponse.h"

namespace Veltro {
namespace {

bool IsBlank(const Text& text) { return !text || Trim(*text).empty(); }

KeptJson Parsed(const Text& rawData) {
  try {
    return KeptJson::Parse(*rawData, KeptJson::AnswerDepth);
  } catch (const JsonException&) {
    throw JsonResponse::Exception("Unable to read Json", rawData, CurrentFailure());
  }
}

}  // namespace

JsonResponse::Exception::Exception(const char* message, Text rawData, Failure inner)
    : Veltro::Exception(message, std::move(inner)), RawData(std::move(rawData)) {}

bool JsonResponse::ReadJson(const Text& rawData, const std::function<void(const JsonValue&)>& validate,
                            const Take& take) {
  KeptJson document;
  std::optional<JsonValue> json;
  if (!IsBlank(rawData)) {
    document = Parsed(rawData);
    // A literal null ends here, with neither function called; a blank body goes on to take without
    // a value.
    if (document->IsNull()) return false;
    validate(*document);
    json = *document;
  }
  try {
    return take(json);
  } catch (...) {
    throw Exception("Unable to parse Json", rawData, CurrentFailure());
  }
}

}  // namespace Veltro
