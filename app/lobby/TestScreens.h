#pragma once

#include <string>
#include <string_view>

#include "framework/statemachine/PrefabObject.h"
#include "lumen/ui/Label.h"

namespace Veltro {

// A screen from its template, initialised and entered, for tests.
inline Lumen::Handle<Lumen::Object> ShowScreen(const std::string& tree) {
  const auto screen = MakeRef<Lumen::Template>("screen.prefab", KeptJson::Parse(tree));
  return PrefabObject::Instantiate(screen, {}, false, true, true);
}

inline std::string TextOf(const Lumen::Handle<Lumen::Object>& screen, std::string_view label) {
  return screen->Find(label)->Get<Lumen::Label>()->Text();
}

}  // namespace Veltro
