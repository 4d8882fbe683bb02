/*
 * Plays a campaign for tests. The constructor puts the given delivery method into an offer with
 * the id 7 and parses that as a campaign, so the tests can work with plain JSON. Shown, Clicked
 * and Closed go through Note, which adds to the Diary and returns the shared Outcome.
 */
#pragma once

#include <string>

#include "app/liveops/campaigns/ICrmItem.h"
#include "base/Format.h"
#include "contracts/registry/Registry.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {

struct PicturesAtHand final : ICrmAssets {
  std::optional<Bytes> TryGetBytes(std::size_t) const override { return {}; }
  Ref<Lumen::Texture> Picture(std::size_t index) const override {
    // The width tells which picture was asked for: index 0 gives 10, index 1 gives 11.
    return MakeRef<Lumen::Texture>(10 + static_cast<int>(index), 10);
  }
  void Dispose() override {}
};

// Writes down what the player does, and ends it when the test says so.
class TestCrmItem final : public ICrmItem {
 public:
  explicit TestCrmItem(const std::string& method)
      : crm_(Factory<ICrm>::Parse(
            *KeptJson::Parse(Format(R"({"offer_id":"7","delivery_method":{0}})", method)))) {}

  std::string Diary;
  Ref<TextMap> Details;  // of the latest click
  // Shared by all actions. Once it is dispatched, later actions get a promise that is already
  // settled, until a test puts in another.
  Ref<Promise<>> Outcome = MakeRef<Promise<>>();

  Ref<ICrmDeliveryMethod> DeliveryMethod() const override { return crm_->DeliveryMethod; }
  Ref<ICrmAssets> Assets() const override { return MakeRef<PicturesAtHand>(); }
  Ref<Promise<>> Shown(CrmAction action) override { return Note("shown", action); }
  Ref<Promise<>> Clicked(const Ref<TextMap>& details, CrmAction action) override {
    Details = details;
    return Note("clicked", action);
  }
  Ref<Promise<>> Closed(CrmAction action) override { return Note("closed", action); }
  Text OfferId() const override { return crm_->OfferId; }
  bool IsDefault() const override { return crm_->IsDefault; }
  DateTime DueTime() const override { return {}; }
  TimeSpan TimeLeft() const override { return Forever; }

 private:
  Ref<Promise<>> Note(const char* what, CrmAction action) {
    Diary += Format("{0} {1} ", action == CrmAction::Primary ? "primary" : "secondary", what);
    return Outcome;
  }

  const Ref<ICrm> crm_;
};

}  // namespace Veltro
