/*
 * Tests how records about connected social networks and accounts are read from JSON and written
 * back. Account wraps the shared Summary in a valid account object, so that a test spells out only
 * the parts it is about. ExpectSameText compares whole strings, so its input must be compact and
 * in the order of writing. The remaining tests look at single fields, at refused answers and at
 * account parts that are dropped with a warning.
 */
#include "contracts/accounts/SocialNetworks.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"

namespace Veltro {
namespace {

// The members stand in the order in which they are written, because the round trip of
// ConnectResponse compares this text too.
constexpr const char* Summary =
    R"({"experience":{"xp":100,"level":1},"loyalty_level_position":0,"loyalty_points":10,"created_at":90,)"
    R"("last_visit_at":1700000000,"currencies":[{"type":"coins","value":100220}]})";

std::string Account(const std::string& more) {
  // Doubled braces come out as single ones, and more lands directly behind the summary, so it must
  // be empty or start with a comma.
  return Format(R"({{"game_account_id":21,"user_summary":{0}{1}}})", Summary, more);
}

template <class T>
void ExpectSameText(const std::string& text) {
  EXPECT_EQ(Read<T>(text)->ToJson(), text);
}

TEST(SocialNetworksTest, AreWrittenAsTheyAreRead) {
  ExpectSameText<NetworkConfigs>("{}");
  ExpectSameText<NetworkConfigs>(
      R"({"apple":{"app_id":"a"},"google":{"client_id":"g"},"facebook":{"app_id":"f","permissions":["email"]}})");
  // Google's id is sent as null and must come back as null, not vanish.
  ExpectSameText<NetworkDetails>(
      R"({"apple":{"id":"a1","name":"n","email":"e","authorisation_code":"c"},)"
      R"("google":{"id":null,"id_token":"t","photo_url":"p"},)"
      R"("facebook":{"id":"f1","first_name":"Ada","last_name":"Quay","name":"Ada Quay","email":"e","gender":"f",)"
      R"("locale":"en","country":"GB","state":"s","city":"c","birthday":"b","photo":"p","currency":"GBP",)"
      R"("timezone":-3,"tracking_mode":"limited"}})");
  // The empty second network must come back without members, not filled with defaults.
  ExpectSameText<NetworkList>(
      R"({"networks":[{"network":"google","name":"Ada Quay","image":"i","enabled":false},{}]})");
  ExpectSameText<ConnectResponse>(
      R"({"connection_status":"conflict","bonus":{"amount":0},)"
      R"("current_account_info":)" +
      Account("") + R"(,"other_account_info":)" +
      Account(R"(,"club":{"name":"Gulls","logo_main_id":"1","logo_background_id":)"
              R"("2","logo_hex":"#fff"},"leagues":{"current_tier_name":"Reef",)"
              R"("current_tier_id":3},"collectables":{"items_collected":1,)"
              R"("duplicate_balance":2,"sets_completed":3,"unopened_boxes":4},)"
              R"("drip_package":{"active_packages":1,"expiry_date":2},)"
              R"("skelmir":{"star_level":5},"season_status":{"tier":{"name":"x"}},)"
              R"("battle_passes":[{"id":1,"current_level":2,"total_points":3,)"
              R"("tiers":[]}],"stashes":[{"id":1,"current_reward_amount":2}])") +
      "}");
}

TEST(SocialNetworksTest, APlayersRecordIsReadButNeverWritten) {
  const auto response = Read<MigrationResponse>(R"({"connection_status":"added","user":{"balance":5}})");
  EXPECT_EQ(response->User->Balance, 5);
  EXPECT_EQ(response->ToJson(), R"({"connection_status":"added"})");
}

TEST(SocialNetworksTest, AConnectNeedsNotRepeatWhatItWasTold) {
  const auto response =
      Read<ConnectResponse>(R"({"connection_status":"added","apple":{},"google":{"id":"g1"}})");
  EXPECT_EQ(response->Google->Id, "g1");
  EXPECT_FALSE(response->Google->IdToken);
}

TEST(SocialNetworksTest, AnswersWithoutWhatCountsAreRefused) {
  EXPECT_ANY_THROW(Read<ConnectResponse>("{}"));
  // Names are matched by case: "added" is read elsewhere in these tests, "Added" throws.
  EXPECT_ANY_THROW(Read<ConnectResponse>(R"({"connection_status":"Added"})"));
  EXPECT_ANY_THROW(Read<AccountInfo>(R"({"game_account_id":21})"));
  EXPECT_ANY_THROW(Read<AccountInfo>(R"({"game_account_id":21,"user_summary":{"loyalty_points":10}})"));
}

TEST(SocialNetworksTest, APartThatNoScreenShowsCostsItselfAlone) {
  int warnings = 0;
  DataContracts::Logger::Warn.Add([&](const std::string&, const std::string&) { ++warnings; });
  const auto account = Read<AccountInfo>(
      Account(R"(,"club":{"name":"Gulls"},"collectables":{"items_collected":1},"battle_passes":[{"id":1,)"
              R"("current_level":2,"total_points":3,"tiers":[{"allocated_item":null,"status":"Open"}]}],)"
              R"("stashes":[{"id":1,"current_reward_amount":2}])"));
  EXPECT_EQ(account->UserSummary->Currencies->front()->Value, 100220);
  EXPECT_EQ(account->Club->Name, "Gulls");
  EXPECT_FALSE(account->Collectables);
  // One tier that can't be read costs the whole list of passes, not just its own pass.
  EXPECT_FALSE(account->BattlePasses);
  EXPECT_EQ(account->Stashes->size(), 1);
  // One warning for each part lost, collectables and battle_passes; the club and the stashes cause
  // none.
  EXPECT_EQ(warnings, 2);
}

}  // namespace
}  // namespace Veltro
