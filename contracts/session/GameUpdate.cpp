/*
 * Reads the answers that keep a running session up to date: the regular update, the results of
 * bets and their settings. Some parts sit in an object of their own and are read with Nested,
 * while others have their fields at the top level and are built from the whole answer. Derived
 * answers call the Read of their base first, so common parts are read in one place.
 */
#include "contracts/session/GameUpdate.h"

#include "contracts/bonuses/BonusesStatus.h"
#include "contracts/bonuses/Vault.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/player/Player.h"
#include "contracts/progress/Level.h"
#include "contracts/progress/ProgressionMeter.h"
#include "contracts/progress/Season.h"
#include "contracts/rewards/UncollectedReward.h"
#include "contracts/store/Catalog.h"

namespace Veltro {

void GameUpdate::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Nested<Player>(json, "user", User);
  // This and the jackpots are built from the whole answer, because they have no key of their own.
  // The namespace is needed since the members hide the types of the same name.
  BonusesStatus = ToObject<Veltro::BonusesStatus>(json);
  JackpotsUpdate = ToObject<Veltro::JackpotsUpdate>(json);
  Nested<Veltro::GlobalVault>(json, "global_vault", GlobalVault);
  // Made only when categories were sent, so null tells the caller that this update says nothing
  // about games. Without the test, each update would produce a configuration.
  if (json.Has("game_categories")) GamesConfiguration = ToObject<Veltro::GamesConfiguration>(json);
  EachItem<AllocatedItem>(json, "allocated_items", AllocatedItems, Absent::AlsoNoArray);
  if (const auto meter = json.Find("progression_meter")) {
    // A factory chooses the meter, so it is not read with Nested like its neighbours.
    ProgressMeter = ProgressionMeterFactory::Create(*meter);
  }
  EachItem<ProgressionMeterReward>(json, "progression_meter_rewards", ProgressMeterRewards,
                                   Absent::AlsoNoArray);
  EachItem<Level>(json, "levels", Levels, Absent::AlsoNoArray);
  EachItem<UncollectedReward>(json, "uncollected_rewards", UncollectedRewards, Absent::AlsoNoArray);
  Nested<Veltro::PiggyBank>(json, "piggy_bank", PiggyBank);
}

void GameUpdateConfiguration::Read(const JsonValue& json) {
  // Both are required, as an update can be asked for only with an address and an interval.
  Required(json, "url", Url);
  Required(json, "interval", Interval);
}

void AfterSpinUpdateData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Nested<Player>(json, "user", User);
  EachKnownItem(json, "jackpots_wins", JackpotWins, &JackpotWin::Create, Absent::Empties);
  // Takes the whole answer, not the value of a single key.
  JackpotStatuses = JackpotStatus::AllOf(json);
  Nested<DataContracts::Season>(json, "season", Season);
}

void BetPlacedData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Nested<Player>(json, "user", User);
}

void BetSettledData::Read(const JsonValue& json) {
  // Also reads the ErrorableData part, so that is not called again here.
  AfterSpinUpdateData::Read(json);
  Nested<Veltro::GlobalVault>(json, "global_vault", GlobalVault);
}

void FeatureTotalWinChangedData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Nested<Player>(json, "user", User);
}

void BetWarningPopup::Read(const JsonValue& json) {
  Optional(json, "enabled", Enabled);
  Optional(json, "balance_percent", BalancePercent);
  Optional(json, "lifetime_show_count", LifeTimeShowCount);
  Optional(json, "cooldown", Cooldown);
  Optional(json, "max_xp_value", MaxXpValue);
}

}  // namespace Veltro
