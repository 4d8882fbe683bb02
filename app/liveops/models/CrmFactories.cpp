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

template <class T, class Record>
const T* As(const Record& record) {
  return dynamic_cast<const T*>(&record);
}

// What the item leads to: one target, or the several in it.
std::vector<Ref<ICrmTarget>> TargetsOf(const ICrmItem& item) {
  const auto method = item.DeliveryMethod();
  if (!method || !method->Target) return {};
  const auto several = As<CrmMultipleTarget>(*method->Target);
  if (!several) return {method->Target};
  return several->Targets ? *several->Targets : std::vector<Ref<ICrmTarget>>();
}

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
  const bool hasFrame = frame.value_or(true);
  const bool hasCloseButton = closeButton.value_or(true);
  if (const auto detail = As<CrmUserProvidedDetailTarget>(target)) {
    return MakeRef<LiveOpsFormDisplayAction>(image, hasFrame, hasCloseButton, detail->TextFieldHeightRatio,
                                             static_cast<FormType>(detail->DetailType),
                                             detail->DetailTypeString);
  }
  if (const auto catalogs = As<CrmCatalogTarget>(target)) {
    const auto catalog = FindCatalog(*catalogs, false);
    if (!catalog || !catalog->Products || catalog->Products->empty()) {
      throw InvalidOperationException("The campaign has nothing to sell");
    }
    return MakeRef<LiveOpsCatalogDisplayAction>(image, hasFrame, hasCloseButton, catalog->Products);
  }
  const auto several = As<CrmMultipleTarget>(target);
  if (several && several->TargetToAward == AwardInstruction::UserChoice) {
    return MakeRef<LiveOpsMultipleChoiceDisplayAction>(image, hasFrame, hasCloseButton);
  }
  return MakeRef<LiveOpsImageDisplayAction>(image, hasFrame, hasCloseButton);
}

// ---- What it does

List<Ref<IGameConfiguration>> UnlockedGames(IAllocatedItem& item, const GameById& getGameById) {
  if (item.ItemType != AllocatedItemType::GameUnlock || !item.GameIds) return EmptyList();
  std::vector<Ref<IGameConfiguration>> games;
  for (const std::int32_t id : *item.GameIds) {
    if (const auto game = getGameById(id)) games.push_back(game);
  }
  return MakeList(std::move(games));
}

// ---- Where the player goes next

Ref<ILiveOpsEndLocation> InGame(std::int32_t gameId, const GameById& getGameById) {
  const auto game = getGameById(gameId);
  return game ? MakeRef<LiveOpsGameEndLocation>(game) : nullptr;
}

Ref<ILiveOpsEndLocation> InCategory(GameCategory category) {
  return category == GameCategory::Unknown ? nullptr : MakeRef<LiveOpsCategoryEndLocation>(category);
}

// A place that was sent along goes before the one that the target is about.
Ref<ILiveOpsEndLocation> EndLocationOf(ICrmTarget& target, const Text& offerId, const GameById& games) {
  if (const auto place = dynamic_pointer_cast<ICrmGameEndLocation>(target.EndLocation)) {
    return InGame(place->GameId, games);
  }
  if (const auto place = dynamic_pointer_cast<ICrmGameCategoryEndLocation>(target.EndLocation)) {
    return InCategory(place->GameCategory);
  }
  if (const auto game = As<CrmGameTarget>(target)) return InGame(game->GameId, games);
  if (const auto category = As<CrmGameCategoryTarget>(target)) return InCategory(category->GameCategory);
  if (const auto catalogs = As<CrmCatalogTarget>(target)) {
    return MakeRef<LiveOpsProductEndLocation>(FindCatalog(*catalogs, false), FindCatalog(*catalogs, true),
                                              offerId);
  }
  return nullptr;
}

}  // namespace

Ref<Lumen::Texture> PictureOf(const ICrmItem& item, std::size_t index) {
  const auto assets = item.Assets();
  return assets ? assets->Picture(index) : MakeRef<Lumen::Texture>(1, 1);
}

bool IsPicture(const Lumen::Texture& texture) { return texture.Width() > 1 && texture.Height() > 1; }

Ref<ILiveOpsDisplayAction> CrmDisplayActionFactory::Create(const ICrmItem& item) {
  const auto method = item.DeliveryMethod();
  if (!method || !method->Target) return nullptr;
  if (As<CrmDisplayInterstitialAdDeliveryMethod>(*method)) return MakeRef<LiveOpsInterstitialDisplayAction>();
  if (const auto page = As<CrmBaseDynamicDeliveryMethod>(*method)) {
    return MakeRef<LiveOpsWebViewDisplayAction>(page->Url, page->PopupScale, method);
  }
  if (const auto page = As<CrmTileDynamicDeliveryMethod>(*method)) {
    return MakeRef<LiveOpsWebViewDisplayAction>(page->SecondaryUrl, page->PopupScale, method);
  }

  if (!item.Assets()) return nullptr;
  if (const auto tile = As<CrmImageTileDeliveryMethod>(*method)) {
    if (tile->SecondaryUrl.value_or("").empty()) return MakeRef<LiveOpsNoneDisplayAction>();
    return ShowImage(*method->Target, PictureOf(item, TileImageIndex), tile->ShowFrame,
                     tile->ShowCloseButton);
  }
  const auto image = PictureOf(item, DefaultImageIndex);
  if (As<CrmInLobbyImageSpecialOfferBannerDeliveryMethod>(*method)) {
    return ShowImage(*method->Target, image, false, true);
  }
  if (const auto popup = As<CrmImagePopupDeliveryMethod>(*method)) {
    return ShowImage(*method->Target, image, popup->ShowFrame, popup->ShowCloseButton);
  }
  return nullptr;
}

Ref<ILiveOpsTargetAction> CrmTargetActionFactory::Create(ICrmTarget& target) {
  if (const auto coins = As<CrmCoinsTarget>(target)) {
    return MakeRef<LiveOpsCoinsTargetAction>(coins->CoinsAmount);
  }
  if (const auto loyalty = As<CrmLoyaltyPointsTarget>(target); loyalty && loyalty->Points) {
    return MakeRef<LiveOpsLoyaltyPointsTargetAction>(*loyalty->Points);
  }
  if (As<CrmFacebookConnectTarget>(target)) return MakeRef<LiveOpsFacebookTargetAction>();
  if (As<CrmShopTarget>(target) || As<CrmCatalogTarget>(target)) return MakeRef<LiveOpsShopTargetAction>();
  if (As<CrmProvidedEmailTarget>(target) || As<CrmUserProvidedDetailTarget>(target)) {
    return MakeRef<LiveOpsFormTargetAction>();
  }
  if (const auto allocated = As<CrmAllocatedItemTarget>(target); allocated && allocated->AllocatedItem) {
    const auto& item = allocated->AllocatedItem;
    return MakeRef<LiveOpsAllocatedItemTargetAction>(item, UnlockedGames(*item, getGameById_));
  }
  if (const auto link = As<CrmUrlTarget>(target)) return MakeRef<LiveOpsUrlTargetAction>(link->TargetUrl);
  if (As<CrmPushNotificationsTarget>(target)) return MakeRef<LiveOpsPushNotificationTargetAction>();
  if (const auto place = As<CrmGameUiTarget>(target)) {
    return MakeRef<LiveOpsGameUiTargetAction>(place->UiElementType, place->ElementId);
  }
  if (const auto box = As<CrmCollectablesBoxTarget>(target)) {
    return MakeRef<LiveOpsCollectablesBoxTargetAction>(box->AlbumId, box->TierId, box->OpenBox,
                                                       box->BoxModifierCategory);
  }
  if (const auto advert = As<CrmDisplayAdTarget>(target)) {
    return MakeRef<LiveOpsDisplayAdTargetAction>(advert->PlacementName);
  }
  if (const auto item = As<CrmLiveOpsCollectibleTarget>(target)) {
    return MakeRef<LiveOpsCollectibleTargetAction>(item->EventInternalName, item->CollectibleInternalName,
                                                   item->Quantity, item->ApplyOnTrigger);
  }
  if (As<CrmAppSettingsTarget>(target)) return MakeRef<LiveOpsAppSettingsTargetAction>();
  if (As<CrmAppTrackingPermissionTarget>(target)) return MakeRef<LiveOpsAppTrackingPermissionTargetAction>();
  if (const auto link = As<CrmQuodriTarget>(target)) {
    return MakeRef<LiveOpsQuodriTargetAction>(link->TargetUrl);
  }
  return MakeRef<LiveOpsNoneTargetAction>();
}

std::vector<Ref<ILiveOpsTargetAction>> CrmTargetActionFactory::CreateMany(const ICrmItem& item) {
  std::vector<Ref<ILiveOpsTargetAction>> actions;
  for (const auto& target : TargetsOf(item)) actions.push_back(Create(*target));
  return actions;
}

std::vector<Ref<ILiveOpsEndLocation>> CrmEndLocationFactory::CreateMany(const ICrmItem& item) {
  std::vector<Ref<ILiveOpsEndLocation>> places;
  for (const auto& target : TargetsOf(item)) {
    places.push_back(EndLocationOf(*target, item.OfferId(), getGameById_));
  }
  return places;
}

}  // namespace Veltro
