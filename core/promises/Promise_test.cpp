/*
 * Checks when and in what order a promise calls its listeners, and how long it keeps them. A
 * promise is settled once; listeners added before wait in lists for outcome, completion and
 * progress, and those added later run at once if they fit. The Witness writes calls down in one
 * list, so tests compare whole sequences, also across several promises. Exceptions from listeners
 * go to the shared OnCallbackException. The last tests cover tweens, factory promises and tuples.
 */
#include "core/promises/Promise.h"

#include <gmock/gmock.h>

#include <thread>

#include "core/log/Logger.h"
#include "core/promises/PromiseFactory.h"
#include "core/promises/PromiseOf.h"
#include "core/promises/Tuple.h"
#include "lumen/motion/Tween.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Writes down who was called, in order.
struct Witness : Tracked {
  void Then(int value) { Seen.push_back("then " + std::to_string(value)); }
  void Fail(const Failure& why) { Seen.push_back(std::string("fail ") + why->what()); }
  void Finally() { Seen.push_back("finally"); }
  void Progress(float progress) { Seen.push_back("progress " + NumberText(progress)); }
  void Exception(const Failure& what) { Seen.push_back(std::string("exception ") + what->what()); }

  void Follow(const Ref<Promise<int>>& promise) {
    promise->Then(this, &Witness::Then)
        ->Fail(this, &Witness::Fail)
        ->Finally(this, &Witness::Finally)
        ->Progress(this, &Witness::Progress);
  }
  // These listeners have no owner, so nothing drops them when the witness goes; it must outlive
  // each promise that may still call them.
  auto Sees(std::string what) {
    return [this, what] { Seen.push_back(what); };
  }

  std::vector<std::string> Seen;
};

TEST(Promise, GoesOnAfterAListenerThatThrows) {
  Witness witness;
  BasePromise::OnCallbackException.Add(&witness, &Witness::Exception);
  const auto promise = MakeRef<Promise<>>();
  promise->Then([&] {
    witness.Seen.push_back("a");
    throw Exception("x");
  });
  promise->Then(witness.Sees("b"))->Finally(witness.Sees("c"));

  promise->Dispatch();
  // The throw ends the list of Then listeners, so b is skipped, but the Finally list still has its
  // turn.
  EXPECT_THAT(witness.Seen, ElementsAre("a", "exception x", "c"));
  EXPECT_EQ(promise->CurrentProgress(), 1.0f);

  witness.Seen.clear();
  promise->Then(witness.Sees("late"))->Fail(&witness, &Witness::Fail);
  EXPECT_THAT(witness.Seen, ElementsAre("late"));
}

TEST(Promise, CallsWhoFitsTheOutcomeBeforeAndAfterIt) {
  struct Case {
    std::function<void(Promise<int>&)> Settle;
    PromiseState State;
    float Progress;
    std::vector<std::string> Calls;
  };
  // Fulfilment sets the progress to 1, while a failure leaves the last report, 2.5, which isn't
  // cut to 1.
  const std::vector<Case> cases{
      {[](auto& promise) { promise.Dispatch(5); }, PromiseState::Fulfilled, 1, {"then 5", "finally"}},
      {[](auto& promise) { promise.ReportFail(MakeFailure<Exception>("broken")); },
       PromiseState::Failed,
       2.5f,
       {"fail broken", "finally"}},
      {[](auto& promise) { promise.Abort("closed"); },
       PromiseState::Failed,
       2.5f,
       {"fail closed", "finally"}},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.Calls.front());
    const auto promise = MakeRef<Promise<int>>();
    Witness early;
    early.Follow(promise);
    early.Follow(promise);  // the same listeners again
    promise->ReportProgress(2.5f);
    // An equal pair of owner and method is kept once, so the second Follow adds nothing.
    EXPECT_THAT(early.Seen, ElementsAre("progress 2.5"));

    early.Seen.clear();
    one.Settle(*promise);
    EXPECT_EQ(early.Seen, one.Calls);

    // A settled promise ignores further outcomes and progress, whichever outcome came first.
    for (const Case& again : cases) again.Settle(*promise);
    promise->ReportProgress(0.1f);
    EXPECT_EQ(early.Seen, one.Calls);
    EXPECT_EQ(promise->State(), one.State);
    EXPECT_EQ(promise->CurrentProgress(), one.Progress);

    Witness late;
    late.Follow(promise);
    // Progress isn't repeated for latecomers; they get the outcome and the completion.
    EXPECT_EQ(late.Seen, one.Calls);
  }
}

TEST(Promise, RunsItsAbortActionAfterTheListeners) {
  struct Lines : ILogTarget {
    void Log(const std::string& line, LogLevel, const Lumen::Handle<const Tracked>&, DateTime) override {
      // Cuts off the line's start up to its first closing bracket; without one, npos + 1 is 0 and
      // the line stays whole.
      All.push_back(line.substr(line.find(']') + 1));
    }
    std::vector<std::string> All;
  };
  const auto lines = MakeRef<Lines>();
  Logger::Instance().AddLogTarget(lines);

  Witness witness;
  const auto promise = MakeRef<Promise<int>>(witness.Sees("action"));
  const Failure cause = MakeFailure<Exception>("cause");
  promise->Fail([&](const Failure& why) {
    const auto aborted = dynamic_pointer_cast<const OperationAbortedException>(why);
    EXPECT_EQ(aborted->Message(), "closed");
    EXPECT_EQ(aborted->Inner(), cause);
    // Aborted turns true only after the listeners have run.
    EXPECT_FALSE(promise->Aborted());
    witness.Seen.push_back("fail");
  });
  promise->Finally(&witness, &Witness::Finally);

  promise->Abort("closed", cause);
  EXPECT_THAT(witness.Seen, ElementsAre("fail", "finally", "action"));
  EXPECT_TRUE(promise->Aborted());
  EXPECT_THAT(lines->All, IsEmpty());

  promise->Abort();
  // The second Abort writes a log line and doesn't run the action again.
  EXPECT_EQ(witness.Seen.size(), 3u);
  EXPECT_THAT(lines->All, ElementsAre("[I][Promise] Attempted to abort an already resolved promise"));
}

TEST(Promise, LetsListenersChangeItWhileItSettles) {
  Witness witness;
  const auto promise = MakeRef<Promise<int>>();
  promise->Then([&](int) {
    promise->Dispatch(6);
    promise->ReportFail(MakeFailure<Exception>("ignored"));
    promise->Then(&witness, &Witness::Then);  // runs at once, and the completion listeners with it
  });
  promise->Then([&](int) { witness.Seen.push_back("second"); });
  promise->Finally([&] {
    witness.Seen.push_back("finally");
    promise->Then([&](int) { witness.Seen.push_back("from finally"); });
  });

  promise->Dispatch(5);
  // Then on the settled promise runs its listener with 5 and after it the Finally list, all inside
  // the first listener; the outer Dispatch goes on with "second" and finds no Finally left.
  EXPECT_THAT(witness.Seen, ElementsAre("then 5", "finally", "from finally", "second"));
}

TEST(Promise, ReadsEachListWhenItsTurnComes) {
  Witness witness;
  const auto promise = MakeRef<Promise<>>();
  promise->Then([&] { promise->RemoveAllListeners(); })
      ->Then(witness.Sees("then"))
      ->Finally(witness.Sees("finally"));
  promise->Dispatch();
  // The Then list was already taken when its first listener cleared everything, so the rest of it
  // runs; the Finally list is read later and is empty.
  EXPECT_THAT(witness.Seen, ElementsAre("then"));
}

TEST(Promise, OutlivesAListenerThatDropsIt) {
  Witness witness;
  auto promise = MakeRef<Promise<std::string>>();
  promise->Then([&](const std::string& value) {
    promise = nullptr;
    witness.Seen.push_back(value);
  });
  promise->Finally(witness.Sees("finally"));
  // The text is too long for the string's inner buffer, so it lies on the heap and would be gone
  // with the promise if Dispatch didn't keep that alive.
  promise->Dispatch("a value longer than any short text");
  EXPECT_THAT(witness.Seen, ElementsAre("a value longer than any short text", "finally"));

  promise = PromiseFactory::CreateFulfilledPromise<std::string>("late");
  // The listener drops the last reference inside Then, yet the chained Finally still needs the
  // promise.
  promise->Then([&](const std::string&) { promise = nullptr; })->Finally(witness.Sees("end"));
  EXPECT_EQ(witness.Seen.back(), "end");
}

TEST(Promise, CallsNobodyWhoIsGoneOrRemoved) {
  Witness stays;
  const auto promise = MakeRef<Promise<int>>();
  stays.Follow(promise);
  promise->RemoveListener(&stays, &Witness::Then);
  promise->RemoveProgressListener(&stays, &Witness::Progress);
  promise->RemoveFinallyListener(&stays, [] {});  // a lambda equals only itself
  {
    Witness goes;
    goes.Follow(promise);
  }
  promise->ReportProgress(0.5f);
  promise->Dispatch(5);
  EXPECT_THAT(stays.Seen, ElementsAre("finally"));
}

TEST(Promise, KnowsAnOwnerFromTheEarlierOneAtItsAddress) {
  const auto promise = MakeRef<Promise<int>>();
  std::optional<Witness> popup(std::in_place);
  popup->Follow(promise);
  // The new witness takes the same address, so the address alone would make its listeners look
  // like those already added.
  popup.emplace();
  popup->Follow(promise);
  promise->Dispatch(5);
  EXPECT_THAT(popup->Seen, ElementsAre("then 5", "finally"));
}

TEST(Promise, ReportsAnAbsentListenerOnlyWhenItWouldRun) {
  Witness witness;
  BasePromise::OnCallbackException.Add(&witness, &Witness::Exception);
  const auto promise = MakeRef<Promise<int>>();
  promise->Then(nullptr)->Finally(nullptr);
  promise->Dispatch(5);
  EXPECT_THAT(witness.Seen, IsEmpty());

  // Before the outcome, null listeners were passed over. Now Then and Finally would run and are
  // reported; Fail doesn't fit, hence two entries and not three.
  promise->Then(nullptr)->Fail(nullptr)->Finally(nullptr);
  EXPECT_THAT(witness.Seen, ElementsAre("exception " + std::string(NullReferenceException().what()),
                                        "exception " + std::string(NullReferenceException().what())));
}

TEST(Promise, PassesOnWhatHandlersAndAbortActionsThrow) {
  const auto promise = MakeRef<Promise<>>([] { throw FormatException("action"); });
  EXPECT_THROW(promise->Abort(), FormatException);
  EXPECT_TRUE(promise->Aborted());

  BasePromise::OnCallbackException.Add([](const Failure&) { throw FormatException("handler"); });
  // The aborted promise runs this at once; the listener's exception goes to the handler, whose own
  // reaches the caller.
  EXPECT_THROW(promise->Finally([] { throw Exception("listener"); }), FormatException);
}

TEST(Promise, LetsGoOfWhatHoldsItOnceSettled) {
  struct Operation {
    Ref<Promise<>> Result;
  };
  const auto operation = std::make_shared<Operation>();
  operation->Result = MakeRef<Promise<>>([operation] {});
  operation->Result->Then([operation] {})->Fail([operation](const Failure&) {})->Progress([operation](float) {
  });
  operation->Result->Dispatch();
  // The promise held the operation in its abort action and three listeners, a cycle. Settling
  // frees them all, also those that never ran.
  EXPECT_EQ(operation.use_count(), 1);
}

TEST(Promise, CallsEachListenerOnceWhicheverThreadSettlesIt) {
  for (int round = 0; round < 50; ++round) {
    const auto promise = MakeRef<Promise<int>>();
    std::atomic<int> sum = 0;
    std::jthread settling([promise] { promise->Dispatch(1); });
    for (int i = 0; i < 20; ++i) promise->Then([&](int value) { sum += value; });
    // Listeners may run on either thread, so the sum is complete only after the join.
    settling.join();
    EXPECT_EQ(sum, 20);
  }
}

TEST(PromiseOf, ACallThatThrowsAndATweenThatEnds) {
  Witness witness;
  witness.Follow(PromiseOf([]() -> Ref<Promise<int>> { throw Exception("no store"); }));
  EXPECT_THAT(witness.Seen, ElementsAre("fail no store", "finally"));

  float light = 0;
  const auto lit = PromiseOf(Lumen::Tween::Make(&witness, 0, 1, .2, [&](float now) { light = now; }));
  Lumen::World::Step(.15);
  EXPECT_EQ(lit->State(), PromiseState::Pending);
  // 0.3 in all is past the tween's 0.2, and its last value is still exactly 1.
  Lumen::World::Step(.15);
  EXPECT_EQ(lit->State(), PromiseState::Fulfilled);
  EXPECT_EQ(light, 1);
}

TEST(PromiseOf, NobodyKeepsThePromiseOfATweenWhoseOwnerHasGone) {
  std::weak_ptr<BasePromise> lit;
  {
    Witness owner;
    lit = PromiseOf(Lumen::Tween::Make(&owner, 0, 1, .2, [](float) {})).Shared();
    EXPECT_FALSE(lit.expired());
  }
  // Only half of the tween's time has passed, so it is the missing owner that makes it let go of
  // the promise.
  Lumen::World::Step(.1);
  EXPECT_TRUE(lit.expired());
}

TEST(PromiseFactory, MakesSettledPromises) {
  Witness witness;
  witness.Follow(PromiseFactory::CreateFulfilledPromise(7));
  witness.Follow(PromiseFactory::CreateFailedPromise<int>("no store"));
  EXPECT_THAT(witness.Seen, ElementsAre("then 7", "finally", "fail no store", "finally"));

  const Failure why = MakeFailure<FormatException>();
  PromiseFactory::CreateFailedPromise(why)->Fail([&](const Failure& same) { EXPECT_EQ(same, why); });
  EXPECT_EQ(PromiseUtil::CreateSuccessfulPromise()->State(), PromiseState::Fulfilled);
  EXPECT_EQ(PromiseUtil::CreateFailedPromise(why)->State(), PromiseState::Failed);
}

TEST(Tuple, IsAlsoItsFirstValue) {
  const auto pair = Tuple::Create(std::int64_t{1}, std::string("b"));
  // The pair passes as a tuple of its first type alone.
  const Ref<ITuple<std::int64_t>> first = pair;
  EXPECT_EQ(first->Item1(), 1);
  EXPECT_EQ(pair->Item2(), "b");
}

}  // namespace
}  // namespace Veltro
