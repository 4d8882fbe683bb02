/*
 * Tests which player records the user model accepts, that a reset of the account goes to the
 * backend, and how two states of the experience bar compare. The records are published on the
 * router with chosen versions, so that late and repeated ones can be played through.
 */
#include <gtest/gtest.h>

#include "app/economy/TestEconomy.h"
#include "app/economy/UserExperience.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

TEST(UserModelTest, TakesLevelAndAccountFromNewerRecordsOnly) {
  const auto models = Lumen::Object::Make("Models")->Add<TestEconomy>();
  const auto user = models->Get<IUserModel>();
  int changes = 0;
  user->UserExperience().OnChange.Add([&](const Ref<IPlayerExperience>&) { ++changes; });
  const auto publish = [&](std::optional<std::int32_t> version, std::int32_t level, Text account) {
    const auto experience = MakeRef<PlayerExperience>();
    experience->Level = level;
    const auto player = MakeRef<Player>();
    player->UpdateVersion = version;
    player->Experience = experience;
    player->PlatformAccountId = std::move(account);
    models->Router->Publish<IPlayer>(player);
  };
  // Version 0 doesn't exceed the gates' start, so neither the level nor the account is taken.
  publish(0, 1, "a");
  EXPECT_FALSE(user->UserExperience().Value());
  EXPECT_EQ(user->PlatformAccountId(), Text());

  const struct {
    std::optional<std::int32_t> Version;
    std::int32_t Level;
    Text Account;
    std::int32_t ExpectedLevel;
    const char* ExpectedAccount;
  } records[] = {{3, 2, "b", 2, "b"},  {3, 3, "c", 2, "b"}, {2, 4, "d", 2, "b"},
                 {9, 5, {}, 5, "b"},   {8, 6, "e", 5, "e"},  // it is the newest that names an account
                 {{}, 7, "f", 7, "f"}, {9, 8, "g", 7, "g"}, {10, 7, {}, 7, "g"}};
  // Experience passes with versions 3, 9, none and 10. The account passes with 3, 8, none and 9:
  // version 9 without an account leaves its gate at 3, so the later 8 still counts, and then 9
  // does too.
  for (const auto& [version, level, account, expectedLevel, expectedAccount] : records) {
    publish(version, level, account);
    EXPECT_EQ(user->UserExperience().Value()->Level, expectedLevel);
    EXPECT_EQ(user->PlatformAccountId(), expectedAccount);
  }
  // The last record repeats level 7 but is a new object, and it counts as the fourth change.
  EXPECT_EQ(changes, 4);  // also when a new record says the same

  models->User->UserChanged.Raise(nullptr);
  // Version 1 is far below the 10 seen before and passes only because the change of user has reset
  // the gates.
  publish(1, 1, "h");
  EXPECT_EQ(user->UserExperience().Value()->Level, 1);
  EXPECT_EQ(user->PlatformAccountId(), "h");
}

TEST(UserModelTest, TheBackendResetsTheAccount) {
  const auto models = Lumen::Object::Make("Models")->Add<TestEconomy>();
  models->Get<IUserModel>()->ResetUser();
  // ResetUser gives its caller no promise, so a refusal has nobody to reach. The call itself must
  // still have been made.
  models->Ebrix->Refuse("Nobody answers");
  EXPECT_EQ(models->Ebrix->Calls.at(0).Name, "DeactivatePlatformAccount");
}

TEST(UserExperienceTest, TheOlderOneTellsHowTheLevelChanged) {
  const UserExperience older{5, 0.4F}, newer{6, 0.1F};
  EXPECT_TRUE(older.HasLevelChanged(newer));
  EXPECT_TRUE(older.HasLevelIncreased(newer));
  EXPECT_FALSE(older.HasLevelDecreased(newer));
  EXPECT_TRUE(older.HasPercentageChanged(newer));
  // The newer state has the higher level but only 0.1 of the way to the next, and these two
  // comparisons ignore the level.
  EXPECT_FALSE(newer.IsGreaterThan(older));
  EXPECT_TRUE(newer.IsLessThan(older));
}

}  // namespace
}  // namespace Veltro
