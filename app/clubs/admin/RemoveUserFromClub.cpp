/*
 * Removes the member noted in the clubs model as soon as the state starts, then reads the club
 * again. It ends by firing ClubMembersUpdated or MemberRemovedFailed, whichever way the requests
 * go.
 */
#include "app/clubs/admin/RemoveUserFromClub.h"

#include <algorithm>
#include <utility>

#include "app/clubs/IClubsModel.h"
#include "backend/transport/ApiException.h"
#include "base/Classes.h"
#include "framework/errors/Error.h"

namespace Veltro {

DESCRIBE(RemoveUserFromClubPresenter, (PresenterBehaviour), (ClubMembersUpdated, MemberRemovedFailed))

namespace {

// Without a club or a list of members nothing is proven, so the answer is no.
bool HasLeft(const Ref<ClubsClient::IClub>& club, std::optional<std::int32_t> member) {
  return club && club->Members &&
         std::ranges::find(*club->Members, member, &IClubMembers::MemberId) == club->Members->end();
}

}  // namespace

void RemoveUserFromClubPresenter::OnStartState() {
  constexpr std::int64_t Nobody = -1;
  const auto clubs = Get<IClubsModel>();
  const std::int64_t member = clubs->MemberToBeRemoved.value_or(Nobody);
  const auto fail = [this] {
    ThrowError(Error::GenericError);
    MemberRemovedFailed.Fire();
  };
  // An id too wide for the request is refused and not cut, as its low half could be another
  // member's: 2^32 + 31 would become 31.
  if (member == Nobody || !std::in_range<std::int32_t>(member)) return fail();
  clubs->RemoveClubMember(MakeList<std::int32_t>({static_cast<std::int32_t>(member)}))
      ->Then(this,
             [this] {
               // The removal has succeeded by now, so a failure of this read fires the trigger but
               // shows no error.
               Get<IClubsModel>()
                   ->UpdateClubInfo()
                   ->Then(this, [this] { ClubMembersUpdated.Fire(); })
                   ->Fail(this, [this](const Failure&) { MemberRemovedFailed.Fire(); });
             })
      ->Fail(this, [this, fail, clubs, member](const Failure& why) {
        if (!dynamic_pointer_cast<const Rest::ApiException>(why)) return fail();
        // If the answer was lost, the call was repeated, and refused because she was out of the club already.
        clubs->UpdateClubInfo()->Finally(this, [this, fail, clubs, member] {
          // Finally runs after a failed read too; then the club as last known decides.
          HasLeft(clubs->Club(), static_cast<std::int32_t>(member)) ? ClubMembersUpdated.Fire() : fail();
        });
      });
}

}  // namespace Veltro
