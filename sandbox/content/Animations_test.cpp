#include <gtest/gtest.h>

#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestLog.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

TEST(AnimationsTest, TheLeaderboardMovesBehindItsShutter) {
  const std::string path = "Assets/AppAssets/Animations/ChangeLeaderboardRankingsAnimation.asset";
  const auto bundle = Lumen::Bundle::FromBytes(
      Lumen::Bundle::Pack({{path, Lumen::Files::Read("sandbox/content/" + path)}}), "animations");
  const Lumen::TestLog log;
  const auto leaderboard = Lumen::Object::Make("Leaderboard")->Add<ChangeLeaderboardRankingsAnimation>();
  const auto animator = leaderboard->Owner().Add<Lumen::Animator>();
  animator->Graph = bundle->Load<Lumen::AnimationGraph>(path);
  leaderboard->Animator = animator;

  const auto states = [&] {
    std::string passed;
    for (int i = 0; i < 6; ++i) {
      Lumen::World::Step(.1);
      const std::string state(animator->State());
      if (!passed.ends_with(state)) passed += " " + state;
    }
    return passed;
  };
  leaderboard->PlayAnimation("CloseShutter", true);
  leaderboard->PlayAnimation(ChangeLeaderboardRankingsAnimationState::MidUp);
  EXPECT_EQ(states(), " Closed MidUp Closed");
  leaderboard->PlayAnimation(ChangeLeaderboardRankingsAnimationState::MidDown);
  EXPECT_EQ(states(), " MidDown Closed");
  leaderboard->PlayAnimation("CloseShutter", false);
  EXPECT_EQ(states(), " Shown");
  EXPECT_TRUE(log.empty());
}

}  // namespace
}  // namespace Veltro
