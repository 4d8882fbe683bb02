#include "app/ingame/jackpots/JackpotsModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"

namespace Veltro {
namespace {

const Row<ModelLocator> jackpots(11, [](ModelLocator& models) { models.AddModel<JackpotsModel>(); });

}  // namespace
}  // namespace Veltro
