#pragma once

#include <cstdint>
#include <optional>

#include "app/economy/IProfileModel.h"
#include "contracts/clubs/Club.h"

namespace Veltro {

// A member of a club: her place in it, her profile, and her standing in the club's own tournament.
struct ClubsUserProfile {
  Ref<IClubMembers> UserInClub;
  Ref<PlayerProfileClient::IPlayerProfile> ProfileInfo;
  std::optional<std::int32_t> UserPoints;
  std::optional<std::int32_t> UserRank;

  void SetProfileInfo(const Ref<PlayerProfileClient::IPlayerProfile>& profile) { ProfileInfo = profile; }
};
using IClubsUserProfile = ClubsUserProfile;

// Asks for the screen of a player's profile.
struct PlayerInfoWithContext {
  bool IsSelf = false;
  Ref<IClubsUserProfile> PlayerClubsProfile;
};

// Asks for the screen that welcomes the player to a club.
struct ClubWithContext {
  bool JustCreated = false;
  Ref<ClubsClient::IClub> Club;
};

}  // namespace Veltro
