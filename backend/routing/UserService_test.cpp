/*
 * Drives the service through a real router and manager, with a test store and a system language
 * that is fixed to German. Take publishes a record as a backend answer would and returns the
 * events that followed, so the tests check both what was taken over and what listeners heard, in
 * order. The player is fetched just once and has to show later changes, since records are merged
 * into the same object.
 */
#include "backend/routing/UserService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "platform/device/facts/ILanguageUtils.h"
#include "platform/files/TestStore.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct German final : ILanguageUtils {
  std::string GetIETFSystemLanguage() const override { return "de"; }
};

class UserServiceTest : public testing::Test {
 protected:
  UserServiceTest() {
    user.Updated.Add([this] { events.push_back("updated"); });
    user.ApiTokenRefreshed.Add([this](const Text& token) { events.push_back("token " + *token); });
    user.UserChanged.Add(
        [this](const Ref<IPlayer>& player) { events.push_back("is " + *player->GameAccountId); });
  }

  // Publishes what a backend answer says of the player, and gives the events of it.
  std::vector<std::string> Take(std::string_view json) {
    // Cleared first, so the result holds the events of this record alone.
    events.clear();
    router->Publish<IPlayer>(ToObject<Player>(*KeptJson::Parse(json)));
    return events;
  }

  Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  Ref<UserManager> manager = MakeRef<UserManager>();
  Ref<TestStore> store = MakeRef<TestStore>();
  // Stands after the three members that it takes and before the player that is asked of it,
  // because members are built in this order.
  UserService user{manager, router, store, MakeRef<German>()};
  const Ref<IPlayer> player = user.Player();
  std::vector<std::string> events;
};

TEST_F(UserServiceTest, ANewerRecordCountsAndAnotherPlayerStartsAnew) {
  EXPECT_THAT(Take(R"({"balance": 500, "update_version": 7, "game_account_id": "ann", "api_token": "t1",
                       "email_address": "ann@example.com", "name": "Ann"})"),
              ElementsAre("is ann", "token t1", "updated"));
  // Version 7 is already known and no new token comes with it, so the balance stays at 500.
  EXPECT_THAT(Take(R"({"balance": 400, "update_version": 7})"), IsEmpty());
  EXPECT_EQ(player->Balance, 500);
  // Version 8 is newer. The empty address keeps the old one, the blank token isn't announced, and
  // the name that is absent is cleared.
  EXPECT_THAT(Take(R"({"balance": 400, "update_version": 8, "email_address": "", "api_token": " "})"),
              ElementsAre("updated"));
  EXPECT_EQ(player->Balance, 400);
  EXPECT_EQ(player->EmailAddress, "ann@example.com");
  EXPECT_EQ(player->Name, std::nullopt);

  Take(R"({"balance": 300, "api_token": "t2"})");  // without a version it always counts, and changes none
  EXPECT_EQ(player->Balance, 300);
  EXPECT_THAT(Take(R"({"balance": 200, "update_version": 8})"), IsEmpty());

  // Another id starts over: version 1 is accepted after 8 and the address is gone, while the token
  // t2 stays.
  EXPECT_THAT(Take(R"({"balance": 10, "update_version": 1, "game_account_id": "bob"})"),
              ElementsAre("is bob", "updated"));
  EXPECT_EQ(user.ApiToken(), "t2");
  EXPECT_EQ(player->Balance, 10);
  EXPECT_EQ(player->EmailAddress, std::nullopt);

  // A null record has to leave the player as she was.
  router->Publish<IPlayer>(nullptr);
  EXPECT_EQ(player->UpdateVersion, 1);
}

TEST_F(UserServiceTest, TheNewestTokenHolds) {
  Take(R"({"balance": 0, "update_version": 7, "game_account_id": "ann", "api_token": "t1"})");
  // The version stands still, yet a token that is new lets the record through. The same one again
  // doesn't.
  EXPECT_THAT(Take(R"({"balance": 0, "update_version": 7, "api_token": "t2"})"),
              ElementsAre("token t2", "updated"));
  EXPECT_THAT(Take(R"({"balance": 0, "update_version": 7, "api_token": "t2"})"), IsEmpty());
  Take(R"({"balance": 0, "update_version": 7, "api_token": "t2b"})");
  // By now t2b is the newest. Tokens that it has replaced must not come back, neither with the
  // older version 6 nor with the same 7.
  for (const char* late : {R"({"balance": 0, "update_version": 6, "api_token": "t1"})",
                           R"({"balance": 0, "update_version": 7, "api_token": "t2"})",
                           R"({"balance": 0, "update_version": 7, "api_token": "t1"})"}) {
    EXPECT_THAT(Take(late), IsEmpty());
  }
  EXPECT_THAT(Take(R"({"balance": 0, "update_version": 1, "game_account_id": "bob", "api_token": "t3"})"),
              ElementsAre("is bob", "token t3", "updated"));
  // Replaced tokens are remembered beyond the change of player: t2b came with ann and is refused
  // for bob.
  EXPECT_THAT(Take(R"({"balance": 0, "update_version": 1, "api_token": "t2b"})"), IsEmpty());
}

TEST_F(UserServiceTest, APropertyThatWasSetWithoutAVersionGivesWayToAnyOther) {
  Take(R"({"balance": 5})");
  // Even version 0 is newer than none.
  Take(R"({"balance": 6, "update_version": 0})");
  EXPECT_EQ(player->Balance, 6);
}

TEST_F(UserServiceTest, TheChosenLanguageSurvivesARestart) {
  EXPECT_EQ(user.LanguageCode(), "de");
  Take(R"({"balance": 0, "language": "fr"})");
  EXPECT_EQ(user.LanguageCode(), "de");
  // The record alone didn't change the language; this event makes the service take it from the
  // player.
  manager->LanguageUpdated.Raise();
  EXPECT_EQ(user.LanguageCode(), "fr");
  // With a full store "it" counts in memory but isn't kept, so the last language on record remains
  // "fr".
  store->IsFull = true;
  user.SetLanguageCode("it");
  EXPECT_EQ(user.LanguageCode(), "it");

  // Going back to what was kept plays the restart, and a second service begins without a cached
  // language.
  store->Strings = store->Kept;
  EXPECT_EQ(UserService(manager, nullptr, store, MakeRef<German>()).LanguageCode(), "fr");
}

TEST_F(UserServiceTest, KeepsAccountAndProfile) {
  const auto facebook = MakeRef<FacebookUser>();
  const auto profile = MakeRef<DataContracts::PlayerProfile>();
  router->Publish<IFacebookUser>(facebook);
  router->Publish<DataContracts::IPlayerProfile>(profile);
  const auto account = manager->SocialAccounts().Find(User::SocialAccount::Facebook);
  EXPECT_EQ(dynamic_pointer_cast<FacebookSocialAccount>(account)->RawAccountDetails, facebook);
  EXPECT_EQ(manager->PlayerProfile(), profile);
}

}  // namespace
}  // namespace Veltro
