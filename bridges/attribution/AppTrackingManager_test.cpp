/*
 * Checks that an open request is shared, and that a status changed in the background is told on
 * return. Prompt takes the place of the native bridge: it keeps the listeners the manager gives
 * it, and the tests answer through them or change the status by hand.
 */
#include "bridges/attribution/AppTrackingManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "core/threads/LumenHelper.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum AppTrackingStatus;

// A system that makes apps ask. The test presses the buttons.
struct Prompt final : IAppTrackingNativeBridge {
  AppTrackingStatus Now = NotDetermined;
  Listener<AppTrackingStatus> Answered;
  Listener<> Asks;

  void Init(Listener<AppTrackingStatus> complete, Listener<> preHook) override {
    Answered = std::move(complete);
    Asks = std::move(preHook);
  }
  // Only the hook is called. The request stays open until a test calls Answered.
  void RequestAuthorisation() override { Asks(); }
  AppTrackingStatus GetAppTrackingStatus() const override { return Now; }
  bool RequiresTrackingTransparency() const override { return true; }
};

class AppTrackingManagerTest : public testing::Test {
 protected:
  AppTrackingManagerTest() {
    manager->AppTrackingStatusUpdated.Add([this](AppTrackingStatus status) { updates.push_back(status); });
  }

  const TestClock clock;
  const Ref<Prompt> prompt = MakeRef<Prompt>();
  const Ref<Infrastructure::ILumenLifecycle> lifecycle = MakeRef<Infrastructure::ILumenLifecycle>();
  // The constructor reads the prompt's status and listens to the lifecycle, so both are declared
  // before it.
  const Ref<AppTrackingManager> manager = MakeRef<AppTrackingManager>(prompt, lifecycle);
  std::vector<AppTrackingStatus> updates;
};

TEST_F(AppTrackingManagerTest, ThePlayerIsAskedOnceAtATime) {
  int prompts = 0;
  manager->RequestPreHook.Add([&] { ++prompts; });
  const auto request = manager->RequestAuthorisation();
  EXPECT_EQ(manager->RequestAuthorisation(), request);
  EXPECT_EQ(prompts, 1);
  std::vector<AppTrackingStatus> answers;
  request->Then([&](AppTrackingStatus status) {
    answers.push_back(status);
    manager->RequestAuthorisation();  // is a new one
  });
  // The listener above asks again while this answer is being told. The manager has let go of the
  // first promise by then, so the second question raises prompts to 2.
  prompt->Answered(Denied);
  EXPECT_THAT(answers, ElementsAre(Denied));
  EXPECT_THAT(updates, ElementsAre(Denied));
  EXPECT_EQ(prompts, 2);
}

TEST_F(AppTrackingManagerTest, WhatChangesInTheBackgroundIsToldOnReturn) {
  const auto leaveAndReturn = [this](std::initializer_list<AppTrackingStatus> changes) {
    lifecycle->ApplicationPaused.Raise(true);
    for (const AppTrackingStatus status : changes) prompt->Now = status;
    EXPECT_THAT(std::exchange(updates, {}), IsEmpty());
    lifecycle->ApplicationPaused.Raise(false);
    return std::exchange(updates, {});
  };
  EXPECT_THAT(leaveAndReturn({Denied, Authorized}), ElementsAre(Authorized));
  // The first visit ended with Authorized, so this one begins and ends with the same status, and
  // the Denied in between goes untold.
  EXPECT_THAT(leaveAndReturn({Denied, Authorized}), IsEmpty());
}

}  // namespace
}  // namespace Veltro
