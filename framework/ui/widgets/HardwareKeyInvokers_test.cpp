/*
 * Presses the keys by calling the invokers directly, and counts the clicks that reach the button.
 */
#include "framework/ui/widgets/HardwareKeyInvokers.h"

#include <gtest/gtest.h>

#include "lumen/scene/Object.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/CanvasGroup.h"

namespace Veltro {
namespace {

TEST(HardwareKeyInvokersTest, TheyClickOnlyWhatAFingerCouldClick) {
  const auto object = Lumen::Object::Make("Close");
  const auto invoker = object->Add<HardwareBackButtonInvoker>();
  // There is no button yet, so the press is refused without an error.
  EXPECT_FALSE(invoker->BackKeyPressed());

  const auto button = object->Add<Lumen::Button>();
  int clicks = 0;
  button->Clicked.Add([&clicks] { ++clicks; });
  EXPECT_TRUE(invoker->BackKeyPressed());
  EXPECT_TRUE(object->Add<HardwareMenuButtonInvoker>()->MenuKeyPressed());
  EXPECT_TRUE(object->Add<HardwareHomeButtonInvoker>()->HomeKeyPressed());
  EXPECT_EQ(clicks, 3);

  // Each obstacle is removed before the next one is set up, so every refusal has a single cause.
  // The last comes from the canvas group, while the button itself is enabled and interactable.
  button->SetInteractable(false);
  EXPECT_FALSE(invoker->BackKeyPressed());
  button->SetInteractable(true);
  button->SetEnabled(false);
  EXPECT_FALSE(invoker->BackKeyPressed());
  button->SetEnabled(true);
  object->Add<Lumen::CanvasGroup>()->SetInteractable(false);
  EXPECT_FALSE(invoker->BackKeyPressed());
  EXPECT_EQ(clicks, 3);
}

}  // namespace
}  // namespace Veltro
