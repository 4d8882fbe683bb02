/*
 * Builds the rows that describe a club's members by joining three sources on the user id: the
 * club's member list, the players' profiles and the tournament's standings. Create first has the
 * clubs model put its members in order, then requests the profiles by the ordered ids, and turns
 * the answer into rows. The standings, members and own profile are captured when the request is
 * made, so a row mixes no later state into them.
 */
#include "app/clubs/model/ClubUserProfilesHelper.h"

#include <algorithm>

#include "app/competitions/ITournamentsModel.h"
#include "core/promises/Follow.h"

namespace Veltro {
namespace {

using Standings = List<Ref<TournamentsClient::ILeaderboardItem>>;

Standings StandingsOf(const ITournamentsModel& tournaments) {
  return tournaments.IsThereALeaderboard() ? tournaments.Leaderboard()->Instance->Leaderboard : EmptyList();
}

template <class Record>
Ref<Record> WithUser(const List<Ref<Record>>& records, std::int32_t userId) {
  // The first match wins; null tells the caller that the user has no record in this list.
  const auto found = std::ranges::find(*records, userId, [](const auto& each) { return each->UserId; });
  return found == records->end() ? nullptr : *found;
}

Ref<IClubsUserProfile> RowOf(const IProfileModel::Profile& profile, const List<Ref<IClubMembers>>& members,
                             const Standings& standings) {
  const auto row = MakeRef<IClubsUserProfile>();
  row->UserInClub = WithUser(members, profile->UserId);
  row->ProfileInfo = profile;
  // Without a standing the row shows 0 points and no rank.
  row->UserPoints = 0;
  if (const auto standing = WithUser(standings, profile->UserId)) {
    row->UserRank = standing->UserRank;
    // Keeps the 64-bit points within 0 and the 32-bit maximum: -5 becomes 0, and 3,000,000,000
    // becomes 2,147,483,647 where a bare cast would not keep the value.
    row->UserPoints = static_cast<std::int32_t>(std::clamp<std::int64_t>(
        standing->UserPoints.value_or(0), 0, std::numeric_limits<std::int32_t>::max()));
  }
  return row;
}

}  // namespace

Ref<Promise<IClubsModel::Profiles>> ClubUserProfilesHelper::Create(
    const Lumen::Handle<IClubsModel>& clubsModel, const Lumen::Handle<ITournamentsModel>& tournamentsModel,
    const Lumen::Handle<IProfileModel>& profileModel, bool showRoundStandings) {
  const auto standings = StandingsOf(*tournamentsModel);
  // Has to come before the ids are read below, since it is what sets both the ordered members and
  // their ids.
  clubsModel->SetOrderedClubMembers(standings);
  return Following<IClubsModel::Profiles>(
      profileModel->RetrieveProfiles(clubsModel->OrderedClubMembersIds()),
      [members = clubsModel->OrderedClubMembers(), standings, showRoundStandings,
       own = clubsModel->ClubsUserProfile()->ProfileInfo](const auto& answer) {
        std::vector<IProfileModel::Profile> profiles;
        if (answer->PlayerProfiles) profiles = *answer->PlayerProfiles;
        // Null profiles go first, because the reordering and RowOf both read UserId from each one.
        std::erase(profiles, nullptr);
        if (!showRoundStandings) ReorderNoStandings(profiles, own);
        std::vector<Ref<IClubsUserProfile>> rows;
        for (const auto& profile : profiles) rows.push_back(RowOf(profile, members, standings));
        return MakeList(std::move(rows));
      });
}

void ClubUserProfilesHelper::ReorderNoStandings(std::vector<IProfileModel::Profile>& allProfiles,
                                                const IProfileModel::Profile& currentUserProfile) {
  if (!currentUserProfile) return;
  const auto own = std::ranges::find(allProfiles, currentUserProfile->UserId,
                                     [](const auto& each) { return each->UserId; });
  // Moves her to the front and keeps the others in order: with her third, A, B, her, D becomes
  // her, A, B, D. If her profile isn't among them, nothing moves.
  if (own != allProfiles.end()) std::rotate(allProfiles.begin(), own, own + 1);
}

}  // namespace Veltro
