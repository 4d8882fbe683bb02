/*
 * Shows or hides two arrows according to the position of a horizontal scroll view. CalculateArrows
 * has to run first, and again when the content's width changes: it measures, scrolls back to the
 * start and subscribes to the bar. After that ScrollPositionChanged keeps the arrows up to date.
 */
#include "framework/ui/scrolling/ScrollPositionIndicator.h"

#include "base/Classes.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/ScrollView.h"
#include "lumen/ui/Scrollbar.h"

namespace Veltro {

DESCRIBE(ScrollPositionIndicator, (Lumen::Component),
         (LeftArrow, RightArrow, Scroll, CanvasScroll, CalculateArrows, ScrollPositionChanged, ResetScroll))

void ScrollPositionIndicator::CalculateArrows() { StartRoutine(Calculate()); }

Lumen::Routine ScrollPositionIndicator::Calculate() {
  for (int frame = 0; frame < 3; ++frame) co_yield Lumen::EndOfFrame();
  if (const auto bar = Scroll->HorizontalBar) {
    ResetScroll();
    // Removed before it is added, so repeated calculations leave just one subscription.
    bar->Changed.Remove(this, &ScrollPositionIndicator::ScrollPositionChanged);
    bar->Changed.Add(this, &ScrollPositionIndicator::ScrollPositionChanged);
  }
  // Both widths are measured through the same canvas, which makes them comparable.
  const auto width = [this](const Lumen::RectTransform& part) { return CanvasScroll->PixelRect(part).Width; };
  const auto& viewport = Scroll->Viewport ? *Scroll->Viewport : Scroll->Owner().Rectangle();
  sizeBiggerScroll_ = width(*Scroll->Content) > width(viewport);
  // The list is at its start now, so there can be more only to the right.
  ShowArrows(false, sizeBiggerScroll_);
}

void ScrollPositionIndicator::ScrollPositionChanged(float newPosition) {
  // The outer tenths count as the ends: .05 shows only the right arrow, .5 both.
  if (sizeBiggerScroll_) ShowArrows(newPosition > .1f, newPosition < .9f);
}

void ScrollPositionIndicator::ShowArrows(bool left, bool right) {
  if (LeftArrow) LeftArrow->SetActive(left);
  if (RightArrow) RightArrow->SetActive(right);
}

void ScrollPositionIndicator::ResetScroll() {
  Scroll->SetHorizontalPosition(0);
  // Otherwise a list still gliding would leave the start again.
  Scroll->SetVelocity({});
}

}  // namespace Veltro
