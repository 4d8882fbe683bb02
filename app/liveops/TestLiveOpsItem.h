/*
 * Stands in for a live item in tests: the getters return fields the test has filled, and the calls
 * append words to Diary, so their order can be compared as one string.
 */
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/liveops/ILiveOpsItem.h"
#include "app/liveops/LiveOpsEndLocations.h"
#include "app/liveops/LiveOpsTargetActions.h"

namespace Veltro {

// Does what the test has set, and writes down what becomes of it.
class TestLiveOpsItem final : public ILiveOpsItem, public std::enable_shared_from_this<TestLiveOpsItem> {
 public:
  LiveOpsItemState CurrentState = LiveOpsItemState::Unknown;
  Ref<ILiveOpsTargetAction> Target;
  Ref<ILiveOpsEndLocation> Destination;
  std::function<void()> WhenClosed;
  std::string Diary;

  Ref<ILiveOpsDisplayAction> DisplayAction() const override { return nullptr; }
  Ref<ILiveOpsTargetAction> TargetAction() const override { return Target; }
  Ref<ILiveOpsEndLocation> EndLocation() const override { return Destination; }
  LiveOpsItemState State() const override { return CurrentState; }

  void Shown() override { Diary += "shown "; }
  void Clicked(const Ref<TextMap>&) override { Diary += "clicked "; }
  void Closed(CrmAction) override {
    Diary += "closed ";
    // Runs after the word is written, so a callback that reads Diary already finds "closed " in
    // it.
    if (WhenClosed) WhenClosed();
  }
  // Needs an item held by a Ref, since shared_from_this throws without an owner.
  void Triggered() override { OnTriggered.Raise(shared_from_this()); }
};

}  // namespace Veltro
