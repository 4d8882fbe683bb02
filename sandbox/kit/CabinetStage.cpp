/*
 * Turns units into pixels and draws pictures and text centred on a place, where stages made by At
 * share the pixels and letters of the stage they came from.
 */
#include "sandbox/kit/CabinetStage.h"

namespace Ferrowane {

CabinetStage::CabinetStage(SDL_Point size, const std::filesystem::path& font)
    : pixels_(MakeOpaquePicture(size.x, size.y)), letters_(std::make_shared<Letters>(font)) {}

CabinetStage CabinetStage::At(float x, float y, float scale) const {
  CabinetStage stage = *this;
  // The place is in the old units, so the scale must change last: at scale 2, At(10, 0, 3) moves
  // left_ by 20 and makes a unit 6 pixels.
  stage.left_ += x * scale_;
  stage.top_ += y * scale_;
  stage.scale_ *= scale;
  return stage;
}

void CabinetStage::Paint(const Picture& picture, float x, float y, const Look& look) const {
  PaintAround(picture, pixels_, X(x), Y(y), look);
}

void CabinetStage::Write(const std::string& text, float x, float y, float size, const Ink& ink,
                         float width) const {
  Paint(Letter(text, size, ink, width), x, y);
}

Picture CabinetStage::Letter(const std::string& text, float size, const Ink& ink, float width) const {
  return letters_->Write(text, Across(size), ink, Across(width));
}

}  // namespace Ferrowane
