/*
 * Takes the player's experience and platform account from the records on the router. Each has its
 * own version gate, so an outdated record changes neither, and a change of user opens both gates
 * for the new player's versions.
 */
#include "app/economy/UserModel.h"

#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void UserModel::Initialize() {
  VeltroContext()->Router()->Subscribe<IPlayer>(this, &UserModel::OnPlayer);
  VeltroContext()->User()->UserChanged.Add(this, &UserModel::OnUserChanged);
}

void UserModel::OnPlayer(const Ref<IPlayer>& player) {
  // The account is checked first, because Pass moves the gate on. A record without an account must
  // not shut out a slightly older one that names it.
  if (player->PlatformAccountId && platformAccountIdGate_.Pass(*player)) {
    platformAccountId_ = player->PlatformAccountId;
  }
  if (experienceGate_.Pass(*player)) userExperience_.SetValue(player->Experience);
}

void UserModel::OnUserChanged(const Ref<IPlayer>&) {
  // The old values stay readable until a record of the next player replaces them.
  experienceGate_.Reset();
  platformAccountIdGate_.Reset();
}

void UserModel::ResetUser() { VeltroContext()->Ebrix()->DeactivatePlatformAccount(); }

}  // namespace Veltro
