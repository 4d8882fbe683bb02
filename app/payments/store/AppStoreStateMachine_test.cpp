/*
 * Drives the state machine directly and checks what it keeps, records and refuses, and where it
 * returns to.
 */
#include "app/payments/store/AppStoreStateMachine.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

struct StateEvents final : IAppStoreLogger {
  std::vector<TextMap> Payloads;

  void RecordEvent(const std::string&, const TextMap& payload) override { Payloads.push_back(payload); }
  void RecordException(const Failure&) override {}
};

TEST(AppStoreStateMachineTest, CarriesThePurchaseAndKeepsItWhenAChangeIsRefused) {
  const auto events = MakeRef<StateEvents>();
  AppStoreStateMachine machine(events);
  const auto purchase = MakeRef<Promise<>>();
  machine.TryUpdateState(AppStoreState::Initializing);
  machine.TryUpdateState(AppStoreState::Ready);
  // Added after the first two changes, which carry no purchase and would fail the check on
  // AsyncState.
  machine.ChangedState.Add([&](AppStoreState, AppStoreState to) {
    EXPECT_EQ(machine.CurrentState(), to);
    EXPECT_EQ(machine.AsyncState(), purchase);
  });
  EXPECT_TRUE(machine.TryUpdateState(AppStoreState::Purchasing, purchase));
  EXPECT_FALSE(machine.TryUpdateState(AppStoreState::Purchasing));
  EXPECT_FALSE(machine.TryUpdateState(AppStoreState::Deferred));
  EXPECT_EQ(machine.AsyncState(), purchase);
  // Initializing, Ready and Purchasing were recorded; the two refused changes add nothing.
  EXPECT_EQ(events->Payloads.size(), 3u);
  EXPECT_EQ(events->Payloads.back(), (TextMap{{"fromState", "Ready"}, {"toState", "Purchasing"}}));
}

TEST(AppStoreStateMachineTest, ReturnsToThePreviousState) {
  using enum AppStoreState;
  AppStoreStateMachine machine;
  // The last step goes from Deferred to Fetching, so Deferred is the previous state, and the table
  // allows the way back.
  for (const auto next : {Initializing, Ready, Deferred, Fetching}) machine.TryUpdateState(next);
  machine.ReturnToPreviousState();
  EXPECT_EQ(machine.CurrentState(), Deferred);
}

}  // namespace
}  // namespace Veltro
