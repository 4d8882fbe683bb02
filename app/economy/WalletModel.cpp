#include "app/economy/WalletModel.h"

#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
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

void WalletModel::OnPlayer(const Ref<IPlayer>& player) {
  if (serverBalanceGate_.Pass(*player)) serverBalance_.SetValue(player->Balance);
}

Ref<Promise<>> WalletModel::InitializeWallet() { return PromiseFactory::CreateFulfilledPromise(); }

}  // namespace Veltro
