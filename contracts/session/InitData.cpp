/*
 * Reads the large answer that starts a session, and the small one for an install. InitData::Read
 * goes through the answer key by key and hands each part to its own record or factory. The parts a
 * session cannot do without are read with Required or Absent::Fails and make the whole read fail
 * when missing, while the others may be left out. A few parts have no key of their own and are
 * built from the whole answer.
 */
#include "contracts/session/InitData.h"

#include "contracts/bonuses/BonusFactory.h"
#include "contracts/configuration/AbTest.h"
#include "contracts/configuration/Account.h"
#include "contracts/configuration/SessionSettings.h"
#include "contracts/games/Assets.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/jackpots/JackpotWin.h"
#include "contracts/player/Player.h"
#include "contracts/progress/CorrimRewardSet.h"
#include "contracts/progress/Level.h"
#include "contracts/progress/ProgressionMeter.h"
#include "contracts/progress/Season.h"
#include "contracts/registry/Sparing.h"
#include "contracts/rewards/RecurringReward.h"
#include "contracts/session/ServerConfiguration.h"
#include "contracts/store/Catalog.h"
#include "contracts/store/Payments.h"
#include "contracts/tournaments/Tournament.h"

namespace Veltro {

// The player is all that is read here, so an answer without one is of no use and fails.
void InstallData::Read(const JsonValue& json) { Nested<Player>(json, "user", User, Absent::Fails); }

void InitData::Read(const JsonValue& json) {
  Required(json, "vip_group", VipGroup);
  Nested<Player>(json, "user", User, Absent::Fails);
  Nested<Veltro::AccountStatus>(json, "account_status", AccountStatus, Absent::Fails);
  Nested<Veltro::CorrimRewardSet>(json, "corrim_reward_set", CorrimRewardSet);
  Nested<DataContracts::Season>(json, "season", Season);
  Nested<ServerConfiguration>(json, "settings", Settings, Absent::Fails);
  Nested<TutorialConfiguration>(json, "tutorial", Tutorial, Absent::Fails);
  Nested<FeedbackFormConfig>(json, "feedback_form", FeedbackForm, Absent::Fails);
  Spared<FacebookApiConfiguration>(json, "facebook_api_settings", FacebookApiSettings);
  // Receives the whole answer and not one array, as the factory gathers the bonuses itself.
  BonusFactory::ReadAll(json, "InitData", Bonuses, Absent::Fails);
  EachItem<UpsaleWheelMultiplier>(json, "upsale_wheel_multipliers", UpsaleWheelMultipliers);
  EachItem<AbTest>(json, "ab_testing", AbTesting, Absent::Fails);
  // The factory picks the class of each template, as JackpotWin::Create does for the wins further
  // down.
  EachKnownItem(json, "jackpots_templates", JackpotsTemplates, &JackpotTemplatesFactory::Create,
                Absent::Fails);
  EachItem<Level>(json, "levels", Levels, Absent::Fails);
  // Something other than an array is treated like a missing one, so it does not stop the session
  // from starting.
  EachItem<DataContracts::Notification>(json, "notifications", Notifications, Absent::AlsoNoArray);
  EachItem<CommonAsset>(json, "common_assets", CommonAssets);
  EachKnownItem(json, "jackpots_wins", JackpotsWins, &JackpotWin::Create, Absent::Fails);
  // Built without asking for "game_categories" first, unlike in GameUpdate: there null means no
  // news, but at the start a configuration is always wanted.
  GamesConfiguration = ToObject<Veltro::GamesConfiguration>(json);
  Spared<Veltro::ZendeskMobileApi>(json, "zendesk_mobile_api", ZendeskMobileApi);
  Nested<Veltro::AssetsConfiguration>(json, "assets", AssetsConfiguration);
  Nested<Veltro::RewardMultiplierSettings>(json, "reward_multiplier_settings", RewardMultiplierSettings);
  Spared<Veltro::GoogleServicesConfiguration>(json, "google_services", GoogleServicesConfiguration);
  // Without a meter ProgressMeter is left as it is, and the factory is not called.
  if (const auto meter = json.Find("progression_meter")) {
    ProgressMeter = ProgressionMeterFactory::Create(*meter);
  }
  EachItem<ProgressionMeterReward>(json, "progression_meter_rewards", ProgressMeterRewards,
                                   Absent::AlsoNoArray);
  Nested<Veltro::LobbyComponents>(json, "lobby_components", LobbyComponents);
  // Comes under a key of its own next to "lobby_components", so either can be sent without the
  // other.
  Items<LobbyComponentJson>(json, "lobby_components_json", LobbyComponentsJson);
  EachItem<TournamentWin>(json, "tournaments_wins", TournamentWins);
  Spared<Veltro::DisplayAdSettings>(json, "displayad_settings", DisplayAdSettings, Absent::AlsoNull);
  // Two spellings of the key are accepted. "tournament_templates" wins when both are there, and
  // with neither the second is looked up and found missing.
  EachItem<TournamentTemplate>(
      json, json.Has("tournament_templates") ? "tournament_templates" : "tournaments_templates",
      TournamentTemplates);
  EachItem<DataContracts::Subscription>(json, "subscriptions", Subscriptions);
  Items<Tip>(json, "tips", Tips);
  EachItem<AllocatedItem>(json, "allocated_items", AllocatedItems, Absent::AlsoNoArray);
  // Entries in a package's reward list can be null, so check them before use.
  Items<DripPackage>(json, "drip_packages", DripPackages);
  Nested<Veltro::PiggyBank>(json, "piggy_bank", PiggyBank);
  Items<RunningTextFeed>(json, "running_texts_feeds", RunningTextFeeds);
}

}  // namespace Veltro
