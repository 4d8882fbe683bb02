/*
 * Checks which scripted answer a promise gets and what happens when none fits. Say and Enqueue
 * fill the queue of one driver; Ask gives it a fresh promise and can read the outcome right after
 * Drive, which settles the promise before it returns.
 */
#include "core/promises/PromiseResultDriver.h"

#include <gtest/gtest.h>

#include "base/Format.h"

namespace Veltro {
namespace {

class PromiseResultDriverTest : public testing::Test {
 protected:
  // What came of a promise by the time that the driver returns.
  template <class... T>
  std::string Ask() {
    std::string outcome;
    const auto promise = MakeRef<Promise<T...>>();
    // Without values the fold leaves just "done"; the text answers begin with a space to read as
    // "done first".
    promise->Then([&](const T&... values) { outcome = (std::string("done") + ... + ToText(values)); });
    promise->Fail([&](const Failure& why) { outcome = why->what(); });
    driver.Drive(*promise);
    return outcome;
  }
  void Say(std::string text, Text channel = {}) {
    driver.Enqueue(MakeRef<ScriptedAsyncPayload<std::string>>(std::move(text), std::move(channel)));
  }

  PromiseResultDriver driver{"Payments"};
};

TEST_F(PromiseResultDriverTest, GivesEachPromiseTheOldestAnswerOfItsChannel) {
  Say(" first", "Payments");
  // Another case makes it another channel, so it never enters the queue.
  Say(" foreign", "payments");
  Say(" second");
  driver.Enqueue(MakeRef<ScriptedAsyncPayload<>>("Payments", MakeFailure<Exception>("The store is closed")));
  EXPECT_EQ(Ask<std::string>(), "done first");
  EXPECT_EQ(Ask<std::string>(), "done second");
  EXPECT_EQ(Ask<std::string>(), "The store is closed");
  EXPECT_EQ(Ask<std::string>(), "No response set up");
}

TEST_F(PromiseResultDriverTest, AnAnswerThatDoesNotFitFailsItsPromiseAlone) {
  Say(" text");
  driver.Enqueue(MakeRef<ScriptedAsyncPayload<>>(Text()));
  // The answer is used up though it doesn't fit, so the next Ask gets the second one.
  EXPECT_EQ(Ask<int>(), "The promise is of another type than its scripted answer");
  EXPECT_EQ(Ask<>(), "done");
}

TEST_F(PromiseResultDriverTest, AListenerMayAskForTheNextAnswer) {
  Say(" first");
  Say(" second");
  std::string next;
  const auto promise = MakeRef<Promise<std::string>>();
  // Asks from within Drive, which would lock up if the mutex were still held.
  promise->Then([&](const std::string&) { next = Ask<std::string>(); });
  driver.Drive(*promise);
  EXPECT_EQ(next, "done second");
}

}  // namespace
}  // namespace Veltro
