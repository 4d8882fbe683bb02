#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Text.h"
#include "lumen/drawing/Font.h"
#include "lumen/scene/Values.h"

namespace Lumen {

// A part of a text that looks the same from end to end. What is absent is as the label says.
struct TextRun {
  std::string Text;
  FontStyle Style = FontStyle::Plain;  // in addition to the label's
  std::optional<Lumen::Color> Color;
  std::optional<float> Size;
  std::optional<float> CharacterWidth;  // the same for every character
  Veltro::Text Link;
};

// Takes the tags out of a text: <b>, <u>, <color=#RRGGBB>, <size=100>, <link="id"> and <mspace=30>, nested in
// any way, with or without quotes. Whatever else stands in angle brackets is text.
std::vector<TextRun> ReadMarkup(std::string_view text);

}  // namespace Lumen
