/*
 * Takes players who were removed from their club to the notice about it. The model's event reports
 * a removal as it happens, and the check in OnStartState catches one that was missed. Derived
 * screens also get helpers for refused input and for opening profiles.
 */
#include "app/clubs/ClubScreenPresenter.h"

#include "app/clubs/IClubsModel.h"
#include "app/clubs/IUserFlagsModel.h"
#include "backend/transport/ApiException.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"

namespace Veltro {

DESCRIBE(ClubScreenPresenter, (PresenterBehaviour), (ShowUserRemovedFromClub))

void ClubScreenPresenter::Initialize() {
  Get<IClubsModel>()->UserRemovedFromClubNotified.Add(this, &ClubScreenPresenter::OnUserRemovedFromClub);
}

// It may have happened below a popup, or before this screen was there.
void ClubScreenPresenter::OnStartState() {
  // Being without a club isn't enough: the flag must also say that the player was removed.
  if (!Get<IClubsModel>()->IsInClub() && Get<IUserFlagsModel>()->UserRemovedFromClub())
    ShowUserRemovedFromClub.Fire();
}

bool ClubScreenPresenter::IsCurrentUser(std::optional<std::int64_t> userId) {
  const auto own = Get<IProfileModel>()->ProfileInfo();
  // False without an id or before the own profile is known, so two missing values don't count as a
  // match.
  return userId && own && own->UserId == *userId;
}

ClubScreenPresenter::RefusedFields ClubScreenPresenter::FieldsOf(const Failure& why) {
  // The cast gives null for other kinds of failure, which then yields null fields.
  const auto refusal = dynamic_pointer_cast<const Rest::ApiExceptionOf<ValidationError>>(why);
  return refusal && refusal->ErrorContent ? refusal->ErrorContent->Errors : nullptr;
}

void ClubScreenPresenter::OpenProfile(const Trigger<PlayerInfoWithContext>& trigger,
                                      const PlayerInfoWithContext& player) {
  const auto analytics = Get<Analytics::IAnalyticsModel>();
  const auto own =
      player.IsSelf && player.PlayerClubsProfile ? player.PlayerClubsProfile->ProfileInfo : nullptr;
  // Fetched before the trigger fires; after that, only local values are used.
  const auto club = Get<IClubsModel>()->Club();
  trigger.Fire(player);
  if (own) {
    analytics->LogEnterYourProfileScreen(own->UserId);
  } else if (club && club->CurrentMemberId) {
    analytics->LogEnterOtherProfileScreen(*club->CurrentMemberId);
  }
}

void ClubScreenPresenter::OnUserRemovedFromClub() {
  Get<IClubsModel>()->ResetClubInfo();
  // While another screen lies over this one, that leads nowhere.
  Get<IProfileModel>()->RetrieveProfile()->Finally(this, [this] { ShowUserRemovedFromClub.Fire(); });
}

}  // namespace Veltro
