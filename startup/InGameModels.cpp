/*
 * Lists the models for jackpots, notifications and the wheel as static rows, each pairing a place
 * from ModelOrder with the ModelLocator function that adds it.
 */
#include "app/ingame/jackpots/JackpotsModel.h"
#include "app/ingame/jackpots/MtjModel.h"
#include "app/ingame/notifications/NotificationsModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<ModelLocator> jackpots(ModelOrder::Jackpots, &ModelLocator::AddModel<JackpotsModel>);
const Row<ModelLocator> notifications(ModelOrder::Notifications, &ModelLocator::AddModel<NotificationsModel>);
const Row<ModelLocator> wheel(ModelOrder::JackpotWheel, &ModelLocator::AddModel<MtjModel>);

}  // namespace
}  // namespace Veltro
