#include "app/clubs/admin/RemoveUserFromClub.h"

#include <utility>

#include "app/clubs/IClubsModel.h"
#include "base/Classes.h"

namespace Veltro {

DESCRIBE(RemoveUserFromClubPresenter, (PresenterBehaviour), (ClubMembersUpdated, MemberRemovedFailed))

void RemoveUserFromClubPresenter::OnStartState() {
  constexpr std::int64_t Nobody = -1;
  const auto clubs = Get<IClubsModel>();
  const std::int64_t member = clubs->MemberToBeRemoved.value_or(Nobody);
  if (member == Nobody || !std::in_range<std::int32_t>(member)) return MemberRemovedFailed.Fire();
  const auto fail = [this](const Failure&) { MemberRemovedFailed.Fire(); };
  clubs->RemoveClubMember(MakeList<std::int32_t>({static_cast<std::int32_t>(member)}))
      ->Then(this,
             [this, fail] {
               Get<IClubsModel>()
                   ->UpdateClubInfo()
                   ->Then(this, [this] { ClubMembersUpdated.Fire(); })
                   ->Fail(this, fail);
             })
      ->Fail(this, fail);
}

}  // namespace Veltro
