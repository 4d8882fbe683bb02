/*
 * Checks how the session's records take complete, reduced and damaged JSON. Most of the tests
 * start from one small valid answer, change a single member with the helper With, and parse the
 * result. Factory gives null for an answer that can't be used, while parts that are merely skipped
 * leave a message in the fixture's warnings, so the tests look at both. The last test reads the
 * sandbox's own content with the same parsers, which keeps the two in step.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/bonuses/Vault.h"
#include "contracts/campaigns/Crm.h"
#include "contracts/campaigns/CrmDeliveryMethod.h"
#include "contracts/campaigns/CrmTarget.h"
#include "contracts/games/SelectedGame.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/player/BalanceLevels.h"
#include "contracts/player/LoyaltyTable.h"
#include "contracts/player/Player.h"
#include "contracts/registry/Registry.h"
#include "contracts/rewards/UncollectedReward.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "contracts/store/Catalog.h"
#include "contracts/thermometer/ThermometerConfig.h"
#include "lumen/device/Files.h"
#include "sandbox/services/world/Catalogue.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Tests run in the folder of the sources.
KeptJson ReadFile(const std::filesystem::path& path) { return KeptJson::Parse(Lumen::Files::Read(path)); }

// The answer with other members, or without one where the value is none.
KeptJson With(const JsonValue& answer, std::string_view name, const char* value) {
  // Builds a new document and leaves the given one as it is. The value is itself JSON text, so
  // "null" puts a JSON null in place, while nullptr drops the member.
  JsonWriter json;
  json.BeginObject();
  for (const auto& [key, member] : answer.EachMember()) {
    if (key != name) json.Key(key).Value(member);
  }
  // The changed member goes to the end, whatever its place was before. A name that was not there
  // is simply added.
  if (value) json.Key(name).Value(*KeptJson::Parse(value));
  return KeptJson::Parse(json.EndObject().Text());
}

class SessionTest : public testing::Test {
 protected:
  SessionTest() {
    DataContracts::Logger::Warn.Add(
        [this](const std::string&, const std::string& message) { warnings.push_back(message); });
  }

  // The messages logged as warnings, in order. A test that expects nothing to be skipped requires
  // this to be empty.
  std::vector<std::string> warnings;
};

// Shows that the file is both enough and minimal: it parses as it stands, and no longer does once
// any one member is dropped.
TEST_F(SessionTest, StartsWithTheSmallestAnswer) {
  const auto answer = ReadFile("contracts/session/session_start.json");
  const auto start = Factory<IInitData>::Parse(*answer);
  ASSERT_TRUE(start);
  EXPECT_EQ(start->User->LoyaltyPoints, -1);
  // Runs over a parsed session and one that was never read, so the initializers in InitData and
  // the result of reading have to agree on which lists are empty and not null.
  for (const Ref<IInitData>& session : {start, MakeRef<IInitData>()}) {
    EXPECT_THAT(*session->Bonuses, IsEmpty());
    EXPECT_THAT(*session->UpsaleWheelMultipliers, IsEmpty());
    EXPECT_THAT(*session->AbTesting, IsEmpty());
    EXPECT_THAT(*session->JackpotsTemplates, IsEmpty());
    EXPECT_THAT(*session->Levels, IsEmpty());
    EXPECT_THAT(*session->Notifications, IsEmpty());
    EXPECT_THAT(*session->Permissions, IsEmpty());
    EXPECT_THAT(*session->JackpotsWins, IsEmpty());
    EXPECT_THAT(*session->CommonAssets, IsEmpty());
    EXPECT_THAT(*session->AllocatedItems, IsEmpty());
  }
  // These lists have no initializer and stay null when they are not sent.
  EXPECT_FALSE(start->TournamentWins);
  EXPECT_FALSE(start->Subscriptions);
  EXPECT_EQ(start->Settings->ServerTime.UniversalText(), "2021-03-04 05:06:07Z");
  EXPECT_EQ(start->Settings->AppsFlyer->DeveloperKey, std::nullopt);  // the record is there all the same

  // Each round drops one member and expects a failure. Adding an optional member to the file, or
  // making a required one optional, therefore breaks this test.
  for (const auto& [name, value] : answer->EachMember()) {
    EXPECT_FALSE(Factory<IInitData>::Parse(*With(*answer, name, nullptr))) << name;
  }
  // The same one level down. The reduced settings are written out as text and put back into the
  // whole answer, so everything else in it stays valid.
  for (const auto& [name, value] : (*answer)["settings"].EachMember()) {
    const std::string settings = With((*answer)["settings"], name, nullptr)->Compact();
    EXPECT_FALSE(Factory<IInitData>::Parse(*With(*answer, "settings", settings.c_str()))) << name;
  }
  // This comes after all the failed parses as well: an answer that fails as a whole gives no
  // warning.
  EXPECT_THAT(warnings, IsEmpty());
}

TEST_F(SessionTest, LeavesOutWhatTheAppDoesNotKnow) {
  const auto answer = ReadFile("contracts/session/session_start.json");
  const auto start = [&](const char* name, const char* value) {
    return Factory<IInitData>::Parse(*With(*answer, name, value));
  };
  // Of the three bonuses, the one of type surprise is skipped, so 2 remain and the session still
  // starts.
  EXPECT_EQ(start("bonuses", R"([{"id": 1, "type": "manual_other_bonus"}, {"type": "surprise"},
                                 {"id": 3, "type": "club_participation_bonus"}])")
                ->Bonuses->size(),
            2);
  // The message quotes the skipped bonus as compact JSON, without the spaces of the input.
  EXPECT_THAT(warnings, ElementsAre(R"(Not supported bonus [{"type":"surprise"}])"));
  // The first template has nothing but an id and is left out; the second is complete and stays.
  EXPECT_EQ(start("jackpots_templates", R"([{"id": 1}, {"jackpot_template_type": "single", "id": 2,
                                             "min_wager": 1, "max_wager": 2}])")
                ->JackpotsTemplates->size(),
            1);
  // An object where a list belongs doesn't fail the session for these three members.
  for (const char* name : {"notifications", "allocated_items", "progression_meter_rewards"}) {
    EXPECT_TRUE(start(name, R"({"not": "a list"})")) << name;
  }
}

// Each entry damages one part that serves an outside service. The session has to start regardless,
// at the price of one warning for each part.
TEST_F(SessionTest, WhatThirdPartiesAreToldCostsThemAlone) {
  const auto answer = ReadFile("contracts/session/session_start.json");
  const std::pair<const char*, const char*> parts[] = {{"facebook_api_settings", "null"},
                                                       {"zendesk_mobile_api", R"({"ticket_tags": "x"})"},
                                                       {"google_services", R"({"fcm_project_id": []})"},
                                                       {"displayad_settings", R"({"cooldown_period": "x"})"}};
  for (const auto& [name, value] : parts) {
    EXPECT_TRUE(Factory<IInitData>::Parse(*With(*answer, name, value))) << name;
  }
  // The first three are nulls. The last is an object that lacks required members, so both kinds of
  // damage are covered.
  const std::pair<const char*, const char*> settings[] = {{"otherlevels_update_interval", "null"},
                                                          {"teak", "null"},
                                                          {"appsflyer", "null"},
                                                          {"intercomio", R"({"app_id": "x"})"}};
  for (const auto& [name, value] : settings) {
    // Kept in a variable because With below takes a plain pointer into this text.
    const std::string changed = With((*answer)["settings"], name, value)->Compact();
    const auto start = Factory<IInitData>::Parse(*With(*answer, "settings", changed.c_str()));
    ASSERT_TRUE(start) << name;
    // Holds even in the round where appsflyer itself is null, because the record is made before it
    // is read.
    EXPECT_TRUE(start->Settings->AppsFlyer) << name;
  }
  // 4 parts and 4 settings make 8 warnings. The sum also fails if one kind of damage were to warn
  // twice or not at all.
  EXPECT_EQ(warnings.size(), std::size(parts) + std::size(settings));
}

TEST_F(SessionTest, TournamentTemplatesHaveTwoNames) {
  const auto answer = ReadFile("contracts/session/session_start.json");
  const char* one = R"([{"template_id": 1, "tournament_name": "", "grouping": "", "contribution": ""}])";
  // With only this spelling present, its one template is read.
  const auto misspelt = With(*answer, "tournaments_templates", one);
  EXPECT_EQ(Factory<IInitData>::Parse(*misspelt)->TournamentTemplates->size(), 1);
  // Now both spellings are present, and the list under tournament_templates wins although it is
  // empty. The other one is no fallback for an empty list.
  EXPECT_THAT(*Factory<IInitData>::Parse(*With(*misspelt, "tournament_templates", "[]"))->TournamentTemplates,
              IsEmpty());
}

TEST_F(SessionTest, FlagsKeepAPlaceForUnknownParameters) {
  // The parameters are pasted in as raw JSON, which lets a test pass something other than an
  // array.
  const auto read = [](const std::string& parameters) {
    return ToObject<FeatureFlag>(
        *KeptJson::Parse(R"({"name": "lobby", "value": "on", "parameters": )" + parameters + "}"));
  };
  // One known type, one unknown type and one null: the list keeps 3 entries, of which the last two
  // are null.
  const auto flag =
      read(R"([{"type": "int", "name": "rows", "value": 3}, {"type": "bool", "name": "b"}, null])");
  ASSERT_EQ(flag->Parameters->size(), 3);
  // The cast gives null unless the factory stored the value as exactly std::int32_t, so this also
  // checks the class that was chosen.
  const auto rows =
      dynamic_pointer_cast<const FeatureFlagParameterOf<std::int32_t>>(flag->Parameters->front());
  EXPECT_EQ(rows->Type, "int");
  EXPECT_EQ(rows->Name, "rows");
  EXPECT_EQ(rows->Value, 3);
  EXPECT_FALSE(flag->Parameters->at(1));
  EXPECT_FALSE(flag->Parameters->at(2));
  // An object in place of the array counts as no parameters and doesn't fail the flag.
  EXPECT_THAT(*read("{}")->Parameters, IsEmpty());
}

TEST_F(SessionTest, ASpinTellsWhatItChangedEvenWithAnError) {
  // The vault's 5000000000 is more than 32 bits can hold, whose largest unsigned value is
  // 4294967295, so this also checks that the value is read in a wider type.
  const auto spin = Factory<IProcessedSpinData>::Parse(*KeptJson::Parse(
      R"({"error": {"code": 5}, "user": {"balance": 9}, "global_vault": {"value": 5000000000},
          "jackpot_data_timestamp": 60, "jackpots": [{"template_id": 3}],
          "jackpots_wins": [{"type": "wap", "value": 2.5}, {"type": "multi_tier"}]})"));
  ASSERT_TRUE(spin);
  // The error is read along with the rest and doesn't keep the balance, the vault or the jackpots
  // from being read.
  EXPECT_EQ(spin->Error->Code, 5);
  EXPECT_EQ(spin->User->Balance, 9);
  EXPECT_EQ(spin->GlobalVault->Value, 5'000'000'000);
  // The timestamp is sent once, beside the list, and ends up in the status of the jackpot. 60 is
  // one minute after the start of 1970.
  EXPECT_EQ(spin->JackpotStatuses->front()->Timestamp->UniversalText(), "1970-01-01 00:01:00Z");
  // Two wins were sent; the one of the unknown type multi_tier is left out with a warning.
  ASSERT_EQ(spin->JackpotWins->size(), 1);
  EXPECT_EQ(spin->JackpotWins->front()->Type, JackpotWinType::Wap);
  EXPECT_THAT(warnings, ElementsAre("Unknown jackpot type: multi_tier"));

  // An empty object is a valid update, and its lists are empty, not null.
  const auto nothing = Factory<IAfterSpinUpdateData>::Parse(*KeptJson::Parse("{}"));
  EXPECT_THAT(*nothing->JackpotWins, IsEmpty());
  EXPECT_THAT(*nothing->JackpotStatuses, IsEmpty());
}

TEST_F(SessionTest, AnUpdateWithoutCategoriesLeavesTheGamesAlone) {
  const auto update =
      Factory<IGameUpdate>::Parse(*KeptJson::Parse(R"({"favourite_games": [1], "levels": {}})"));
  // Favourite games alone don't create a games configuration. Null here means no news of the
  // games, which differs from a configuration without games.
  EXPECT_FALSE(update->GamesConfiguration);
  // An object in place of the list of levels gives null as well, and the update still parses.
  EXPECT_FALSE(update->Levels);
  // These two exist although nothing was sent for them.
  EXPECT_TRUE(update->BonusesStatus);
  EXPECT_TRUE(update->JackpotsUpdate);
}

// Reads the sandbox's files with the app's own parsers. A change to a record or to a file that the
// other side doesn't follow shows up here.
TEST_F(SessionTest, TheSandboxSendsWhatTheAppReads) {
  const std::filesystem::path folder = "sandbox/content/backend";
  EXPECT_TRUE(Factory<IInitData>::Parse(*ReadFile(folder / "session_start.json")));
  // The catalogue file is not an answer by itself; WholeCatalogue makes one of it, which is then
  // read as a game update.
  EXPECT_TRUE(Factory<IGameUpdate>::Parse(*WholeCatalogue(ReadFile(folder / CatalogueFile), {})));
  EXPECT_TRUE(Factory<IGameUpdate>::Parse(*ReadFile(folder / "game_update.json")));
  EXPECT_TRUE(Factory<IProcessedSpinData>::Parse(*ReadFile(folder / "after_spin_update.json")));
  EXPECT_TRUE(Factory<ICatalogData>::Parse(*ReadFile(folder / "payments_catalogs.json")));
  const auto loyalty = ToObject<LoyaltyResponse>(*ReadFile(folder / "loyalty.json"));
  // This count and those below are those of the sandbox's files, so they change along with that
  // content.
  EXPECT_EQ(loyalty->LoyaltyLevels->size(), 3);
  EXPECT_EQ(loyalty->LoyaltyBonusTable->size(), 6);
  EXPECT_EQ(ToObject<BalanceLevelList>(*ReadFile(folder / "balance_levels/list.json"))->BalanceLevels->size(),
            4);
  EXPECT_EQ(ToObject<ThermometerData>(*ReadFile(folder / "thermometer.json"))->ThermometerConfig->MaxValue,
            100);
  const auto rewards = Factory<IUncollectedRewardsData>::Parse(*ReadFile(folder / "rewards_list.json"));
  EXPECT_EQ(rewards->UncollectedRewards->front()->Source, RewardSourceType::DripPackage);
  // Takes in whatever the folder holds, so a new campaign file is checked without a change here.
  for (const auto& file : std::filesystem::directory_iterator(folder / "campaigns")) {
    const auto campaign = Factory<ICrm>::Parse(*ReadFile(file.path()));
    ASSERT_TRUE(campaign) << file;
    // Each file is named after its delivery type as it is sent, so a new one has to follow that
    // rule.
    EXPECT_EQ(campaign->DeliveryMethod->RawType, file.path().stem().string());
    // The raw text alone would match even for a type the app doesn't know; this makes sure it was
    // recognized.
    EXPECT_NE(campaign->DeliveryMethod->Type, CrmDeliveryType::Unknown) << file;
  }
  const KeptJson campaigns = ReadFile(folder / "campaigns.json");
  // These campaigns share one file and have no names to compare, so a failure prints the
  // campaign's JSON instead.
  for (const JsonValue json : campaigns->EachItem()) {
    const auto campaign = Factory<ICrm>::Parse(json);
    ASSERT_TRUE(campaign) << json.Compact();
    EXPECT_NE(campaign->DeliveryMethod->Type, CrmDeliveryType::Unknown) << json.Compact();
    const ICrmTarget& target = *campaign->DeliveryMethod->Target;
    // Applied to a reference, typeid compares the class of the object itself. A class derived from
    // CrmTarget therefore passes, while a plain CrmTarget does not.
    EXPECT_TRUE(typeid(target) != typeid(CrmTarget)) << json.Compact();  // which stands for unknown ones
  }
  EXPECT_THAT(warnings, IsEmpty());  // of what the app doesn't know
}

}  // namespace
}  // namespace Veltro
