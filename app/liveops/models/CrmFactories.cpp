/*
 * Works out from the runtime types of a campaign's delivery method and target how it is shown,
 * what it does and where the player goes next. The delivery method picks between a web page, an
 * advert and a picture, and for a picture the target picks the kind of popup. Actions come from
 * the Kinds table, end locations from a chain of casts. Both go through TargetsOf, so their lists
 * have the same length and order.
 */
#include "app/liveops/models/CrmFactories.h"

#include <algorithm>

#include "app/liveops/LiveOpsDisplayActions.h"
#include "app/liveops/LiveOpsEndLocations.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "contracts/store/Catalog.h"

namespace Veltro {
namespace {

// Where a campaign keeps the picture of its popup. A tile's own picture comes first.
constexpr std::size_t DefaultImageIndex = 0;
constexpr std::size_t TileImageIndex = 1;

// Null if the record is of another type, so callers use it both as the test and as the access. The
// pointer owns nothing: the record must outlive it.
template <class T, class Record>
const T* As(const Record& record) {
  return dynamic_cast<const T*>(&record);
}

// What the item leads to: one target, or the several in it.
std::vector<Ref<ICrmTarget>> TargetsOf(const ICrmItem& item) {
  const auto method = item.DeliveryMethod();
  if (!method || !method->Target) return {};
  const auto several = As<CrmMultipleTarget>(*method->Target);
  // Only one level is opened: a multiple target inside another is returned as it is.
  if (!several) return {method->Target};
  return several->Targets ? *several->Targets : std::vector<Ref<ICrmTarget>>();
}

// The first catalogue that is an upsale, or the first that isn't. With only an upsale in the list,
// asking for false gives null.
Ref<ICatalog> FindCatalog(const CrmCatalogTarget& target, bool isUpsale) {
  if (!target.Catalogs) return nullptr;
  const auto found = std::ranges::find_if(*target.Catalogs, [isUpsale](const Ref<ICatalog>& catalog) {
    return (catalog->Type == CatalogType::Upsale) == isUpsale;
  });
  return found == target.Catalogs->end() ? nullptr : *found;
}

// ---- How it is shown

Ref<ILiveOpsDisplayAction> ShowImage(ICrmTarget& target, const Ref<Lumen::Texture>& image,
                                     std::optional<bool> frame, std::optional<bool> closeButton) {
  if (!IsPicture(*image)) return nullptr;  // nobody could tell what a press would do, or cost
  // A setting that wasn't sent counts as true.
  const bool hasFrame = frame.value_or(true);
  const bool hasCloseButton = closeButton.value_or(true);
  if (const auto detail = As<CrmUserProvidedDetailTarget>(target)) {
    return MakeRef<LiveOpsFormDisplayAction>(image, hasFrame, hasCloseButton, detail->TextFieldHeightRatio,
                                             static_cast<FormType>(detail->DetailType),
                                             detail->DetailTypeString);
  }
  if (const auto catalogs = As<CrmCatalogTarget>(target)) {
    const auto catalog = FindCatalog(*catalogs, false);
    // An upsale alone isn't enough, as FindCatalog is asked for a regular catalogue. The exception
    // leaves CrmDisplayActionFactory::Create, which returns no null in this case.
    if (!catalog || !catalog->Products || catalog->Products->empty()) {
      throw InvalidOperationException("The campaign has nothing to sell");
    }
    return MakeRef<LiveOpsCatalogDisplayAction>(image, hasFrame, hasCloseButton, catalog->Products);
  }
  // Any other instruction for the award falls through to the plain picture.
  const auto several = As<CrmMultipleTarget>(target);
  if (several && several->TargetToAward == AwardInstruction::UserChoice) {
    return MakeRef<LiveOpsMultipleChoiceDisplayAction>(image, hasFrame, hasCloseButton);
  }
  return MakeRef<LiveOpsImageDisplayAction>(image, hasFrame, hasCloseButton);
}

// ---- What it does

template <class TTarget, class TValue>
const TValue& ValueOf(ICrmTarget& target, TValue TTarget::*member) {
  // The cast is to a reference, so a target of the wrong type throws std::bad_cast. The result
  // refers into the target and copies nothing.
  return dynamic_cast<const TTarget&>(target).*member;
}

// Ids that getGameById doesn't know are left out, so the list can be shorter than GameIds: two ids
// with one unknown give one game.
List<Ref<IGameConfiguration>> UnlockedGames(IAllocatedItem& item, const GameById& getGameById) {
  if (item.ItemType != AllocatedItemType::GameUnlock || !item.GameIds) return EmptyList();
  std::vector<Ref<IGameConfiguration>> games;
  for (const std::int32_t id : *item.GameIds) {
    if (const auto game = getGameById(id)) games.push_back(game);
  }
  return MakeList(std::move(games));
}

// Makes an action of these members of the target.
template <class TAction, auto... Members>
Ref<ILiveOpsTargetAction> Do([[maybe_unused]] ICrmTarget& target, const GameById&) {
  // The pack becomes the constructor's arguments in the order written in the table, so that order
  // has to fit TAction. Without members the target isn't read at all, hence the attribute.
  return MakeRef<TAction>(ValueOf(target, Members)...);
}

// Has the signature of CrmTargetKind::Action, so it serves both in the rows of the table and as
// the fallback of AwardPoints, AwardItem and Create.
constexpr auto DoNothing = &Do<LiveOpsNoneTargetAction>;

// The cast isn't checked, so the target must be a CrmLoyaltyPointsTarget. Missing points become an
// action that does nothing.
Ref<ILiveOpsTargetAction> AwardPoints(ICrmTarget& target, const GameById& getGameById) {
  const auto& points = As<CrmLoyaltyPointsTarget>(target)->Points;
  if (!points) return DoNothing(target, getGameById);
  return MakeRef<LiveOpsLoyaltyPointsTargetAction>(*points);
}

// Like AwardPoints, it needs the right type of target. The unlocked games are looked up when the
// action is made, not when it runs.
Ref<ILiveOpsTargetAction> AwardItem(ICrmTarget& target, const GameById& getGameById) {
  const auto& item = As<CrmAllocatedItemTarget>(target)->AllocatedItem;
  if (!item) return DoNothing(target, getGameById);
  return MakeRef<LiveOpsAllocatedItemTargetAction>(item, UnlockedGames(*item, getGameById));
}

constexpr bool Offered = true;
constexpr bool NotOffered = false;

// Looked up by exact runtime type, so a subclass of a listed type needs a row of its own.
// IsOffered doesn't affect the lookup: a target that isn't offered still gets the action in its
// row.
const CrmTargetKind Kinds[] = {
    {typeid(ICrmBlankTarget), Offered, DoNothing},
    {typeid(ICrmGameTarget), Offered, DoNothing},  // its end location leads there
    {typeid(ICrmGameCategoryTarget), Offered, DoNothing},
    {typeid(ICrmMultipleTarget), Offered, DoNothing},  // those in it have actions of their own
    {typeid(ICrmUrlTarget), Offered, Do<LiveOpsUrlTargetAction, &CrmUrlTarget::TargetUrl>},
    {typeid(ICrmShopTarget), Offered, Do<LiveOpsShopTargetAction>},
    {typeid(ICrmProductTarget), Offered, Do<LiveOpsShopTargetAction>},
    {typeid(ICrmCatalogTarget), Offered, Do<LiveOpsShopTargetAction>},
    {typeid(ICrmFacebookConnectTarget), Offered, Do<LiveOpsFacebookTargetAction>},
    {typeid(ICrmUserProvidedDetailTarget), Offered, Do<LiveOpsFormTargetAction>},
    {typeid(ICrmProvidedEmailTarget), NotOffered, Do<LiveOpsFormTargetAction>},
    {typeid(ICrmCoinsTarget), Offered, Do<LiveOpsCoinsTargetAction, &CrmCoinsTarget::CoinsAmount>},
    {typeid(ICrmLoyaltyPointsTarget), Offered, AwardPoints},
    {typeid(ICrmAllocatedItemTarget), Offered, AwardItem},
    {typeid(ICrmCollectablesBoxTarget), Offered,
     Do<LiveOpsCollectablesBoxTargetAction, &CrmCollectablesBoxTarget::AlbumId,
        &CrmCollectablesBoxTarget::TierId, &CrmCollectablesBoxTarget::OpenBox,
        &CrmCollectablesBoxTarget::BoxModifierCategory>},
    {typeid(ICrmLiveOpsCollectibleTarget), Offered,
     Do<LiveOpsCollectibleTargetAction, &CrmLiveOpsCollectibleTarget::EventInternalName,
        &CrmLiveOpsCollectibleTarget::CollectibleInternalName, &CrmLiveOpsCollectibleTarget::Quantity,
        &CrmLiveOpsCollectibleTarget::ApplyOnTrigger>},
    {typeid(ICrmGameUiTarget), Offered,
     Do<LiveOpsGameUiTargetAction, &CrmGameUiTarget::UiElementType, &CrmGameUiTarget::ElementId>},
    {typeid(ICrmDisplayAdTarget), Offered,
     Do<LiveOpsDisplayAdTargetAction, &CrmDisplayAdTarget::PlacementName>},
    {typeid(ICrmPushNotificationsTarget), NotOffered, Do<LiveOpsPushNotificationTargetAction>},
    {typeid(ICrmAppSettingsTarget), Offered, Do<LiveOpsAppSettingsTargetAction>},
    {typeid(ICrmAppTrackingPermissionTarget), Offered, Do<LiveOpsAppTrackingPermissionTargetAction>},
    {typeid(ICrmQuodriTarget), Offered, Do<LiveOpsQuodriTargetAction, &CrmQuodriTarget::TargetUrl>},
    {typeid(ICrmRateUsTarget), NotOffered, DoNothing},
    {typeid(ICrmCorrimPointsTarget), NotOffered, DoNothing},
    {typeid(ICrmBadgeTarget), NotOffered, DoNothing},
    {typeid(ICrmGemsTarget), NotOffered, DoNothing},
    {typeid(ICrmRewardPackTarget), NotOffered, DoNothing},
};

// ---- Where the player goes next

Ref<ILiveOpsEndLocation> InGame(std::int32_t gameId, const GameById& getGameById) {
  // An unknown game gives no place, rather than a place without a game.
  const auto game = getGameById(gameId);
  return game ? MakeRef<LiveOpsGameEndLocation>(game) : nullptr;
}

Ref<ILiveOpsEndLocation> InCategory(GameCategory category) {
  return category == GameCategory::Unknown ? nullptr : MakeRef<LiveOpsCategoryEndLocation>(category);
}

// A place that was sent along goes before the one that the target is about.
Ref<ILiveOpsEndLocation> EndLocationOf(ICrmTarget& target, const Text& offerId, const GameById& games) {
  // A place that was sent is final even if it can't be resolved: an unknown GameId here gives
  // null, and the target's own game isn't tried.
  if (const auto place = dynamic_pointer_cast<ICrmGameEndLocation>(target.EndLocation)) {
    return InGame(place->GameId, games);
  }
  if (const auto place = dynamic_pointer_cast<ICrmGameCategoryEndLocation>(target.EndLocation)) {
    return InCategory(place->GameCategory);
  }
  if (const auto game = As<CrmGameTarget>(target)) return InGame(game->GameId, games);
  if (const auto category = As<CrmGameCategoryTarget>(target)) return InCategory(category->GameCategory);
  if (const auto catalogs = As<CrmCatalogTarget>(target)) {
    // Either catalogue may be null: the first without a regular one, the second without an upsale.
    return MakeRef<LiveOpsProductEndLocation>(FindCatalog(*catalogs, false), FindCatalog(*catalogs, true),
                                              offerId);
  }
  return nullptr;
}

}  // namespace

// An item without assets gets a texture of 1 by 1, which IsPicture turns down.
Ref<Lumen::Texture> PictureOf(const ICrmItem& item, std::size_t index) {
  const auto assets = item.Assets();
  return assets ? assets->Picture(index) : MakeRef<Lumen::Texture>(1, 1);
}

// Both sides have to exceed one pixel: 3 by 2 is a picture, 200 by 1 isn't.
bool IsPicture(const Lumen::Texture& texture) { return texture.Width() > 1 && texture.Height() > 1; }

Ref<ILiveOpsDisplayAction> CrmDisplayActionFactory::Create(const ICrmItem& item) {
  const auto method = item.DeliveryMethod();
  if (!method || !method->Target) return nullptr;
  // An advert and the web pages need no downloaded picture, so they are settled before the assets
  // are checked.
  if (As<CrmDisplayInterstitialAdDeliveryMethod>(*method)) return MakeRef<LiveOpsInterstitialDisplayAction>();
  if (const auto page = As<CrmBaseDynamicDeliveryMethod>(*method)) {
    return MakeRef<LiveOpsWebViewDisplayAction>(page->Url, page->PopupScale, method);
  }
  if (const auto page = As<CrmTileDynamicDeliveryMethod>(*method)) {
    return MakeRef<LiveOpsWebViewDisplayAction>(page->SecondaryUrl, page->PopupScale, method);
  }

  if (!item.Assets()) return nullptr;
  if (const auto tile = As<CrmImageTileDeliveryMethod>(*method)) {
    // Without a second address the tile gets an action that shows nothing. That differs from null,
    // the answer for what can't be shown.
    if (tile->SecondaryUrl.value_or("").empty()) return MakeRef<LiveOpsNoneDisplayAction>();
    return ShowImage(*method->Target, PictureOf(item, TileImageIndex), tile->ShowFrame,
                     tile->ShowCloseButton);
  }
  const auto image = PictureOf(item, DefaultImageIndex);
  if (As<CrmInLobbyImageSpecialOfferBannerDeliveryMethod>(*method)) {
    // The banner's popup has fixed settings: no frame, but a close button.
    return ShowImage(*method->Target, image, false, true);
  }
  if (const auto popup = As<CrmImagePopupDeliveryMethod>(*method)) {
    return ShowImage(*method->Target, image, popup->ShowFrame, popup->ShowCloseButton);
  }
  return nullptr;
}

// The span points at a static array, so callers may keep it.
std::span<const CrmTargetKind> CrmTargetKinds() { return Kinds; }

Ref<ILiveOpsTargetAction> CrmTargetActionFactory::Create(ICrmTarget& target) {
  // typeid of a reference gives the type of the object itself, not ICrmTarget. A target without a
  // row does nothing, rather than make the campaign fail.
  const auto kind = std::ranges::find(Kinds, std::type_index(typeid(target)), &CrmTargetKind::Record);
  return (kind == std::end(Kinds) ? DoNothing : kind->Action)(target, getGameById_);
}

std::vector<Ref<ILiveOpsTargetAction>> CrmTargetActionFactory::CreateMany(const ICrmItem& item) {
  std::vector<Ref<ILiveOpsTargetAction>> actions;
  for (const auto& target : TargetsOf(item)) actions.push_back(Create(*target));
  return actions;
}

std::vector<Ref<ILiveOpsEndLocation>> CrmEndLocationFactory::CreateMany(const ICrmItem& item) {
  std::vector<Ref<ILiveOpsEndLocation>> places;
  for (const auto& target : TargetsOf(item)) {
    // A null is added too, so that the index still matches the one in the list of actions.
    places.push_back(EndLocationOf(*target, item.OfferId(), getGameById_));
  }
  return places;
}

}  // namespace Veltro
