/*
 * Writes a number into a label, at once or as a tween that calls UpdateText with each value on its
 * way. Both end in the text overload, which adds the digit width if wanted.
 */
#include "framework/ui/text/TextMeshValueTicker.h"

#include "base/Classes.h"
#include "framework/ui/text/AmountText.h"
#include "framework/ui/text/GroupedText.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(TextMeshValueTicker, (Lumen::Component), (Target, UseMonospace, Monospace, Duration))

void TextMeshValueTicker::WhenCreated() {
  if (!Target) Target = Owner().Get<Lumen::Label>();
}

Ref<Lumen::Tween> TextMeshValueTicker::Tween(std::int64_t startValue, std::int64_t endValue) {
  return Tween(startValue, endValue, Duration);
}

Ref<Lumen::Tween> TextMeshValueTicker::Tween(std::int64_t startValue, std::int64_t endValue, float duration) {
  const auto show = [this](std::int64_t value) { UpdateText(value); };
  // KillTween reaches the count started last, since this replaces the earlier one.
  count_ = Lumen::Tween::Make(this, startValue, endValue, duration, show);
  return count_->Start();
}

void TextMeshValueTicker::KillTween() {
  // Emptied before the stop, so killing twice does nothing more.
  if (const auto count = std::exchange(count_, nullptr)) count->Stop();
}

void TextMeshValueTicker::UpdateText(std::int64_t value) { UpdateText(GroupedText(value)); }

void TextMeshValueTicker::UpdateText(const std::string& value) {
  // With a Monospace of 12.5, the text 25 is wrapped in an mspace tag that carries 12.5.
  Target->SetText(UseMonospace ? Monospaced(value, NumberText(Monospace)) : value);
}

}  // namespace Veltro
