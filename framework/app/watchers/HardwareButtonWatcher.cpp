/*
 * Looks each frame for a key that went down and hands the press to the handlers below Root, one
 * after another, until one returns true. For the back key an open dropdown comes first and uses up
 * the press. Nothing is closed or asked while input is disabled or an error or network loss is
 * displayed.
 */
#include "framework/app/watchers/HardwareButtonWatcher.h"

#include <algorithm>

#include "base/Classes.h"
#include "framework/app/IApplicationModel.h"
#include "framework/app/KeyHandlers.h"
#include "framework/errors/IErrorModel.h"
#include "lumen/device/Input.h"
#include "lumen/ui/Dropdown.h"

namespace Veltro {

DESCRIBE(HardwareButtonWatcher, (WatcherBehaviour), (Root))

namespace {

template <class Handler>
void Offer(const Lumen::Object& root, bool (Handler::*press)()) {
  auto handlers = root.GetAllBelow<Handler>();
  std::ranges::reverse(handlers);  // what lies on top comes last in the scene
  // The sort has to be stable to keep the reversed order among equals: Lobby 5, Popup 1, Shop 5 in
  // the scene turn into Shop, Popup, Lobby and then Popup, Shop, Lobby.
  std::ranges::stable_sort(handlers, {}, [](const auto& handler) { return handler->Priority(); });
  for (const auto& handler : handlers) {
    // One before it may have closed its screen.
    if (handler && ((*handler).*press)()) return;
  }
}

// An open one lies on top of its screen.
bool CloseList(const Lumen::Object& root) {
  for (const auto& dropdown : root.GetAllBelow<Lumen::Dropdown>()) {
    if (!dropdown->Open()) continue;
    dropdown->Hide();
    return true;
  }
  return false;
}

}  // namespace

void HardwareButtonWatcher::Initialize() {
  if (!Root) throw InvalidOperationException("Root is null!");
}

void HardwareButtonWatcher::EachFrame() {
  using Lumen::Input, Lumen::Key;
  const auto offer = [this](auto press) {
    if (IsHardwareInputEnabled()) Offer(*Root, press);
  };
  // The branches exclude each other, so of several keys going down in one frame only the first in
  // this order counts.
  if (Input::WentDown(Key::Escape)) {
    if (IsHardwareInputEnabled() && !CloseList(*Root)) Offer(*Root, &IBackKeyPressedHandler::BackKeyPressed);
  } else if (Input::WentDown(Key::Menu)) {
    offer(&IMenuKeyPressedHandler::MenuKeyPressed);
  } else if (Input::WentDown(Key::Home)) {
    offer(&IHomeKeyPressedHandler::HomeKeyPressed);
  }
}

bool HardwareButtonWatcher::IsHardwareInputEnabled() {
  const auto errors = Get<IErrorModel>();
  return Get<IApplicationModel>()->InputEnabled().Value() && !errors->IsDisplayingError().Value() &&
         !errors->IsDisplayingNetworkLoss().Value();
}

}  // namespace Veltro
