/*
 * Switches a row between two heights and two containers, at start from the stored flag and later
 * through SetSelected and SetUnselected.
 */
#include "framework/ui/widgets/LayoutElementHeightToggle.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/LayoutElement.h"

namespace Veltro {

DESCRIBE(LayoutElementHeightToggle, (Lumen::Component),
         (_isSelected, _unselectedHeight, _selectedHeight, _selectedContainer, _unselectedContainer,
          SetSelected, SetUnselected))

void LayoutElementHeightToggle::Select(bool selected) {
  _isSelected = selected;
  Owner().Get<Lumen::LayoutElement>()->SetPreferredHeight(selected ? _selectedHeight : _unselectedHeight);
  // The two containers get opposite values, so one is active at a time.
  _selectedContainer->SetActive(selected);
  _unselectedContainer->SetActive(!selected);
}

}  // namespace Veltro
