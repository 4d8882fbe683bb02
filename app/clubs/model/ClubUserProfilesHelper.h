#pragma once

#include "app/clubs/IClubsModel.h"

namespace Veltro {

class ITournamentsModel;

// Brings together what is known of a club's members.
struct ClubUserProfilesHelper {
  // One row for each member whose profile is known: those on the tournament's leaderboard first, or, while no
  // standings are shown, the player herself.
  static Ref<Promise<IClubsModel::Profiles>> Create(const Lumen::Handle<IClubsModel>& clubsModel,
                                                    const Lumen::Handle<ITournamentsModel>& tournamentsModel,
                                                    const Lumen::Handle<IProfileModel>& profileModel,
                                                    bool showRoundStandings);

  static void ReorderNoStandings(std::vector<IProfileModel::Profile>& allProfiles,
                                 const IProfileModel::Profile& currentUserProfile);
};

}  // namespace Veltro
