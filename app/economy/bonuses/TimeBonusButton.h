#pragma once

#include "app/holders/ComponentsTopBar.h"
#include "contracts/bonuses/ScheduledBonus.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"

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
