/*
 * Turns keys into their names and names into keys; the switch and the map are both generated from
 * the one list in TranslationKeys.inc, so neither can miss a key.
 */
#include "games/locale/TranslationKeys.h"

#include <unordered_map>

#include "base/Format.h"

namespace Veltro {

std::string ToText(TranslationKeys key) {
  switch (key) {
#define KEY(name, number)     \
  case TranslationKeys::name: \
    return #name;
#include "games/locale/TranslationKeys.inc"
#undef KEY
  }
  // Only a number without an enumerator gets here, and is shown as its digits.
  return NumberText(static_cast<std::int64_t>(key));
}

std::optional<TranslationKeys> TranslationKeyNamed(std::string_view name) {
  static const std::unordered_map<std::string_view, TranslationKeys> keys{
#define KEY(name, number) {#name, TranslationKeys::name},
#include "games/locale/TranslationKeys.inc"
#undef KEY
  };
  const auto found = keys.find(name);
  return found == keys.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace Veltro
