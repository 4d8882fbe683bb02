#include "app/clubs/ClubScreenPresenter.h"

#include "app/clubs/IClubsModel.h"
#include "app/clubs/IUserFlagsModel.h"
#include "base/Classes.h"

namespace Veltro {

DESCRIBE(ClubScreenPresenter, (PresenterBehaviour), (ShowUserRemovedFromClub))

void ClubScreenPresenter::Initialize() {
  Get<IClubsModel>()->UserRemovedFromClubNotified.Add(this, &ClubScreenPresenter::OnUserRemovedFromClub);
}

void ClubScreenPresenter::Dispose() {
  Get<IClubsModel>()->UserRemovedFromClubNotified.Remove(this, &ClubScreenPresenter::OnUserRemovedFromClub);
}

// It may have happened below a popup, or before this screen was there.
void ClubScreenPresenter::OnStartState() {
  const auto club = Get<IClubsModel>()->Club();
  const bool isInClub = club && club->Id;
  if (!isInClub && Get<IUserFlagsModel>()->UserRemovedFromClub()) ShowUserRemovedFromClub.Fire();
}

void ClubScreenPresenter::OnUserRemovedFromClub() {
  Get<IClubsModel>()->ResetClubInfo();
  // While another screen lies over this one, that leads nowhere.
  Get<IProfileModel>()->RetrieveProfile()->Finally(this, [this] { ShowUserRemovedFromClub.Fire(); });
}

}  // namespace Veltro
