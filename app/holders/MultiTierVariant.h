/*
 * Holds the pieces of the multi-tier variant, with one class for each stage: the wheel, the prompt
 * to spin, the jackpot win and the total win. The classes derive from PrefabBehaviour directly and
 * share no fields, so a handle set in one says nothing about the same name in another.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"
#include "games/assets/Libraries.h"

namespace Lumen {
class Button;
class Image;
class Label;
class Transform;
}  // namespace Lumen

namespace Veltro {
class AnimationBehaviour;
class AudioComponent;
class MTJTapToSpinAnimation;
class TextMeshValueTicker;
class UIWheel;
}  // namespace Veltro

namespace Veltro::Prefabs::Components {
// These holders belong to Components and are declared there, so that the handles below name the
// same classes as the rest of the program.
class MtjFooterProperties;
class MtjTopBarProperties;
class ShareProperties;
}  // namespace Veltro::Prefabs::Components

namespace Veltro::Prefabs::MultiTier::Variant {

class MultiTierVariantJackpotWinProperties : public PrefabBehaviour {
 public:
  Ref<MultiTierJackpotWinLibrary> Library;
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Image> JackpotTypeImage;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
  // One sound per jackpot tier, as separate handles; the class doesn't choose between them, so the
  // code that plays a win has to.
  Lumen::Handle<AudioComponent> MinorAudio, MajorAudio, GrandAudio;
};

class MultiTierVariantProperties : public PrefabBehaviour {
 public:
  Ref<MultiTierWheelSegmentLibrary> Library;
  Lumen::Handle<Lumen::Image> Overlay;
  Lumen::Handle<UIWheel> Wheel;
  // The top bar and footer are holders themselves, so their widgets are reached through one more
  // step.
  Lumen::Handle<Prefabs::Components::MtjTopBarProperties> TopBar;
  Lumen::Handle<Prefabs::Components::MtjFooterProperties> Footer;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
  Lumen::Handle<AudioComponent> WheelIdleAudio, SpinWheelAudio, SpinLoopAudio, ClickToSpinAudio;
};

class MultiTierVariantTapToSpinProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Button> TouchToSpinButton;
  Lumen::Handle<Lumen::Label> ChancesLeftText, ToWinJackpotText;
  // A specific animation type, where the other holders here use the general AnimationBehaviour.
  Lumen::Handle<MTJTapToSpinAnimation> TapToSpinAnimation;
};

class MultiTierVariantTotalWinProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Label> TotalWinningsTitle, CollectText;
  // The amount is a value ticker, not a Label like the title and the collect text beside it.
  Lumen::Handle<TextMeshValueTicker> TotalWinningsValue;
  Lumen::Handle<Lumen::Button> CollectButton;
  Lumen::Handle<Prefabs::Components::ShareProperties> Share;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
};

}  // namespace Veltro::Prefabs::MultiTier::Variant
