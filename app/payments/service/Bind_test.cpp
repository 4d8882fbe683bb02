/*
 * Checks that the promise from Bind ends with the second piece of work, or with the first failure
 * on the way. Each case settles two promises by hand and compares the text that the handlers have
 * put together.
 */
#include "app/payments/service/Bind.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(BindTest, TheFirstFailureEndsBoth) {
  using Number = Promise<int>;
  const struct {
    const char* Name;
    std::function<void(Number& first, Number& second)> Settle;
    const char* Outcome;
  } cases[] = {
      {"both well", [](Number& first, Number& second) { first.Dispatch(3), second.Dispatch(4); }, "3, 4"},
      {"the second fails",
       [](Number& first, Number& second) {
         first.Dispatch(3), second.ReportFail(MakeFailure<Exception>("no"));
       },
       "3, no"},
      {"the first fails", [](Number& first, Number&) { first.ReportFail(MakeFailure<Exception>("no")); },
       "no"},
      {"the second can't begin", [](Number& first, Number&) { first.Dispatch(0); }, "division by 0"}};
  for (const auto& [name, settle, expected] : cases) {
    const auto first = MakeRef<Number>();
    const auto second = MakeRef<Number>();
    std::string outcome;
    Payments::Bind(first, [&](int number) {
      // Thrown while the second piece of work begins, this has to arrive as a failure of the bound
      // promise, not escape from Dispatch.
      if (number == 0) throw Exception("division by 0");
      // The number before the comma proves that the second piece was begun. When the first fails,
      // it is missing and only "no" remains.
      outcome = std::to_string(number) + ", ";
      return second;
    })->Then([&](int number) {
        outcome += std::to_string(number);
      })->Fail([&](const Failure& why) { outcome += why->what(); });
    settle(*first, *second);
    EXPECT_EQ(outcome, expected) << name;
  }
}

}  // namespace
}  // namespace Veltro
