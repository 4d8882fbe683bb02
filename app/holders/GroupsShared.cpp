/*
 * Fills a button group in one call: wrapping, text and click handler.
 */
#include "app/holders/GroupsShared.h"

#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Groups::Shared {

void ButtonGroupExtensions::Set(const ButtonGroup& buttonGroup, std::string labelText,
                                Listener<> onClickCallback, bool enableWordWrapping) {
  buttonGroup.Label->SetWordWrap(enableWordWrapping);
  buttonGroup.Label->SetText(std::move(labelText));
  // Without this, calling Set twice on one group would leave two callbacks on the button, and a
  // click would run both. It also drops listeners that other code added to Clicked.
  buttonGroup.Button->Clicked.RemoveAll();
  buttonGroup.Button->Clicked.Add(std::move(onClickCallback));
}

}  // namespace Veltro::Prefabs::Groups::Shared
