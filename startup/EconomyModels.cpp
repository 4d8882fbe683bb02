#include "app/economy/UserModel.h"
#include "app/economy/WalletModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"

namespace Veltro {
namespace {

const Row<ModelLocator> user(16, [](ModelLocator& models) { models.AddModel<UserModel>(); });
const Row<ModelLocator> wallet(55, [](ModelLocator& models) { models.AddModel<WalletModel>(); });

}  // namespace
}  // namespace Veltro
