/*
 * Fills the jackpot records from JSON. JackpotTemplatesFactory::Create picks a class by
 * "jackpot_template_type"; a class with tiers first runs JackpotTemplate::Read for the shared keys
 * and then adds what is its own. The type given to the template's constructor travels on through
 * ReadTiers into each tier, so it has to be set before Read runs. A game's use of a jackpot and
 * the general settings are read on their own, not through the factory.
 */
#include "contracts/jackpots/JackpotTemplate.h"

#include "base/Format.h"
#include "contracts/player/Requirement.h"

namespace Veltro {
namespace {

// Builds each tier as a mutable T, reads it, and only then stores it as Interface, the const view
// that the templates expose. A tier starts with the type of its template, which its own Read may
// replace.
template <class T, class Interface>
void ReadTiers(const JsonValue& json, std::string_view key, JackpotTemplateType type,
               List<Ref<Interface>>& tiers) {
  const auto read = [type](const JsonValue& item) {
    const auto tier = MakeRef<T>(type);
    tier->Read(item);
    return tier;
  };
  EachItemBy(json, key, tiers, read, Absent::Empties);
}

// Type is a template argument so that each instance is a plain function, whose address fits the
// constexpr table in JackpotTemplatesFactory::Create. Three kinds can thus share one class and
// differ in Type alone.
template <JackpotTemplateType Type>
Ref<IJackpotTemplate> ReadInGameProgressive(const JsonValue& json) {
  const auto jackpot = MakeRef<InGameProgressiveJackpotTemplate>(Type);
  jackpot->Read(json);
  return jackpot;
}

// Amounts by a number, which JSON has to write as a name.
template <class Number>
std::map<Number, std::int64_t> ReadAmounts(const JsonValue& json) {
  // Sorted by number, not by the order in the JSON: {"10": 5, "2": 7} is walked as 2 with 7, then
  // 10 with 5.
  std::map<Number, std::int64_t> amounts;
  for (const auto& [name, value] : json.EachMember()) {
    const auto number = ParseInteger<Number>(name);
    // One bad name rejects the whole object, so a partly filled map never gets out.
    if (!number) throw JsonException(Format("\"{0}\" is no number", name));
    // If two names parse to the same number, the later amount replaces the earlier one.
    amounts[*number] = value.AsLong();
  }
  return amounts;
}

}  // namespace

void NotificationThreshold::Read(const JsonValue& json) {
  static constexpr auto Names = NamesOf<NotificationThresholdType>(
      {{NotificationThresholdType::Percentage, "percentage"}, {NotificationThresholdType::Amount, "amount"}});
  Required(json, "threshold_name", ThresholdName);
  Optional(json, "threshold_type", ThresholdType, Names);
  Optional(json, "threshold_percentage", ThresholdPercentage);
  Optional(json, "threshold_amount", ThresholdAmount);
}

void JackpotTemplate::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "min_wager", MinWager);
  Required(json, "max_wager", MaxWager);
  Optional(json, "notification_text", NotificationText);
  Flag(json, "scalable", IsScalable);
  Optional(json, "max_jackpot_amount", MaxJackpotAmount);
  Optional(json, "display_type", DisplayType, JackpotDisplayTypeFactory);
  EachItemBy(json, "requirements", Requirements, &RequirementsFactory::Create, Absent::AlsoNoArray);
  EachItem<NotificationThreshold>(json, "notification_thresholds", NotificationThresholds,
                                  Absent::AlsoNoArray);
  // One key fills two fields, the text as sent and the enum looked up from it, so the text stays
  // available whatever the lookup makes of it.
  Optional(json, "link_type", LinkTypeName);
  Optional(json, "link_type", LinkType, LinkTypeFactory);
  Optional(json, "topper_display", TopperDisplay, JackpotTopperDisplayFactory);
  Optional(json, "lobby_component_name", LobbyComponentName);
}

void JackpotTier::Read(const JsonValue& json) {
  static constexpr auto Names = NamesOf<JackpotTemplateType>({{JackpotTemplateType::Sap, "sap"},
                                                              {JackpotTemplateType::Wap, "wap"},
                                                              {JackpotTemplateType::Fixed, "fixed"}});
  Optional(json, "tier_position", Position);
  Optional(json, "max_jackpot_amount", MaxJackpotAmount);
  Optional(json, "tier_name", Name);
  Optional(json, "notify_wins", NotifyWins);
  // A name that Names lacks keeps the type from the constructor: in a "wap" template a tier with
  // "tier_type": "gold" stays Wap, and one with "fixed" becomes Fixed.
  if (const auto type = json.Find("tier_type")) Type = Names.Find(type->AsText().value_or("")).value_or(Type);
  Optional(json, "qualifying_bet", QualifyingBet);
}

void JackpotMtjTier::Read(const JsonValue& json) {
  JackpotTier::Read(json);
  Optional(json, "multitiered_type", MultiTierType, MultiTierTypeFactory);
}

void JackpotMobileAsset::Read(const JsonValue& json) {
  static constexpr auto Names = NamesOf<JackpotMobileAssetType>(
      {{JackpotMobileAssetType::Sd, "sd"}, {JackpotMobileAssetType::Hd, "hd"}});
  Optional(json, "type", RawType);
  Optional(json, "type", Type, Names);
  Optional(json, "url", Url);
  Optional(json, "signature", Signature);
}

void JackpotMultiTierTemplate::Read(const JsonValue& json) {
  JackpotTemplate::Read(json);
  EachItem<JackpotMobileAsset>(json, "assets_mobile", MobileAssets, Absent::Empties);
  // Type is MultiTier here, set by the constructor of JackpotMultiTierTemplate, so the tiers start
  // with that as well.
  ReadTiers<JackpotMtjTier>(json, "multitiers", Type, Tiers);
  Optional(json, "assets_xml", AssetsXml);
}

void InGameProgressiveJackpotTemplate::Read(const JsonValue& json) {
  JackpotTemplate::Read(json);
  ReadTiers<JackpotTier>(json, "jackpot_tiers", Type, Tiers);
}

Ref<IJackpotTemplate> JackpotTemplatesFactory::Create(const JsonValue& json) {
  // These names belong to templates only. JackpotWin::Create has a table of its own, in which the
  // multi-tier kind is called "multi", not "multi_tier".
  static constexpr std::array Kinds{
      KindOf<IJackpotTemplate, JackpotSingleTemplate>("single"),
      KindOf<IJackpotTemplate, JackpotMultiTierTemplate>("multi_tier"),
      Kind<IJackpotTemplate>{"sap", &ReadInGameProgressive<JackpotTemplateType::Sap>},
      Kind<IJackpotTemplate>{"wap", &ReadInGameProgressive<JackpotTemplateType::Wap>},
      Kind<IJackpotTemplate>{"fixed", &ReadInGameProgressive<JackpotTemplateType::Fixed>}};
  const auto type = json.Find("jackpot_template_type");
  return type ? ReadKind(Kinds, type->AsText(), json) : nullptr;
}

void JackpotWinTopups::Read(const JsonValue& json) {
  Required(json, "bet_level", BetLevel);
  // The names inside "topups" are tier positions: {"1": 500, "2": 900} gives 500 for position 1
  // and 900 for position 2.
  TopupsPerTier = ReadAmounts<std::int32_t>(json["topups"]);
}

void GameJackpotTemplate::Read(const JsonValue& json) {
  Required(json, "id", Id);
  EachItem<JackpotWinTopups>(json, "jackpot_win_topups", WinTopups);
  // An absent key leaves the reference as it was, while an empty object makes a reference to an
  // empty map, so the two cases stay distinct.
  if (const auto multipliers = json.Find("scalable_multipliers")) {
    ScalableMultipliers =
        MakeRef<const std::map<std::int64_t, std::int64_t>>(ReadAmounts<std::int64_t>(*multipliers));
  }
}

void JackpotConfiguration::Read(const JsonValue& json) {
  Optional(json, "enabled", Enabled);
  Optional(json, "load_jackpots_url", LoadJackpotsUrl);
  Optional(json, "update_interval", UpdateInterval);
  Optional(json, "initial_amount_percents", InitialAmountPercents);
  Optional(json, "collect_jackpots_automatically", CollectJackpotsAutomatically);
  Optional(json, "jackpots_collect_call_url", JackpotsCollectCallUrl);
  Optional(json, "jackpot_win_url", JackpotWinUrl);
  Optional(json, "win_notifications_display_interval", WinNotificationsDisplayInterval);
}

}  // namespace Veltro
