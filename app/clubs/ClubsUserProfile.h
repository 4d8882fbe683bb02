#pragma once

#include <cstdint>
#include <optional>

#include "app/economy/IProfileModel.h"

namespace Veltro {

// A member of a club: her profile, and her place in the club's own tournament.
struct ClubsUserProfile {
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

}  // namespace Veltro
