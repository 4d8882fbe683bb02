/*
 * Checks with four guests that Tell gets past a throwing component and a destroyed one, rethrows
 * the first failure and logs the second.
 */
#include "framework/statemachine/TransitionObject.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/statemachine/BasePresenter.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Guest : public BasePresenter {
 public:
  std::function<void()> Greet;
  void Initialize() override { Greet(); }
};

TEST(TransitionObjectTest, NeitherErrorsNorLossesKeepTheOthersFromBeingTold) {
  std::vector<std::string> greeted;
  TransitionObject guests;
  const auto add = [&](const std::string& name, std::function<void()> act) {
    const auto guest = Lumen::Object::Make(name)->Add<Guest>();
    guest->Greet = [&greeted, name, act = std::move(act)] {
      // Noted before acting, so that a guest that throws still counts as told.
      greeted.push_back(name);
      act();
    };
    guests.AddInstances({&guest->Owner()});
    return guest;
  };
  // Still empty when Rude captures it by reference; it is filled before Tell runs.
  Lumen::Handle<Guest> third;
  add("Clumsy", [] { throw Exception("Stumbled"); });
  add("Rude", [&] {
    third->Owner().Destroy();
    throw Exception("Shouted");
  });
  third = add("Gone", [] {});
  add("Polite", [] {});

  Lumen::TestLog log;
  try {
    guests.Tell(&IStateComponent::Initialize);
    ADD_FAILURE() << "The first failure is for the caller";
  } catch (const Exception& first) {
    EXPECT_STREQ(first.what(), "Stumbled");
  }
  // Gone is in the collected list but was destroyed by Rude before its turn, so it never greets.
  EXPECT_THAT(greeted, ElementsAre("Clumsy", "Rude", "Polite"));
  EXPECT_THAT(log, ElementsAre(HasSubstr("Shouted")));
}

}  // namespace
}  // namespace Veltro
