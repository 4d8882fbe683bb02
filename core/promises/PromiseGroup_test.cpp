/*
 * Checks that a group ends with its members, how the two ways to make one treat an empty list, and
 * that RelayTo passes on progress and outcome. Members are settled by hand; listeners added
 * afterwards run at once, so their checks take effect on the spot.
 */
#include "core/promises/PromiseGroup.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/promises/Follow.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(PromiseGroupTest, EndsWithItsLastMemberOrTheFirstThatFails) {
  const auto first = MakeRef<Promise<>>();
  const auto second = MakeRef<Promise<int>>();
  const auto third = MakeRef<Promise<>>();
  const auto both = PromiseGroup::Make({first, second});
  const auto all = PromiseExtension::All(MakeList<Ref<BasePromise>>({first, second, third}));

  std::vector<float> progress;
  both->Progress([&](float part) { progress.push_back(part); });
  first->ReportProgress(0.5);
  second->ReportProgress(1);
  // Half of the first over two members gives 0.25; with the second at 1 it is 1.5 / 2 = 0.75.
  EXPECT_THAT(progress, ElementsAre(0.25, 0.75));

  first->Dispatch();
  EXPECT_EQ(both->State(), PromiseState::Pending);
  second->Dispatch(7);
  both->Then(
      [&](const List<Ref<BasePromise>>& members) { EXPECT_THAT(*members, ElementsAre(first, second)); });
  EXPECT_EQ(both->State(), PromiseState::Fulfilled);

  EXPECT_EQ(all->State(), PromiseState::Pending);
  const Failure why = MakeFailure<Exception>();
  // Two members are already fulfilled, yet this one failure is enough, and the group hands it on
  // as reported.
  third->ReportFail(why);
  all->Fail([&](const Failure& same) { EXPECT_EQ(same, why); });
  EXPECT_EQ(all->State(), PromiseState::Failed);
}

TEST(PromiseGroupTest, OnlyAGroupOfNoneIsFulfilledAtOnce) {
  EXPECT_EQ(PromiseGroup::Make({})->State(), PromiseState::Fulfilled);
  // It has no member whose end could start the check.
  EXPECT_EQ(PromiseExtension::All(EmptyList())->State(), PromiseState::Pending);
  const auto done = MakeList<Ref<BasePromise>>({PromiseUtil::CreateSuccessfulPromise()});
  // The member has ended before, so its listener fulfils the group while All is still running.
  EXPECT_EQ(PromiseExtension::All(done)->State(), PromiseState::Fulfilled);
}

TEST(RelayToTest, PassesOnProgressAndOutcome) {
  const auto source = MakeRef<Promise<int>>();
  const auto target = MakeRef<Promise<int>>();
  const auto plain = MakeRef<Promise<>>();
  RelayTo(source, target);
  RelayTo(source, plain);  // it has no values to pass on
  source->ReportProgress(0.5);
  EXPECT_EQ(target->CurrentProgress(), 0.5);
  EXPECT_EQ(plain->CurrentProgress(), 0.5);
  source->Dispatch(7);
  int value = 0;
  target->Then([&](int passed) { value = passed; });
  EXPECT_EQ(value, 7);
  EXPECT_EQ(plain->State(), PromiseState::Pending);
}

}  // namespace
}  // namespace Veltro
