#include "app/ingame/NotificationsModel.h"
#include "app/ingame/jackpots/JackpotsModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"

namespace Veltro {
namespace {

const Row<ModelLocator> jackpots(11, [](ModelLocator& models) { models.AddModel<JackpotsModel>(); });
const Row<ModelLocator> notifications(30,
                                      [](ModelLocator& models) { models.AddModel<NotificationsModel>(); });

}  // namespace
}  // namespace Veltro
