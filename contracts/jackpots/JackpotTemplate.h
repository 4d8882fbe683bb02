/*
 * Holds what the backend says about jackpots: templates with their tiers, a game's use of a
 * template, and the general settings. A record is filled by its Read and then handed around
 * through a const alias such as IJackpotTemplate, so readers can't change it. JackpotTemplate
 * carries the shared fields, and its subclasses add tiers where the kind has them.
 * GameJackpotTemplate refers to a template by Id alone, so whoever needs both has to look the
 * template up. The enums are paired with name tables that Read uses to turn text into values.
 */
#pragma once

#include <boost/describe/enum.hpp>
#include <map>

#include "contracts/games/GameTypes.h"
#include "contracts/registry/Reading.h"

namespace Veltro {

// Declared only, as this header just refers to it; JackpotTemplate.cpp includes the full type to
// build the requirements.
struct Requirement;

// The kind of a jackpot and of its tiers.
enum class JackpotTemplateType : std::int32_t {
  Unknown,
  Single,
  MultiTier,
  Sap,
  Wap,
  Fixed,
  // One past the last real kind: Unknown is 0 and Fixed is 5, so this is 6. A new kind goes before
  // it to keep it the upper bound.
  MaxJackpotTemplateType
};
// Boost.Describe knows just the enumerators named here, so a new one has to be added to this list
// too. The bound is listed as well, so code that walks the enumerators will meet it.
BOOST_DESCRIBE_ENUM(JackpotTemplateType, Unknown, Single, MultiTier, Sap, Wap, Fixed, MaxJackpotTemplateType)

enum class JackpotDisplayType : std::int32_t { Unknown, Normal, Wap, Sap, Super, MultiTier, MysteryGift };

// Unknown has no name in the table. A name needn't match its enumerator: Super is "super_jackpot",
// so the strings can't be derived from the enum.
inline constexpr auto JackpotDisplayTypeFactory =
    NamesOf<JackpotDisplayType>({{JackpotDisplayType::Normal, "normal"},
                                 {JackpotDisplayType::Wap, "wap"},
                                 {JackpotDisplayType::Sap, "sap"},
                                 {JackpotDisplayType::Super, "super_jackpot"},
                                 {JackpotDisplayType::MultiTier, "multi_tier"},
                                 {JackpotDisplayType::MysteryGift, "mystery_gift"}});

// The badge on the topper of a game.
enum class JackpotTopperDisplay : std::int32_t {
  Unknown,
  EndingSoon,
  Exclusive,
  LimitedTime,
  MustHitBy,
  // A real answer, sent as "none". It differs from Unknown, which has no text in
  // JackpotTopperDisplayFactory and is the default of JackpotTemplate.
  None,
  Rapid,
  Turbo,
  MysteryGift
};

inline constexpr auto JackpotTopperDisplayFactory =
    NamesOf<JackpotTopperDisplay>({{JackpotTopperDisplay::EndingSoon, "ending_soon"},
                                   {JackpotTopperDisplay::Exclusive, "exclusive"},
                                   {JackpotTopperDisplay::LimitedTime, "limited_time"},
                                   {JackpotTopperDisplay::MustHitBy, "must_hit_by"},
                                   {JackpotTopperDisplay::None, "none"},
                                   {JackpotTopperDisplay::Rapid, "rapid"},
                                   {JackpotTopperDisplay::Turbo, "turbo"},
                                   {JackpotTopperDisplay::MysteryGift, "mystery_gift"}});

enum class MultiTierType : std::int32_t { Unknown, Mini, Mega, Grand };

inline constexpr auto MultiTierTypeFactory = NamesOf<MultiTierType>(
    {{MultiTierType::Mini, "mini"}, {MultiTierType::Mega, "mega"}, {MultiTierType::Grand, "grand"}});

enum class JackpotMobileAssetType : std::int32_t { Unknown, Sd, Hd };

// Has no Unknown. Percentage is 0 and also the default of NotificationThreshold.
enum class NotificationThresholdType : std::int32_t { Percentage, Amount };

// How full a jackpot is when the player hears of it.
struct NotificationThreshold : IJsonReadable {
  // Read fills this and ThresholdAmount independently and doesn't compare them with ThresholdType,
  // so look at the type before using either.
  float ThresholdPercentage = 0;
  Text ThresholdName;
  NotificationThresholdType ThresholdType = NotificationThresholdType::Percentage;
  std::int64_t ThresholdAmount = 0;

  void Read(const JsonValue& json) override;
};
using INotificationThreshold = const NotificationThreshold;

// A jackpot that the backend runs across games. What it holds comes as a JackpotStatus.
struct JackpotTemplate : IJsonReadable {
  // Type comes from the constructor alone. JackpotTemplate::Read doesn't set it, and the
  // subclasses hand it to their tiers while reading.
  explicit JackpotTemplate(JackpotTemplateType type) : Type(type) {}

  std::int32_t Id = 0;
  JackpotTemplateType Type;
  std::int64_t MinWager = 0;
  std::int64_t MaxWager = 0;
  bool IsScalable = false;
  std::int64_t MaxJackpotAmount = 0;
  JackpotDisplayType DisplayType = JackpotDisplayType::Unknown;
  // Test each entry before use, since a requirement of an unknown kind still takes its place in
  // the list.
  List<Ref<const Requirement>> Requirements;  // null for an unknown one
  List<Ref<INotificationThreshold>> NotificationThresholds;
  // The member has the name of its type and hides it within the struct, hence the qualified
  // Veltro::LinkType.
  Veltro::LinkType LinkType = Veltro::LinkType::None;
  JackpotTopperDisplay TopperDisplay = JackpotTopperDisplay::Unknown;
  Text LobbyComponentName;
  Text NotificationText;
  Text LinkTypeName;

  void Read(const JsonValue& json) override;
};
using IJackpotTemplate = const JackpotTemplate;

// Adds no fields. It binds the type to Single, so KindOf can name the class without passing an
// argument.
struct JackpotSingleTemplate : JackpotTemplate {
  JackpotSingleTemplate() : JackpotTemplate(JackpotTemplateType::Single) {}
};

struct JackpotTier : IJsonReadable {
  explicit JackpotTier(JackpotTemplateType type) : Type(type) {}

  JackpotTemplateType Type;  // that of the template, unless it names its own
  std::int32_t Position = 0;
  Text Name;
  std::int64_t QualifyingBet = 0;
  // Separate from the template's MaxJackpotAmount. Neither Read copies one into the other.
  std::int64_t MaxJackpotAmount = 0;
  bool NotifyWins = false;

  void Read(const JsonValue& json) override;
};
using IJackpotTier = const JackpotTier;

struct JackpotMtjTier : JackpotTier {
  using JackpotTier::JackpotTier;

  // This is the mini, mega or grand rank of the tier, whereas the inherited Type is a
  // JackpotTemplateType. Qualified because the member hides the enum's name.
  Veltro::MultiTierType MultiTierType = Veltro::MultiTierType::Unknown;

  void Read(const JsonValue& json) override;
};
using IJackpotMtjTier = const JackpotMtjTier;

struct JackpotMobileAsset : IJsonReadable {
  // The same "type" text from which Type is looked up, kept as sent.
  Text RawType;
  JackpotMobileAssetType Type = JackpotMobileAssetType::Unknown;
  Text Url;
  Text Signature;

  void Read(const JsonValue& json) override;
};
using IJackpotMobileAsset = const JackpotMobileAsset;

struct JackpotMultiTierTemplate : JackpotTemplate {
  JackpotMultiTierTemplate() : JackpotTemplate(JackpotTemplateType::MultiTier) {}

  // Not the same member as Tiers in InGameProgressiveJackpotTemplate, whose elements are plain
  // JackpotTier. Code that holds an IJackpotTemplate needs the concrete class to reach either
  // list.
  List<Ref<IJackpotMtjTier>> Tiers;
  Text AssetsXml;
  List<Ref<IJackpotMobileAsset>> MobileAssets;

  void Read(const JsonValue& json) override;
};
using IJackpotMultiTierTemplate = const JackpotMultiTierTemplate;

// Sap, Wap or Fixed.
struct InGameProgressiveJackpotTemplate : JackpotTemplate {
  using JackpotTemplate::JackpotTemplate;

  List<Ref<IJackpotTier>> Tiers;

  void Read(const JsonValue& json) override;
};
using IInGameProgressiveJackpotTemplate = const InGameProgressiveJackpotTemplate;

struct JackpotTemplatesFactory {
  static Ref<IJackpotTemplate> Create(const JsonValue& json);  // none for an absent or unknown type
};

// What the tiers of a jackpot pay on top at one bet level.
struct JackpotWinTopups : IJsonReadable {
  std::int64_t BetLevel = 0;
  // Being a map, it can leave positions out, so look a position up with find rather than assume an
  // entry for it.
  std::map<std::int32_t, std::int64_t> TopupsPerTier;  // by position

  void Read(const JsonValue& json) override;
};
using IJackpotWinTopups = const JackpotWinTopups;

// A game's use of a jackpot.
struct GameJackpotTemplate : IJsonReadable {
  std::int32_t Id = 0;  // of the jackpot's template
  List<Ref<IJackpotWinTopups>> WinTopups;
  // Null when the game sent no multipliers, so check it before looking up a bet.
  Ref<const std::map<std::int64_t, std::int64_t>> ScalableMultipliers;  // by bet per line

  void Read(const JsonValue& json) override;
};
using IGameJackpotTemplate = const GameJackpotTemplate;

struct JackpotConfiguration : IJsonReadable {
  Text LoadJackpotsUrl;
  std::int32_t InitialAmountPercents = 0;
  Text JackpotsCollectCallUrl;
  Text JackpotWinUrl;
  // Empty when no interval was sent, which keeps that case apart from a sent 0. UpdateInterval
  // can't make this distinction, since its default is 0.
  std::optional<std::int32_t> WinNotificationsDisplayInterval;
  bool Enabled = false;
  std::int32_t UpdateInterval = 0;
  bool CollectJackpotsAutomatically = false;

  void Read(const JsonValue& json) override;
};
using IJackpotConfiguration = const JackpotConfiguration;

}  // namespace Veltro
