/*
 * Models how a campaign is shown or taken away: a base with the type, the type word and the
 * target, and derived classes that add what each kind needs. CrmDeliveryMethod::Create chooses the
 * class from the JSON and hands it back read-only, and the class's Read fills the fields. Callers
 * do better to ask for a class than to compare Type, since different classes can share one Type. A
 * picture to download is recognised by CrmDownloadableDeliveryMethod among the bases, and popup
 * settings come in through the second base CrmPopupMembers.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// A forward declaration is enough for the Ref below, so code that looks into Target has to include
// CrmTarget.h itself.
struct CrmTarget;

// The numbers follow the order of declaration, so an entry put in the middle shifts the later
// ones. An object's type need not match its type word: image_promotion_code makes an object of
// type ImagePopup, and banner_dynamic_crm one of type Dynamic.
enum class CrmDeliveryType : std::int32_t {
  Unknown,
  ImagePopup,
  ImagePromotionCode,
  InLobbyImageSpecialOfferBanner,
  RemoveBanner,
  DisplayInterstitialAd,
  ImageTile,
  RemoveTile,
  IframePopup,
  Dynamic,
  BannerDynamic,
  TileDynamic,
  Variable,
  BannerVariable,
  TileVariable
};

// How a campaign is shown.
struct CrmDeliveryMethod : IJsonReadable {
  // Type is set here, before any JSON is read, and there is no default: a derived class has to
  // pass one on.
  explicit CrmDeliveryMethod(CrmDeliveryType type) : Type(type) {}

  CrmDeliveryType Type;
  Ref<const CrmTarget> Target;
  // The type word as it was sent. For image_promotion_code Type says ImagePopup, so this word is
  // what still tells it from image_popup.
  Text RawType;

  void Read(const JsonValue& json) override;

  // A word without a class of its own, such as text_banner, gives a CrmUnknownDeliveryMethod. A
  // delivery without any type makes the whole campaign message fail to parse.
  static Ref<const CrmDeliveryMethod> Create(const JsonValue& json);

  // Translates words to types, also where a removal names what it removes. Unknown has no word
  // here, and RemoveTile goes by remove_tile_image, not remove_tile.
  static constexpr auto ToDeliveryType = NamesOf<CrmDeliveryType>(
      {{CrmDeliveryType::ImagePopup, "image_popup"},
       {CrmDeliveryType::ImagePromotionCode, "image_promotion_code"},
       {CrmDeliveryType::InLobbyImageSpecialOfferBanner, "in_lobby_image_special_offer_banner"},
       {CrmDeliveryType::RemoveBanner, "remove_banner"},
       {CrmDeliveryType::DisplayInterstitialAd, "display_interstitial_ad"},
       {CrmDeliveryType::ImageTile, "image_tile"},
       {CrmDeliveryType::RemoveTile, "remove_tile_image"},
       {CrmDeliveryType::IframePopup, "iframe_popup"},
       {CrmDeliveryType::Dynamic, "dynamic_crm"},
       {CrmDeliveryType::BannerDynamic, "banner_dynamic_crm"},
       {CrmDeliveryType::TileDynamic, "tile_dynamic_crm"},
       {CrmDeliveryType::Variable, "variable_crm"},
       {CrmDeliveryType::BannerVariable, "banner_variable_crm"},
       {CrmDeliveryType::TileVariable, "tile_variable_crm"}});
};
using ICrmDeliveryMethod = const CrmDeliveryMethod;

// The pictures of a banner's button.
struct CrmSpecialOfferButtonImage : IJsonReadable {
  Text MainUrl;
  Text OverUrl;
  Text DisabledUrl;
  std::int32_t MaxHeight = 0;
  std::int32_t MaxWidth = 0;

  void Read(const JsonValue& json) override;
};
using ICrmSpecialOfferButtonImage = const CrmSpecialOfferButtonImage;

// Shows a picture that is downloaded first.
struct CrmDownloadableDeliveryMethod : CrmDeliveryMethod {
  using CrmDeliveryMethod::CrmDeliveryMethod;

  Text Url;

  void Read(const JsonValue& json) override;
};
using ICrmDownloadableDeliveryMethod = const CrmDownloadableDeliveryMethod;

// Looking for this class finds image_tile but not tile_dynamic_crm, so deriving from it declares
// that SecondaryUrl is to be downloaded as well as Url.
struct CrmMultiDownloadableDeliveryMethod : CrmDownloadableDeliveryMethod {
  using CrmDownloadableDeliveryMethod::CrmDownloadableDeliveryMethod;

  Text SecondaryUrl;

  void Read(const JsonValue& json) override;
};
using ICrmMultiDownloadableDeliveryMethod = const CrmMultiDownloadableDeliveryMethod;

// Shows a page.
struct CrmBaseDynamicDeliveryMethod : CrmDeliveryMethod {
  // Takes no type, so derived classes cannot choose another: a CrmBannerDynamicDeliveryMethod is
  // Dynamic as well, never BannerDynamic by construction.
  CrmBaseDynamicDeliveryMethod() : CrmDeliveryMethod(CrmDeliveryType::Dynamic) {}

  Text Url;
  float PopupScale = 0;

  void Read(const JsonValue& json) override;
};
using ICrmBaseDynamicDeliveryMethod = const CrmBaseDynamicDeliveryMethod;

// How the popup of a picture looks.
struct CrmPopupMembers {
  std::int32_t PopupTopPosition = 0;
  Text PopupSize;
  // Three states: with only show_frame set to false in the JSON, ShowFrame holds false while this
  // stays nullopt. Test for a value before using it.
  std::optional<bool> ShowCloseButton;
  std::optional<bool> ShowFrame;

 protected:
  // CrmPopupMembers is not an IJsonReadable, so the Read of the delivery base does not reach these
  // fields. A class that takes it as a second base has to call this from its own Read.
  void ReadPopup(const JsonValue& json);
};

struct CrmImagePopupDeliveryMethod : CrmDownloadableDeliveryMethod, CrmPopupMembers {
  // The type is fixed, although this class also serves image_promotion_code.
  CrmImagePopupDeliveryMethod() : CrmDownloadableDeliveryMethod(CrmDeliveryType::ImagePopup) {}

  void Read(const JsonValue& json) override;
};
using ICrmImagePopupDeliveryMethod = const CrmImagePopupDeliveryMethod;

struct CrmInLobbyImageSpecialOfferBannerDeliveryMethod : CrmDownloadableDeliveryMethod {
  CrmInLobbyImageSpecialOfferBannerDeliveryMethod()
      : CrmDownloadableDeliveryMethod(CrmDeliveryType::InLobbyImageSpecialOfferBanner) {}

  std::int32_t Width = 0;
  std::int32_t Heigth = 0;
  Ref<ICrmSpecialOfferButtonImage> ButtonImage;

  void Read(const JsonValue& json) override;
};
using ICrmInLobbyImageSpecialOfferBannerDeliveryMethod =
    const CrmInLobbyImageSpecialOfferBannerDeliveryMethod;

struct CrmRemoveBannerDeliveryMethod : CrmDeliveryMethod {
  CrmRemoveBannerDeliveryMethod() : CrmDeliveryMethod(CrmDeliveryType::RemoveBanner) {}

  // The kind of banner to take away, not the type of this object, which is RemoveBanner. The word
  // dynamic_crm gives Dynamic, equal to the Type of a CrmBannerDynamicDeliveryMethod, so the two
  // can be compared directly.
  CrmDeliveryType BannerType = CrmDeliveryType::Unknown;
  Text RawBannerType;

  void Read(const JsonValue& json) override;
};
using ICrmRemoveBannerDeliveryMethod = const CrmRemoveBannerDeliveryMethod;

struct CrmDisplayInterstitialAdDeliveryMethod : CrmDeliveryMethod {
  CrmDisplayInterstitialAdDeliveryMethod() : CrmDeliveryMethod(CrmDeliveryType::DisplayInterstitialAd) {}

  Text OfferId;

  void Read(const JsonValue& json) override;
};
using ICrmDisplayInterstitialAdDeliveryMethod = const CrmDisplayInterstitialAdDeliveryMethod;

// Joins two downloads with the popup settings, as CrmTileVariableDeliveryMethod does.
struct CrmImageTileDeliveryMethod : CrmMultiDownloadableDeliveryMethod, CrmPopupMembers {
  CrmImageTileDeliveryMethod() : CrmMultiDownloadableDeliveryMethod(CrmDeliveryType::ImageTile) {}

  Text TileId;

  void Read(const JsonValue& json) override;
};
using ICrmImageTileDeliveryMethod = const CrmImageTileDeliveryMethod;

struct CrmRemoveImageTileDeliveryMethod : CrmDeliveryMethod {
  CrmRemoveImageTileDeliveryMethod() : CrmDeliveryMethod(CrmDeliveryType::RemoveTile) {}

  // As with BannerType above, this names what is removed, while Type stays RemoveTile.
  CrmDeliveryType TileType = CrmDeliveryType::Unknown;
  Text RawTileType;
  Text TileActionId;

  void Read(const JsonValue& json) override;
};
using ICrmRemoveImageTileDeliveryMethod = const CrmRemoveImageTileDeliveryMethod;

struct CrmIframePopupDeliveryMethod : CrmDownloadableDeliveryMethod {
  CrmIframePopupDeliveryMethod() : CrmDownloadableDeliveryMethod(CrmDeliveryType::IframePopup) {}

  Text PopupSize;
  // A float, unlike the whole number in CrmPopupMembers: 0.25 is kept here and would lose its
  // fraction there. This class therefore does not share those members.
  float PopupTopPosition = 0;
  // A plain bool has no state for a value that was not sent, unlike the optional one in
  // CrmPopupMembers.
  bool ShowCloseButton = false;
  Text SupportedTokens;
  bool IframeBorder = false;

  void Read(const JsonValue& json) override;
};
using ICrmIframePopupDeliveryMethod = const CrmIframePopupDeliveryMethod;

// Adds no member, but gives a page without a button image its own class. Type cannot tell it from
// the banner below, as both are Dynamic.
struct CrmDynamicDeliveryMethod : CrmBaseDynamicDeliveryMethod {};
using ICrmDynamicDeliveryMethod = const CrmDynamicDeliveryMethod;

// Goes by the type Dynamic too: orders to remove a banner name it so.
struct CrmBannerDynamicDeliveryMethod : CrmBaseDynamicDeliveryMethod {
  Ref<ICrmSpecialOfferButtonImage> ButtonImage;

  void Read(const JsonValue& json) override;
};
using ICrmBannerDynamicDeliveryMethod = const CrmBannerDynamicDeliveryMethod;

// Downloads the tile's picture only: the secondary address is that of a page.
struct CrmTileDynamicDeliveryMethod : CrmDownloadableDeliveryMethod {
  CrmTileDynamicDeliveryMethod() : CrmDownloadableDeliveryMethod(CrmDeliveryType::TileDynamic) {}

  float PopupScale = 0;
  Text SecondaryUrl;
  Text TileId;

  void Read(const JsonValue& json) override;
};
using ICrmTileDynamicDeliveryMethod = const CrmTileDynamicDeliveryMethod;

struct CrmVariableDeliveryMethod : CrmDownloadableDeliveryMethod, CrmPopupMembers {
  CrmVariableDeliveryMethod() : CrmDownloadableDeliveryMethod(CrmDeliveryType::Variable) {}

  std::int32_t CrmTemplate = 0;

  void Read(const JsonValue& json) override;
};
using ICrmVariableDeliveryMethod = const CrmVariableDeliveryMethod;

// Has no popup settings, unlike the other two variable deliveries.
struct CrmBannerVariableDeliveryMethod : CrmDownloadableDeliveryMethod {
  CrmBannerVariableDeliveryMethod() : CrmDownloadableDeliveryMethod(CrmDeliveryType::BannerVariable) {}

  std::int32_t Width = 0;
  std::int32_t Height = 0;
  Ref<ICrmSpecialOfferButtonImage> ButtonImage;
  std::int32_t CrmTemplate = 0;

  void Read(const JsonValue& json) override;
};
using ICrmBannerVariableDeliveryMethod = const CrmBannerVariableDeliveryMethod;

struct CrmTileVariableDeliveryMethod : CrmMultiDownloadableDeliveryMethod, CrmPopupMembers {
  CrmTileVariableDeliveryMethod() : CrmMultiDownloadableDeliveryMethod(CrmDeliveryType::TileVariable) {}

  Text TileId;
  std::int32_t CrmTemplate = 0;

  void Read(const JsonValue& json) override;
};
using ICrmTileVariableDeliveryMethod = const CrmTileVariableDeliveryMethod;

// Keeps what a picture's popup has, but is never downloaded or shown.
struct CrmUnknownDeliveryMethod : CrmDeliveryMethod, CrmPopupMembers {
  CrmUnknownDeliveryMethod() : CrmDeliveryMethod(CrmDeliveryType::Unknown) {}

  // Declared here and not inherited from CrmDownloadableDeliveryMethod, so a search for downloads
  // passes this object by although it has an address.
  Text Url;

  void Read(const JsonValue& json) override;
};

}  // namespace Veltro
