#include "app/clubs/profile/LeaveClub.h"

#include "app/clubs/IClubsModel.h"
#include "app/competitions/ILeaguesModel.h"
#include "base/Classes.h"
#include "framework/errors/Error.h"

namespace Veltro {

DESCRIBE(LeaveClubPresenter, (PresenterBehaviour), (LeaveClub, LeaveClubFailed))

// The next screen shows the league, so it has to wait for that.
void LeaveClubPresenter::OnStartState() {
  Get<IClubsModel>()
      ->LeaveClub()
      ->Then(this,
             [this](const Ref<IClubObject>&) {
               Get<ILeaguesModel>()->InitLeagues()->Finally(this, [this] { LeaveClub.Fire(); });
             })
      ->Fail(this, [this](const Failure&) {
        ThrowError(Error::GenericError);
        LeaveClubFailed.Fire();
      });
}

}  // namespace Veltro
