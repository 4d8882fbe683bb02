/*
 * Sets the text and the click handler of a label and button pair in one call.
 */
#include "app/holders/ButtonGroup.h"

namespace Veltro::Prefabs::Groups::Shared {

void ButtonGroupExtensions::Set(const ButtonGroup& buttonGroup, std::string labelText,
                                Listener<> onClickCallback, bool enableWordWrapping) {
  buttonGroup.Label->SetWordWrap(enableWordWrapping);
  buttonGroup.Label->SetText(std::move(labelText));
  // Clearing first keeps callbacks from piling up when the same group is set twice.
  buttonGroup.Button->Clicked.RemoveAll();
  buttonGroup.Button->Clicked.Add(std::move(onClickCallback));
}

}  // namespace Veltro::Prefabs::Groups::Shared
