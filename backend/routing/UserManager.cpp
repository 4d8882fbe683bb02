/*
 * Merges a record into the account and finds out what to announce by comparing the values from
 * before with those after.
 */
#include "backend/routing/UserManager.h"

namespace Veltro {

void UserManager::Update(const Ref<IPlayer>& record) {
  const Ref<IPlayer> player = GameAccount();
  // Copied beforehand, as the update changes this same player.
  const Text token = player->ApiToken;
  const Text account = player->GameAccountId;
  if (!gameAccount_.TryUpdate(record)) return;

  if (player->GameAccountId != account) UserChanged.Raise();
  if (player->ApiToken != token && !Trim(player->ApiToken.value_or("")).empty()) ApiTokenRefreshed.Raise();
  Updated.Raise();
}

}  // namespace Veltro
