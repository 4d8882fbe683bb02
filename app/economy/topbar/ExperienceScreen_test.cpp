#include "app/economy/topbar/ExperienceScreen.h"

#include <gtest/gtest.h>

#include "app/economy/ILevelModel.h"
#include "app/economy/IUserModel.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

// Each of ten levels begins a thousand points after the one before.
class TestProgress final : public Model, public virtual ILevelModel, public virtual IUserModel {
 public:
  // Makes a new object on each call, so an experience that was handed out earlier keeps its own
  // level and points.
  void Reach(std::int32_t level, std::int64_t xp) {
    const auto experience = MakeRef<PlayerExperience>();
    experience->Level = level;
    experience->Xp = xp;
    experience_.SetValue(experience);
  }

  IBindableProperty<Ref<IPlayerExperience>>& UserExperience() override { return experience_; }
  Text PlatformAccountId() const override { return {}; }
  void ResetUser() override {}
  std::vector<Ref<ILevel>> GetLevels(std::int64_t, std::int64_t) const override { return {}; }
  // Level 2 begins at 1000 points and level 10 at 9000. Number 11 gives null, which leaves the
  // tenth level without an end to measure against.
  Ref<ILevel> TryGetLevel(std::int64_t number) const override {
    if (!HasLevel(number)) return nullptr;
    const auto level = MakeRef<Level>();
    level->Number = number;
    level->Xp = 1000 * (number - 1);
    return level;
  }
  bool HasLevel(std::int64_t number) const override { return number >= 1 && number <= 10; }
  List<Ref<ILevel>> GetLevelsAsReadOnly() const override { return {}; }

 private:
  MutableBindableProperty<Ref<IPlayerExperience>> experience_;
};

class ExperienceTexts final : public Norvik::LocaleModel {
  void Initialize() override { locale_ = {{"COMPONENT_EXPERIENCE_LEVEL", "Level {0}"}}; }
};

class ExperienceModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<ExperienceTexts>();
    AddModel<TestProgress>();
  }
};

class ExperienceScreenTest : public testing::Test {
 protected:
  void Open() {
    bar = ShowScreen(R"({"name": "Experience",
      "components": [{"class": "Prefabs.Components.TopBar.ExperienceProperties"}], "children": [
        {"name": "Text", "components": [{"class": "Lumen.Label"}]},
        {"name": "Fill", "components": [{"class": "Lumen.Image"},
          {"class": "Lumen.RectTransform", "AnchorMax": [0, 0], "SizeDelta": [200, 20]}], "children": [
            {"name": "GlowFill", "components": [{"class": "Lumen.Image"}]}]},
        {"name": "LevelProgressAnimation", "components": [{"class": "LevelProgressAnimation"}]},
        {"name": "LevelUpAnimation", "components": [{"class": "LevelUpAnimation"}], "children": [
          {"name": "Animator", "components": [{"class": "Lumen.Animator", "Graph": {
            "States": [{"Name": "Still"}, {"Name": "Shining"}],
            "Changes": [{"Trigger": "LevelUp", "To": "Shining"}]}}]}]}]})");
  }
  // "Level 7: 50", and a star while the bar moves.
  std::string Shown() const {
    // The fill is a float, so it is rounded to the nearest percent; cutting it off could turn a
    // quarter into 24.
    return Format("{0}: {1}{2}", TextOf(bar, "Text"),
                  static_cast<int>(std::lround(100 * bar->Find("Fill")->Get<Lumen::Image>()->FillAmount())),
                  bar->Find("Fill/GlowFill")->Active() ? "*" : "");
  }
  bool HasCelebrated() const {
    // The graph has no change that leads out of "Shining", so one LevelUp trigger can still be
    // seen long after it was fired.
    return bar->Find("LevelUpAnimation/Animator")->Get<Lumen::Animator>()->State() == "Shining";
  }

  Lumen::Handle<ExperienceModels> models = Lumen::Object::Make("Models")->Add<ExperienceModels>();
  // Members are initialized in the order of their declaration, so this has to stay below models.
  Lumen::Handle<TestProgress> player = models->Get<TestProgress>();
  Lumen::Handle<Lumen::Object> bar;
};

TEST_F(ExperienceScreenTest, MeasuresTheWayToTheNextLevel) {
  struct Case {
    std::int32_t Level;
    std::int64_t Xp;
    const char* Shown;
  };
  // With 1250 points, 250 of the 1000 between levels 2 and 3 are done, which is 25. Points below
  // the level's beginning or beyond its end stop at 0 and 100.
  const Case cases[] = {{2, 1250, "Level 2: 25"},
                        {2, 900, "Level 2: 0"},
                        {2, 5000, "Level 2: 100"},
                        {10, 9000, "Level 10: 100"}};  // nothing is known of what follows
  for (const Case& reached : cases) {
    player->Reach(reached.Level, reached.Xp);
    Open();
    EXPECT_EQ(Shown(), reached.Shown);
  }
}

TEST_F(ExperienceScreenTest, StartsAtTheFirstLevelAndRunsToTheOthers) {
  Open();
  EXPECT_EQ(Shown(), "Level 1: 0");
  player->Reach(2, 1500);
  // A fill takes one second. The way to a higher level first runs to the full bar, so half a
  // second shows 50 under the old number.
  Lumen::World::Step(.5);
  EXPECT_EQ(Shown(), "Level 1: 50*");
  EXPECT_EQ(bar->Find("Fill/GlowFill")->Rectangle().LocalPosition().X, 0) << "The middle of the bar";
  EXPECT_FALSE(HasCelebrated());
  // The old level's fill ends here. The number changes and the bar starts again from 0, still
  // moving.
  Lumen::World::Step(.5);
  EXPECT_EQ(Shown(), "Level 2: 0*");
  Lumen::World::Step(1);
  EXPECT_EQ(Shown(), "Level 2: 50");
  EXPECT_TRUE(HasCelebrated());

  // From 50 to 70, so half of the time shows 60.
  player->Reach(2, 1700);
  Lumen::World::Step(.5);
  EXPECT_EQ(Shown(), "Level 2: 60*");
  Lumen::World::Step(.5);
  EXPECT_EQ(Shown(), "Level 2: 70");
  // Losses aren't animated: the new state is there without a step, within a level and across
  // levels.
  player->Reach(2, 1200);
  EXPECT_EQ(Shown(), "Level 2: 20");
  player->Reach(1, 900);
  EXPECT_EQ(Shown(), "Level 1: 90");
}

TEST_F(ExperienceScreenTest, ALevelThatIsReachedWhileTheBarFillsIsNotLost) {
  player->Reach(7, 6300);
  Open();
  player->Reach(7, 6500);
  Lumen::World::Step(.5);
  player->Reach(8, 7100);
  // Both changes come while the bar still runs from 30 to 50. The second takes the place of the
  // first, so 7100 is never shown.
  player->Reach(8, 7200);
  Lumen::World::Step(.5);
  // The first movement has reached its 50, and the star tells that the waiting change has already
  // begun.
  EXPECT_EQ(Shown(), "Level 7: 50*");
  // One second fills the rest of level 7, the next one runs from 0 to 20 in level 8.
  Lumen::World::Step(1);
  Lumen::World::Step(1);
  EXPECT_EQ(Shown(), "Level 8: 20");
  EXPECT_TRUE(HasCelebrated());
}

}  // namespace
}  // namespace Veltro
