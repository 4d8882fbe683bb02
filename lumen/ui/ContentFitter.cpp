/*
 * Makes its object's rectangle fit its content by registering there while enabled and asking for a
 * new measure whenever a flag changes.
 */
#include "lumen/ui/ContentFitter.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(ContentFitter, (Component), (Width, SetWidth, Height, SetHeight))

void ContentFitter::WhenEnabled() {
  Owner().Rectangle().fitter_ = this;
  Owner().Rectangle().Remeasure();
}

void ContentFitter::WhenDisabled() {
  RectTransform& rectangle = Owner().Rectangle();
  // Another fitter may have registered since, and its entry must stay.
  if (rectangle.fitter_ == this) rectangle.fitter_ = nullptr;
}

void ContentFitter::Set(bool& fits, bool to) {
  fits = to;
  if (Running()) Owner().Rectangle().Remeasure();
}

}  // namespace Lumen
