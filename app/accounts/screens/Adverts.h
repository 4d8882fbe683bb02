#pragma once

#include "contracts/store/Payments.h"
#include "core/promises/Promise.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Holds the app while a video that pays plays over it: it is silent, doesn't start anew, and doesn't mind
// being in the background.
class WatchAdState final : public PresenterBehaviour,
                           public IStateComponentWithPayload<Ref<Promise<bool>>>,
                           public IStateComponentWithStartState {
 public:
  Trigger<> AdComplete;
  Trigger<List<Ref<IPaymentTransaction>>> RewardReceived;  // while the video is still there

  bool _shouldModifyMixersStatus = false;
  Ref<Promise<bool>> AdPromise;  // whether the video was watched to its end

  void SetPayload(const Ref<Promise<bool>>& video) override;
  void OnEnterState() override;
  void OnStartState() override;
  void OnExitState() override;

 private:
  void OnAdShown(bool shown);
  void OnAdFailed(const Failure& why);
  void OnCompletedAdReward(const List<Ref<IPaymentTransaction>>& transactions);
};

// Lasts as long as an advert between two screens, if there is one.
class InterstitialState final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> InterstitialComplete;

  void OnStartState() override;
};

}  // namespace Veltro
