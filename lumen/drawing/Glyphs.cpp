/*
 * Draws characters with SDL_ttf as white pixels with alpha on one shared texture, and tells where
 * on it each one lies. A Typeface asks its faces in order; the first that has the character looks
 * among the glyphs it has drawn, and otherwise renders it and hands the alphas to the atlas. The
 * faces belong to a map by file and style, and a Typeface only points to them, so it must not be
 * used once that map is cleared. When the number of the atlas has grown, the places of earlier
 * glyphs no longer hold.
 */
#include "lumen/drawing/Glyphs.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <utility>

#include "base/Format.h"
#include "base/ProcessState.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"

namespace Lumen {
namespace {

constexpr int FirstSide = 1024;
constexpr int LargestSide = 2048;
constexpr int Gap = 1;  // so that nothing of a neighbour shows when a character is stretched
constexpr int WhiteSide = 4;

// Characters stand in rows, each as high as its highest.
struct {
  Veltro::Ref<Texture> texture;
  int number = 0;  // grows with each new texture
  int side = FirstSide;
  int x = 0;
  int y = 0;
  int rowHeight = 0;
} atlas;

// Of an area that counts from the top.
Rect ToFractions(int x, int y, int width, int height) {
  const auto fraction = [](int pixels) {
    return static_cast<float>(pixels) / static_cast<float>(atlas.side);
  };
  // Pixel rows count from the top but fractions from the bottom, so y is turned over: 20 rows at y
  // 0 on a side of 1024 begin at 1004/1024.
  return {fraction(x), fraction(atlas.side - y - height), fraction(width), fraction(height)};
}

}  // namespace

const Veltro::Ref<Texture>& GlyphAtlas::Current() {
  if (!atlas.texture) {
    atlas.texture = Veltro::MakeRef<Texture>(atlas.side, atlas.side);
    atlas.texture->SetName("Glyphs");
    atlas.x = atlas.y = atlas.rowHeight = 0;
    ++atlas.number;
    // Add calls Current again, which returns at once because the texture is set by now. The block
    // lands at 0, 0, where White looks for it.
    Add(std::vector<std::uint8_t>(WhiteSide * WhiteSide, 0xff), WhiteSide, WhiteSide);
  }
  return atlas.texture;
}

// Leaves out the outermost pixels of the block, so that smoothing at its edge mixes in nothing
// transparent.
Rect GlyphAtlas::White() { return ToFractions(1, 1, WhiteSide - 2, WhiteSide - 2); }

Rect GlyphAtlas::Add(const std::vector<std::uint8_t>& alphas, int width, int height) {
  Current();
  if (atlas.x + width > atlas.side) {
    // The next row starts below the highest character of this one: after a row at y 0 with a
    // height of 20, y is 21.
    atlas.x = 0;
    atlas.y += std::exchange(atlas.rowHeight, 0) + Gap;
  }
  if (atlas.y + height > atlas.side) {
    // It is full. The next call begins an empty texture through Current, which also raises the
    // number; places handed out before belong to the old one.
    atlas.texture = nullptr;
    atlas.side = LargestSide;
    return Add(alphas, width, height);
  }
  const std::uint8_t* alpha = alphas.data();
  for (int row = atlas.y; row < atlas.y + height; ++row) {
    std::uint32_t* pixel = &atlas.texture->pixels_[static_cast<std::size_t>(row) * atlas.side + atlas.x];
    for (int column = 0; column < width; ++column)
      *pixel++ = static_cast<std::uint32_t>(*alpha++) << 24 | 0xffffff;
  }
  atlas.texture->RowsChanged(atlas.y, atlas.y + height);
  const Rect part = ToFractions(atlas.x, atlas.y, width, height);
  atlas.x += width + Gap;
  atlas.rowHeight = std::max(atlas.rowHeight, height);
  return part;
}

// A font file in one style, and what has been drawn from it.
class FontFace {
 public:
  FontFace(TTF_Font* font, int style) : font_(font, TTF_CloseFont) { TTF_SetFontStyle(font, style); }

  bool Has(char32_t character) const { return TTF_GlyphIsProvided32(font_.get(), character) != 0; }

  // With a skip of 24, a height of 20 and an ascent of 15 the gap is 4, which gives 17 above and 7
  // below.
  Typeface::Line LineAt(int size) {
    SetSize(size);
    const int skip = TTF_FontLineSkip(font_.get());
    const int gap = std::max(skip - TTF_FontHeight(font_.get()), 0);  // half of it above, half below
    const int above = TTF_FontAscent(font_.get()) + gap / 2;
    return {static_cast<float>(above), static_cast<float>(skip - above)};
  }

  float Kerning(char32_t first, char32_t second, int size) {
    constexpr int Bits = 21;  // of a character
    // Unicode ends at 0x10ffff, which fits into 21 bits: the second character takes bits 0 to 20,
    // the first 21 to 41, and the size those above.
    const std::uint64_t key = (static_cast<std::uint64_t>(size) << Bits | first) << Bits | second;
    const auto [known, isNew] = kernings_.try_emplace(key);
    if (isNew) {
      SetSize(size);
      known->second = static_cast<float>(TTF_GetFontKerningSizeGlyphs32(font_.get(), first, second));
    }
    return known->second;
  }

  Glyph Find(char32_t character, int size) {
    // Kept glyphs point into the texture they were drawn on, so a new one makes them useless.
    if (std::exchange(atlas_, atlas.number) != atlas.number) glyphs_.clear();
    const std::uint64_t key = static_cast<std::uint64_t>(size) << 32 | character;
    const auto known = glyphs_.find(key);
    if (known != glyphs_.end()) return known->second;
    const Glyph glyph = Draw(character, size);
    // Draw may itself have begun a new texture. The older glyphs must go then, but this one is
    // already on the new texture and is added afterwards.
    if (std::exchange(atlas_, atlas.number) != atlas.number) glyphs_.clear();  // it was full
    return glyphs_[key] = glyph;
  }

 private:
  void SetSize(int size) {
    if (std::exchange(size_, size) != size) TTF_SetFontSize(font_.get(), size);
  }

  Glyph Draw(char32_t character, int size) {
    SetSize(size);
    int left = 0;
    int right = 0;
    int low = 0;
    int high = 0;
    int advance = 0;
    TTF_GlyphMetrics32(font_.get(), character, &left, &right, &low, &high, &advance);
    Glyph glyph{{}, {}, static_cast<float>(advance)};
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        TTF_RenderGlyph32_Blended(font_.get(), character, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!surface) return glyph;

    // The surface is as high as a line, and begins at the pen unless the character reaches further.
    const int x = std::max(left, 0);
    const int y = std::max(TTF_FontAscent(font_.get()) - high, 0);
    const int width = std::min(right - left, surface->w - x);
    const int height = std::min(high - low, surface->h - y);
    // A space ends here: it moves the pen but takes no room on the atlas.
    if (width <= 0 || height <= 0) return glyph;
    std::vector<std::uint8_t> alphas;
    for (int row = y; row < y + height; ++row) {
      const auto* pixels = reinterpret_cast<const std::uint32_t*>(
          static_cast<const char*>(surface->pixels) + static_cast<std::ptrdiff_t>(row) * surface->pitch);
      for (int column = x; column < x + width; ++column)
        alphas.push_back(static_cast<std::uint8_t>(pixels[column] >> 24));
    }
    // If the surface cut the height, the bottom edge moves up and the top stays at high.
    glyph.Area = {static_cast<float>(left), static_cast<float>(high - height), static_cast<float>(width),
                  static_cast<float>(height)};
    glyph.Part = GlyphAtlas::Add(alphas, width, height);
    return glyph;
  }

  std::unique_ptr<TTF_Font, decltype(&TTF_CloseFont)> font_;
  int size_ = 0;
  int atlas_ = 0;  // the one that the glyphs are on
  std::unordered_map<std::uint64_t, Glyph> glyphs_;
  std::unordered_map<std::uint64_t, float> kernings_;  // a file is slow to ask
};

namespace {

// By file in the packaged assets, and style; none for files that can't be read.
std::map<std::pair<std::string, FontStyle>, std::unique_ptr<FontFace>> faces;

std::set<std::string> unreadable;

// Faces and atlas are dropped together. The number goes on growing, so a new texture doesn't get
// an old one's.
const Veltro::ProcessState freshGlyphs([] {
  faces.clear();
  unreadable.clear();
  atlas.texture = nullptr;
  atlas.side = FirstSide;
});

// Families have files of their own for bold and italic: "Lato-Regular.ttf" and "Lato-Bold.ttf".
std::string FileOfStyle(const std::filesystem::path& file, FontStyle style) {
  // Bold and italic turn "fonts/Lato-Regular.ttf" into "fonts/Lato-BoldItalic.ttf", and "Lato.ttf"
  // into "Lato-BoldItalic.ttf".
  std::string stem = file.stem();
  if (stem.ends_with("-Regular")) stem.resize(stem.rfind('-'));
  stem += std::string("-") + (Has(style, FontStyle::Bold) ? "Bold" : "") +
          (Has(style, FontStyle::Italic) ? "Italic" : "");
  return file.parent_path() / (stem + file.extension().string());
}

std::unique_ptr<FontFace> Open(const std::string& file, FontStyle style) {
  if (!TTF_WasInit() && TTF_Init() != 0) {
    EngineLog::Warning(Veltro::Format("No text can be drawn: {0}", TTF_GetError()));
    return nullptr;
  }
  constexpr int AnySize = 16;
  const bool plain = style == FontStyle::Plain;
  // A file made for the style comes first and is drawn as it is, since the style is already in its
  // shapes. Without one SDL_ttf makes the base file bold or slanted.
  if (TTF_Font* font = plain ? nullptr : TTF_OpenFont(FileOfStyle(file, style).c_str(), AnySize)) {
    return std::make_unique<FontFace>(font, TTF_STYLE_NORMAL);
  }
  if (TTF_Font* font = TTF_OpenFont(file.c_str(), AnySize)) {
    return std::make_unique<FontFace>(font, (Has(style, FontStyle::Bold) ? TTF_STYLE_BOLD : 0) |
                                                (Has(style, FontStyle::Italic) ? TTF_STYLE_ITALIC : 0));
  }
  if (unreadable.insert(file).second) {
    EngineLog::Warning(Veltro::Format("The font file {0} can't be read: {1}", file, TTF_GetError()));
  }
  return nullptr;
}

struct Stretched {
  explicit Stretched(int size)
      : Size(std::min(size, Typeface::LargestSize)),
        By(static_cast<float>(size) / static_cast<float>(Size)) {}

  // Declared before By, whose initial value divides by it: 512 is drawn at 256 and stretched by 2.
  int Size;
  float By;
};

FontFace* FindFace(const std::string& file, FontStyle style) {
  const auto [face, added] = faces.try_emplace({file, style});
  // An absolute path replaces the packaged folder when the two are joined, which lets a font of
  // the system be found. A failure stays in the map as null and isn't tried again.
  if (added) face->second = Open(App::Paths().Packaged / file, style);
  return face->second.get();
}

}  // namespace

Typeface::Typeface(const Font& font, FontStyle style) {
  std::vector<const Font*> seen;
  Add(font, style, seen);
  Add(*Font::Default(), style, seen);
}

void Typeface::Add(const Font& font, FontStyle style, std::vector<const Font*>& seen) {
  // Fonts may name each other as fallbacks; without this the recursion would not end.
  if (std::ranges::find(seen, &font) != seen.end()) return;
  seen.push_back(&font);
  // Underline has no face of its own, so it is taken out: bold with underline, 5, becomes 1.
  const auto drawn =
      static_cast<FontStyle>(static_cast<int>(font.Style | style) & ~static_cast<int>(FontStyle::Underline));
  if (FontFace* face = FindFace(font.File, drawn)) faces_.push_back(face);
  for (const auto& fallback : font.Fallbacks) {
    if (fallback) Add(*fallback, style, seen);
  }
}

// Needs at least one face, which the callers check first. A character that none of them has goes
// to the first.
FontFace* Typeface::FaceOf(char32_t character) const {
  const auto face =
      std::ranges::find_if(faces_, [character](const FontFace* one) { return one->Has(character); });
  return face == faces_.end() ? faces_.front() : *face;
}

Typeface::Line Typeface::LineAt(int size) const {
  if (faces_.empty()) return {};
  const Stretched drawn(size);
  const auto [above, below] = faces_.front()->LineAt(drawn.Size);
  return {above * drawn.By, below * drawn.By};
}

Glyph Typeface::Find(char32_t character, int size) const {
  if (faces_.empty()) return {};
  const Stretched drawn(size);
  Glyph glyph = FaceOf(character)->Find(character, drawn.Size);
  // Up to 256 the quotient is exactly 1. Beyond that the area and the advance grow, but not the
  // part, which is a place on the atlas.
  if (drawn.By == 1) return glyph;
  const auto [x, y, width, height] = glyph.Area;
  glyph.Area = {x * drawn.By, y * drawn.By, width * drawn.By, height * drawn.By};
  glyph.Advance *= drawn.By;
  return glyph;
}

float Typeface::Kerning(char32_t first, char32_t second, int size) const {
  if (faces_.empty()) return 0;
  FontFace* face = FaceOf(first);
  const Stretched drawn(size);
  return face == FaceOf(second) ? face->Kerning(first, second, drawn.Size) * drawn.By : 0;
}

}  // namespace Lumen
