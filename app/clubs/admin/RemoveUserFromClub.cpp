#include "app/clubs/admin/RemoveUserFromClub.h"

#include <utility>

#include "app/clubs/IClubsModel.h"
#include "base/Classes.h"
#include "framework/errors/Error.h"

namespace Veltro {

DESCRIBE(RemoveUserFromClubPresenter, (PresenterBehaviour), (ClubMembersUpdated, MemberRemovedFailed))

void RemoveUserFromClubPresenter::OnStartState() {
  constexpr std::int64_t Nobody = -1;
  const auto clubs = Get<IClubsModel>();
  const std::int64_t member = clubs->MemberToBeRemoved.value_or(Nobody);
  const auto fail = [this] {
    ThrowError(Error::GenericError);
    MemberRemovedFailed.Fire();
  };
  if (member == Nobody || !std::in_range<std::int32_t>(member)) return fail();
  clubs->RemoveClubMember(MakeList<std::int32_t>({static_cast<std::int32_t>(member)}))
      ->Then(this,
             [this] {
               Get<IClubsModel>()
                   ->UpdateClubInfo()
                   ->Then(this, [this] { ClubMembersUpdated.Fire(); })
                   ->Fail(this, [this](const Failure&) { MemberRemovedFailed.Fire(); });
             })
      ->Fail(this, [fail](const Failure&) { fail(); });
}

}  // namespace Veltro
