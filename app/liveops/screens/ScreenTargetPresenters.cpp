/*
 * Moves the player on from an item to a rewarded video, to a place in the game's own UI or to a
 * Facebook sign-in. Each presenter inspects the item's target or the state of the account in
 * OnStartState and answers with a trigger. The first two decide there and then, while a sign-in
 * that gets under way reports later, through the processing flag that Initialize subscribes to.
 */
#include "app/liveops/screens/ScreenTargetPresenters.h"

#include "app/clubs/IClubsModel.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "bridges/ads/IIronSourceService.h"
#include "contracts/clubs/Club.h"
#include "core/log/Log.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(LiveOpsDisplayAdTargetActionPresenter, (LiveOpsPresenter<ILiveOpsItem>),
         (ShowVideo, NoVideoAvailable))
DESCRIBE(LiveOpsGameUITargetActionPresenter, (LiveOpsPresenter<ILiveOpsItem>),
         (InvalidTarget, CrmUiTarget, OpenPlayerProfile, EventsPlatformTarget))
DESCRIBE(LiveOpsFacebookTargetActionPresenter, (SocialSignInPresenter), (Completed))

void LiveOpsDisplayAdTargetActionPresenter::OnStartState() {
  const auto placement =
      dynamic_pointer_cast<ILiveOpsDisplayAdTargetAction>(Item()->TargetAction())->PlacementName;
  Log::Info(this, "Placement name: {0}", placement);
  const auto adverts = GetVeltroContext()->IronSource();
  if (!adverts || !adverts->IsVideoAvailable()) return NoVideoAvailable.Fire();
  // Checked before ShowRewardedVideo, as that call starts the advert and its promise would reach
  // nobody.
  if (!ShowVideo.HasListeners()) return;
  Log::Info(this, "Crm Ad Display Triggered..");
  ShowVideo.Fire(adverts->ShowRewardedVideo({}, placement));
}

void LiveOpsGameUITargetActionPresenter::OnStartState() {
  const auto element =
      dynamic_pointer_cast<ILiveOpsGameUiTargetAction>(Item()->TargetAction())->UiElementType;
  // Tested ahead of the club, so that a player without one still gets to the events.
  if (element == CrmUiElementType::LiveOps) return EventsPlatformTarget.Fire(Item());

  const auto clubs = Get<IClubsModel>();
  const auto club = clubs->Club();
  // A profile needs a club with an Id as well: PlayerProfile without one ends in InvalidTarget.
  if (element == CrmUiElementType::None || !club || !club->Id) {
    Log::Info(this, "Requested {0}, triggering InvalidTarget",
              element == CrmUiElementType::None ? "None" : "a club that isn't there");
    InvalidTarget.Fire(Item());
  } else if (element == CrmUiElementType::PlayerProfile) {
    OpenPlayerProfile.Fire({.IsSelf = true, .PlayerClubsProfile = clubs->ClubsUserProfile()});
  } else {
    // Stored before the trigger fires, because the screen it leads to reads the element from the
    // model.
    clubs->CrmUiElementType = element;
    CrmUiTarget.Fire(Item());
  }
}

void LiveOpsFacebookTargetActionPresenter::Initialize() {
  SocialSignInPresenter::Initialize();
  IsProcessing().OnChange.Add(this, &LiveOpsFacebookTargetActionPresenter::OnIsProcessOngoing);
}

void LiveOpsFacebookTargetActionPresenter::OnStartState() {
  const auto giveUp = [this](const char* why) {
    Log::Warn(this, "Attempting to sign into facebook via crm when it is {0}.", why);
    Completed.Fire();
  };
  if (!IsSocialAccountSupported(AccountType::Facebook)) return giveUp("not supported");
  if (IsSocialAccountConnected(AccountType::Facebook)) return giveUp("already connected");
  SocialSignIn(AccountType::Facebook);
}

void LiveOpsFacebookTargetActionPresenter::OnIsProcessOngoing(bool isOngoing) {
  // The end of processing is enough, whatever the result, so a cancelled sign-in completes too.
  if (!isOngoing) Completed.Fire();
}

}  // namespace Veltro
