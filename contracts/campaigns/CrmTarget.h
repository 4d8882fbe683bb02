/*
 * Describes what follows when a player accepts a campaign, as a family of target classes, and
 * where the player lands afterwards, as a smaller family of end locations. A factory for each
 * family picks the class from a type word in the JSON; constructors fix Type, and Read then fills
 * the rest. The base CrmTarget holds what the kinds share, including the end location, and derived
 * classes add their own fields or serve as mere markers. Two targets keep the type Unknown, so the
 * class, not Type, is the sure way to tell kinds apart.
 */
#pragma once

#include "contracts/games/GameTypes.h"
#include "contracts/rewards/Reward.h"

namespace Veltro {

// Declared only, as the list below holds references. Code that reads a catalog's fields has to
// include Catalog.h.
struct Catalog;

// Unknown marks a location whose word has no class. It is not the same as a missing location,
// which is a null Ref.
enum class CrmEndLocationType : std::int32_t {
  Unknown,
  LobbyEndLocation,
  GameEndLocation,
  GameCategoryEndLocation
};

// Where the player lands after a campaign. One without a place of its own leaves them there.
struct CrmEndLocation : IJsonReadable {
  // The default argument lets the factory build a plain location for a word it does not know,
  // without naming a type.
  explicit CrmEndLocation(CrmEndLocationType type = CrmEndLocationType::Unknown) : Type(type) {}

  CrmEndLocationType Type;
  // Keeps the word as sent, which matters when Type is Unknown: for "moon" this is the only trace
  // of it.
  Text RawType;

  void Read(const JsonValue& json) override;
};
using ICrmEndLocation = const CrmEndLocation;

// Needs no Read of its own: the class and Type already say everything, and the inherited Read
// fills RawType.
struct CrmLobbyEndLocation : CrmEndLocation {
  CrmLobbyEndLocation() : CrmEndLocation(CrmEndLocationType::LobbyEndLocation) {}
};

struct CrmGameEndLocation : CrmEndLocation {
  CrmGameEndLocation() : CrmEndLocation(CrmEndLocationType::GameEndLocation) {}

  std::int32_t GameId = 0;

  void Read(const JsonValue& json) override;
};
using ICrmGameEndLocation = const CrmGameEndLocation;

struct CrmGameCategoryEndLocation : CrmEndLocation {
  CrmGameCategoryEndLocation() : CrmEndLocation(CrmEndLocationType::GameCategoryEndLocation) {}

  // The member hides the enum's name inside the struct, so both uses have to be qualified. The
  // same pattern returns in CrmGameCategoryTarget and CrmCollectablesBoxTarget.
  Veltro::GameCategory GameCategory = Veltro::GameCategory::Unknown;

  void Read(const JsonValue& json) override;
};
using ICrmGameCategoryEndLocation = const CrmGameCategoryEndLocation;

namespace DataContracts {

struct CrmEndLocationFactory {
  static Ref<ICrmEndLocation> Create(const JsonValue& json);  // none without a type
};

}  // namespace DataContracts

// There are no entries for the targets "game_ui" and "multiple", which therefore report Unknown.
// The last two names break the pattern of the others, and RewardPack is also the name of a type
// outside this enum, which the enum's scope keeps apart.
enum class CrmTargetType : std::int32_t {
  Unknown,
  BlankCrmTarget,
  CatalogCrmTarget,
  CoinsCrmTarget,
  GameCrmTarget,
  ProductCrmTarget,
  UrlCrmTarget,
  AllocatedItemCrmTarget,
  RateUsCrmTarget,
  PushNotificationsCrmTarget,
  FacebookConnectCrmTarget,
  ProvidedEmailCrmTarget,
  GameCategoryCrmTarget,
  UserProvidedDetailCrmTarget,
  LoyaltyPointsCrmTarget,
  ShopCrmTarget,
  CorrimPointsCrmTarget,
  BadgeCrmTarget,
  AppSettingsCrmTarget,
  DisplayAdCrmTarget,
  CollectablesBoxCrmTarget,
  LiveOpsCollectibleTarget,
  GemsCrmTarget,
  QuodriCrmTarget,
  AppTrackingPermissionCrmTarget,
  RewardPack
};

// What happens when the player accepts a campaign. One of an unknown kind is a plain CrmTarget.
struct CrmTarget : IJsonReadable {
  // Derived classes pass their own type. Those without a constructor get Unknown from the default
  // argument, just like a plain target built for an unknown word.
  explicit CrmTarget(CrmTargetType type = CrmTargetType::Unknown) : Type(type) {}

  CrmTargetType Type;
  Text RawType;
  Text Token;
  // Null if the JSON has no end_location, or has one without a type. Check it before use.
  Ref<ICrmEndLocation> EndLocation;
  // An optional, so that a target without an id differs from one whose id is 0.
  std::optional<std::int32_t> TargetId;

  void Read(const JsonValue& json) override;
};
using ICrmTarget = const CrmTarget;

struct CrmTargetFactory {
  static Ref<ICrmTarget> Create(const JsonValue& json);  // a blank one without a type
};

// Stands for a target whose JSON has no type at all, as well as for the word "blank". It still
// carries the shared fields, such as Token.
struct CrmBlankTarget : CrmTarget {
  CrmBlankTarget() : CrmTarget(CrmTargetType::BlankCrmTarget) {}
};
using ICrmBlankTarget = const CrmBlankTarget;

struct CrmCatalogTarget : CrmTarget {
  // The type is a parameter only so that CrmProductTarget can build on this class; the default
  // serves "product_catalog".
  explicit CrmCatalogTarget(CrmTargetType type = CrmTargetType::CatalogCrmTarget) : CrmTarget(type) {}

  // Empty, not null, when the JSON has no catalogs.
  List<Ref<const Catalog>> Catalogs;

  void Read(const JsonValue& json) override;
};
using ICrmCatalogTarget = const CrmCatalogTarget;

// Shares its list and Read with CrmCatalogTarget. Asking for a CrmCatalogTarget therefore finds
// products too, and Type has to tell them apart where that matters.
struct CrmProductTarget : CrmCatalogTarget {
  CrmProductTarget() : CrmCatalogTarget(CrmTargetType::ProductCrmTarget) {}
};
using ICrmProductTarget = const CrmProductTarget;

struct CrmCoinsTarget : CrmTarget {
  CrmCoinsTarget() : CrmTarget(CrmTargetType::CoinsCrmTarget) {}

  // Needs 64 bits: an amount of 5,000,000,000 is above 2,147,483,647, the largest value of an
  // int32.
  std::int64_t CoinsAmount = 0;

  void Read(const JsonValue& json) override;
};
using ICrmCoinsTarget = const CrmCoinsTarget;

struct CrmGameTarget : CrmTarget {
  CrmGameTarget() : CrmTarget(CrmTargetType::GameCrmTarget) {}

  std::int32_t GameId = 0;  // the first of them
  // Read leaves a list here even if no game was sent, so test for empty before taking GameId as a
  // game: 0 may just mean that there was none.
  List<std::int32_t> GameIds;

  void Read(const JsonValue& json) override;
};
using ICrmGameTarget = const CrmGameTarget;

struct CrmUrlTarget : CrmTarget {
  CrmUrlTarget() : CrmTarget(CrmTargetType::UrlCrmTarget) {}

  Text TargetUrl;

  void Read(const JsonValue& json) override;
};
using ICrmUrlTarget = const CrmUrlTarget;

struct CrmAllocatedItemTarget : CrmTarget {
  CrmAllocatedItemTarget() : CrmTarget(CrmTargetType::AllocatedItemCrmTarget) {}

  Ref<IAllocatedItem> AllocatedItem;

  void Read(const JsonValue& json) override;
};
using ICrmAllocatedItemTarget = const CrmAllocatedItemTarget;

// Has no fields of its own: the class and Type are the whole order, and the inherited Read fills
// the shared ones. The same goes for the other targets below that declare nothing but a
// constructor.
struct CrmRateUsTarget : CrmTarget {
  CrmRateUsTarget() : CrmTarget(CrmTargetType::RateUsCrmTarget) {}
};
using ICrmRateUsTarget = const CrmRateUsTarget;

struct CrmPushNotificationsTarget : CrmTarget {
  CrmPushNotificationsTarget() : CrmTarget(CrmTargetType::PushNotificationsCrmTarget) {}
};
using ICrmPushNotificationsTarget = const CrmPushNotificationsTarget;

struct CrmFacebookConnectTarget : CrmTarget {
  CrmFacebookConnectTarget() : CrmTarget(CrmTargetType::FacebookConnectCrmTarget) {}
};
using ICrmFacebookConnectTarget = const CrmFacebookConnectTarget;

struct CrmProvidedEmailTarget : CrmTarget {
  CrmProvidedEmailTarget() : CrmTarget(CrmTargetType::ProvidedEmailCrmTarget) {}
};
using ICrmProvidedEmailTarget = const CrmProvidedEmailTarget;

struct CrmGameCategoryTarget : CrmTarget {
  CrmGameCategoryTarget() : CrmTarget(CrmTargetType::GameCategoryCrmTarget) {}

  Veltro::GameCategory GameCategory = Veltro::GameCategory::Unknown;

  void Read(const JsonValue& json) override;
};
using ICrmGameCategoryTarget = const CrmGameCategoryTarget;

// The words that map to these values stand next to the Read that uses them. Unknown has no word.
enum class CrmUserDetailType : std::int32_t { Unknown, Email, Phone, Name, PostalAddress };

// Asks the player for a personal detail.
struct CrmUserProvidedDetailTarget : CrmTarget {
  CrmUserProvidedDetailTarget() : CrmTarget(CrmTargetType::UserProvidedDetailCrmTarget) {}

  std::int32_t TextFieldHeightRatio = 0;
  CrmUserDetailType DetailType = CrmUserDetailType::Unknown;
  // The same JSON value as DetailType, but as text, so that a word outside the enum is not lost.
  Text DetailTypeString;

  void Read(const JsonValue& json) override;
};
using ICrmUserProvidedDetailTarget = const CrmUserProvidedDetailTarget;

struct CrmLoyaltyPointsTarget : CrmTarget {
  CrmLoyaltyPointsTarget() : CrmTarget(CrmTargetType::LoyaltyPointsCrmTarget) {}

  // Optional here, but a plain number in CrmCorrimPointsTarget and CrmGemsTarget. Only this one
  // can tell missing points from 0 points.
  std::optional<std::int32_t> Points;

  void Read(const JsonValue& json) override;
};
using ICrmLoyaltyPointsTarget = const CrmLoyaltyPointsTarget;

struct CrmShopTarget : CrmTarget {
  CrmShopTarget() : CrmTarget(CrmTargetType::ShopCrmTarget) {}
};
using ICrmShopTarget = const CrmShopTarget;

struct CrmCorrimPointsTarget : CrmTarget {
  CrmCorrimPointsTarget() : CrmTarget(CrmTargetType::CorrimPointsCrmTarget) {}

  std::int32_t Points = 0;
  Text AwardOn;

  void Read(const JsonValue& json) override;
};
using ICrmCorrimPointsTarget = const CrmCorrimPointsTarget;

struct CrmBadgeTarget : CrmTarget {
  CrmBadgeTarget() : CrmTarget(CrmTargetType::BadgeCrmTarget) {}

  std::int32_t BadgeId = 0;
  // Filled from the same key, award_on, as in the points and gems targets, but through Optional
  // where those use NonNull.
  Text AwardOn;
  // Nested data for the badge, read separately from BadgeId. Nothing here checks that the two
  // agree.
  Ref<IBadge> Badge;

  void Read(const JsonValue& json) override;
};
using ICrmBadgeTarget = const CrmBadgeTarget;

struct CrmAppSettingsTarget : CrmTarget {
  CrmAppSettingsTarget() : CrmTarget(CrmTargetType::AppSettingsCrmTarget) {}
};
using ICrmAppSettingsTarget = const CrmAppSettingsTarget;

struct CrmDisplayAdTarget : CrmTarget {
  CrmDisplayAdTarget() : CrmTarget(CrmTargetType::DisplayAdCrmTarget) {}

  Text PlacementName;

  void Read(const JsonValue& json) override;
};
using ICrmDisplayAdTarget = const CrmDisplayAdTarget;

struct CrmCollectablesBoxTarget : CrmTarget {
  CrmCollectablesBoxTarget() : CrmTarget(CrmTargetType::CollectablesBoxCrmTarget) {}

  std::int32_t TierId = 0;
  std::int32_t AlbumId = 0;
  bool OpenBox = false;
  // Starts as None, unlike the other enums in these targets that start as Unknown. The words for
  // it come from a resolver declared elsewhere.
  Veltro::BoxModifierCategory BoxModifierCategory = Veltro::BoxModifierCategory::None;

  void Read(const JsonValue& json) override;
};
using ICrmCollectablesBoxTarget = const CrmCollectablesBoxTarget;

struct CrmLiveOpsCollectibleTarget : CrmTarget {
  CrmLiveOpsCollectibleTarget() : CrmTarget(CrmTargetType::LiveOpsCollectibleTarget) {}

  Text EventInternalName;
  Text CollectibleInternalName;
  std::int32_t Quantity = 0;
  bool ApplyOnTrigger = false;

  void Read(const JsonValue& json) override;
};
using ICrmLiveOpsCollectibleTarget = const CrmLiveOpsCollectibleTarget;

struct CrmGemsTarget : CrmTarget {
  CrmGemsTarget() : CrmTarget(CrmTargetType::GemsCrmTarget) {}

  std::int32_t Points = 0;
  Text AwardOn;

  void Read(const JsonValue& json) override;
};
using ICrmGemsTarget = const CrmGemsTarget;

struct CrmQuodriTarget : CrmTarget {
  CrmQuodriTarget() : CrmTarget(CrmTargetType::QuodriCrmTarget) {}

  // Like CrmUrlTarget, this reads target_url, but the two classes are not related: code that looks
  // for a CrmUrlTarget does not find it.
  Text TargetUrl;

  void Read(const JsonValue& json) override;
};
using ICrmQuodriTarget = const CrmQuodriTarget;

struct CrmAppTrackingPermissionTarget : CrmTarget {
  CrmAppTrackingPermissionTarget() : CrmTarget(CrmTargetType::AppTrackingPermissionCrmTarget) {}
};
using ICrmAppTrackingPermissionTarget = const CrmAppTrackingPermissionTarget;

struct CrmRewardPackTarget : CrmTarget {
  CrmRewardPackTarget() : CrmTarget(CrmTargetType::RewardPack) {}

  // Can be null, as the JSON may lack the value or hold null for it.
  Ref<IRewardPack> Value;

  void Read(const JsonValue& json) override;
};
using ICrmRewardPackTarget = const CrmRewardPackTarget;

// None is the starting value of a CrmGameUiTarget and has no word in the table below. A new
// element needs an entry in both places.
enum class CrmUiElementType : std::int32_t {
  None,
  PlayerProfile,
  Missions,
  CorrimRewards,
  Settings,
  LiveOps,
  CollectablesAlbum,
  CollectablesSeason,
  CollectablesBoxInventory,
  SkelmirAlbum,
  SkelmirMinigame,
  UserHub,
  LeaguesLeaderboard,
  LeaguesHelp,
  LeaguesTiers,
  IntraGroupLeaderboard,
  ClubHome,
  PiggyBank,
  CollectablesTrade,
  CollectablesMiniGame,
  ChallengesView,
  BattlePassView
};

// Being inline, this is one object for the whole program, although the header is included in
// several places.
inline constexpr auto CrmUiElementTypeResolver =
    NamesOf<CrmUiElementType>({{CrmUiElementType::PlayerProfile, "player_profile"},
                               {CrmUiElementType::Missions, "missions"},
                               {CrmUiElementType::CorrimRewards, "corrim_rewards"},
                               {CrmUiElementType::Settings, "settings"},
                               {CrmUiElementType::LiveOps, "live_ops"},
                               {CrmUiElementType::CollectablesAlbum, "collectables_album"},
                               {CrmUiElementType::CollectablesSeason, "collectables_season"},
                               {CrmUiElementType::CollectablesBoxInventory, "collectables_box_inventory"},
                               {CrmUiElementType::SkelmirAlbum, "skelmir_album"},
                               {CrmUiElementType::SkelmirMinigame, "skelmir_minigame"},
                               {CrmUiElementType::UserHub, "user_hub"},
                               {CrmUiElementType::LeaguesLeaderboard, "leagues_leaderboard"},
                               {CrmUiElementType::LeaguesHelp, "leagues_help"},
                               {CrmUiElementType::LeaguesTiers, "leagues_tiers"},
                               {CrmUiElementType::IntraGroupLeaderboard, "intra_group_leaderboard"},
                               {CrmUiElementType::ClubHome, "club_home"},
                               {CrmUiElementType::PiggyBank, "piggy_bank"},
                               {CrmUiElementType::CollectablesTrade, "collectables_trade"},
                               {CrmUiElementType::CollectablesMiniGame, "collectables_mini_game"},
                               {CrmUiElementType::ChallengesView, "challenges_view"},
                               {CrmUiElementType::BattlePassView, "battle_pass_view"}});

// A place in the app. It has no type of its own.
struct CrmGameUiTarget : CrmTarget {
  // The word itself is not kept, unlike detail_type above, so an element that the table does not
  // know cannot be recovered from this object. The type word remains in RawType.
  CrmUiElementType UiElementType = CrmUiElementType::None;
  Text ElementId;

  void Read(const JsonValue& json) override;
};
using ICrmGameUiTarget = const CrmGameUiTarget;

// Tells whether the player gets all the targets or picks: "all" and "user_choice" are the words
// for it.
enum class AwardInstruction : std::int32_t { Unknown, All, UserChoice };

// Several targets at once. It has no type of its own either.
struct CrmMultipleTarget : CrmTarget {
  // Items are built by CrmTargetFactory, so they are of mixed kinds and may themselves be a
  // CrmMultipleTarget. Each has its own shared fields, such as Token.
  List<Ref<ICrmTarget>> Targets;
  AwardInstruction TargetToAward = AwardInstruction::Unknown;

  void Read(const JsonValue& json) override;
};
using ICrmMultipleTarget = const CrmMultipleTarget;

}  // namespace Veltro
