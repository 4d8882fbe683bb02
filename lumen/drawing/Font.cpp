/*
 * Turns font styles from JSON names into joined flags and back into text, and provides one default
 * font with a fallback. Reading and writing share the table of names, so a style added there must
 * also join the list in ToText to be shown.
 */
#include "lumen/drawing/Font.h"

#include <array>

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "base/WireNames.h"

namespace Lumen {

DESCRIBE(Font, (Asset), (File, Style, Fallbacks))

namespace {

constexpr auto StyleNames = Veltro::NamesOf<FontStyle>({{FontStyle::Plain, "Plain"},
                                                        {FontStyle::Bold, "Bold"},
                                                        {FontStyle::Italic, "Italic"},
                                                        {FontStyle::Underline, "Underline"}});

FontStyle Read(Veltro::JsonValue name) {
  const auto style = StyleNames.Find(name.StringView());
  // An unknown name ends the reading with an error instead of counting as plain.
  if (!style) throw Veltro::JsonException("there is no font style " + name.AsString());
  return *style;
}

Veltro::Ref<Font> MakeDefault() {
  auto font = Veltro::MakeRef<Font>();
  font->SetName("Lato");
  font->File = "/usr/share/fonts/truetype/lato/Lato-Regular.ttf";
  auto fallback = Veltro::MakeRef<Font>();
  fallback->SetName("DejaVu Sans");
  fallback->File = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
  font->Fallbacks = {fallback};
  return font;
}

}  // namespace

void ReadField(FontStyle& value, Veltro::JsonValue json, Veltro::FieldContext&) {
  // Whatever the field held before is dropped, so an empty array means plain. ["Bold", "Italic"]
  // sets both flags.
  value = FontStyle::Plain;
  if (!json.IsArray()) {
    value = Read(json);
    return;
  }
  for (const Veltro::JsonValue name : json.EachItem()) value = value | Read(name);
}

std::string ToText(FontStyle value) {
  std::string text;
  // The order is fixed here, so ["Italic", "Bold"] becomes "Bold, Italic". Plain is what remains
  // when none of these is set.
  for (const FontStyle one : {FontStyle::Bold, FontStyle::Italic, FontStyle::Underline}) {
    if (Has(value, one)) text += (text.empty() ? "" : ", ") + std::string(StyleNames.Text(one));
  }
  return text.empty() ? "Plain" : text;
}

const Veltro::Ref<Font>& Font::Default() {
  // Made at the first call and then shared by all callers, so a change to it reaches each of them.
  static const Veltro::Ref<Font> font = MakeDefault();
  return font;
}

}  // namespace Lumen
