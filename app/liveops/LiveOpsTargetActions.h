/*
 * Describes as data what follows when the player has acted on an item, with a type for each kind
 * of effect. The router casts the action to find its road, so even a struct without fields carries
 * meaning through its type. Actions that take time derive from the promise kind, whose outcome
 * exists from the start: a screen can listen first, and the work started by the click is relayed
 * into it later. Apart from that outcome, the fields are const.
 */
#pragma once

#include <cstdint>

#include "base/Text.h"
#include "contracts/campaigns/CrmTarget.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/player/AllocatedItem.h"
#include "core/promises/Follow.h"

namespace Veltro {

// What an item of the live operations does when the player has acted on it. Its class chooses the road.
struct LiveOpsTargetAction {
  virtual ~LiveOpsTargetAction() = default;
};
using ILiveOpsTargetAction = const LiveOpsTargetAction;

// One that takes a while. Screens can wait for its outcome before the player has clicked.
class LiveOpsPromiseTargetAction : public LiveOpsTargetAction {
 public:
  // Returns a reference to the member, which RenewOutcome replaces. Copy the Ref to go on
  // following the earlier outcome.
  const Ref<Promise<>>& Outcome() const { return outcome_; }
  // The outcome stays the same promise, and ends like this one.
  void SetOutcome(const Ref<Promise<>>& promise) const { RelayTo(promise, outcome_); }
  // For an item that is shown again: what came of it before no longer counts.
  void RenewOutcome() const { outcome_ = MakeRef<Promise<>>(); }

 private:
  // Mutable because actions are handed out as const, and yet the outcome must be set and renewed
  // through them. It is created with the action, so listeners can attach before any click.
  mutable Ref<Promise<>> outcome_ = MakeRef<Promise<>>();
};
using ILiveOpsPromiseTargetAction = const LiveOpsPromiseTargetAction;

struct LiveOpsCoinsTargetAction : LiveOpsPromiseTargetAction {
  explicit LiveOpsCoinsTargetAction(std::int64_t coinsAwarded) : CoinsAwarded(coinsAwarded) {}

  const std::int64_t CoinsAwarded;
};
using ILiveOpsCoinsTargetAction = const LiveOpsCoinsTargetAction;

// Has the same shape as the coins action but is a separate type, so the router can send it down a
// road of its own.
struct LiveOpsLoyaltyPointsTargetAction : LiveOpsPromiseTargetAction {
  explicit LiveOpsLoyaltyPointsTargetAction(std::int64_t pointsAwarded) : PointsAwarded(pointsAwarded) {}

  const std::int64_t PointsAwarded;
};
using ILiveOpsLoyaltyPointsTargetAction = const LiveOpsLoyaltyPointsTargetAction;

// Carries no data of its own; what the player entered goes to the item's Clicked. It still has an
// outcome to wait for.
struct LiveOpsFormTargetAction : LiveOpsPromiseTargetAction {};
using ILiveOpsFormTargetAction = const LiveOpsFormTargetAction;

struct LiveOpsAllocatedItemTargetAction : LiveOpsPromiseTargetAction {
  // An absent list becomes an empty one, so readers can go through Games without a null check.
  LiveOpsAllocatedItemTargetAction(Ref<IAllocatedItem> allocatedItem, List<Ref<IGameConfiguration>> games)
      : AllocatedItem(std::move(allocatedItem)), Games(games ? std::move(games) : EmptyList()) {}

  const Ref<IAllocatedItem> AllocatedItem;
  const List<Ref<IGameConfiguration>> Games;  // never absent
};
using ILiveOpsAllocatedItemTargetAction = const LiveOpsAllocatedItemTargetAction;

// Derives from the root directly, so it has no outcome to wait for. The type alone says what to
// do.
struct LiveOpsFacebookTargetAction : LiveOpsTargetAction {};
using ILiveOpsFacebookTargetAction = const LiveOpsFacebookTargetAction;

struct LiveOpsShopTargetAction : LiveOpsTargetAction {};
using ILiveOpsShopTargetAction = const LiveOpsShopTargetAction;

struct LiveOpsUrlTargetAction : LiveOpsTargetAction {
  explicit LiveOpsUrlTargetAction(Text url) : Url(std::move(url)) {}

  const Text Url;
};
using ILiveOpsUrlTargetAction = const LiveOpsUrlTargetAction;

struct LiveOpsPushNotificationTargetAction : LiveOpsTargetAction {};
using ILiveOpsPushNotificationTargetAction = const LiveOpsPushNotificationTargetAction;

// Opens a part of the app's own screens.
struct LiveOpsGameUiTargetAction : LiveOpsTargetAction {
  LiveOpsGameUiTargetAction(CrmUiElementType uiElementType, Text elementId)
      : UiElementType(uiElementType), ElementId(std::move(elementId)) {}

  // Read it together with ElementId: the first gives the kind of element, the second which one.
  const CrmUiElementType UiElementType;
  const Text ElementId;
};
using ILiveOpsGameUiTargetAction = const LiveOpsGameUiTargetAction;

struct LiveOpsCollectablesBoxTargetAction : LiveOpsTargetAction {
  LiveOpsCollectablesBoxTargetAction(std::int32_t albumId, std::int32_t tierId, bool openBox,
                                     Veltro::BoxModifierCategory boxModifierCategory)
      : AlbumId(albumId), TierId(tierId), OpenBox(openBox), BoxModifierCategory(boxModifierCategory) {}

  const std::int32_t AlbumId;
  const std::int32_t TierId;
  const bool OpenBox;
  // The member hides the enum of the same name inside the struct, hence the qualified type here
  // and in the constructor.
  const Veltro::BoxModifierCategory BoxModifierCategory;
};
using ILiveOpsCollectablesBoxTargetAction = const LiveOpsCollectablesBoxTargetAction;

struct LiveOpsDisplayAdTargetAction : LiveOpsTargetAction {
  explicit LiveOpsDisplayAdTargetAction(Text placementName) : PlacementName(std::move(placementName)) {}

  const Text PlacementName;
};
using ILiveOpsDisplayAdTargetAction = const LiveOpsDisplayAdTargetAction;

// The event and the collectible are given by their internal names and not as objects, so whoever
// applies the action has to look them up.
struct LiveOpsCollectibleTargetAction : LiveOpsTargetAction {
  LiveOpsCollectibleTargetAction(Text eventInternalName, Text collectibleInternalName, std::int32_t quantity,
                                 bool applyOnTrigger)
      : EventInternalName(std::move(eventInternalName)),
        CollectibleInternalName(std::move(collectibleInternalName)),
        Quantity(quantity),
        ApplyOnTrigger(applyOnTrigger) {}

  const Text EventInternalName;
  const Text CollectibleInternalName;
  const std::int32_t Quantity;
  const bool ApplyOnTrigger;
};
using ILiveOpsCollectibleTargetAction = const LiveOpsCollectibleTargetAction;

struct LiveOpsAppSettingsTargetAction : LiveOpsTargetAction {};
using ILiveOpsAppSettingsTargetAction = const LiveOpsAppSettingsTargetAction;

struct LiveOpsAppTrackingPermissionTargetAction : LiveOpsTargetAction {};
using ILiveOpsAppTrackingPermissionTargetAction = const LiveOpsAppTrackingPermissionTargetAction;

// Holds a Url like LiveOpsUrlTargetAction but isn't derived from it, so a cast to that type fails
// and the router's road for URLs doesn't serve it.
struct LiveOpsQuodriTargetAction : LiveOpsTargetAction {
  explicit LiveOpsQuodriTargetAction(Text url) : Url(std::move(url)) {}

  const Text Url;
};
using ILiveOpsQuodriTargetAction = const LiveOpsQuodriTargetAction;

// Differs from having no action at all. The router sends this one to NoneTrigger whatever the
// item's state, while a null action matches no road and ends at ClosedTrigger.
struct LiveOpsNoneTargetAction : LiveOpsTargetAction {};
using ILiveOpsNoneTargetAction = const LiveOpsNoneTargetAction;

}  // namespace Veltro
