#pragma once

#include "app/accounts/signin/SignInPresenters.h"
#include "app/clubs/ClubsUserProfile.h"
#include "app/liveops/ILiveOpsItem.h"
#include "app/liveops/LiveOpsPresenter.h"
#include "core/promises/Promise.h"

// They lead from an item to other screens.
namespace Veltro {

// An advert that the player is paid for.
class LiveOpsDisplayAdTargetActionPresenter final : public LiveOpsPresenter<ILiveOpsItem>,
                                                    public IStateComponentWithStartState {
 public:
  Trigger<Ref<Promise<bool>>> ShowVideo;  // it is running; whether it was watched to its end
  Trigger<> NoVideoAvailable;

  void OnStartState() override;
};

class LiveOpsGameUITargetActionPresenter final : public LiveOpsPresenter<ILiveOpsItem>,
                                                 public IStateComponentWithStartState {
 public:
  Trigger<Ref<ILiveOpsItem>> InvalidTarget;
  Trigger<Ref<ILiveOpsItem>> CrmUiTarget;  // the club's home, which looks up what to open
  Trigger<PlayerInfoWithContext> OpenPlayerProfile;
  Trigger<Ref<ILiveOpsItem>> EventsPlatformTarget;  // the page of the live events

  void OnStartState() override;
};

class LiveOpsFacebookTargetActionPresenter final : public SocialSignInPresenter,
                                                   public IStateComponentWithPayload<Ref<ILiveOpsItem>>,
                                                   public IStateComponentWithStartState {
 public:
  Trigger<> Completed;  // also when she isn't signed in; else the app starts anew

  void SetPayload(const Ref<ILiveOpsItem>& item) override { liveOpsItem_ = item; }
  void Initialize() override;
  void OnStartState() override;

 private:
  void OnIsProcessOngoing(bool isOngoing);

  Ref<ILiveOpsItem> liveOpsItem_;  // which so lasts until the player has decided
};

}  // namespace Veltro
