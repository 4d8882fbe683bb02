/*
 * Carries out the changes that a template asks for on the devices of one family. The base class
 * picks the branch when a modifier starts, and the methods here write the configured values to
 * their targets. Most values have a switch, and one that is off leaves the target as the template
 * made it.
 */
#include "framework/ui/device/DeviceFamilyModifiers.h"

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(DeviceFamilyModifier, (Lumen::Component), (DeviceFamily))
DESCRIBE(RectTransformModifier, (DeviceFamilyModifier),
         (Transform, AnchorMinEnabled, AnchorMin, AnchorMaxEnabled, AnchorMax, AnchoredPositionEnabled,
          AnchoredPosition, SizeDeltaEnabled, SizeDelta))
DESCRIBE(RectTransformScaleModifier, (RectTransformModifier), (ScaleEnabled, Scale))
DESCRIBE(CanvasScaleModifier, (DeviceFamilyModifier), (CanvasScaler, ReferenceResolution))
DESCRIBE(GameObjectModifier, (DeviceFamilyModifier), (DestroyIfNotMatch))
DESCRIBE(TextMeshValueTickerModifier, (DeviceFamilyModifier),
         (textMeshValueTicker, useMonospaceEnabled, useMonospace, monospaceEnabled, monospace,
          durationEnabled, duration))
DESCRIBE(GameOffsetModifier, (DeviceFamilyModifier), (Left, Right, Top, Bottom))

namespace {

// The current family is static and belongs to no scene, so ProcessState is given the way to set it
// back to Unknown.
const ProcessState freshDeviceFamilyModifiers([] {
  DeviceFamilyModifier::CurrentDeviceFamily = DeviceFamily::Unknown;
});

}  // namespace

void RectTransformModifier::ApplyModifier() {
  if (AnchorMinEnabled) Transform->SetAnchorMin(AnchorMin);
  if (AnchorMaxEnabled) Transform->SetAnchorMax(AnchorMax);
  if (AnchoredPositionEnabled) Transform->SetAnchoredPosition(AnchoredPosition);
  if (SizeDeltaEnabled) Transform->SetSizeDelta(SizeDelta);
}

// The override replaces the base method, so it has to call it; otherwise anchors, position and
// size would be ignored for this class.
void RectTransformScaleModifier::ApplyModifier() {
  RectTransformModifier::ApplyModifier();
  if (ScaleEnabled) Transform->SetLocalScale(Scale);
}

// There is no switch here: on a match the resolution is written even if it was left at its
// default.
void CanvasScaleModifier::ApplyModifier() { CanvasScaler->SetReferenceResolution(ReferenceResolution); }

// Works on the other branch: the object stays on the family named and goes on all others, provided
// the flag is set.
void GameObjectModifier::ApplyToOthers() {
  // Removes the whole object that holds this component, not just the modifier.
  if (DestroyIfNotMatch) Owner().Destroy();
}

// A value without its switch has no effect: a duration of 9 with durationEnabled false leaves the
// ticker's Duration alone.
void TextMeshValueTickerModifier::ApplyModifier() {
  if (useMonospaceEnabled) textMeshValueTicker->UseMonospace = useMonospace;
  if (monospaceEnabled) textMeshValueTicker->Monospace = monospace;
  if (durationEnabled) textMeshValueTicker->Duration = duration;
}

}  // namespace Veltro
