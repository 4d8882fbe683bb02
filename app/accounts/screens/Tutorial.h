/*
 * Declares a popup whose presenter supplies the contents and whose view owns the tabs and the
 * current selection. A payload, if there is one, has to arrive before the view is initialized,
 * because the opening tab is read just once. Afterwards the selection changes through the tabs'
 * Pressed events, and closing fires Completed.
 */
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "app/clubs/TutorialTabDecorator.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/widgets/TweakedToggle.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Toggle.h"

namespace Veltro::Prefabs::Views {

class TutorialTabProperties : public PrefabBehaviour {
 public:
  // Both get the same translated name, so a tab reads alike whether it is selected or not.
  Lumen::Handle<Lumen::Label> SelectedNameText, UnselectedNameText;
  Lumen::Handle<TweakedToggle> Toggle;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs::Tutorial {

// These field names recur in DESCRIBE and, as strings, in the test's design, so a rename has to
// reach those too.
class TutorialProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> TabPrefab;
  Lumen::Handle<Lumen::Transform> TabParent;
  Lumen::Handle<Lumen::ToggleGroup> TabsToggleGroup;
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<Lumen::Label> TitleText, InformationText;
  Lumen::Handle<Lumen::Image> TutorialImage;
  // Shown whenever the presenter returns no picture for a tab.
  Ref<Lumen::Sprite> DefaultImage;
};

}  // namespace Veltro::Prefabs::Tutorial

namespace Veltro {

// Explains the game, a tab at a time. Whoever opens it may choose the first one.
class TutorialPresenter final : public PresenterBehaviour,
                                public IStateComponentWithPayload<TranslationKeys> {
 public:
  Trigger<> Completed;

  std::vector<Ref<ITutorialTabDecorator>> Tabs;
  // Empty unless a payload was set, in which case the view opens with the introduction.
  std::optional<TranslationKeys> OpeningTab;

  void SetPayload(const TranslationKeys& tab) override { OpeningTab = tab; }
  void Initialize() override;

  TranslationKeys GetTutorialTranslation(TranslationKeys tab);
  Ref<Lumen::Sprite> GetTutorialImage(TranslationKeys tab);  // may be none
  void SendAnalyticsEvent(TranslationKeys tab, bool isClosing);
  void TriggerCompleted() { Completed.Fire(); }
};

class TutorialTabPresenter final : public PresenterBehaviour {};

class TutorialTabView final
    : public ViewBehaviour<TutorialTabPresenter, Prefabs::Views::TutorialTabProperties> {
 public:
  Ref<ITutorialTabDecorator> Decorator;
  Event<TranslationKeys> Pressed;

  using Base::Initialize;
  // Has to follow the build, since it writes to the prefab's labels. Without the using line above,
  // this overload would hide the one from Base.
  void Initialize(const Ref<ITutorialTabDecorator>& decorator);
};

class TutorialView final : public ViewBehaviour<TutorialPresenter, Prefabs::Tutorial::TutorialProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void Show(TranslationKeys tab);
  void OnTabClicked(TranslationKeys tab);
  void Close();

  std::map<TranslationKeys, Lumen::Handle<TutorialTabView>> tabs_;
  // Set by Show alone. Close reports this tab as the one that was being read.
  TranslationKeys shown_{};
};

}  // namespace Veltro
