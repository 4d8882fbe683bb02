#pragma once

#include "contracts/bonuses/ScheduledBonus.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/effects/ParticleAttractor.h"
#include "framework/ui/effects/ShineEffects.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "framework/ui/widgets/Fills.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Components::TopBar {

class TimeBonusProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<UIMultiFill> Segments;
  Lumen::Handle<TextMeshValueTicker> Timer;
  Lumen::Handle<Lumen::Label> ButtonText;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<AnimationBehaviour> BonusAnimation;
  Lumen::Handle<ParticleAttractor> CoinAttractor;
  Lumen::Handle<AudioComponent> CollectAudio, ConsumeAudio;
  Lumen::Handle<UIShineEffectController> ShineEffectController;
};

}  // namespace Veltro::Prefabs::Components::TopBar

namespace Veltro {

class TimeBonusPresenter final : public PresenterBehaviour {
 public:
  Event<> CollectBonusCompleted;
  Event<> TimeRemainingUpdated;  // each second, unless a collection is under way

  void Initialize() override;

  TimeSpan TimeRemaining();  // until all bars are full
  float PercentComplete();   // from 0 to 1; 0 without a bonus
  bool CollectAvailable();   // one bar is full
  IBindableProperty<bool>& UIEnabled();
  void Collect();
  void Consume();  // shows the coins that have been collected

 private:
  Ref<ITimeBonus> Bonus();  // none: null
  void Tick();
  void OnCollected();
  void OnCollectionFailed(const Failure& why);

  bool isCollecting_ = false;
  std::int64_t flyingCoins_ = 0;  // collected, and not yet shown
};

// The button in the top bar that pays every few hours.
class TimeBonusView final
    : public ViewBehaviour<TimeBonusPresenter, Prefabs::Components::TopBar::TimeBonusProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
  void Dispose() override;

 private:
  void ShowTimeRemaining();
  void UpdateButton();
  void OnUIEnabled(bool) { UpdateButton(); }
  void Press();
  void OnCollected();
  void OnCoinsArrived();

  bool offersToCollect_ = false;
};

}  // namespace Veltro
