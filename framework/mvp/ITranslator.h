#pragma once

#include <array>
#include <span>
#include <string>
#include <type_traits>

#include "base/Format.h"

namespace Veltro {

// Gives the player's texts. A key without a text shows as "[KEY]".
class ITranslator {
 public:
  virtual ~ITranslator() = default;

  // The key is a text or a member of an enumeration, whose name is the key then.
  template <class Key, class... Arguments>
  std::string Translate(const Key& key, const Arguments&... arguments) const {
    const std::array<std::string, sizeof...(Arguments)> texts{ToText(arguments)...};
    if constexpr (std::is_enum_v<Key>) {
      return TranslateKey(Text(ToText(key)), texts);
    } else {
      return TranslateKey(Text(key), texts);
    }
  }

  // None where the key has no text: the backend can be newer than the app.
  Text TryTranslate(const Text& key) const {
    if (!key) return {};
    const std::string text = TranslateKey(key, {});
    return text == "[" + *key + "]" ? Text() : text;
  }

 protected:
  // Without arguments, placeholders stay as they are.
  virtual std::string TranslateKey(const Text& key, std::span<const std::string> arguments) const = 0;
};

}  // namespace Veltro
