/*
 * Builds the wedges of a prize wheel and connects its sounds. AddWheelSegment copies a wedge from
 * the library into the container and labels it by the kind of prize; AddWheelSounds ties one sound
 * to the pointer's hits and the other to the changes of speed.
 */
#include "app/economy/bonuses/WheelSegments.h"

#include "base/Classes.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/text/GroupedText.h"
#include "framework/ui/wheel/UIWheel.h"
#include "games/assets/Libraries.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/assets/Template.h"
#include "lumen/scene/Transform.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::WheelSegmentProperties, (PrefabBehaviour), (AmountText, GlowImage))

namespace {

// Coins are read from the rim to the hub, one character a line.
std::string LabelOf(const WheelSegment& segment) {
  if (segment.Type == WheelSegmentType::Multiplier) return GroupedText(segment.Value) + "x";
  if (segment.Type != WheelSegmentType::Coins) return GroupedText(segment.Value);
  std::string label;
  // The division drops what is below a thousand: 12'500 becomes 12K, written as 1, 2 and K with a
  // line break after each, the last included. Amounts under 1000 read 0K.
  for (const char character : std::to_string(segment.Value / 1000) + "K") (label += character) += '\n';
  return label;
}

}  // namespace

void AddWheelSegment(const WheelSegment& segment, const WheelSegmentLibrary& library,
                     const Lumen::Transform& container, const ITranslator& translator) {
  const auto wedge = Lumen::Instantiate(library.Segments.at(segment.AssetIndex), &container.Owner())
                         ->Get<Prefabs::Components::WheelSegmentProperties>();
  wedge->AmountText->SetText(translator.Translate(TranslationKeys::NOT_LOCALISED, LabelOf(segment)));
  // The glow's whole object is switched off, so enabling the image alone won't light the wedge.
  wedge->GlowImage->Owner().SetActive(false);
}

void AddWheelSounds(UIWheel& wheel, AudioComponent& tick, AudioComponent& running) {
  wheel.OnWheelPointerHit.Add(&tick, &AudioComponent::PlayOneShot);
  wheel.OnConstantSpeedStarted.Add(&running, &AudioComponent::Play);
  wheel.OnConstantSpeedStarted.Add(&running, &AudioComponent::FadeIn);
  wheel.OnSlowingDownStarted.Add(&running, &AudioComponent::FadeOut);
}

}  // namespace Veltro
