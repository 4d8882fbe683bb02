/*
 * Tests how levels are kept and how level-ups add up, with the real models on top of test
 * services. The tests publish levels, player records and session starts on the router, as the
 * backend's answers would come, and then read the models or the calls that the test backend has
 * recorded. Most cases depend on the order of these events, since the first level a player reports
 * is the starting point and not a level-up.
 */
#include <gmock/gmock.h>

#include "app/economy/TestEconomy.h"
#include "backend/api/RequestRecords.h"
#include "contracts/session/InitData.h"
#include "games/catalogue/BetConfiguration.h"
#include "games/catalogue/TestGameSession.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class LevelModelsTest : public testing::Test {
 protected:
  // With a reward of 10 coins a level.
  void Publish(std::vector<std::int64_t> numbers) const {
    std::vector<Ref<ILevel>> table;
    for (const std::int64_t number : numbers) {
      const auto level = MakeRef<Level>();
      level->Number = number;
      // Experience and reward follow from the number: level 6 has 6000 and 60.
      level->Xp = number * 1000;
      level->Reward = number * 10;
      table.push_back(level);
    }
    models->Router->Publish<Sequence<ILevel>>(MakeList(std::move(table)));
  }
  // Without a level the player's record has no experience at all, which the models must ignore.
  // The record has no version either, so the version gates let it pass however often it is sent.
  void Reach(std::optional<std::int32_t> level) const {
    const auto player = MakeRef<Player>();
    if (level) {
      const auto experience = MakeRef<PlayerExperience>();
      experience->Level = *level;
      player->Experience = experience;
    }
    models->Router->Publish<IPlayer>(player);
  }
  void StartSession() const { models->Router->Publish<InitData>(MakeRef<InitData>()); }
  std::vector<std::int64_t> Numbers(std::int64_t from, std::int64_t to) const {
    std::vector<std::int64_t> numbers;
    for (const auto& level : levels->GetLevels(from, to)) numbers.push_back(level->Number);
    return numbers;
  }

  // Has to stay the first member, because the other two are fetched from it during construction.
  const Lumen::Handle<TestEconomy> models = Lumen::Object::Make("Models")->Add<TestEconomy>();
  const Lumen::Handle<LevelModel> levels = models->Get<LevelModel>();
  const Lumen::Handle<ILevelUpModel> levelUp = models->Get<ILevelUpModel>();
};

TEST_F(LevelModelsTest, LevelsAreFoundByNumberHoweverTheyCome) {
  // Before any level has come, the questions answer no or null, while the ends and ranges throw.
  EXPECT_FALSE(levels->HasLevel(0));
  EXPECT_FALSE(levels->HasLevelWithExperience(0));
  EXPECT_FALSE(levels->TryGetLevel(1));
  EXPECT_THROW(levels->MaxLevel(), std::out_of_range);
  EXPECT_THROW(levels->GetLevels(1, 2), std::out_of_range);

  Publish({6, 5, 3, 2});  // the backend has forgotten one
  // Level 4 is missing, so the range begins at the next one known. Its end may lie far beyond the
  // last level.
  EXPECT_THAT(Numbers(4, 200), ElementsAre(5, 6));
  EXPECT_THAT(Numbers(-7, 3), ElementsAre(2, 3));
  EXPECT_THAT(Numbers(5, 3), IsEmpty());
  EXPECT_THAT(Numbers(7, 9), IsEmpty());
  EXPECT_FALSE(levels->HasLevel(1));
  EXPECT_TRUE(levels->HasLevel(6));
  EXPECT_FALSE(levels->HasLevel(7));
  EXPECT_EQ(levels->GetLevel(5)->Reward, 50);
  // 4 lies between the known ends, yet no entry has this number.
  EXPECT_THROW(levels->GetLevel(4), std::out_of_range);
  EXPECT_TRUE(levels->HasLevelWithExperience(6000));
  // The last level, 6, has 6000, and one point more is beyond the list.
  EXPECT_FALSE(levels->HasLevelWithExperience(6001));
}

TEST_F(LevelModelsTest, TheStartOfASessionComesBeforeQuestions) {
  Reach(1);  // a new player, whose session hasn't begun
  EXPECT_THAT(models->Ebrix->Calls, IsEmpty());
  StartSession();  // without levels
  // Level 1 needs level 6 to be known, and the list is still empty.
  EXPECT_EQ(models->Ebrix->Calls.size(), 1);
  Publish({1, 2, 3, 4, 5, 6});
  // The reset ends the session for LevelModel but leaves its levels. Level 30 would need 35, and
  // without a session nobody asks for it.
  models->ResetModels();
  Reach(30);  // another player, whose levels come next
  Publish({30, 31, 32, 33, 34, 35});
  StartSession();
  // 35 has come before the session started, so the count stays at the one call from before.
  EXPECT_EQ(models->Ebrix->Calls.size(), 1);
}

TEST_F(LevelModelsTest, MoreLevelsAreAskedForInTime) {
  StartSession();
  Publish({1, 2, 3, 4, 5, 6, 7, 8});
  // 3 + 5 = 8 is the last known level, just enough.
  Reach(3);
  Reach({});
  EXPECT_THAT(models->Ebrix->Calls, IsEmpty());
  // 4 + 5 = 9 is unknown. The refused call isn't repeated by itself, but the next record of the
  // player asks again, which makes two.
  Reach(4);
  models->Ebrix->Refuse("Nobody answers");
  Reach(4);
  ASSERT_EQ(models->Ebrix->Calls.size(), 2);
  const auto request = models->Ebrix->Calls[1].Argument<Ref<GameUpdateRequest>>();
  EXPECT_TRUE(request->Levels);
  EXPECT_FALSE(request->User);
  Publish({1, 2, 3, 4, 5, 6, 7, 8, 9});
  Reach(4);
  EXPECT_EQ(models->Ebrix->Calls.size(), 2);
}

TEST_F(LevelModelsTest, LevelsAddUpUntilTheyAreCollected) {
  Publish({1, 2, 3, 4, 5, 6, 7, 8, 9, 10});
  // The first level seen is where counting starts, so nothing is pending at 7.
  Reach(7);
  EXPECT_FALSE(levelUp->IsPending());
  Reach(8);
  Reach(10);
  // A record without experience takes nothing away from the levels reached.
  Reach({});
  EXPECT_TRUE(levelUp->IsPending());
  const auto reward = levelUp->Reward();
  EXPECT_EQ(reward.Level, 10);
  EXPECT_EQ(reward.LevelsAdvanced, 3);
  EXPECT_EQ(reward.Coins, 80 + 90 + 100);
  EXPECT_FALSE(reward.HasUnlockedBet);

  levelUp->Collect();
  EXPECT_FALSE(levelUp->IsPending());
  EXPECT_FALSE(levelUp->Reward().HasCoinReward());
  // The range is 11 to 12 and the list ends at 10, so no reward is found although two levels are
  // pending.
  Reach(12);
  EXPECT_EQ(levelUp->Reward().Coins, 0);  // nobody knows these levels
  // A fall from 12 to 11 moves both marks to 11 and drops what was pending.
  Reach(11);
  EXPECT_FALSE(levelUp->IsPending());
  EXPECT_EQ(levelUp->CurrentLevel(), 11);
}

TEST_F(LevelModelsTest, ARestartOrAnotherPlayerLeavesNothingPending) {
  // No experience is known yet, so the reset leaves both marks at 0 and level 10 still becomes the
  // starting point.
  models->ResetModels();
  Reach(10);
  Reach(12);
  EXPECT_EQ(levelUp->Reward().Coins, 0);  // no level has come yet
  models->ResetModels();
  EXPECT_FALSE(levelUp->IsPending());
  EXPECT_EQ(levelUp->CurrentLevel(), 12);

  models->User->UserChanged.Raise(nullptr);
  EXPECT_FALSE(levelUp->IsPending());
  // After the change of user the marks are 0 again, so 30 is a new start and not an advance of 18
  // levels.
  Reach(30);
  EXPECT_FALSE(levelUp->IsPending());
  Reach(31);
  EXPECT_EQ(levelUp->Reward().LevelsAdvanced, 1);
}

TEST_F(LevelModelsTest, TheGameOfTheMomentMayTakeHigherBets) {
  std::vector<Ref<ICoinDenomination>> bets;
  // A bet of 100 is available from level 1 and one of 500 from level 5. So 3 to 4 unlocks nothing,
  // and 3 to 5 does.
  for (const std::int32_t level : {1, 5}) {
    const auto bet = MakeRef<CoinDenomination>();
    bet->Amount = level * 100;
    bet->AvailableFrom = level;
    bet->AvailableTo = 1000;
    bets.push_back(bet);
  }
  const auto game = MakeRef<GameConfiguration>();
  game->CoinDenominations = MakeList(std::move(bets));
  models->Get<TestPavexModel>()->Session = SessionOf(game, MakeRef<BetConfiguration>(game, 3, 100));
  Reach(3);
  Reach(4);
  EXPECT_FALSE(levelUp->Reward().HasUnlockedBet);
  Reach(5);
  EXPECT_TRUE(levelUp->Reward().HasUnlockedBet);
}

}  // namespace
}  // namespace Veltro
