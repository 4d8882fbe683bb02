/*
 * Fills the tutorial popup with one toggle per tab and shows the title, text and picture of the
 * chosen one. The presenter turns the model's tabs into decorators, the view builds its tab views
 * from them, and a pressed tab travels back as its translation key through Pressed. That key
 * serves for the title, the text, the picture and the analytics alike. The presenter has to be
 * initialized before the view, which reads Tabs once.
 */
#include "app/accounts/screens/Tutorial.h"

#include "app/clubs/ComponentBuilder.h"
#include "app/economy/ITutorialModel.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::TutorialTabProperties, (PrefabBehaviour),
         (SelectedNameText, UnselectedNameText, Toggle))
DESCRIBE(Prefabs::Tutorial::TutorialProperties, (PrefabBehaviour),
         (TabPrefab, TabParent, TabsToggleGroup, CloseButton, TitleText, InformationText, TutorialImage,
          DefaultImage))
DESCRIBE(TutorialPresenter, (PresenterBehaviour), (Completed))
DESCRIBE(TutorialTabPresenter, (PresenterBehaviour), ())
DESCRIBE(TutorialTabView, (TutorialTabView::Base), ())
DESCRIBE(TutorialView, (TutorialView::Base), ())

void TutorialPresenter::Initialize() {
  for (const TranslationKeys tab : Get<ITutorialModel>()->Tabs()) {
    Tabs.push_back(MakeRef<ITutorialTabDecorator>(tab));
  }
}

TranslationKeys TutorialPresenter::GetTutorialTranslation(TranslationKeys tab) {
  return Get<ITutorialModel>()->GetInformation(tab);
}

// Returns null both for a tab without a path and for a picture that can't be loaded, with a
// different warning for each. Show then falls back to the default image.
Ref<Lumen::Sprite> TutorialPresenter::GetTutorialImage(TranslationKeys tab) {
  const std::string path = Get<ITutorialModel>()->GetImagePath(tab);
  if (path.empty()) {
    Log::Warn(this, "Invalid Tutorial Image Path.");
    return nullptr;
  }
  auto picture = LoadAssetFromCache<Lumen::Sprite>(path);
  if (!picture) Log::Warn(this, "Unable to load tutorial image.");
  return picture;
}

void TutorialPresenter::SendAnalyticsEvent(TranslationKeys tab, bool isClosing) {
  const std::string key = Get<ITutorialModel>()->GetAnalyticsKey(tab);
  const auto analytics = Get<Analytics::IAnalyticsModel>();
  isClosing ? analytics->LogTutorialClose(key) : analytics->LogTutorialTabSwitch(key);
}

void TutorialTabView::Initialize(const Ref<ITutorialTabDecorator>& decorator) {
  Decorator = decorator;
  const std::string name = Translate(decorator->TabTranslationKey);
  Prefab()->SelectedNameText->SetText(name);
  Prefab()->UnselectedNameText->SetText(name);
  // A switch within the group can turn one toggle off and another on. Reacting to "on" alone keeps
  // that to a single Pressed, with the key of the new tab.
  Prefab()->Toggle->Changed.Add(this, [this](bool on) {
    if (on) Pressed.Raise(Decorator->TabTranslationKey);
  });
}

void TutorialView::Initialize() {
  const auto prefab = Prefab();
  const auto presenter = Presenter();
  const Lumen::Handle<Lumen::Object> row = &prefab->TabParent->Owner();
  ComponentBuilder<TutorialTabView, ITutorialTabDecorator> builder;
  builder.WithPrefab(prefab->TabPrefab).WithInitialParent(row);
  for (const auto& decorator : presenter->Tabs) {
    const auto tab = builder.Build(decorator, row);
    tab->Initialize(decorator);
    tab->Prefab()->Toggle->SetGroup(prefab->TabsToggleGroup);
    tabs_[decorator->TabTranslationKey] = tab;
  }
  // Show comes first because it sets shown_, which picks the toggle below. That toggle is switched
  // on before OnEnterState listens to Pressed, so opening the popup isn't reported as a tab
  // switch. The opening tab has to be among the presenter's Tabs, as at() throws for an absent
  // key.
  Show(presenter->OpeningTab.value_or(TranslationKeys::POPUP_TUTORIAL_TAB_INTRODUCTION));
  tabs_.at(shown_)->Prefab()->Toggle->SetOn(true);
}

void TutorialView::OnEnterState() {
  Prefab()->CloseButton->Clicked.Add(Entered(), this, &TutorialView::Close);
  // Attached on every entry rather than in Initialize, because these subscriptions last only as
  // long as the state. A popup that was covered and entered again gets them back here.
  for (const auto& [_, tab] : tabs_) tab->Pressed.Add(Entered(), this, &TutorialView::OnTabClicked);
}

void TutorialView::Show(TranslationKeys tab) {
  const auto prefab = Prefab();
  shown_ = tab;
  prefab->TitleText->SetText(Translate(tab));
  prefab->InformationText->SetText(Translate(Presenter()->GetTutorialTranslation(tab)));
  const auto picture = Presenter()->GetTutorialImage(tab);
  prefab->TutorialImage->SetSprite(picture ? picture : prefab->DefaultImage);
}

void TutorialView::OnTabClicked(TranslationKeys tab) {
  Show(tab);
  Presenter()->SendAnalyticsEvent(tab, false);
}

void TutorialView::Close() {
  TutorialPresenter& presenter = *Presenter();  // the popup may be gone behind the trigger
  presenter.TriggerCompleted();
  presenter.SendAnalyticsEvent(shown_, true);
}

}  // namespace Veltro
