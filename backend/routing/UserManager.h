/*
 * Holds the account, the social accounts and the profile together, and raises events when a record
 * has changed the account.
 */
#pragma once

#include "backend/routing/PlayerData.h"
#include "backend/routing/SocialAccounts.h"
#include "base/Event.h"
#include "contracts/player/PlayerProfile.h"

namespace Veltro {

// All that is known of the player.
class UserManager {
 public:
  // Comes last, after the other two, once for each record that was accepted.
  Event<> Updated;
  Event<> ApiTokenRefreshed;
  Event<> UserChanged;
  // Update doesn't raise it, so a new language in a record isn't adopted by itself.
  Event<> LanguageUpdated;

  Ref<IPlayer> GameAccount() const { return gameAccount_.Player(); }
  SocialAccountsManager& SocialAccounts() { return socialAccounts_; }
  const Ref<DataContracts::IPlayerProfile>& PlayerProfile() const { return playerProfile_; }

  void Update(const Ref<IPlayer>& record);
  void SetPlayerProfile(const Ref<DataContracts::IPlayerProfile>& profile) { playerProfile_ = profile; }

 private:
  PlayerData gameAccount_;
  SocialAccountsManager socialAccounts_;
  Ref<DataContracts::IPlayerProfile> playerProfile_;
};

}  // namespace Veltro
