#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Format.h"
#include "framework/statemachine/IStateComponent.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro {

// ---- Templates of screens, for tests

// One object, with what lies in it.
inline std::string Part(std::string_view name, std::string_view component,
                        const std::vector<std::string>& parts = {}) {
  return Format(R"({{"name": "{0}", "components": [{{"class": "{1}"}}], "children": [{2}]}})", name,
                component, Join(parts, ", "));
}
// Widgets by the names of the fields that hold them.
inline std::string Each(std::string_view component, std::string_view names) {
  std::vector<std::string> widgets;
  for (const std::string_view name : Split(names, ' ')) widgets.push_back(Part(name, component));
  return Join(widgets, ", ");
}
inline Ref<Lumen::Template> Design(std::string_view holder, const std::vector<std::string>& parts) {
  return MakeRef<Lumen::Template>("screen.prefab", KeptJson::Parse(Part("Screen", holder, parts)));
}

// ---- Screens

// From its template, initialised and entered.
inline Lumen::Handle<Lumen::Object> ShowScreen(const std::string& tree) {
  const auto screen = MakeRef<Lumen::Template>("screen.prefab", KeptJson::Parse(tree));
  return PrefabObject::Instantiate(screen, {}, false, true, true);
}

// Enters its state as the state machine does, also one that was left and is there still.
inline void OpenScreen(const Lumen::Handle<Lumen::Object>& screen) {
  const auto components = screen->GetAll<IStateComponent>();
  for (const auto& component : components) component->InitializeState();
  for (const auto& component : components) component->EnterState();
  for (const auto& component : components) {
    if (auto* last = dynamic_cast<IStateComponentWithStartState*>(component.Get())) last->OnStartState();
  }
}

inline std::string TextOf(const Lumen::Handle<Lumen::Object>& screen, std::string_view label) {
  return screen->Find(label)->Get<Lumen::Label>()->Text();
}

// As a finger does, of which a button hears nothing while it takes no input.
inline void Tap(const Lumen::Handle<Lumen::Object>& screen, std::string_view path) {
  const auto button = screen->Find(path)->Get<Lumen::Button>();
  if (button->TakesInput()) button->Clicked.Raise();
}
// Whatever state the button is in, so that the screen itself has to refuse what comes too late.
inline void Press(const Lumen::Handle<Lumen::Object>& screen, std::string_view path) {
  screen->Find(path)->Get<Lumen::Button>()->Clicked.Raise();
}

// For tests that write down by which triggers a screen was left: "completed closed ".
class WaysOut : public Tracked {
 protected:
  template <class... Payload>
  void Note(Trigger<Payload...>& trigger, std::string_view way) {
    trigger.Add(this, [this, way](const Payload&...) { ways += Format("{0} ", way); });
  }

  std::string ways;
};

}  // namespace Veltro
