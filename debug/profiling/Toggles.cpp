#include "debug/profiling/Toggles.h"

#include "base/Classes.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/Toggle.h"

namespace Veltro {

DESCRIBE(ToggleAndExpand, (Lumen::Component),
         (_button, _objectToToggle, _objectToExpand, _sizeDeltaWhenObjectEnabled,
          _anchoredPositionWhenEnabled, _sizeDeltaWhenObjectDisabled, _anchoredPositionWhenDisabled))
DESCRIBE(ToggleEnableComponent, (Lumen::Component), (_toggle, _gameObjectToEnableOrDisable))

void ToggleAndExpand::WhenStarted() { _button->Clicked.Add(this, &ToggleAndExpand::Toggle); }

void ToggleAndExpand::Toggle() {
  const bool enabled = !_objectToToggle->Active();
  _objectToToggle->SetActive(enabled);
  _objectToExpand->SetSizeDelta(enabled ? _sizeDeltaWhenObjectEnabled : _sizeDeltaWhenObjectDisabled);
  _objectToExpand->SetAnchoredPosition(enabled ? _anchoredPositionWhenEnabled
                                               : _anchoredPositionWhenDisabled);
}

void ToggleEnableComponent::WhenStarted() {
  _toggle->Changed.Add(this, [this](bool on) { _gameObjectToEnableOrDisable->SetActive(on); });
}

}  // namespace Veltro
