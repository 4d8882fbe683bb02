/*
 * Lets a template differ between device families through components that compare their own family
 * with the current one when they start. The model must have written the shared static by then,
 * which it does on creation. A subclass fills in what happens on a match, on a mismatch, or
 * neither, as GameOffsetModifier does, whose values are fetched by the model instead.
 */
#pragma once

#include "framework/ui/device/IDeviceFamilyModifierModel.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class CanvasScaler;
class RectTransform;
}  // namespace Lumen

namespace Veltro {

class TextMeshValueTicker;

// Changes something of a template on the devices of one family.
class DeviceFamilyModifier : public Lumen::Component {
 public:
  // One value for modifiers of every kind and scene. While it is Unknown, the modifiers that match
  // are those whose own family is Unknown.
  static inline Veltro::DeviceFamily CurrentDeviceFamily = Veltro::DeviceFamily::Unknown;

  // The member bears the name of its type and hides it inside the class, so the type is written
  // with its namespace.
  Veltro::DeviceFamily DeviceFamily = Veltro::DeviceFamily::Unknown;

  bool MatchDeviceFamily() const { return DeviceFamily == CurrentDeviceFamily; }

 protected:
  // Runs one of the two branches, once the modifier starts; a family found later wouldn't be
  // applied.
  void WhenStarted() override { MatchDeviceFamily() ? ApplyModifier() : ApplyToOthers(); }

  // Both do nothing by default, so a subclass overrides just the branch it needs.
  virtual void ApplyModifier() {}
  virtual void ApplyToOthers() {}
};

class RectTransformModifier : public DeviceFamilyModifier {
 public:
  Lumen::Handle<Lumen::RectTransform> Transform;
  // Each switch guards the value after it. A value set without its switch is ignored.
  bool AnchorMinEnabled = false;
  Lumen::Vector2 AnchorMin{0, 0};
  bool AnchorMaxEnabled = false;
  Lumen::Vector2 AnchorMax{1, 1};
  bool AnchoredPositionEnabled = false;
  Lumen::Vector2 AnchoredPosition;
  bool SizeDeltaEnabled = false;
  Lumen::Vector2 SizeDelta;

 protected:
  void ApplyModifier() override;
};

class RectTransformScaleModifier : public RectTransformModifier {
 public:
  bool ScaleEnabled = false;
  Lumen::Vector3 Scale;

 protected:
  void ApplyModifier() override;
};

class CanvasScaleModifier : public DeviceFamilyModifier {
 public:
  Lumen::Handle<Lumen::CanvasScaler> CanvasScaler;
  Lumen::Vector2 ReferenceResolution;

 protected:
  void ApplyModifier() override;
};

class GameObjectModifier : public DeviceFamilyModifier {
 public:
  // Off by default, so the component alone doesn't remove anything.
  bool DestroyIfNotMatch = false;

 protected:
  void ApplyToOthers() override;
};

class TextMeshValueTickerModifier : public DeviceFamilyModifier {
 public:
  Lumen::Handle<TextMeshValueTicker> textMeshValueTicker;
  bool useMonospaceEnabled = false;
  bool useMonospace = false;
  bool monospaceEnabled = false;
  float monospace = 0;
  bool durationEnabled = false;
  float duration = 0;

 protected:
  void ApplyModifier() override;
};

// Below the model, which takes the offset from it.
class GameOffsetModifier : public DeviceFamilyModifier {
 public:
  std::int32_t Left = 0;
  std::int32_t Right = 0;
  std::int32_t Top = 0;
  std::int32_t Bottom = 0;

  // Can be read as soon as the object exists, before the modifier starts; the model relies on that
  // during its own creation.
  Veltro::GameOffset GameOffset() const { return {Left, Right, Top, Bottom}; }
};

}  // namespace Veltro
