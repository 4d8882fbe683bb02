#include "debug/profiling/ToolPanel.h"

#include "base/Classes.h"
#include "debug/profiling/ServerOutputService.h"
#include "lumen/assets/Template.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(ToolRow, (Lumen::Component), ())
DESCRIBE(ToolPanel, (Lumen::Component),
         (_objectsToDisableWhenHidden, _showOrHideButton, _showOrHideButtonText))
DESCRIBE(ServicePanel, (ToolPanel), (_saveToFileButton, _saveToServerButton, _resetButton))
DESCRIBE(SamplingServicePanel, (ServicePanel), (_enableOrDisableButton, _enableOrDisableButtonText))

void ToolColors::Approach(Lumen::Graphic& graphic, Lumen::Color target) {
  graphic.SetColor(
      Lumen::Blend(graphic.Color(), target, static_cast<float>(2 * Lumen::FrameTime::RealDelta())));
}

// ---- Every panel

void ToolPanel::WhenCreated() {
  _showOrHideButton->Clicked.Add(this, &ToolPanel::ShowOrHide);
  for (const auto& object : _objectsToDisableWhenHidden) object->SetActive(true);
  Refresh();
}

void ToolPanel::EachFrame() {
  updateTimer_ -= static_cast<float>(Lumen::FrameTime::RealDelta());
  if (updateTimer_ >= 0) return;
  updateTimer_ = 1;
  Refresh();
}

void ToolPanel::Refresh() {
  Lumen::Frames::Attempt(this, [this] { UpdateUi(); });
}

void ToolPanel::ShowOrHide() {
  for (const auto& object : _objectsToDisableWhenHidden) {
    object->SetActive(!object->Active());
    _showOrHideButtonText->SetText(object->Active() ? "<" : ">");
  }
  Refresh();
}

Lumen::Handle<Lumen::Object> ToolPanel::MakeRow(const List& list) {
  return Lumen::Instantiate(list.RowPrefab, &list.Layout->Owner());
}

void ToolPanel::FitHeight(Lumen::RectTransform& container, const Lumen::Layout& layout) {
  const float width = layout.Owner().Rectangle().Rect().Width;
  container.SetSizeDelta({container.SizeDelta().X, layout.PreferredHeight(width)});
}

// ---- Those of services

void ServicePanel::WhenCreated() {
  _saveToFileButton->Clicked.Add(this, service_.SaveToFile);
  _saveToServerButton->Clicked.Add(this, service_.SaveToServer);
  _resetButton->Clicked.Add(this, [this] {
    service_.Reset();
    UpdateUi();
  });
  ToolPanel::WhenCreated();
}

void ServicePanel::UpdateUi() { _saveToServerButton->SetInteractable(ServerOutputService::IsTested()); }

void SamplingServicePanel::WhenCreated() {
  _enableOrDisableButton->Clicked.Add(this, [this] {
    enableOrDisable_();
    UpdateUi();
  });
  ServicePanel::WhenCreated();
}

void SamplingServicePanel::UpdateUi() {
  ServicePanel::UpdateUi();
  _enableOrDisableButtonText->SetText(isServiceRunning_ ? "Disable Service" : "Enable Service");
}

}  // namespace Veltro
