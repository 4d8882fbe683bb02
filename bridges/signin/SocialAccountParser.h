#pragma once

#include <algorithm>
#include <span>

#include "bridges/signin/SocialAccountError.h"
#include "contracts/registry/Reading.h"

namespace Veltro::SocialAccount {

// Reads what the networks' plug-ins answer.
class Parser {
 public:
  // What the function makes of the document, or of null where the text is absent or blank. Whatever fails
  // throws a SocialAccountError, without the text: tokens may stand in it.
  template <class Make>
  static auto ToObject(const Text& text, const Make& make) -> decltype(make(JsonValue())) {
    if (!text || Trim(*text).empty()) return make(JsonValue());
    try {
      const auto json = KeptJson::Parse(*text);
      if (!json->IsObject()) throw JsonException("It is no object");
      return make(*json);
    } catch (...) {
      throw SocialAccountError("Unable to parse json", 0, NativeErrorType::InternalError, "",
                               CurrentFailure());
    }
  }

  // The member at the end of the path, or the default where one of them is absent or null.
  template <class T = Text, class... Keys>
  static T Value(const JsonValue& json, std::string_view key, const Keys&... more) {
    T value{};
    if constexpr (sizeof...(more) == 0) {
      NonNull(json, key, value);
    } else if (const auto next = json.Find(key)) {
      value = Value<T>(*next, more...);
    }
    return value;
  }
  static bool Has(const JsonValue& json, std::string_view key) {
    const auto value = json.Find(key);
    return value && !value->IsNull();
  }

  // None where the document has no members. The function tells the type by document and code.
  template <class FindType>
  static Ref<ISocialAccountNativeError> ToError(const Text& text, std::string_view messageKey,
                                                std::string_view codeKey, const FindType& findType) {
    return ToObject(text, [&](const JsonValue& json) -> Ref<ISocialAccountNativeError> {
      if (json.Size() == 0) return nullptr;
      const auto code = Value<std::int32_t>(json, codeKey);
      return MakeRef<ISocialAccountNativeError>(Value(json, messageKey), code, findType(json, code), *text);
    });
  }

  struct KnownError {
    std::int32_t Code;
    NativeErrorType Type;
  };
  static NativeErrorType FindErrorType(std::span<const KnownError> known, std::int32_t code) {
    const auto found = std::ranges::find(known, code, &KnownError::Code);
    return found == known.end() ? NativeErrorType::Unknown : found->Type;
  }
};

}  // namespace Veltro::SocialAccount
