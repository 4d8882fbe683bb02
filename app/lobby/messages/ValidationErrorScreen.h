#pragma once

#include <vector>

#include "app/holders/Views.h"
#include "contracts/clubs/ValidationErrorContent.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Lists which of the player's entries were refused, and why.
class ValidationErrorPresenter
    : public PresenterBehaviour,
      public IStateComponentWithPayload<List<Ref<ClubsClient::IValidationErrorContent>>> {
 public:
  Trigger<> Close;

  const List<Ref<ClubsClient::IValidationErrorContent>>& PayLoad() const { return payLoad_; }

  void SetPayload(const List<Ref<ClubsClient::IValidationErrorContent>>& refused) override {
    payLoad_ = refused;
  }
  void TriggerClose() { Close.Fire(); }

 private:
  List<Ref<ClubsClient::IValidationErrorContent>> payLoad_;
};

class ValidationErrorView
    : public ViewBehaviour<ValidationErrorPresenter, Prefabs::Views::ValidationErrorProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  std::string TranslateMessage(const std::string& message) const;

  std::vector<Lumen::Handle<Lumen::Object>> rows_;
};

}  // namespace Veltro
