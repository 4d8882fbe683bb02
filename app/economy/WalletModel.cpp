#include "app/economy/WalletModel.h"

#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "contracts/player/Player.h"
#include "core/promises/PromiseFactory.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void WalletModel::Initialize() {
  VeltroContext()->Router()->Subscribe<IPlayer>(this, &WalletModel::OnPlayer);
  VeltroContext()->User()->UserChanged.Add(this, &WalletModel::OnUserChanged);
}

void WalletModel::Dispose() {
  VeltroContext()->Router()->Unsubscribe<IPlayer>(this, &WalletModel::OnPlayer);
  VeltroContext()->User()->UserChanged.Remove(this, &WalletModel::OnUserChanged);
}

// Answers can overtake each other, so an older record is ignored. One without a version always counts.
void WalletModel::OnPlayer(const Ref<IPlayer>& player) {
  if (player->UpdateVersion) {
    if (*player->UpdateVersion <= serverBalanceUpdateVersion_) return;
    serverBalanceUpdateVersion_ = *player->UpdateVersion;
  }
  serverBalance_.SetValue(player->Balance);
}

Ref<Promise<>> WalletModel::InitializeWallet() { return PromiseFactory::CreateFulfilledPromise(); }

}  // namespace Veltro
