/*
 * Watches the end of a row's mission against the server's clock and switches the row's widgets as
 * it comes near and passes. The watch starts once the row has both a mission and is running,
 * whichever comes last, and checks again every second. It stops when the row is disabled or the
 * mission is over.
 */
#include "app/clubs/missions/MissionItem.h"

#include "backend/api/IEbrixService.h"
#include "base/Classes.h"
#include "core/utilities/Time.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

// Names the class's widget fields, its base aside; the names are the same as those of the widgets
// in a design.
DESCRIBE(Prefabs::Views::MissionItemProperties, (PrefabBehaviour),
         (ObjectiveUnselectedText, ObjectiveSelectedText, MissionPercentageText,
          MissionPercentageSelectedText, MissionCollectText, PlayText, CompletedText, SelectedCompletedText,
          CloseToExpire, MissionExpired, MissionProgressBar, MissionExpiredProgressBar,
          MissionCompletedProgressBar, MissionCollectButton, MissionSelectButton, PlayButton,
          CompletedMission, SelectedBackground, HardLevel, ButtonsContainer, CollectMissionAnimation))
DESCRIBE(MissionItemPresenter, (PresenterBehaviour), ())
DESCRIBE(MissionItemView, (MissionItemView::Base), ())

namespace {

// One hour.
constexpr TimeSpan ExpireSoonLimit = TimeSpan::FromSeconds(3600);

}  // namespace

DateTime MissionItemPresenter::CurrentServerTime() {
  return GetVeltroContext()->Ebrix()->ServerTime()->Now();
}

// Its widgets are enabled before it has a mission.
void MissionItemView::Initialize(const Ref<IMissionItemDecorator>& decorator) {
  Decorator = decorator;
  StartTimer();
}

void MissionItemView::StartTimer() {
  // Both Initialize and WhenEnabled come here, so a watch that already runs is stopped first, or
  // two would run side by side.
  StopTimer();
  if (!Decorator || !Running()) return;
  // A completed mission can't run out any more, so its row gets no warning.
  if (Decorator->ActiveMissionObjective.Status == MissionObjectiveStatusType::Completed) return;
  timer_ = StartRoutine(WatchEnd());
}

Lumen::Routine MissionItemView::WatchEnd() {
  const auto row = Prefab();
  while (true) {
    const TimeSpan left =
        Decorator->ActiveMissionObjective.Mission->EndTime - Presenter()->CurrentServerTime();
    // Stands before the check for the end, so that a mission already over when the watch starts
    // gets its container shown too.
    if (left < ExpireSoonLimit) row->ButtonsContainer->SetActive(true);
    // At exactly zero the mission still counts as about to end; it is over once the time left is
    // negative.
    if (left < TimeSpan()) break;
    if (left < ExpireSoonLimit) row->CloseToExpire->Owner().SetActive(true);
    co_yield Lumen::Seconds{1};
  }
  row->MissionExpired->Owner().SetActive(true);
  row->CloseToExpire->Owner().SetActive(false);
  row->PlayButton->Owner().SetActive(false);
  row->MissionCollectButton->Owner().SetActive(false);
}

// The percentage has two labels, of which one shows at a time. ObjectiveUnselectedText and
// CompletedText are left as they are.
void MissionItemView::ToggleSelected(bool selected) {
  Prefab()->SelectedBackground->SetActive(selected);
  Prefab()->ObjectiveSelectedText->Owner().SetActive(selected);
  Prefab()->SelectedCompletedText->Owner().SetActive(selected);
  Prefab()->MissionPercentageSelectedText->Owner().SetActive(selected);
  Prefab()->MissionPercentageText->Owner().SetActive(!selected);
}

}  // namespace Veltro
