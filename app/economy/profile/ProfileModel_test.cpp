/*
 * Drives a ProfileModel through the three things that change it: answers of the profile endpoints,
 * players published on the router and the UserChanged event. The first tests save a profile and
 * read a list of them, and check both the state that results and the exact request that was sent.
 * The next one publishes a row of player records to see which of them may change the account id.
 * The last needs no model and checks the conversion between country codes and their numbers.
 */
#include "app/economy/profile/ProfileModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/rest/TestServices.h"

namespace Veltro {
namespace {

class ProfileModels final : public TestServices {
  void CreateModels() override {
    TestServices::CreateModels();
    AddModel<ProfileModel>();
  }
};

class ProfileModelTest : public testing::Test {
 protected:
  // Sends a player record the way the model receives it, as IPlayer over the router. An empty
  // version stays empty, so a record without one can be told from version 0.
  Ref<Player> Publish(Text accountId, std::optional<std::int32_t> version) {
    const auto player = MakeRef<Player>();
    player->GameAccountId = std::move(accountId);
    player->UpdateVersion = version;
    models->Context->Router()->Publish<IPlayer>(player);
    return player;
  }

  // Must stay above profile, which is initialised from it.
  const Lumen::Handle<ProfileModels> models = Lumen::Object::Make("Models")->Add<ProfileModels>();
  const Lumen::Handle<ProfileModel> profile = models->Get<ProfileModel>();
};

TEST_F(ProfileModelTest, WhatIsSavedIsKeptUntilAnotherPlayerComes) {
  models->Answer("/api/player_profile", R"({"user_id": 3, "default_name": "Player 3", "name": "Ann"})");
  models->StartSession();
  using PlayerProfileClient::CountryCode;
  const auto saving = profile->CreateProfile("Ann", {}, CountryCode::NO, 7, 0, {});
  // The token changes while the save is under way. The request checked below still carries T, and
  // its answer is still taken, since a new token alone doesn't mean another player.
  models->Context->App()->SetApiToken("U");  // the same player's next one
  Text name;
  // Read inside the callback, so the test also shows that ProfileInfo is filled by the time
  // listeners hear of the save.
  saving->Then([&](const auto&) { name = profile->ProfileInfo()->Name; });
  EXPECT_EQ(Settled(saving), PromiseState::Fulfilled);
  EXPECT_EQ(name, "Ann");
  EXPECT_EQ(models->Last("/api/player_profile"),
            R"(PUT /api/player_profile?api_token=T {"name":"Ann","country_code":"NO","avatar_id":7})");

  // Without a country the body has no country_code at all, rather than an empty or null one.
  Settled(profile->CreateProfile("Ann", {}, {}, 7, 0, {}));
  EXPECT_EQ(models->Last("/api/player_profile"),
            R"(PUT /api/player_profile?api_token=U {"name":"Ann","avatar_id":7})");

  // The listed numbers end at 244, so 245 is the first that has no code. The call throws at once
  // and doesn't return a failed promise.
  EXPECT_THROW(profile->CreateProfile("Ann", {}, CountryCode{245}, 7, 0, {}), Exception);
  models->User->UserChanged.Raise(nullptr);
  EXPECT_EQ(profile->ProfileInfo(), nullptr);
}

TEST_F(ProfileModelTest, AMemberFromACountryThatIsntListedSpoilsNoList) {
  models->Answer("/api/players_profiles", R"({"player_profiles": [
      {"user_id": 12, "default_name": "Bo", "country_code": "SS", "avatar_id": 0},
      {"user_id": 34, "default_name": "Cy", "country_code": "PW"}]})");
  models->StartSession();
  const auto answer = profile->RetrieveProfiles(MakeList<std::int32_t>({12, 34}));
  List<Ref<PlayerProfileClient::IPlayerProfile>> members;
  answer->Then([&](const auto& list) { members = list->PlayerProfiles; });
  Settled(answer);
  ASSERT_EQ(members->size(), 2U);
  // The unlisted code costs the first member only its country. The member stays in the list, and
  // its avatar 0 is kept as a real value.
  EXPECT_EQ((*members)[0]->CountryCode, std::nullopt);
  EXPECT_EQ((*members)[0]->AvatarId, 0);
  EXPECT_EQ((*members)[1]->CountryCode, PlayerProfileClient::CountryCode::PW);
  EXPECT_EQ(models->Last("/api/players_profiles"),
            "GET /api/players_profiles?api_token=T&user_ids%5B%5D=12&user_ids%5B%5D=34");
}

TEST_F(ProfileModelTest, OlderRecordsAndOnesWithoutANumberDontChangeTheAccount) {
  // Each row has the id, the version and the account expected afterwards. The rows build on each
  // other: "22" is refused because version 3 is older than 5. The record without an id doesn't
  // leave its 7 behind, or "23" with version 6 would be refused too. A record without a version,
  // as "24", is accepted.
  const struct {
    Text id;
    std::optional<std::int32_t> version;
    std::int32_t then;
  } records[] = {{"9", 0, 0}, {"21", 5, 21}, {"22", 3, 21}, {"many", 6, 21},
                 {{}, 7, 21}, {"23", 6, 23}, {"24", {}, 24}};
  for (const auto& [id, version, then] : records) {
    Publish(id, version);
    EXPECT_EQ(profile->GameAccountId(), then) << id.value_or("none");
  }
  models->User->UserChanged.Raise(nullptr);
  // Version 1 would be too old after 6, so this passes only if the change of user also forgets the
  // version.
  Publish("31", 1);
  EXPECT_EQ(profile->GameAccountId(), 31);
}

TEST(CountryCodeTest, NumbersAreThoseOfTheList) {
  using PlayerProfileClient::CountryCode;
  using Converter = PlayerProfileClient::CountryCodeConverter;
  for (const auto& [code, number] :
       {std::pair{"AF", 0}, {"AN", 154}, {"NO", 163}, {"PW", 166}, {"ZW", 244}}) {
    EXPECT_EQ(static_cast<std::int32_t>(Converter::FromString(code)), number);
    EXPECT_EQ(Converter::ToString(static_cast<CountryCode>(number)), code);
  }
  // Codes are matched whole and with their case: neither "no" nor the longer "NOR" is taken for
  // "NO".
  EXPECT_THROW(Converter::FromString("no"), Exception);
  EXPECT_THROW(Converter::FromString("NOR"), Exception);
  EXPECT_THROW(Converter::ToString(static_cast<CountryCode>(245)), Exception);
}

}  // namespace
}  // namespace Veltro
