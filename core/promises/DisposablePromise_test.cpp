#include "core/promises/DisposablePromise.h"

#include <gmock/gmock.h>

#include <thread>

#include "core/promises/PromiseWrapper.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(DisposablePromise, IsDisposedOfInTheOrderOfMaking) {
  std::vector<std::string> released;
  const auto listener = [&](std::string name) {
    return [mark = std::shared_ptr<void>(nullptr, [&released, name](void*) { released.push_back(name); })](
               auto&&...) { ADD_FAILURE() << "called after the restart"; };
  };
  const auto a = DisposablePromise<>::Make();
  const auto b = DisposablePromise<int>::Make();
  const auto c = DisposablePromise<>::Make();
  a->Then(listener("a"));
  c->Finally(listener("c"));
  b->Fail(listener("b"));

  DisposablePromiseWrapper::DisposeAll();
  EXPECT_THAT(released, ElementsAre("a", "b", "c"));
  EXPECT_EQ(a->State(), PromiseState::Pending);
  a->Dispatch();
  b->ReportFail(nullptr);
}

TEST(DisposablePromise, LeavesTheRegisterOnceSettled) {
  std::weak_ptr<DisposablePromise<int>> promise = DisposablePromise<int>::Make().Shared();
  ASSERT_FALSE(promise.expired());
  promise.lock()->Dispatch(1);
  EXPECT_TRUE(promise.expired());
}

TEST(DisposablePromise, SettlesOnAnyThreadWhileOthersAreMadeAndDisposedOf) {
  std::atomic<int> calls = 0;
  for (int round = 0; round < 20; ++round) {
    std::vector<Ref<Promise<>>> promises;
    for (int i = 0; i < 100; ++i) {
      promises.push_back(DisposablePromise<>::Make()->Then([&] { ++calls; }));
    }
    const int before = calls;
    std::jthread settling([promises] {
      for (const auto& promise : promises) promise->Dispatch();
    });
    for (int i = 0; i < 100; ++i) DisposablePromise<>::Make();
    DisposablePromiseWrapper::DisposeAll();
    settling.join();
    EXPECT_LE(calls - before, 100);
    for (const auto& promise : promises) EXPECT_EQ(promise->State(), PromiseState::Fulfilled);
  }
}

TEST(PromiseWrapper, FollowsItsPromiseWithoutValues) {
  const auto loaded = MakeRef<Promise<int, std::string>>();
  std::vector<float> seen;
  PromiseWrapper<int, std::string>::Make(loaded)
      ->Progress([&](float progress) { seen.push_back(progress); })
      ->Then([&] { seen.push_back(1); });
  loaded->ReportProgress(0.5f);
  loaded->Dispatch(7, "seven");
  EXPECT_THAT(seen, ElementsAre(0.5f, 1));

  const auto refused = MakeRef<Promise<>>();
  const Failure why = MakeFailure<Exception>();
  Failure same;
  PromiseWrapper<>::Make(refused)->Fail([&](const Failure& failure) { same = failure; });
  refused->ReportFail(why);
  EXPECT_EQ(same, why);
}

TEST(ConditionalPromiseWrapper, EndsAsItsConditionDecides) {
  const auto session = MakeRef<Promise<int>>();
  const auto check = [](int account, const Ref<Promise<>>& wrapper) {
    if (account == 1) wrapper->Dispatch();
    if (account == 2) wrapper->ReportFail(MakeFailure<Exception>("blocked"));
  };
  struct Case {
    int Account;
    std::string Outcome;
  };
  for (const auto& [account, outcome] :
       {Case{1, "fulfilled"}, {2, "blocked"}, {3, "Condition did not fulfill promise"}}) {
    const auto start = MakeRef<Promise<int>>();
    std::string seen;
    ConditionalPromiseWrapper<int>::Make(start, check)
        ->Then([&] { seen = "fulfilled"; })
        ->Fail([&](const Failure& why) { seen = why->what(); });
    start->Dispatch(account);
    EXPECT_EQ(seen, outcome);
  }
  const auto unconditional = ConditionalPromiseWrapper<int>::Make(session);
  session->Dispatch(3);
  EXPECT_EQ(unconditional->State(), PromiseState::Fulfilled);
}

TEST(ConditionalPromise, AsksItsConditionOnce) {
  int seen = 0;
  const auto doubled = ConditionalPromise<int>::Make();
  doubled->Condition([](int value, const auto& promise) { promise->Dispatch(2 * value); })
      ->Then([&](int value) { seen = value; });
  doubled->Dispatch(4);
  EXPECT_EQ(seen, 8);

  const auto undecided = ConditionalPromise<int>::Make();
  undecided->Condition([](int, const auto&) {})->Dispatch(4);
  undecided->Fail(
      [&](const Failure& why) { EXPECT_STREQ(why->what(), "Condition did not fulfill promise"); });
  EXPECT_EQ(undecided->State(), PromiseState::Failed);
}

}  // namespace
}  // namespace Veltro
