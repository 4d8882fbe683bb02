#pragma once

#include "app/ingame/IMtjModel.h"
#include "framework/mvp/ITranslator.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Lumen {
class Transform;
}

namespace Veltro::Prefabs::Components {

class WheelSegmentProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> AmountText;
  Lumen::Handle<Lumen::Image> GlowImage;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

class AudioComponent;
class UIWheel;
class WheelSegmentLibrary;

// A prize of a wheel whose wedges stand in a library.
struct WheelSegment {
  WheelSegmentType Type;
  std::int64_t Value;  // coins, or how often something is paid
  std::int32_t AssetIndex;
};

// Makes its wedge the last one in the container.
void AddWheelSegment(const WheelSegment& segment, const WheelSegmentLibrary& library,
                     const Lumen::Transform& container, const ITranslator& translator);

// One sound ticks with each segment that passes, the other runs while the wheel is fast.
void AddWheelSounds(UIWheel& wheel, AudioComponent& tick, AudioComponent& running);

}  // namespace Veltro
