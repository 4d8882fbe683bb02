/*
 * Holds the handles into the wheel screen's prefab and declares the presenter and view that run
 * it. The view reaches the wheel, top bar and footer through its own properties, and the tap,
 * total and jackpot panels through separate handles. The presenter stands between the view and
 * IMtjModel: it hands out wins through RewardCurrentWin() and takes the request for the sum in
 * Collect(). The win to play comes in through SetPayload(), before the presenter is initialised.
 */
#pragma once

#include <vector>

#include "app/economy/bonuses/ShareOption.h"
#include "app/ingame/IMtjModel.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "framework/ui/wheel/UIWheel.h"
#include "games/assets/Libraries.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Components {

class MtjTopBarProperties : public PrefabBehaviour {
 public:
  std::vector<Lumen::Handle<TextMeshValueTicker>> JackpotTickerValues;
  std::vector<Lumen::Handle<Lumen::Object>> JackpotTickerBackgrounds, JackpotTickerLockedBackgrounds;
};

class MtjFooterProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<TextMeshValueTicker> TotalWinningValue;
  Lumen::Handle<AnimationBehaviour> MtjFooterAnimation;
  // Defaults that the prefab's data can replace; the wheel test cuts the jackpot duration to 1.
  float FixWinTextAnimationDuration = 1, JackpotWinTextAnimationDuration = 5;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro::Prefabs::MultiTier::Variant {

class MultiTierVariantProperties : public PrefabBehaviour {
 public:
  Ref<MultiTierWheelSegmentLibrary> Library;
  Lumen::Handle<Lumen::Image> Overlay;
  Lumen::Handle<UIWheel> Wheel;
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
  Lumen::Handle<MTJTapToSpinAnimation> TapToSpinAnimation;
};

class MultiTierVariantTotalWinProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Label> TotalWinningsTitle, CollectText;
  Lumen::Handle<TextMeshValueTicker> TotalWinningsValue;
  Lumen::Handle<Lumen::Button> CollectButton;
  Lumen::Handle<Prefabs::Components::ShareProperties> Share;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
};

class MultiTierVariantJackpotWinProperties : public PrefabBehaviour {
 public:
  Ref<MultiTierJackpotWinLibrary> Library;
  // In the test's prefab this container lies inside the total's, so it can be seen only while that
  // one is active too.
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Image> JackpotTypeImage;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
  Lumen::Handle<AudioComponent> MinorAudio, MajorAudio, GrandAudio;
};

}  // namespace Veltro::Prefabs::MultiTier::Variant

namespace Veltro {

class MtjWheelPresenter final : public PresenterBehaviour,
                                public IStateComponentWithPayload<Ref<IJackpotMultiTierWin>> {
 public:
  Trigger<> Completed;

  // Just stores the reference. Nothing is collected or read from the win here.
  void SetPayload(const Ref<IJackpotMultiTierWin>& win) override { win_ = win; }
  void Initialize() override;

  // mtjModel_ must be set before this or RewardCurrentWin() runs, as both go straight through the
  // handle.
  const IMtjModel& Wheel() const { return *mtjModel_; }
  Ref<IMultiTierSegment> RewardCurrentWin() { return mtjModel_->RewardCurrentWin(); }
  void Collect();  // leaves as soon as the backend has paid

 private:
  void Leave();
  // A refusal may arrive while the wheel is still in play. The error is then held back until the
  // player asks for the sum, and the screen completes once it is dismissed.
  void OnCollectionFailed(const Failure& why);

  Ref<IJackpotMultiTierWin> win_;
  Lumen::Handle<IMtjModel> mtjModel_;
};

// The wheel of a jackpot with several tiers. Each tap spins it once; at last a panel shows the sum.
class MtjWheelView final
    : public ViewBehaviour<MtjWheelPresenter, Prefabs::MultiTier::Variant::MultiTierVariantProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void AddSegment(const MultiTierSegment& segment);
  void ShowTotal(std::int64_t total);
  void ShowJackpot(MultiTierType type);
  void ShowNext();
  // Hides the tap panel at once, then turns the wheel to the win: position 3 of 16 ends near 67.5
  // degrees.
  void Spin();
  void OnLanded();
  void Collect();

  // Panels below the wheel's own holder.
  Lumen::Handle<Prefabs::MultiTier::Variant::MultiTierVariantTapToSpinProperties> tapToSpin_;
  Lumen::Handle<Prefabs::MultiTier::Variant::MultiTierVariantTotalWinProperties> totalWin_;
  Lumen::Handle<Prefabs::MultiTier::Variant::MultiTierVariantJackpotWinProperties> jackpotWin_;

  // The index is the segment's position on the wheel, so a change to the order of segments must
  // keep this list in step.
  std::vector<Lumen::Handle<Lumen::Object>> glows_;  // of the segments, by position
};

}  // namespace Veltro
