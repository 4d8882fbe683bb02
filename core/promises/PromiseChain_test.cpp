/*
 * Checks what the four chain kinds share and where they differ. The shared tests build each kind
 * anew, chain steps that hand out pending promises, call Do and settle those promises by hand, so
 * the test decides when a chain goes on. The vector begun shows how many steps have begun, so
 * loops clear it before each kind. Lifetime, owners and exceptions are tested on the plain chain.
 */
#include "core/promises/PromiseChain.h"

#include <gmock/gmock.h>

#include "core/promises/PromiseFactory.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::FloatEq;
using testing::IsEmpty;

class PromiseChainTest : public testing::Test {
 protected:
  // A step that goes on until its promise in `begun` is settled.
  PromiseStep Step() {
    return [this] { return begun.emplace_back(MakeRef<Promise<>>()); };
  }

  // The order matters: the progress test uses the position in this list to find its expected
  // reports.
  static std::vector<Ref<IPromiseChain>> OneOfEachKind() {
    return {PromiseChain::Make(), PromiseChainWithTotalProgress::Make(), PromiseSequence::Make(),
            PromiseSequenceWithAutoProgressReporting::Make()};
  }

  std::vector<Ref<Promise<>>> begun;
};

TEST_F(PromiseChainTest, RunsItsStepsInTurn) {
  for (const auto& chain : OneOfEachKind()) {
    begun.clear();
    // The step chained with false is left out and the third ends at once, so begun.at(1) is the
    // step added after Do.
    chain->Chain(Step())->Chain(Step(), false)->Chain([] { return PromiseUtil::CreateSuccessfulPromise(); });
    EXPECT_THAT(begun, IsEmpty());
    chain->Do();
    chain->Chain(Step());
    begun.at(0)->Dispatch();
    EXPECT_EQ(begun.size(), 2u);
    EXPECT_EQ(chain->State(), PromiseState::Pending);
    begun.at(1)->Dispatch();
    EXPECT_EQ(chain->State(), PromiseState::Fulfilled);
  }
  for (const auto& empty : OneOfEachKind()) EXPECT_EQ(empty->Do()->State(), PromiseState::Fulfilled);
}

TEST_F(PromiseChainTest, EndsWithTheFirstStepThatFails) {
  const Failure why = MakeFailure<Exception>("no connection");
  for (const auto& chain : OneOfEachKind()) {
    begun.clear();
    Failure seen;
    chain->Chain(Step())->Chain(Step())->Chain(Step())->Do()->Fail(
        [&](const Failure& failure) { seen = failure; });
    begun.at(0)->Dispatch();
    begun.at(1)->ReportFail(why);
    EXPECT_EQ(seen, why);
    EXPECT_EQ(begun.size(), 2u);
  }
}

TEST_F(PromiseChainTest, BeginsNoStepOnceItIsFailedFromOutside) {
  for (const bool aborted : {true, false}) {
    for (const auto& chain : OneOfEachKind()) {
      begun.clear();
      std::string seen;
      chain->Chain(Step())->Chain(Step())->Do()->Fail(
          [&](const Failure& failure) { seen = failure->what(); });
      aborted ? chain->Abort("closed") : chain->Dispatch();
      EXPECT_EQ(seen, aborted ? "closed" : "Dispatch should not be called");
      // The running step can still end, but the settled chain must not begin the next one.
      begun.at(0)->Dispatch();
      EXPECT_EQ(begun.size(), 1u);
    }
  }
}

TEST_F(PromiseChainTest, TakesMisuseAsItsKindDoes) {
  const auto chain = PromiseChain::Make();
  chain->Do();
  EXPECT_THROW(chain->Do(), DoPromiseChainException);
  // The plain chain takes a step after its end without beginning it, while a sequence refuses one,
  // even one chained with false.
  chain->Chain(Step());
  EXPECT_THAT(begun, IsEmpty());

  const auto sequence = PromiseSequence::Make();
  sequence->Do();
  EXPECT_THROW(sequence->Do(), DoPromiseSequenceException);
  EXPECT_THROW(sequence->Chain(Step(), false), PromiseSequenceAlreadyDispatchedException);
}

TEST_F(PromiseChainTest, ReportsProgressAsItsKindDoes) {
  // Steps 0 and 1 each report 0.5. The plain chain passes that on. The total counts ended steps
  // and includes the late one: 0.5 / 3, then 1.5 / 3. The sequence divides by the two steps known
  // at Do: 0.5 / 2, then 1.5 / 2. The last kind reports ended steps, still over two, so the late
  // one gives 3 / 2.
  const std::vector<std::vector<float>> expected{{0.5, 0.5}, {0.5 / 3, 1.5 / 3}, {0.25, 0.75}, {0.5, 1, 1.5}};
  for (std::size_t kind = 0; kind < expected.size(); ++kind) {
    SCOPED_TRACE(kind);
    const auto chain = OneOfEachKind()[kind];
    begun.clear();
    std::vector<float> reports;
    chain->Progress([&](float progress) { reports.push_back(progress); });
    chain->Chain(Step())->Chain(Step())->Do();
    chain->Chain(Step());  // late
    for (const int step : {0, 1}) {
      begun.at(step)->ReportProgress(0.5f);
      begun.at(step)->Dispatch();
    }
    begun.at(2)->Dispatch();
    EXPECT_THAT(reports, testing::Pointwise(FloatEq(), expected[kind]));
  }
}

TEST_F(PromiseChainTest, LivesUntilItIsSettledOrDisposedOf) {
  const auto held = std::make_shared<int>();
  const auto start = [&] {
    const auto chain = PromiseChain::Make();
    chain->Chain(Step())->Chain([this, chain, held] { return Step()(); });  // holds its own chain
    chain->Do()->Then([held] { ++*held; });
  };

  start();
  begun.at(0)->Dispatch();
  begun.at(1)->Dispatch();
  EXPECT_EQ(*held, 1);
  // Only the local pointer is left, so the chain has let go of its steps and with them of itself.
  EXPECT_EQ(held.use_count(), 1);

  start();
  DisposablePromise<>::DisposeAll();
  begun.at(2)->Dispatch();
  EXPECT_EQ(begun.size(), 3u);
  EXPECT_EQ(*held, 1);
  EXPECT_EQ(held.use_count(), 1);
}

TEST_F(PromiseChainTest, IsAbortedWhenTheOwnerOfItsNextStepIsGone) {
  struct Screen : Tracked {
    Ref<Promise<>> Load() { return loading; }
    Ref<Promise<>> loading = MakeRef<Promise<>>();
  };
  const auto chain = PromiseChain::Make();
  auto screen = std::make_unique<Screen>();
  // Kept apart because the screen takes its own reference with it, and the step must still end
  // afterwards.
  const auto loading = screen->loading;
  chain->Chain(screen.get(), &Screen::Load)->Chain(screen.get(), [&] { return Step()(); })->Do();
  screen = nullptr;
  loading->Dispatch();
  EXPECT_THAT(begun, IsEmpty());
  EXPECT_EQ(chain->State(), PromiseState::Failed);
}

TEST_F(PromiseChainTest, PassesOnWhatThrowsWhileAStepBegins) {
  std::string seen;
  BasePromise::OnCallbackException.Add([&](const Failure& exception) { seen = exception->what(); });
  const PromiseStep broken = []() -> Ref<Promise<>> { throw Exception("no step"); };

  // A first step that throws does so out of Do. A later one begins inside the Dispatch of the step
  // before, so its exception goes to OnCallbackException and the chain is left pending.
  EXPECT_THROW(PromiseChain::Make()->Chain(broken)->Do(), Exception);
  const auto chain = PromiseChain::Make();
  chain->Chain(Step())->Chain(broken)->Do();
  begun.at(0)->Dispatch();
  EXPECT_EQ(seen, "no step");
  EXPECT_EQ(chain->State(), PromiseState::Pending);
}

}  // namespace
}  // namespace Veltro
