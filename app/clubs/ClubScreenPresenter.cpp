#include "app/clubs/ClubScreenPresenter.h"

#include "app/clubs/IClubsModel.h"
#include "base/Classes.h"

namespace Veltro {

DESCRIBE(ClubScreenPresenter, (PresenterBehaviour), (ShowUserRemovedFromClub))

void ClubScreenPresenter::Initialize() {
  Get<IClubsModel>()->UserRemovedFromClubNotified.Add(this, &ClubScreenPresenter::OnUserRemovedFromClub);
}

void ClubScreenPresenter::Dispose() {
  Get<IClubsModel>()->UserRemovedFromClubNotified.Remove(this, &ClubScreenPresenter::OnUserRemovedFromClub);
}

void ClubScreenPresenter::OnStartState() {
  if (mustLeave_) LeaveForNotice();
}

void ClubScreenPresenter::OnUserRemovedFromClub() {
  Get<IClubsModel>()->ResetClubInfo();
  Get<IProfileModel>()->RetrieveProfile()->Finally(this, &ClubScreenPresenter::LeaveForNotice);
}

// The trigger leads nowhere while another screen lies over this one.
void ClubScreenPresenter::LeaveForNotice() {
  mustLeave_ = !ShowUserRemovedFromClub.HasListeners();
  ShowUserRemovedFromClub.Fire();
}

}  // namespace Veltro
