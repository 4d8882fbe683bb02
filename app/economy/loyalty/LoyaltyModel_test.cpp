/*
 * Tests the loyalty model against a real LoyaltyManager, whose updates reach the model through the
 * store and its event. The cases cover the time before any data, places within and behind the
 * table, the life of a pending level-up, and how cashback depends on level and amount.
 */
#include "app/economy/loyalty/LoyaltyModel.h"

#include <gtest/gtest.h>

#include "app/economy/loyalty/TestLoyalty.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

// Tells a missing level, "none", from a level that has no name, which gives an empty string.
std::string NameOf(const Ref<ILoyaltyLevel>& level) { return level ? level->Name.value_or("") : "none"; }

class LoyaltyModelTest : public testing::Test {
 protected:
  const Lumen::Handle<LoyaltyModels> models = Lumen::Object::Make("Models")->Add<LoyaltyModels>();
  // Fetched before a test sends updates, because the model learns of level-ups only through the
  // event.
  const Lumen::Handle<ILoyaltyModel> model = models->Get<ILoyaltyModel>();
  LoyaltyManager& programme = *models->Loyalty->Manager;
};

TEST_F(LoyaltyModelTest, KnowsThePlaceAmongTheLevels) {
  EXPECT_FALSE(model->IsEnabled() || model->IsMaxLevel() || model->IsMinLevel());
  // Without a table LevelById returns null; the same call with an unknown id throws further down,
  // once there is one.
  EXPECT_FALSE(model->Levels() || model->BonusTable() || model->LevelById(10) || model->NextLevel());
  EXPECT_EQ(model->CurrentPoints() + model->CurrentLevelPosition() + model->NextLevelPosition(), 0);

  models->Loyalty->TakeTable();
  EXPECT_EQ(NameOf(model->LevelById(20)), "Silver");
  EXPECT_THROW(model->LevelById(21), InvalidOperationException);
  // The fractions fit levels that start at 0, 1000 and 5000 points: 250 / 1000 is .25, 3000 lies
  // halfway between 1000 and 5000, and 600 gives -400 / 4000 = -.1. Position 7 keeps its number
  // but gets the last level. It has no previous level, since 6 is outside the table as well.
  const struct {
    std::int32_t position;
    std::int64_t points;
    float part;
    std::string previous, current, next;
    std::int32_t previousPosition, nextPosition;
    bool isMin, isMax;
  } cases[] = {
      {0, 250, .25f, "none", "Bronze", "Silver", 0, 1, true, false},
      {1, 3000, .5f, "Bronze", "Silver", "Gold", 0, 2, false, false},
      {1, 600, -.1f, "Bronze", "Silver", "Gold", 0, 2, false, false},
      {2, 5000, 1, "Silver", "Gold", "none", 1, 2, false, true},
      {7, 5000, 1, "none", "Gold", "none", 6, 2, false, true},  // the table is older than the place
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(testing::Message() << one.position << " " << one.points);
    programme.UpdateLoyaltyLevel(one.position, one.points);
    EXPECT_EQ(model->CurrentLevelPosition(), one.position);
    EXPECT_FLOAT_EQ(model->PercentToNextLevel(), one.part);
    EXPECT_EQ(NameOf(model->PreviousLevel()), one.previous);
    EXPECT_EQ(NameOf(model->CurrentLevel()), one.current);
    EXPECT_EQ(NameOf(model->NextLevel()), one.next);
    EXPECT_EQ(model->PreviousLevelPosition(), one.previousPosition);
    EXPECT_EQ(model->NextLevelPosition(), one.nextPosition);
    EXPECT_EQ(model->IsMinLevel(), one.isMin);
    EXPECT_EQ(model->IsMaxLevel(), one.isMax);
  }
}

TEST_F(LoyaltyModelTest, ALevelUpWaitsUntilThePlayerIsTold) {
  // The first known place has nothing to be compared with, so it is no level-up.
  programme.UpdateLoyaltyLevel(1, 1000);
  EXPECT_FALSE(model->IsPendingLevelUp());
  // Only the first of these is a step up; staying at 2 and falling back to 1 must not lower the
  // flag.
  for (const std::int32_t position : {2, 2, 1}) {
    programme.UpdateLoyaltyLevel(position, 5000);
    EXPECT_TRUE(model->IsPendingLevelUp());
  }
  model->ClearPendingLevelUp();
  // The same position again is no new step, so the flag stays down after it was cleared.
  programme.UpdateLoyaltyLevel(1, 5000);
  EXPECT_FALSE(model->IsPendingLevelUp());
  programme.UpdateLoyaltyLevel(2, 5000);
  // A reset drops a level-up that the player hasn't been told of.
  models->ResetModels();
  EXPECT_FALSE(model->IsPendingLevelUp());
}

TEST_F(LoyaltyModelTest, CashbackHangsOnTheLevel) {
  models->Loyalty->TakeTable();
  programme.UpdateLoyaltyLevel(1, 1000);
  // No cashback bonus has been given yet, so neither can be true.
  EXPECT_FALSE(model->IsCashbackAvailable() || model->IsCashbackAchieved());
  // One below the 1000 needed: the level allows cashback, but the amount doesn't reach the
  // minimum.
  models->GiveCashback(999);
  EXPECT_TRUE(model->IsCashbackAvailable());
  EXPECT_FALSE(model->IsCashbackAchieved());
  models->GiveCashback(1000);
  EXPECT_TRUE(model->IsCashbackAchieved());
  // The amount is still 1000; only the level has changed, and the lowest one has no cashback.
  programme.UpdateLoyaltyLevel(0, 0);
  EXPECT_FALSE(model->IsCashbackAvailable());
}

}  // namespace
}  // namespace Veltro
