/*
 * Turns the JSON of a campaign's target, and of the place where the player ends up, into typed
 * objects. Each of the two factories looks up the type word in a table, lets ReadKind build and
 * read the matching class, and falls back to the plain base class when there is no match. The Read
 * overrides first call their base's Read for the shared fields and then take their own keys.
 * CrmTarget::Read calls the end location factory, and CrmMultipleTarget::Read calls the target
 * factory again for its items, so targets can nest.
 */
#include "contracts/campaigns/CrmTarget.h"

#include "contracts/store/Catalog.h"

namespace Veltro {
namespace {

// Shared by the end location and the target that name a game category. Without the key the
// category keeps its value, which is Unknown in a new object; a value that has no text is still
// passed on, as an empty one.
void ReadCategory(const JsonValue& json, GameCategory& category) {
  const auto text = json.Find("game_category");
  if (text) category = GameCategoryFactory::FromString(text->AsText().value_or(""));
}

}  // namespace

void CrmEndLocation::Read(const JsonValue& json) { Optional(json, "type", RawType); }

// Leaving out the base call would lose RawType. The same holds for the targets below, which would
// also lose Token, EndLocation and TargetId.
void CrmGameEndLocation::Read(const JsonValue& json) {
  CrmEndLocation::Read(json);
  Optional(json, "game_id", GameId);
}

void CrmGameCategoryEndLocation::Read(const JsonValue& json) {
  CrmEndLocation::Read(json);
  ReadCategory(json, GameCategory);
}

Ref<ICrmEndLocation> DataContracts::CrmEndLocationFactory::Create(const JsonValue& json) {
  // A new kind needs an entry here besides its class, or its JSON ends up as a plain
  // CrmEndLocation.
  static constexpr std::array Kinds{KindOf<ICrmEndLocation, CrmLobbyEndLocation>("lobby"),
                                    KindOf<ICrmEndLocation, CrmGameEndLocation>("game"),
                                    KindOf<ICrmEndLocation, CrmGameCategoryEndLocation>("game_category")};
  const auto type = json.Find("type");
  // Without a type there is no location at all, even if a game_id is present. This differs from
  // targets, where a missing type means a blank one.
  if (!type) return nullptr;
  const auto location = ReadKind(Kinds, type->AsText(), json);
  // A word such as "moon" still gives an object, with Type Unknown and the word in RawType.
  return location ? location : Ref<ICrmEndLocation>(ToObject<CrmEndLocation>(json));
}

void CrmTarget::Read(const JsonValue& json) {
  Optional(json, "type", RawType);
  Optional(json, "token", Token);
  // EndLocation can be null afterwards in two ways: the key is missing, or its object has no type.
  if (const auto location = json.Find("end_location")) {
    EndLocation = DataContracts::CrmEndLocationFactory::Create(*location);
  }
  // A null target_id leaves TargetId as nullopt.
  NonNull(json, "target_id", TargetId);
}

Ref<ICrmTarget> CrmTargetFactory::Create(const JsonValue& json) {
  // The words do not always follow the class names: the shop is "coin_shop", so "shop" matches
  // nothing and gives a plain CrmTarget. CrmGameUiTarget and CrmMultipleTarget are chosen here
  // too, although they keep Type Unknown.
  static constexpr std::array Kinds{KindOf<ICrmTarget, CrmBlankTarget>("blank"),
                                    KindOf<ICrmTarget, CrmCatalogTarget>("product_catalog"),
                                    KindOf<ICrmTarget, CrmCoinsTarget>("coins"),
                                    KindOf<ICrmTarget, CrmGameTarget>("game"),
                                    KindOf<ICrmTarget, CrmProductTarget>("product"),
                                    KindOf<ICrmTarget, CrmUrlTarget>("url"),
                                    KindOf<ICrmTarget, CrmAllocatedItemTarget>("allocated_item"),
                                    KindOf<ICrmTarget, CrmRateUsTarget>("rate_us"),
                                    KindOf<ICrmTarget, CrmPushNotificationsTarget>("push_notifications"),
                                    KindOf<ICrmTarget, CrmFacebookConnectTarget>("facebook_connect"),
                                    KindOf<ICrmTarget, CrmProvidedEmailTarget>("provided_email"),
                                    KindOf<ICrmTarget, CrmGameCategoryTarget>("game_category"),
                                    KindOf<ICrmTarget, CrmUserProvidedDetailTarget>("user_provided_detail"),
                                    KindOf<ICrmTarget, CrmLoyaltyPointsTarget>("loyalty_points"),
                                    KindOf<ICrmTarget, CrmShopTarget>("coin_shop"),
                                    KindOf<ICrmTarget, CrmCorrimPointsTarget>("corrim_points"),
                                    KindOf<ICrmTarget, CrmBadgeTarget>("badge"),
                                    KindOf<ICrmTarget, CrmAppSettingsTarget>("app_settings"),
                                    KindOf<ICrmTarget, CrmDisplayAdTarget>("display_ad"),
                                    KindOf<ICrmTarget, CrmCollectablesBoxTarget>("collectables_box"),
                                    KindOf<ICrmTarget, CrmLiveOpsCollectibleTarget>("liveops_collectible"),
                                    KindOf<ICrmTarget, CrmGemsTarget>("gems"),
                                    KindOf<ICrmTarget, CrmQuodriTarget>("quodri"),
                                    KindOf<ICrmTarget, CrmAppTrackingPermissionTarget>("idfa_permission"),
                                    KindOf<ICrmTarget, CrmRewardPackTarget>("reward_pack"),
                                    KindOf<ICrmTarget, CrmGameUiTarget>("game_ui"),
                                    KindOf<ICrmTarget, CrmMultipleTarget>("multiple")};
  const auto type = json.Find("type");
  // The word "blank" stands in only when the key is absent, and only for choosing the class: Read
  // still sees JSON without a type. So {"token":"t"} becomes a CrmBlankTarget with its token.
  const auto target = ReadKind(Kinds, type ? type->AsText() : "blank", json);
  return target ? target : Ref<ICrmTarget>(ToObject<CrmTarget>(json));
}

// CrmProductTarget has no Read of its own and uses this one. Absent::Empties gives an empty list
// when the key is missing, so Catalogs can be dereferenced. A null item still yields a Catalog
// object.
void CrmCatalogTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  EachItem<Catalog>(json, "catalogs", Catalogs, Absent::Empties);
}

void CrmCoinsTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  Optional(json, "coins_amount", CoinsAmount);
}

void CrmGameTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  const auto id = json.Find("game_id");
  // A single game_id beats the list: 5 beside [6, 7] gives GameIds [5] and GameId 5. A null
  // game_id counts as none, and the list is read instead.
  if (id && !id->IsNull()) {
    GameIds = MakeList(std::vector{id->AsInt()});
  } else {
    // Both flags are needed, because the next step dereferences the list: a missing key and a null
    // one each have to give an empty list.
    EachItemBy(json, "game_ids", GameIds, &JsonValue::AsInt, Absent::Empties | Absent::AlsoNull);
  }
  // Order and duplicates are kept, so [6, 7, 6] gives GameId 6. With an empty list GameId stays 0.
  if (!GameIds->empty()) GameId = GameIds->front();
}

void CrmUrlTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  Optional(json, "target_url", TargetUrl);
}

void CrmAllocatedItemTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  // The qualified name is needed, since inside this method AllocatedItem alone means the member.
  // Badge below is the same case.
  Nested<Veltro::AllocatedItem>(json, "item_info", AllocatedItem);
}

void CrmGameCategoryTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  ReadCategory(json, GameCategory);
}

void CrmUserProvidedDetailTarget::Read(const JsonValue& json) {
  static constexpr auto Names =
      NamesOf<CrmUserDetailType>({{CrmUserDetailType::Email, "email"},
                                  {CrmUserDetailType::Phone, "phone"},
                                  {CrmUserDetailType::Name, "name"},
                                  {CrmUserDetailType::PostalAddress, "postal_address"}});
  CrmTarget::Read(json);
  Optional(json, "text_field_height_ratio", TextFieldHeightRatio);
  // The key is read twice, once as plain text and once through Names, so a word that the table
  // does not have can still be seen in DetailTypeString.
  Optional(json, "detail_type", DetailTypeString);
  Optional(json, "detail_type", DetailType, Names);
}

void CrmLoyaltyPointsTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  NonNull(json, "points", Points);
}

void CrmCorrimPointsTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  NonNull(json, "points", Points);
  NonNull(json, "award_on", AwardOn);
}

void CrmBadgeTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  Optional(json, "badge_id", BadgeId);
  Optional(json, "award_on", AwardOn);
  Nested<Veltro::Badge>(json, "badge", Badge);
}

void CrmDisplayAdTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  Optional(json, "placement_name", PlacementName);
}

void CrmCollectablesBoxTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  Optional(json, "tier_id", TierId);
  Optional(json, "album_id", AlbumId);
  Optional(json, "open_box", OpenBox);
  Optional(json, "box_mod_category", BoxModifierCategory, BoxModifierCategoryResolver);
}

void CrmLiveOpsCollectibleTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  Optional(json, "event_internal_name", EventInternalName);
  Optional(json, "collectible_internal_name", CollectibleInternalName);
  Optional(json, "quantity", Quantity);
  Optional(json, "apply_on_trigger", ApplyOnTrigger);
}

void CrmGemsTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  NonNull(json, "points", Points);
  NonNull(json, "award_on", AwardOn);
}

void CrmQuodriTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  Optional(json, "target_url", TargetUrl);
}

void CrmRewardPackTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  // With Absent::AlsoNull a null value is treated like a missing one.
  Nested<RewardPack>(json, "value", Value, Absent::AlsoNull);
}

void CrmGameUiTarget::Read(const JsonValue& json) {
  CrmTarget::Read(json);
  Optional(json, "ui_element", UiElementType, CrmUiElementTypeResolver);
  Optional(json, "element_id", ElementId);
}

void CrmMultipleTarget::Read(const JsonValue& json) {
  static constexpr auto Names = NamesOf<AwardInstruction>(
      {{AwardInstruction::All, "all"}, {AwardInstruction::UserChoice, "user_choice"}});
  CrmTarget::Read(json);
  // Each item goes through the full factory, so it can be of any kind in the table, and one
  // without a type becomes a blank target. Absent::AlsoNoArray treats a value that is no array as
  // missing. Absent::Empties is not passed here, so do not count on an empty list standing in for
  // a missing one.
  EachItemBy(json, "targets", Targets, &CrmTargetFactory::Create, Absent::AlsoNoArray);
  NonNull(json, "target_to_award", TargetToAward, Names);
}

}  // namespace Veltro
