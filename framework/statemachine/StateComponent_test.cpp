/*
 * Checks that what OnEnterState listens to is heard from entry to exit and no longer.
 */
#include "framework/statemachine/StateComponent.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

class Doorbell final : public StateComponent<Lumen::Component> {
 public:
  inline static Event<> Pressed;
  int Heard = 0;

  void OnEnterState() override {
    Pressed.Add(Entered(), [this] { ++Heard; });
  }
  // Raised when the stay is already over, so the bell doesn't hear its own exit.
  void OnExitState() override { Pressed.Raise(); }
};

TEST(StateComponentTest, HearsOnlyWhatHappensDuringItsStay) {
  const auto bell = Lumen::Object::Make("Door")->Add<Doorbell>();
  for (int stay = 1; stay <= 2; ++stay) {
    bell->EnterState();
    // Must have no effect, or Heard would grow by two per stay.
    bell->EnterState();
    Doorbell::Pressed.Raise();
    bell->ExitState();
    Doorbell::Pressed.Raise();
    EXPECT_EQ(bell->Heard, stay);
  }
  bell->EnterState();
  // There is no ExitState here: destruction alone has to end the stay.
  bell->Owner().Destroy();
  EXPECT_FALSE(Doorbell::Pressed.HasListeners());
}

}  // namespace
}  // namespace Veltro
