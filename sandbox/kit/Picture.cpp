/*
 * Makes, scales, blurs and combines 32-bit SDL surfaces, and turns text into them. Own puts each
 * new surface under shared ownership and turns a failure of SDL into an exception, so the other
 * functions can pass results on unchecked. Resize shrinks by averaging whole rows through Row, in
 * colours multiplied by alpha. Resize and Letters::Write may hand out a picture that others hold
 * too, so painting on their results can change it for them as well.
 */
#include "sandbox/kit/Picture.h"

#include <SDL_image.h>
#include <SDL_ttf.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>
#include <vector>

namespace Ferrowane {
namespace {

constexpr std::size_t MostTexts = 400;

using Light = std::array<float, 4>;  // blue, green, red and alpha; colours are multiplied by alpha

// Multiplied colours keep transparent pixels from tinting a mean. 0x80ff0000 becomes 0, 0, 128 and
// 128.
Light ToLight(std::uint32_t pixel) {
  const float alpha = static_cast<float>(pixel >> 24);
  const auto part = [&](int shift) { return static_cast<float>(pixel >> shift & 0xff) * alpha / 255; };
  return {part(0), part(8), part(16), alpha};
}

std::uint32_t ToPixel(const Light& light) {
  // Such an alpha would round to 0 anyway, and leaving here avoids dividing by it.
  if (light[3] < .5f) return 0;
  const auto part = [&](int i) {
    return static_cast<std::uint32_t>(std::min(light[i] * 255 / light[3] + .5f, 255.f));
  };
  return static_cast<std::uint32_t>(light[3] + .5f) << 24 | part(2) << 16 | part(1) << 8 | part(0);
}

// Each pixel of the result is the mean of those that it covers.
class Row {
 public:
  Row(int from, int to) : sums_(to), step_(static_cast<float>(from) / static_cast<float>(to)) {}

  // Replaces what the row held, while Add sums up. Shrinking 5 pixels to 2 makes a step of 2.5:
  // the first result takes .4 of pixels 0 and 1 each and .2 of pixel 2. The end is capped at
  // "count", so that rounding can't lead to a pixel behind the row.
  void Read(const std::uint32_t* pixels, int count) {
    for (int i = 0; i < static_cast<int>(sums_.size()); ++i) {
      const float begin = static_cast<float>(i) * step_;
      const float end = std::min(begin + step_, static_cast<float>(count));
      Light& sum = sums_[i] = {};
      for (int x = static_cast<int>(begin); static_cast<float>(x) < end; ++x) {
        const float covered =
            std::min(end, static_cast<float>(x + 1)) - std::max(begin, static_cast<float>(x));
        const Light light = ToLight(pixels[x]);
        for (int part = 0; part < 4; ++part) sum[part] += light[part] * covered / step_;
      }
    }
  }
  void Add(const Row& other, float share) {
    for (std::size_t i = 0; i < sums_.size(); ++i) {
      for (int part = 0; part < 4; ++part) sums_[i][part] += other.sums_[i][part] * share;
    }
  }
  void MoveTo(std::uint32_t* pixels) {
    for (Light& sum : sums_) {
      *pixels++ = ToPixel(sum);
      // Emptied at once, since the next row of the result is summed up in the same place.
      sum = {};
    }
  }

 private:
  std::vector<Light> sums_;
  float step_;
};

// The alpha of the result is 0; whoever uses it adds their own. "share" runs from 0 for a to 1 for
// b.
std::uint32_t Blend(std::uint32_t a, std::uint32_t b, float share) {
  std::uint32_t mixed = 0;
  for (const int shift : {0, 8, 16}) {
    const float from = static_cast<float>(a >> shift & 0xff);
    const float to = static_cast<float>(b >> shift & 0xff);
    mixed |= static_cast<std::uint32_t>(from + (to - from) * share) << shift;
  }
  return mixed;
}

}  // namespace

Picture Own(SDL_Surface* made) {
  if (!made) throw std::runtime_error(SDL_GetError());
  return {made, SDL_FreeSurface};
}

Picture MakePicture(int width, int height) {
  return Own(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888));
}

Picture MakeOpaquePicture(int width, int height) {
  return Own(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGB888));
}

Picture ReadPicture(const std::filesystem::path& file) {
  // The loaded surface lives until the conversion is done and is then freed, also when the
  // conversion fails and the outer Own throws.
  return Own(SDL_ConvertSurfaceFormat(Own(IMG_Load(file.c_str())).get(), SDL_PIXELFORMAT_ARGB8888, 0));
}

Picture Resize(const Picture& picture, int width, int height) {
  // The same size gives back the same surface, not a copy.
  if (picture->w == width && picture->h == height) return picture;
  const Picture result = MakePicture(std::max(width, 1), std::max(height, 1));
  // The width alone decides. A picture that gets narrower but higher goes through the rows below,
  // where one source row may then fill several rows of the result.
  if (width > picture->w) {
    SDL_SoftStretchLinear(picture.get(), nullptr, result.get(), nullptr);
    return result;
  }
  const float step = static_cast<float>(picture->h) / static_cast<float>(result->h);
  Row row(picture->w, result->w);
  // Copied before anything is read, so it has the right length and starts at zero.
  Row sum = row;
  int y = 0;
  for (int from = 0; from < picture->h; ++from) {
    row.Read(RowOf(picture, from), picture->w);
    const auto top = static_cast<float>(from);
    const bool isLast = from + 1 == picture->h;
    // It may end one row of the result, and begin the next.
    while (y < result->h) {
      const float begin = static_cast<float>(y) * step;
      const float end = begin + step;
      // With a step of 2.5, source row 2 gives .2 to result row 0, which is then complete, and .2
      // to row 1. After the last source row the remaining row is written even if rounding puts its
      // end a little further down.
      sum.Add(row, (std::min(end, top + 1) - std::max(begin, top)) / step);
      if (end > top + 1 && !isLast) break;
      sum.MoveTo(RowOf(result, y++));
    }
  }
  return result;
}

// Keeps a running sum for each column, so the cost doesn't grow with the distance. When row y is
// written, the sums hold the rows from y - distance to y + distance. Rows are taken modulo
// "period", which must not be less than "distance", or the index turns negative; the picture needs
// at least "period" rows.
Picture BlurDown(const Picture& picture, int distance, int period) {
  const Picture result = MakePicture(picture->w, picture->h);
  std::vector<std::array<std::uint32_t, 3>> sums(picture->w);
  const auto add = [&](int y, std::uint32_t sign) {
    const std::uint32_t* row = RowOf(picture, (y + period) % period);
    for (int x = 0; x < picture->w; ++x) {
      for (int part = 0; part < 3; ++part) sums[x][part] += sign * (row[x] >> 8 * part & 0xff);
    }
  };
  for (int y = -distance; y < distance; ++y) add(y, 1);
  for (int y = 0; y < picture->h; ++y) {
    add(y + distance, 1);
    std::uint32_t* row = RowOf(result, y);
    const std::uint32_t count = 2 * distance + 1;
    for (int x = 0; x < picture->w; ++x) {
      row[x] = 0xff000000 | sums[x][2] / count << 16 | sums[x][1] / count << 8 | sums[x][0] / count;
    }
    // Multiplying by -1u wraps around, and adding the product takes the row out again exactly.
    add(y - distance, -1u);
  }
  return result;
}

void Paint(const Picture& picture, const Picture& on, int x, int y, const Look& look) {
  const auto light = [&](int shift) {
    const auto part = static_cast<int>(look.Colour >> shift & 0xff);
    return static_cast<Uint8>(std::clamp(look.Light, 0, 255) * part / 255);
  };
  // SDL keeps these three settings with the source surface, so each call sets them all; otherwise
  // the look of the last painting would carry over. Light 128 on a colour part of 200 gives 100.
  SDL_SetSurfaceBlendMode(picture.get(), look.Mode);
  SDL_SetSurfaceAlphaMod(picture.get(), static_cast<Uint8>(std::clamp(look.Strength, 0, 255)));
  SDL_SetSurfaceColorMod(picture.get(), light(16), light(8), light(0));
  SDL_Rect place{x, y, 0, 0};
  SDL_BlitSurface(picture.get(), nullptr, on.get(), &place);
}

void PaintAround(const Picture& picture, const Picture& on, int x, int y, const Look& look) {
  Paint(picture, on, x - picture->w / 2, y - picture->h / 2, look);
}

Letters::Letters(const std::filesystem::path& font) {
  if (TTF_Init() != 0) throw std::runtime_error(SDL_GetError());
  // The shared pointer calls this even for a font that wasn't opened, so TTF_Quit answers TTF_Init
  // also when the constructor throws below.
  font_.reset(TTF_OpenFont(font.c_str(), 16), [](TTF_Font* open) {
    if (open) TTF_CloseFont(open);
    TTF_Quit();
  });
  if (!font_) throw std::runtime_error(SDL_GetError());
}

Picture Letters::Write(const std::string& text, int size, const Ink& ink, int width) {
  const Key key{text, size, width, ink};
  if (const auto found = written_.find(key); found != written_.end()) return found->second;
  // Everything goes at once when the store is full. Pictures that callers still hold live on,
  // since they share ownership.
  if (written_.size() == MostTexts) written_.clear();

  const int rim = ink.HasRim ? std::max(size / 14, 1) : 0;
  TTF_SetFontSize(font_.get(), std::max(size, 4));
  int wide = 0;
  int high = 0;
  TTF_SizeUTF8(font_.get(), text.c_str(), &wide, &high);
  const Picture result = MakePicture(std::max(wide, 1) + 2 * rim, high + 2 * rim);
  const auto write = [&](int outline, SDL_Color colour) {
    // The font remembers its outline, so it goes back to 0 before anything else is measured or
    // drawn.
    TTF_SetFontOutline(font_.get(), outline);
    const Picture drawn(TTF_RenderUTF8_Blended(font_.get(), text.c_str(), colour), SDL_FreeSurface);
    TTF_SetFontOutline(font_.get(), 0);
    return drawn;
  };
  // Copying rather than blending puts the first layer on the transparent ground with its own
  // alpha. Letters with a rim are blended over it instead.
  constexpr Look Copy{.Mode = SDL_BLENDMODE_NONE};
  if (const Picture shadow = rim ? write(rim, {30, 12, 8, 255}) : nullptr) Paint(shadow, result, 0, 0, Copy);
  if (const Picture drawn = write(0, {255, 255, 255, 255})) {
    for (int y = 0; y < drawn->h; ++y) {
      // The letters themselves stand in the middle of their line.
      const float down = static_cast<float>(y) / static_cast<float>(drawn->h);
      // Top holds for the first quarter of the height and Foot for the last; halfway down they are
      // mixed evenly. The white drawing lends just its alpha to the coloured row.
      const std::uint32_t colour = Blend(ink.Top, ink.Foot, std::clamp((down - .25f) * 2, 0.f, 1.f));
      std::uint32_t* row = RowOf(drawn, y);
      for (int x = 0; x < drawn->w; ++x) row[x] = (row[x] & 0xff000000) | colour;
    }
    Paint(drawn, result, rim, rim, rim ? Look() : Copy);
  }
  // A text of 300 by 40 that may be 150 wide becomes 150 by 20. A narrower one is left as it is.
  const bool isTooWide = width > 0 && result->w > width;
  return written_[key] = isTooWide ? Resize(result, width, result->h * width / result->w) : result;
}

}  // namespace Ferrowane
