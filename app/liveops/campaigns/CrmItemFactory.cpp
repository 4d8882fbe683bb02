/*
 * Turns a campaign that has arrived into an item of the queue, the banners or the tiles, or, when
 * it is an order, closes a banner or tile that is already there. Create looks up the exact type of
 * the delivery method in Routes and calls the function found there. The kind it passes on, the
 * delivery type together with the target type, is also what listeners are registered under, so
 * both halves must match for them to hear of the item. The manager must be configured by then, as
 * these functions reach for its store.
 */
#include "app/liveops/campaigns/CrmItemFactory.h"

#include "app/liveops/campaigns/CrmItem.h"
#include "app/liveops/campaigns/CrmManager.h"
#include "contracts/campaigns/CrmTarget.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

// Holds references to the parameters of Create, so it must not be kept after that call.
struct ArrivedCrm {
  const Ref<ICrm>& Crm;
  const Ref<CrmManager>& Manager;
  bool IsTopPriority;
  std::optional<DateTime> ShownTime;
};

// A product's target is a catalogue too, and goes to the same listeners.
std::type_index TargetTypeOf(const Ref<ICrmTarget>& target) {
  // Without a target the base type stands in, so that a kind can still be formed.
  if (!target) return typeid(ICrmTarget);
  return dynamic_pointer_cast<ICrmCatalogTarget>(target) ? typeid(ICrmCatalogTarget) : typeid(*target);
}

void AddToQueue(const ArrivedCrm& arrived, const CrmKind& kind) {
  arrived.Manager->Store().Queue.Add(
      MakeRef<CrmQueuedItem>(arrived.Crm, arrived.Manager, kind, arrived.IsTopPriority));
}

void AddToBanners(const ArrivedCrm& arrived, const CrmKind& kind) {
  arrived.Manager->Store().Banners.Add(
      MakeRef<CrmBannerItem>(arrived.Crm, arrived.Manager, kind, arrived.IsTopPriority, arrived.ShownTime));
}

void AddToTiles(const ArrivedCrm& arrived, const CrmKind& kind) {
  arrived.Manager->Store().Tiles.Add(
      MakeRef<CrmTileItem>(arrived.Crm, arrived.Manager, kind, arrived.IsTopPriority, arrived.ShownTime));
}

void TellOfOrder(const ArrivedCrm& order) {
  const auto& logger = order.Manager->Configuration().ActionLogger;
  if (logger) logger->LogEvent("crm_received", order.Crm->OfferId);
}

// No item is made for an order, so its receipt is logged here.
void RemoveBanner(const ArrivedCrm& order, const CrmKind&) {
  TellOfOrder(order);
  // Can't be null: the route was chosen by this very type.
  const auto method = dynamic_pointer_cast<ICrmRemoveBannerDeliveryMethod>(order.Crm->DeliveryMethod);
  if (const auto banner = order.Manager->Store().Banners.Find(method->BannerType)) banner->ForcedClosed();
}

void RemoveTile(const ArrivedCrm& order, const CrmKind&) {
  TellOfOrder(order);
  const auto method = dynamic_pointer_cast<ICrmRemoveImageTileDeliveryMethod>(order.Crm->DeliveryMethod);
  // The match needn't be exact: an order for "abc" also ends a tile called "xabcx" if that one is
  // found first.
  const auto tile = order.Manager->Store().Tiles.TryGetFirstItemLikeOfferId(method->TileActionId);
  if (tile) tile->ForcedClosed();
}

struct CrmRoute {
  std::type_index DeliveryMethod;
  void (*Take)(const ArrivedCrm&, const CrmKind&);
};

const CrmRoute Routes[] = {
    {typeid(ICrmImagePopupDeliveryMethod), AddToQueue},
    {typeid(ICrmDisplayInterstitialAdDeliveryMethod), AddToQueue},
    {typeid(ICrmDynamicDeliveryMethod), AddToQueue},
    {typeid(ICrmInLobbyImageSpecialOfferBannerDeliveryMethod), AddToBanners},
    {typeid(ICrmBannerDynamicDeliveryMethod), AddToBanners},
    {typeid(ICrmTileDynamicDeliveryMethod), AddToTiles},
    {typeid(ICrmImageTileDeliveryMethod), AddToTiles},
    {typeid(ICrmRemoveBannerDeliveryMethod), RemoveBanner},
    {typeid(ICrmRemoveImageTileDeliveryMethod), RemoveTile},
    {typeid(ICrmVariableDeliveryMethod), AddToQueue},
    {typeid(ICrmTileVariableDeliveryMethod), AddToTiles},
    {typeid(ICrmBannerVariableDeliveryMethod), AddToBanners},
};

}  // namespace

void CrmItemFactory::Create(const Ref<ICrm>& crm, const Ref<CrmManager>& manager, bool isTopPriority,
                            std::optional<DateTime> shownTime) {
  const Ref<ICrmDeliveryMethod>& method = crm->DeliveryMethod;
  // Each of these records is a class of its own, so its type alone finds the route.
  const auto route =
      method ? std::ranges::find(Routes, std::type_index(typeid(*method)), &CrmRoute::DeliveryMethod)
             : std::end(Routes);
  // A campaign without a delivery method ends here too.
  if (route == std::end(Routes)) return Log::Warn("CrmItemFactory", "Crm type is not supported");
  route->Take({crm, manager, isTopPriority, shownTime},
              {route->DeliveryMethod, TargetTypeOf(method->Target)});
  Log::Info("CrmItemFactory", "Received new Crm");
}

}  // namespace Veltro
