/*
 * Reads a club's members for the admin screen and carries out what is decided about them. A read
 * goes through the club, the leaderboard and the profiles in turn, stores the result in the clubs
 * model, and ends in UpdateMembers, which rebuilds MembersItems and raises ClubMembersUpdated. The
 * UI is disabled when a read starts, and the view enables it once it has shown the list. The steps
 * of a read hang on reading_, so replacing or resetting it drops the answers still to come.
 */
#include "app/clubs/admin/ClubAdminPresenter.h"

#include "app/clubs/ClubsError.h"
#include "app/clubs/model/ClubUserProfilesHelper.h"
#include "app/competitions/ILeaguesModel.h"
#include "app/competitions/ITournamentsModel.h"
#include "base/Classes.h"
#include "contracts/clubs/ClubInput.h"
#include "core/promises/EndOf.h"
#include "framework/app/IApplicationModel.h"

namespace Veltro {

DESCRIBE(ClubAdminPresenter, (ClubScreenPresenter),
         (BackToLobby, BackToClubHome, BackToEditClub, OpenPlayerProfile, ConfirmationPopup))

namespace {

constexpr TimeSpan Patience = TimeSpan::FromSeconds(5);  // with the tournament

}  // namespace

void ClubAdminPresenter::OnEnterState() {
  // RemoveMember sets the flag, so coming back from the confirmation reads the members anew;
  // otherwise the stored ones are shown without a request.
  if (shouldReloadClubMembers_) {
    GetClubMembers();
  } else {
    UpdateMembers();
  }
}

bool ClubAdminPresenter::ShowRoundStandings() { return Get<ILeaguesModel>()->ShowRoundStandings(); }

IBindableProperty<bool>& ClubAdminPresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

void ClubAdminPresenter::EnableUI() { Get<IApplicationModel>()->EnableUI(); }

// ---- The members

std::optional<Roles> ClubAdminPresenter::CurrentPlayerRole() {
  const auto own = Get<IClubsModel>()->ClubsUserProfile()->ProfileInfo;
  return own ? PlayerRole(own->UserId) : std::nullopt;
}

// Looks in the stored profiles, so the answer is as old as the last read. Profiles without a club
// entry are passed over.
std::optional<Roles> ClubAdminPresenter::PlayerRole(std::int32_t userId) {
  for (const auto& member : *Get<IClubsModel>()->ClubUserProfiles()) {
    if (member->UserInClub && member->UserInClub->UserId == userId) return member->UserInClub->Role;
  }
  return {};
}

void ClubAdminPresenter::GetClubMembers() {
  // A new tracker first, so that an older read still under way can't deliver its list after this
  // one.
  reading_.emplace();
  Get<IApplicationModel>()->DisableUI();
  Get<IClubsModel>()
      ->UpdateClubInfo()
      ->Then(&*reading_,
             [this] {
               // Both count the members, who can be managed without a tournament, too.
               EndOf(Get<ITournamentsModel>()->RetrieveIntraGroupLeaderboard(), Patience)
                   ->Then(&*reading_, [this] { ReloadClubMembers(); });
             })
      ->Fail(&*reading_, [this](const Failure&) {
        // A club that can't be read is taken as lost, so the stored value is dropped before the
        // restart.
        Get<IClubsModel>()->RemoveStoredClubValue();
        ThrowErrorAndRestart(ClubsError::UserKickedOutOfClub);
      });
}

void ClubAdminPresenter::ReloadClubMembers() {
  shouldReloadClubMembers_ = false;
  const auto clubs = Get<IClubsModel>();
  clubs->SetUserInLeaderboard();
  ClubUserProfilesHelper::Create(clubs, Get<ITournamentsModel>(), Get<IProfileModel>(), ShowRoundStandings())
      ->Then(&*reading_,
             [this](const IClubsModel::Profiles& members) {
               Get<IClubsModel>()->SetClubUserProfiles(members);
               UpdateMembers();
             })
      ->Fail(&*reading_, [this](const Failure&) {
        // ClubMembersUpdated isn't raised on this path, so the view won't enable the UI; it has to
        // happen here.
        EnableUI();
        ThrowErrorAndRestart(Error::GenericError);
      });
}

void ClubAdminPresenter::UpdateMembers() {
  MembersItems.clear();
  for (const auto& member : *Get<IClubsModel>()->ClubUserProfiles()) {
    MembersItems.push_back(MakeRef<IClubMemberDecorator>(member, Get<IProfileModel>()));
  }
  ClubMembersUpdated.Raise();
}

// ---- What can be done with them

void ClubAdminPresenter::UpdateRole(Roles role, std::optional<std::int32_t> memberId) {
  if (!memberId) return;
  // A read begun before the change would bring back the old role. The answers below hang on the
  // presenter itself, as reading_ is empty until GetClubMembers fills it again.
  reading_.reset();
  const auto change = MakeRef<MemberInput>();
  change->Role = role;
  Get<IApplicationModel>()->DisableUI();
  Get<IClubsModel>()
      ->UpdateRole(change, *memberId)
      ->Then(this, &ClubAdminPresenter::GetClubMembers)
      ->Fail(this, [this](const Failure&) { ThrowErrorAndRestart(Error::GenericError); });
}

void ClubAdminPresenter::RemoveMember(std::optional<std::int32_t> memberId) {
  using enum TranslationKeys;
  reading_.reset();
  // Only notes the choice: RemoveUserFromClubPresenter takes it from the model and does the
  // removal. The reload flag is set before the answer is known, so a refusal costs one more read.
  Get<IClubsModel>()->MemberToBeRemoved = memberId;
  shouldReloadClubMembers_ = true;
  ConfirmationPopup.Fire({ADMIN_CLUB_CONFIRM_REMOVE_FROM_CLUB_TEXT,
                          ADMIN_CLUB_CONFIRM_REMOVE_FROM_CLUB_OK_TEXT,
                          ADMIN_CLUB_CONFIRM_REMOVE_FROM_CLUB_CANCEL_TEXT});
}

}  // namespace Veltro
