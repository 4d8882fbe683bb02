/*
 * Tests which values count as a change, when a listener is called, and how one property follows
 * another. The listeners count their calls or record the values, so the order and number of
 * entries show what was raised. Set leads to UpdateValue, which drops whatever isn't news.
 */
#include "framework/mvp/BindableProperty.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <limits>

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The first value goes in through the constructor, before anyone listens, so only the Set can be
// counted.
template <class T>
int ChangesFrom(T before, T after) {
  MutableBindableProperty<T> property(std::move(before));
  int changes = 0;
  property.OnChange.Add([&](Passed<T>) { ++changes; });
  property.Set(after);
  return changes;
}

TEST(BindablePropertyTest, OnlyRealChangesAreTold) {
  constexpr float NotANumber = std::numeric_limits<float>::quiet_NaN();
  const auto name = MakeRef<const std::string>("Ann");
  EXPECT_EQ(ChangesFrom(3, 3), 0);
  EXPECT_EQ(ChangesFrom(3, 4), 1);
  // Not a number differs from itself by ==, so this needs the special case in AreEqual.
  EXPECT_EQ(ChangesFrom(NotANumber, NotANumber), 0);
  EXPECT_EQ(ChangesFrom(1.f, NotANumber), 1);
  EXPECT_EQ(ChangesFrom(0.f, -0.f), 0);
  // Two separate strings: the references differ, but the texts they refer to are equal.
  EXPECT_EQ(ChangesFrom(name, MakeRef<const std::string>("Ann")), 0);
  EXPECT_EQ(ChangesFrom(name, MakeRef<const std::string>("Bob")), 1);
  EXPECT_EQ(ChangesFrom(name, Ref<const std::string>()), 1);
  EXPECT_EQ(ChangesFrom<Text>("", ""), 0);
  // An absent value is always news, even when it is replaced by an absent one; the empty text
  // above is present and equal.
  EXPECT_EQ(ChangesFrom<Text>({}, {}), 1);
}

TEST(BindablePropertyTest, AListenerIsCalledAtOnceIfThereIsAValue) {
  MutableBindableProperty<Text> name;
  std::vector<Text> seen;
  name.AddListenerAndCallIt([&](const Text& value) { seen.push_back(value); });
  // An empty listener isn't added, which is why ToString counts 2 below.
  name.AddListenerAndCallIt(nullptr);
  EXPECT_THAT(seen, IsEmpty());
  name.Set("Ann");
  name.AddListenerAndCallIt([&](const Text& value) { seen.push_back(value); });
  EXPECT_THAT(seen, ElementsAre("Ann", "Ann"));
  EXPECT_EQ(name.ToString(), "Type: System.String Bound by: 2 Value: Ann");
  name.FlushListeners();
  name.Set("Bob");
  EXPECT_THAT(seen, ElementsAre("Ann", "Ann"));
}

TEST(BindablePropertyTest, AListenerKeepsItsValueWhenItSetsTheNextOne) {
  MutableBindableProperty<Text> name("Ann");
  std::vector<Text> seen;
  // Setting "Bob" calls this listener again before the outer call goes on. The inner call sets
  // "Bob" once more, which is no change, and records it; then the outer one records its own copy,
  // "Ann".
  name.AddListenerAndCallIt([&](const Text& value) {
    name.Set("Bob");
    seen.push_back(value);
  });
  EXPECT_THAT(seen, ElementsAre("Bob", "Ann"));
}

TEST(BindablePropertyTest, FollowsAnotherOneUntilItIsUnbound) {
  MutableBindableProperty<int> balance(5);
  BindableProperty<int> shown;
  std::vector<int> seen;
  shown.OnChange.Add([&](int value) { seen.push_back(value); });
  shown.BindTo(balance);
  EXPECT_EQ(shown.Value(), 5);
  // BindTo copies the value before it compares, so 5 meets 5 and those already listening aren't
  // told.
  EXPECT_THAT(seen, IsEmpty());
  balance.Set(6);
  shown.UnbindFrom(balance);
  balance.Set(7);
  EXPECT_EQ(shown.Value(), 6);
  EXPECT_THAT(seen, ElementsAre(6));
}

}  // namespace
}  // namespace Veltro
