/*
 * Checks that setting exclusive callbacks drops the earlier listener, skips an absent one and
 * keeps the given order.
 */
#include "framework/ui/widgets/ButtonExtensions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

TEST(ButtonExtensionsTest, NobodyElseHearsTheButton) {
  const auto button = Lumen::Object::Make("Button")->Add<Lumen::Button>();
  std::vector<int> heard;
  // Each listener holds its own number, but all write to the same list.
  const auto note = [&heard](int number) { return [&heard, number] { heard.push_back(number); }; };
  button->Clicked.Add(note(1));
  ButtonExtensions::SetExclusiveOnClickEventCallbacks(*button, {note(2), nullptr, note(3)});
  button->Clicked.Raise();
  EXPECT_THAT(heard, testing::ElementsAre(2, 3));
}

}  // namespace
}  // namespace Veltro
