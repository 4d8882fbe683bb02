/*
 * Gives the tests of bonus screens their common ground: models with fixed texts, a player at level
 * 8 and bonuses that the test controls. The models are made together with the fixture; a test then
 * builds its screen from JSON with Make and reads the state of its animator through StateOf.
 */
#pragma once

#include <gtest/gtest.h>

#include "app/economy/ILevelUpModel.h"
#include "app/economy/IUserModel.h"
#include "app/economy/bonuses/TestBonusModel.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "framework/errors/TestErrors.h"
#include "framework/statemachine/PrefabObject.h"
#include "games/locale/LocaleModel.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"

namespace Veltro {

// The player has just reached level 8.
class TestLevels final : public Model, public virtual ILevelUpModel, public virtual IUserModel {
 public:
  CumulativeLevelUpReward Won{.Level = 8, .LevelsAdvanced = 1, .Coins = 12'500, .UnlockedGames = nullptr};
  std::int32_t Collections = 0;

  std::int32_t PreviousLevel() const override { return 7; }
  std::int32_t CurrentLevel() const override { return 8; }
  // The level-up is pending until the first Collect() without an argument. The overload that takes
  // a number does nothing, so it doesn't end the wait.
  bool IsPending() const override { return Collections == 0; }
  CumulativeLevelUpReward Reward() const override { return Won; }
  void ForceLevelUpdate() override {}
  void Collect(std::int32_t) override {}
  void Collect() override { ++Collections; }

  IBindableProperty<Ref<IPlayerExperience>>& UserExperience() override { return experience_; }
  Text PlatformAccountId() const override { return {}; }
  void ResetUser() override {}

 private:
  void Initialize() override {
    // Puts level 8 into the property as well, so that a screen bound to UserExperience agrees with
    // one that asks CurrentLevel.
    const auto experience = MakeRef<PlayerExperience>();
    experience->Level = 8;
    experience_.SetValue(experience);
  }

  MutableBindableProperty<Ref<IPlayerExperience>> experience_;
};

// For tests of the screens that pay bonuses.
class BonusScreenTest : public testing::Test, public Tracked {
 protected:
  // Texts without an entry read as their keys.
  class Texts final : public Norvik::LocaleModel {
    void Initialize() override {
      // The argument of a translation replaces {0}: four hours under
      // COMPONENT_TIME_BONUS_TIME_LEFT read "04:00:00 left", and NOT_LOCALISED gives its argument
      // unchanged. Tests compare with these words, so a change here changes what they must expect.
      locale_ = {{"NOT_LOCALISED", "{0}"},
                 {"POPUP_DAILY_WHEEL_INIT_VALUE", "???"},
                 {"COMPONENT_TIME_BONUS_TIME_LEFT", "{0} left"},
                 {"COMPONENT_TIME_BONUS_COLLECT_BUTTON", "Collect"},
                 {"POPUP_BONUS_COLLECT_BUTTON", "Collect"},
                 {"POPUP_BONUS_COLLECTING_BUTTON", "Wait"},
                 {"POPUP_LEVEL_UP_BONUS_HEADER", "Level {0}"},
                 {"POPUP_LEVEL_UP_BONUS_COINS_AMOUNT", "{0} coins"},
                 {"POPUP_LEVEL_UP_BONUS_BET_UNLOCKED_COINS", "{0} and a bet"},
                 {"POPUP_MANUAL_BONUS_HEADING", "For you: {0}"},
                 {"POPUP_MANUAL_BONUS_COIN_AMOUNT", "{0} coins"},
                 {"POPUP_REWARD_AD_COMPLETE_COINS_PURCHASED_AMOUNT", "{0} won"},
                 {"POPUP_REWARD_AD_COMPLETE_NEW_BALANCE_AMOUNT", "{0} coins"}};
    }
  };
  class Models final : public TestModels {
    void CreateModels() override {
      TestModels::CreateModels();
      AddModel<TestBonusModel>();
      AddModel<Texts>();
      AddModel<TestLevels>();
    }
  };

  // A screen of that template, before it is initialised.
  static Lumen::Handle<Lumen::Object> Make(std::string_view json) {
    // The template comes from the JSON text itself, so a test can describe just the widgets that
    // its screen needs.
    return PrefabObject::Instantiate(MakeRef<Lumen::Template>("screen.prefab", KeptJson::Parse(json)), {},
                                     false, false, false);
  }
  // The template must hold an animator below its root, since the result of GetBelow is used
  // directly.
  static std::string StateOf(const Lumen::Handle<Lumen::Object>& screen) {
    return std::string(screen->GetBelow<Lumen::Animator>()->State());
  }

  // Members of a base are made before those of a derived fixture, so a derived one may fetch
  // models and build screens in its own initialisers.
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
};

}  // namespace Veltro
