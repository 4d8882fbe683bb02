#pragma once

#include <gtest/gtest.h>

#include "app/economy/loyalty/TestLoyalty.h"
#include "app/liveops/TestLiveOpsItem.h"
#include "app/lobby/TestScreens.h"

namespace Veltro {

// For tests of what follows when the player has clicked an item.
class TargetTest : public testing::Test, public WaysOut {
 protected:
  // With the item, in a state of its own that is about to be entered.
  template <class Presenter>
  Lumen::Handle<Presenter> Make() {
    const auto presenter = Lumen::Object::Make("Popup")->Add<Presenter>();
    presenter->SetPayload(item);
    return presenter;
  }
  template <class Presenter>
  static void Enter(const Lumen::Handle<Presenter>& presenter) {
    OpenScreen(&presenter->Owner());
  }

  const Ref<TestLiveOpsItem> item = MakeRef<TestLiveOpsItem>();
};

}  // namespace Veltro
