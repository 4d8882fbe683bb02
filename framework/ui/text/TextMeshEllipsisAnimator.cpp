/*
 * Keeps the label's own text apart from the dots and writes both together, at each refresh and
 * then after every interval while it is enabled. Disabling puts the plain text back.
 */
#include "framework/ui/text/TextMeshEllipsisAnimator.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(TextMeshEllipsisAnimator, (Lumen::Component), (Target, UpdateInterval))

void TextMeshEllipsisAnimator::WhenCreated() {
  if (!Target) Target = Owner().Get<Lumen::Label>();
}

void TextMeshEllipsisAnimator::WhenEnabled() {
  Refresh();
  StartRoutine(AddDots());
}

void TextMeshEllipsisAnimator::WhenDisabled() {
  StopRoutines();
  if (Target) Target->SetText(originalText_);  // it may have been destroyed together with this
}

void TextMeshEllipsisAnimator::Refresh() {
  // The label must hold its text without dots here, or they would become part of the original.
  originalText_ = Target->Text();
  Show();
}

Lumen::Routine TextMeshEllipsisAnimator::AddDots() {
  for (;;) {
    co_yield Lumen::Seconds{static_cast<double>(UpdateInterval)};
    // After three dots the next step empties them, a cycle of four.
    dots_ = dots_.size() < 3 ? dots_ + "." : "";
    Show();
  }
}

void TextMeshEllipsisAnimator::Show() { Target->SetText(originalText_ + dots_); }

}  // namespace Veltro
