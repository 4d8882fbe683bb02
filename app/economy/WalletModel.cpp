#include "app/economy/WalletModel.h"

#include "core/promises/PromiseFactory.h"

namespace Veltro {

Ref<Promise<>> WalletModel::InitializeWallet() { return PromiseFactory::CreateFulfilledPromise(); }

}  // namespace Veltro
