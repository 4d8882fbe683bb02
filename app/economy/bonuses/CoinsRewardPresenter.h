#pragma once

#include "base/Exception.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// A popup that gives the player coins. It closes once the backend has paid them and the player has seen them,
// in whichever order that happens, or has read that they can't be paid now; its view is a BonusView.
class CoinsRewardPresenter : public PresenterBehaviour {
 public:
  Trigger<> Completed;
  Event<> CollectionComplete;

  std::int64_t BonusAmount = 0;

  virtual void Collect() = 0;  // has the backend pay
  virtual void Consume() = 0;  // shows the new balance, and leaves
  virtual void OnCollectionSuccess();
  virtual void OnCollectionFailed(const Failure& why);

  bool IsCollected() const { return isCollected_; }
  void TriggerCompleted() { Completed.Fire(); }

 private:
  bool isCollected_ = false;
};

}  // namespace Veltro
