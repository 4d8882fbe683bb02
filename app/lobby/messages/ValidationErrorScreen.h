/*
 * Passes a list of refused entries from the state's payload to a view that shows them as rows. The
 * presenter stores the list and offers a trigger for closing. The view reads the list when it is
 * entered, and two prefab classes name the parts of the screen and of a single row.
 */
#pragma once

#include <vector>

#include "contracts/clubs/ValidationErrorContent.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Views {

class ValidationErrorProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<Lumen::Label> CloseText;
  Lumen::Handle<Lumen::RectTransform> ContentRectTransform;
  // The template for a row. It must carry a ValidationErrorItemProperties, because the view asks
  // each copy for one and uses it at once.
  Lumen::Handle<Lumen::Object> ContentItem;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs {

class ValidationErrorItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::PlainLabel> MessageText, ReasonsText;
};

}  // namespace Veltro::Prefabs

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

  // Rows of the latest entry, kept so that the next entry can destroy them.
  std::vector<Lumen::Handle<Lumen::Object>> rows_;
};

}  // namespace Veltro
