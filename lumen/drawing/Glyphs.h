#pragma once

#include <vector>

#include "base/Ref.h"
#include "lumen/drawing/Font.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Values.h"

namespace Lumen {

class FontFace;

// A character as it is drawn at one size, in pixels.
struct Glyph {
  Rect Area;  // from the pen, which stands on the base line
  Rect Part;  // of the atlas, in fractions
  float Advance = 0;
};

// The characters of a font in one style. What its file lacks comes from its fallbacks and from the default
// font.
class Typeface {
 public:
  // Characters beyond this size are stretched.
  static constexpr int LargestSize = 256;

  Typeface(const Font& font, FontStyle style);

  // How far a line reaches above and below its base line.
  struct Line {
    float Above = 0;
    float Below = 0;
  };
  Line LineAt(int size) const;
  Glyph Find(char32_t character, int size) const;
  // How much further apart the two stand than by themselves.
  float Kerning(char32_t first, char32_t second, int size) const;

 private:
  void Add(const Font& font, FontStyle style, std::vector<const Font*>& seen);
  FontFace* FaceOf(char32_t character) const;

  std::vector<FontFace*> faces_;
};

// The texture that all characters share. When it is full another one begins; who has drawn with the old one
// still holds it.
class GlyphAtlas {
 public:
  static const Veltro::Ref<Texture>& Current();
  static Rect White();  // a part that is all white

  // Copies white pixels with these alphas, the top row first, to a free place.
  static Rect Add(const std::vector<std::uint8_t>& alphas, int width, int height);
};

}  // namespace Lumen
