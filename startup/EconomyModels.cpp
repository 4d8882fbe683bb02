#include "app/economy/WalletModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"

namespace Veltro {
namespace {

const Row<ModelLocator> wallet(55, [](ModelLocator& models) { models.AddModel<WalletModel>(); });

}  // namespace
}  // namespace Veltro
