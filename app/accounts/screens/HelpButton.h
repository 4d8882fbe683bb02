/*
 * Declares the help button's presenter, its view and the properties that hold the button. Screens
 * set the tab and the location through static events, and the press hands the tab on as the
 * payload of ShowTutorial.
 */
#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"

namespace Veltro::Prefabs::Views {

class HelpButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// Declared with its underlying type, which is enough to store and pass a key without including the
// list of keys.
enum class TranslationKeys : std::int32_t;

// Only ClubAdmin changes what a press does; it adds a log entry.
enum class HelpButtonLocation : std::int32_t { None, ClubHome, ClubAdmin };

// Opens the tutorial at the tab that fits the screen, which says so by these events.
class HelpButtonPresenter final : public PresenterBehaviour {
 public:
  static Event<TranslationKeys> UpdateOpeningTab;
  static Event<HelpButtonLocation> UpdateLocation;

  Trigger<TranslationKeys> ShowTutorial;

  // Defined in the .cpp, because the initial tab is an enumerator that isn't known here.
  HelpButtonPresenter();
  void Initialize() override;
  void TriggerShowTutorial();

 private:
  void OpenAt(TranslationKeys tab) { tabToOpen_ = tab; }
  void MoveTo(HelpButtonLocation location) { location_ = location; }

  TranslationKeys tabToOpen_;
  HelpButtonLocation location_ = HelpButtonLocation::None;
};

class HelpButtonView final : public ViewBehaviour<HelpButtonPresenter, Prefabs::Views::HelpButtonProperties> {
 public:
  void OnEnterState() override;
};

}  // namespace Veltro
