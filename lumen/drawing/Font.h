#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "lumen/assets/Asset.h"

namespace Lumen {

// Can be combined; in data a name or a list of names.
enum class FontStyle : std::int32_t { Plain = 0, Bold = 1, Italic = 2, Underline = 4 };
constexpr FontStyle operator|(FontStyle a, FontStyle b) {
  return static_cast<FontStyle>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Has(FontStyle styles, FontStyle one) {
  return (static_cast<int>(styles) & static_cast<int>(one)) != 0;
}
void ReadField(FontStyle& value, Veltro::JsonValue json, Veltro::FieldContext& context);
std::string ToText(FontStyle value);

// A font file with its style, and other fonts for the characters that it lacks.
class Font final : public Asset {
 public:
  std::string File;  // a path in the packaged files, or of the system
  FontStyle Style = FontStyle::Plain;
  std::vector<Veltro::Ref<Font>> Fallbacks;

  // For texts that name none.
  static const Veltro::Ref<Font>& Default();
};

}  // namespace Lumen
