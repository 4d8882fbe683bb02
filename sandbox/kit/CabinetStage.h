#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "sandbox/kit/Picture.h"

namespace Ferrowane {

inline constexpr Ink GoldInk{0xfff6c8, 0xf0a62e, true};
inline constexpr Ink PlainInk{0xffffff, 0xd8dcec, true};
inline constexpr Ink CaptionInk{0xe9c98a, 0xc79a55, false};
inline constexpr Ink DimInk{0x8f8a96, 0x6d6874, false};

// What a frame is drawn on first. Places and sizes are in the units of a cabinet's pictures.
class CabinetStage {
 public:
  // Of that many pixels, with one font. At first a unit is a pixel.
  CabinetStage(SDL_Point size, const std::filesystem::path& font);

  // The same pixels with other units, which begin at a place.
  CabinetStage At(float x, float y, float scale) const;

  int Across(float length) const { return static_cast<int>(length * scale_ + .5f); }
  int X(float x) const { return static_cast<int>(left_ + x * scale_ + .5f); }
  int Y(float y) const { return static_cast<int>(top_ + y * scale_ + .5f); }

  // Both around a place.
  void Paint(const Picture& picture, float x, float y, const Look& look = {}) const;
  void Write(const std::string& text, float x, float y, float size, const Ink& ink, float width = 0) const;
  // As narrow as "width" asks for, when that isn't 0.
  Picture Letter(const std::string& text, float size, const Ink& ink, float width = 0) const;

  const Picture& Pixels() const { return pixels_; }

 private:
  Picture pixels_;
  std::shared_ptr<Letters> letters_;
  float scale_ = 1;
  float left_ = 0;
  float top_ = 0;
};

}  // namespace Ferrowane
