/*
 * A live-ops item for tests, with small builders for a picture and a product. Each call that a
 * screen makes on the item adds a word to one running text, and all but the trigger also move its
 * state, so a test can compare a whole course of events with a single string. The display action
 * is fixed when the item is made.
 */
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "app/liveops/ILiveOpsItem.h"
#include "app/liveops/LiveOpsDisplayActions.h"
#include "app/liveops/LiveOpsEndLocations.h"
#include "base/Format.h"

namespace Veltro {

// Is shown as the test has said, and writes down what the player does.
class TestDisplayItem final : public ILiveOpsItem, public std::enable_shared_from_this<TestDisplayItem> {
 public:
  explicit TestDisplayItem(Ref<ILiveOpsDisplayAction> action) : action_(std::move(action)) {}

  // Null until the test sets it, and EndLocation() then hands out the same null.
  Ref<ILiveOpsEndLocation> Destination;
  std::string Diary;

  Ref<ILiveOpsDisplayAction> DisplayAction() const override { return action_; }
  Ref<ILiveOpsTargetAction> TargetAction() const override { return nullptr; }
  Ref<ILiveOpsEndLocation> EndLocation() const override { return Destination; }
  LiveOpsItemState State() const override { return state_; }

  void Shown() override { Become(LiveOpsItemState::Shown, "shown "); }
  // Data {"id": "7"} leaves "clicked id=7 " in the diary; null data leaves just "clicked ".
  void Clicked(const Ref<TextMap>& data) override {
    Become(LiveOpsItemState::Clicked, "clicked ");
    if (!data) return;
    for (const auto& [name, value] : *data) Diary += Format("{0}={1} ", name, value);
  }
  void Closed(CrmAction action) override {
    Become(LiveOpsItemState::Closed, action == CrmAction::Primary ? "closed " : "closed as secondary ");
  }
  // Leaves the state alone. The item must already be owned by a Ref here, as shared_from_this()
  // throws otherwise.
  void Triggered() override {
    Diary += "triggered ";
    OnTriggered.Raise(shared_from_this());
  }

 private:
  void Become(LiveOpsItemState state, const char* what) {
    state_ = state;
    Diary += what;
  }

  const Ref<ILiveOpsDisplayAction> action_;
  LiveOpsItemState state_ = LiveOpsItemState::Unknown;
};

inline Ref<Lumen::Texture> TestPicture() { return MakeRef<Lumen::Texture>(1024, 512); }

inline Ref<IProduct> TestOffer(std::string id) {
  const auto product = MakeRef<Product>();
  product->ProductId = std::move(id);
  return product;
}

}  // namespace Veltro
