#pragma once

#include "app/payments/store/StoreRecords.h"
#include "contracts/registry/Reading.h"

namespace Veltro::Json {

// For the messages of a store's plug-in.
class Parser {
 public:
  // What the function makes of the text, or none if that is absent or blank. Whatever fails throws an
  // AppStoreError with the text.
  template <class Make>
  static auto ToObject(const Text& text, const Make& make) -> decltype(make(JsonValue())) {
    if (!text || Trim(*text).empty()) return {};
    try {
      return make(*KeptJson::Parse(*text));
    } catch (...) {
      throw AppStoreError("Unable to parse json", ErrorType::ParsingException, text, 0, ErrorContext::Bridge,
                          CurrentFailure());
    }
  }

  // A member, or the default where it is absent or null.
  template <class T>
  static T Value(const JsonValue& json, std::string_view key) {
    T value{};
    NonNull(json, key, value);
    return value;
  }

  // Without members there is nothing to tell. Anything but an object can't be read.
  static bool IsEmptyObject(const JsonValue& json) {
    return json.EachMember().begin() == json.EachMember().end();
  }
};

}  // namespace Veltro::Json
