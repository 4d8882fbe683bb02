/*
 * Remembers the tab and the place that a screen has announced, and leads to the tutorial at that
 * tab when the button is pressed. The announcements come through two static events, so a screen
 * needs no presenter at hand to raise them; a presenter listens from Initialize() on. The view
 * only ties the button to TriggerShowTutorial().
 */
#include "app/accounts/screens/HelpButton.h"

#include "app/economy/ITutorialModel.h"
#include "base/Classes.h"
#include "base/ProcessState.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::HelpButtonProperties, (PrefabBehaviour), (Button))
DESCRIBE(HelpButtonPresenter, (PresenterBehaviour), (ShowTutorial))
DESCRIBE(HelpButtonView, (HelpButtonView::Base), ())

namespace {

// Being static, the events outlast the presenters, so their listeners have to be dropped
// separately.
const ProcessState freshHelpButtons([] {
  HelpButtonPresenter::UpdateOpeningTab.RemoveAll();
  HelpButtonPresenter::UpdateLocation.RemoveAll();
});

}  // namespace

Event<TranslationKeys> HelpButtonPresenter::UpdateOpeningTab;
Event<HelpButtonLocation> HelpButtonPresenter::UpdateLocation;

HelpButtonPresenter::HelpButtonPresenter() : tabToOpen_(TranslationKeys::POPUP_TUTORIAL_TAB_INTRODUCTION) {}

void HelpButtonPresenter::Initialize() {
  UpdateOpeningTab.Add(this, &HelpButtonPresenter::OpenAt);
  UpdateLocation.Add(this, &HelpButtonPresenter::MoveTo);
}

// The log entries are written before ShowTutorial leads away. At ClubAdmin there are two, the tab
// switch and the admin entry; elsewhere only the first.
void HelpButtonPresenter::TriggerShowTutorial() {
  const auto analytics = Get<Analytics::IAnalyticsModel>();
  analytics->LogTutorialTabSwitch(Get<ITutorialModel>()->GetAnalyticsKey(tabToOpen_));
  if (location_ == HelpButtonLocation::ClubAdmin) analytics->LogClubAdminTutorialSeen();
  ShowTutorial.Fire(tabToOpen_);
}

void HelpButtonView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Entered(), Presenter().Get(), &HelpButtonPresenter::TriggerShowTutorial);
}

}  // namespace Veltro
