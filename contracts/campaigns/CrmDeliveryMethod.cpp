/*
 * Builds the delivery method of a campaign message from JSON. Create looks up the type name, has
 * the matching record read itself and falls back to CrmUnknownDeliveryMethod. The Read of a method
 * first calls the Read of a more general one, which ends at CrmDeliveryMethod, so the type and
 * target are taken for all kinds. Popup settings come from ReadPopup, which the kinds that use it
 * call themselves.
 */
#include "contracts/campaigns/CrmDeliveryMethod.h"

#include "contracts/campaigns/CrmTarget.h"

namespace Veltro {

void CrmDeliveryMethod::Read(const JsonValue& json) {
  // Keeps the name as it was sent, which still tells what was asked for when Create fell back to
  // the unknown kind.
  Optional(json, "type", RawType);
  if (const auto target = json.Find("target")) Target = CrmTargetFactory::Create(*target);
}

Ref<ICrmDeliveryMethod> CrmDeliveryMethod::Create(const JsonValue& json) {
  // The names image_popup and image_promotion_code lead to the same class, so RawType is what
  // tells them apart. A kind that is not listed here is read as unknown, even if a class for it
  // exists.
  static constexpr std::array Kinds{
      KindOf<ICrmDeliveryMethod, CrmImagePopupDeliveryMethod>("image_popup"),
      KindOf<ICrmDeliveryMethod, CrmImagePopupDeliveryMethod>("image_promotion_code"),
      KindOf<ICrmDeliveryMethod, CrmInLobbyImageSpecialOfferBannerDeliveryMethod>(
          "in_lobby_image_special_offer_banner"),
      KindOf<ICrmDeliveryMethod, CrmRemoveBannerDeliveryMethod>("remove_banner"),
      KindOf<ICrmDeliveryMethod, CrmDisplayInterstitialAdDeliveryMethod>("display_interstitial_ad"),
      KindOf<ICrmDeliveryMethod, CrmImageTileDeliveryMethod>("image_tile"),
      KindOf<ICrmDeliveryMethod, CrmRemoveImageTileDeliveryMethod>("remove_tile_image"),
      KindOf<ICrmDeliveryMethod, CrmIframePopupDeliveryMethod>("iframe_popup"),
      KindOf<ICrmDeliveryMethod, CrmDynamicDeliveryMethod>("dynamic_crm"),
      KindOf<ICrmDeliveryMethod, CrmBannerDynamicDeliveryMethod>("banner_dynamic_crm"),
      KindOf<ICrmDeliveryMethod, CrmTileDynamicDeliveryMethod>("tile_dynamic_crm"),
      KindOf<ICrmDeliveryMethod, CrmVariableDeliveryMethod>("variable_crm"),
      KindOf<ICrmDeliveryMethod, CrmBannerVariableDeliveryMethod>("banner_variable_crm"),
      KindOf<ICrmDeliveryMethod, CrmTileVariableDeliveryMethod>("tile_variable_crm")};
  const auto method = ReadKind(Kinds, json["type"].AsText(), json);
  // A name outside the table gives null from ReadKind, and the same JSON is then read as the
  // unknown kind, so callers get a record for new names too. The explicit Ref gives both branches
  // one type.
  return method ? method : Ref<ICrmDeliveryMethod>(ToObject<CrmUnknownDeliveryMethod>(json));
}

void CrmSpecialOfferButtonImage::Read(const JsonValue& json) {
  Optional(json, "main_url", MainUrl);
  Optional(json, "over_url", OverUrl);
  Optional(json, "disabled_url", DisabledUrl);
  Optional(json, "max_height", MaxHeight);
  Optional(json, "max_width", MaxWidth);
}

void CrmDownloadableDeliveryMethod::Read(const JsonValue& json) {
  CrmDeliveryMethod::Read(json);
  Optional(json, "url", Url);
}

void CrmMultiDownloadableDeliveryMethod::Read(const JsonValue& json) {
  CrmDownloadableDeliveryMethod::Read(json);
  Optional(json, "secondary_url", SecondaryUrl);
}

// Reads url itself because it goes straight to CrmDeliveryMethod::Read, past the downloadable kind
// that would otherwise supply it.
void CrmBaseDynamicDeliveryMethod::Read(const JsonValue& json) {
  CrmDeliveryMethod::Read(json);
  Optional(json, "url", Url);
  Optional(json, "popup_scale", PopupScale);
}

// Does not run as part of a Read chain: a class that has these members must call it next to the
// Read of its base, or they keep their defaults.
void CrmPopupMembers::ReadPopup(const JsonValue& json) {
  Optional(json, "popup_top_position", PopupTopPosition);
  Optional(json, "popup_size", PopupSize);
  Optional(json, "show_close_button", ShowCloseButton);
  Optional(json, "show_frame", ShowFrame);
}

void CrmImagePopupDeliveryMethod::Read(const JsonValue& json) {
  CrmDownloadableDeliveryMethod::Read(json);
  ReadPopup(json);
}

void CrmInLobbyImageSpecialOfferBannerDeliveryMethod::Read(const JsonValue& json) {
  CrmDownloadableDeliveryMethod::Read(json);
  Optional(json, "width", Width);
  Optional(json, "height", Heigth);
  Nested<CrmSpecialOfferButtonImage>(json, "button_img", ButtonImage);
}

void CrmRemoveBannerDeliveryMethod::Read(const JsonValue& json) {
  CrmDeliveryMethod::Read(json);
  // The same key is read twice, so the name as sent stays available beside the converted value.
  Optional(json, "banner_type", BannerType, ToDeliveryType);
  Optional(json, "banner_type", RawBannerType);
}

void CrmDisplayInterstitialAdDeliveryMethod::Read(const JsonValue& json) {
  CrmDeliveryMethod::Read(json);
  Optional(json, "offer_id", OfferId);
}

// The chain adds members step by step: type and target, then url, then secondary_url, and here the
// popup settings and the tile.
void CrmImageTileDeliveryMethod::Read(const JsonValue& json) {
  CrmMultiDownloadableDeliveryMethod::Read(json);
  ReadPopup(json);
  Optional(json, "tile_id_target", TileId);
}

void CrmRemoveImageTileDeliveryMethod::Read(const JsonValue& json) {
  CrmDeliveryMethod::Read(json);
  Optional(json, "type", TileType, ToDeliveryType);
  Optional(json, "type", RawTileType);
  Optional(json, "tile_action_id", TileActionId);
}

// Takes its popup keys one by one in place of ReadPopup. It has no show_frame, but an
// iframe_border of its own.
void CrmIframePopupDeliveryMethod::Read(const JsonValue& json) {
  CrmDownloadableDeliveryMethod::Read(json);
  Optional(json, "popup_size", PopupSize);
  Optional(json, "popup_top_position", PopupTopPosition);
  Optional(json, "show_close_button", ShowCloseButton);
  Optional(json, "supported_tokens", SupportedTokens);
  Optional(json, "iframe_border", IframeBorder);
}

void CrmBannerDynamicDeliveryMethod::Read(const JsonValue& json) {
  CrmBaseDynamicDeliveryMethod::Read(json);
  Nested<CrmSpecialOfferButtonImage>(json, "button_img", ButtonImage);
}

// Goes through the downloadable Read, not the dynamic one that the banner kind uses, so
// popup_scale has to be read here. The same holds for secondary_url, which the tile kinds above
// and below get from the multi-downloadable Read.
void CrmTileDynamicDeliveryMethod::Read(const JsonValue& json) {
  CrmDownloadableDeliveryMethod::Read(json);
  Optional(json, "popup_scale", PopupScale);
  Optional(json, "secondary_url", SecondaryUrl);
  Optional(json, "tile_id_target", TileId);
}

void CrmVariableDeliveryMethod::Read(const JsonValue& json) {
  CrmDownloadableDeliveryMethod::Read(json);
  ReadPopup(json);
  Optional(json, "crm_template", CrmTemplate);
}

// Reads a width and height where the other two variable kinds read popup settings.
void CrmBannerVariableDeliveryMethod::Read(const JsonValue& json) {
  CrmDownloadableDeliveryMethod::Read(json);
  Optional(json, "width", Width);
  Optional(json, "height", Height);
  Nested<CrmSpecialOfferButtonImage>(json, "button_img", ButtonImage);
  Optional(json, "crm_template", CrmTemplate);
}

void CrmTileVariableDeliveryMethod::Read(const JsonValue& json) {
  CrmMultiDownloadableDeliveryMethod::Read(json);
  ReadPopup(json);
  Optional(json, "tile_id_target", TileId);
  Optional(json, "crm_template", CrmTemplate);
}

// Takes the url and the popup settings, which several known kinds share, so a method with an
// unrecognised name still keeps them.
void CrmUnknownDeliveryMethod::Read(const JsonValue& json) {
  CrmDeliveryMethod::Read(json);
  Optional(json, "url", Url);
  ReadPopup(json);
}

}  // namespace Veltro
