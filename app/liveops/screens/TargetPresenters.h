#pragma once

#include "app/liveops/ILiveOpsItem.h"
#include "app/liveops/LiveOpsPresenter.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "framework/statemachine/Trigger.h"

// They carry out what an item has promised, once the player has clicked or closed it.
namespace Veltro {

template <class TItem>
class LiveOpsTargetActionPresenterOf : public LiveOpsPresenter<TItem> {
 public:
  Trigger<Ref<TItem>> Completed;

  void TriggerCompleted() { Completed.Fire(this->Item()); }

 private:
  BOOST_DESCRIBE_CLASS(LiveOpsTargetActionPresenterOf, (LiveOpsPresenter<TItem>), (Completed), (), ())
};

// Of a screen that the player leaves herself.
class LiveOpsTargetActionPresenter : public LiveOpsTargetActionPresenterOf<ILiveOpsItem> {};

// ---- At once

class LiveOpsAllocatedItemTargetActionPresenter final : public LiveOpsTargetActionPresenterOf<ILiveOpsItem>,
                                                        public IStateComponentWithStartState {
 public:
  void Initialize() override;  // unlocks the games
  void OnStartState() override { TriggerCompleted(); }
};

class LiveOpsUrlTargetActionPresenter final : public LiveOpsTargetActionPresenterOf<ILiveOpsItem>,
                                              public IStateComponentWithStartState {
 public:
  void Initialize() override;  // opens the browser
  void OnStartState() override { TriggerCompleted(); }
};

class LiveOpsShowEventsProgressActionPresenter final : public LiveOpsTargetActionPresenterOf<ILiveOpsItem>,
                                                       public IStateComponentWithStartState {
 public:
  void Initialize() override;  // opens the page of the live events, which covers all screens
  void OnStartState() override { TriggerCompleted(); }
};

// ---- When the backend has answered the click

template <std::derived_from<ILiveOpsPromiseTargetAction> TTargetAction>
class LiveOpsPromiseTargetActionPresenter : public LiveOpsTargetActionPresenterOf<ILiveOpsItem>,
                                            public IStateComponentWithStartState {
 public:
  void Initialize() override { targetAction_ = dynamic_pointer_cast<TTargetAction>(Item()->TargetAction()); }
  void OnStartState() override {
    targetAction_->Outcome()
        ->Then(this, &LiveOpsPromiseTargetActionPresenter::OnCompleted)
        ->Fail(this, &LiveOpsPromiseTargetActionPresenter::OnFailed);
  }

 protected:
  const Ref<TTargetAction>& TargetAction() const { return targetAction_; }

  virtual void OnCompleted() = 0;
  virtual void OnFailed(const Failure& why) = 0;

 private:
  Ref<TTargetAction> targetAction_;

  BOOST_DESCRIBE_CLASS(LiveOpsPromiseTargetActionPresenter, (LiveOpsTargetActionPresenterOf<ILiveOpsItem>),
                       (), (), ())
};

class LiveOpsCoinsTargetActionPresenter
    : public LiveOpsPromiseTargetActionPresenter<ILiveOpsCoinsTargetAction> {
 public:
  std::int64_t CoinsAwarded() const { return TargetAction()->CoinsAwarded; }

 protected:
  void OnCompleted() override;
  void OnFailed(const Failure& why) override;

  void ShowCoins();  // in the balance, and in a notification
};

namespace Norvik {

// Leaves it to its view to complete, once the coins have flown.
class LiveOpsCoinsTargetActionPresenter final : public Veltro::LiveOpsCoinsTargetActionPresenter {
 public:
  Event<> Success;

 protected:
  void OnCompleted() override;
};

}  // namespace Norvik

class LiveOpsLoyaltyPointsTargetActionPresenter final
    : public LiveOpsPromiseTargetActionPresenter<ILiveOpsLoyaltyPointsTargetAction> {
 public:
  Trigger<Ref<ILiveOpsItem>> CompletedWithLevelUp;

  std::int64_t PointsAwarded() const { return TargetAction()->PointsAwarded; }

 protected:
  void OnCompleted() override;
  void OnFailed(const Failure& why) override;
};

class LiveOpsFormTargetActionPresenter final
    : public LiveOpsPromiseTargetActionPresenter<ILiveOpsFormTargetAction> {
 public:
  Trigger<Ref<ILiveOpsItem>> Failed;

 protected:
  void OnCompleted() override { TriggerCompleted(); }
  void OnFailed(const Failure& why) override;
};

}  // namespace Veltro
