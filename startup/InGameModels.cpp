#include "app/ingame/jackpots/JackpotsModel.h"
#include "app/ingame/jackpots/MtjModel.h"
#include "app/ingame/notifications/NotificationsModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"

namespace Veltro {
namespace {

const Row<ModelLocator> jackpots(11, [](ModelLocator& models) { models.AddModel<JackpotsModel>(); });
const Row<ModelLocator> notifications(30,
                                      [](ModelLocator& models) { models.AddModel<NotificationsModel>(); });
const Row<ModelLocator> wheel(32, [](ModelLocator& models) { models.AddModel<MtjModel>(); });

}  // namespace
}  // namespace Veltro
