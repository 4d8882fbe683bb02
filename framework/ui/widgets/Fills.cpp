/*
 * Spreads one amount from 0 to 1 over a row of images, or turns it into the width of a single
 * rectangle.
 */
#include "framework/ui/widgets/Fills.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(UIMultiFill, (Lumen::Component), (Fills, Glows, Fill))
DESCRIBE(MultiUIImageFillController, (Lumen::Component), (_imageFills, _totalFillAmount, UpdateTotalFill))
DESCRIBE(RectTransformFill, (Lumen::Component), (_fill, MinFill, SetFill))

void UIMultiFill::Fill(float amount) {
  // Counted in images: .5 of four gives 2, and the images get 2, 1, 0 and -1. Image has to limit
  // these to 0 to 1.
  float left = amount * static_cast<float>(Fills.size());
  for (std::size_t i = 0; i < Fills.size(); ++i, --left) {
    Fills[i]->SetFillAmount(left);
    // There may be fewer glows than images.
    if (i < Glows.size()) Glows[i]->SetActive(left >= 1);
  }
}

void MultiUIImageFillController::UpdateTotalFill(float total) {
  _totalFillAmount = total;
  float left = total * static_cast<float>(_imageFills.size());
  for (const auto& image : _imageFills) image->SetFillAmount(left--);
}

// A clip writes the field without calling UpdateTotalFill, so the amount is applied anew in each
// frame.
void MultiUIImageFillController::EachFrame() { UpdateTotalFill(_totalFillAmount); }

void RectTransformFill::SetFill(float fill) {
  _fill = fill;
  Lumen::RectTransform& rectangle = Owner().Rectangle();
  // _fill keeps the amount as given; only the anchor respects the minimum.
  rectangle.SetAnchorMax({std::max(fill, MinFill), rectangle.AnchorMax().Y});
}

}  // namespace Veltro
