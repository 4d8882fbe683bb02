/*
 * Shows the missions of the player's club in the top bar, one at a time, with a title and a
 * progress bar. The presenter owns the list of rows: it fills it from the backend, changes rows
 * when a push arrives and raises MissionsLoaded or MissionsUpdated. The view answers the first by
 * starting its endless cycle anew and the second by redrawing. The cycle in turn calls the
 * presenter on each round to find out whether missions have ended. The order of the rows and the
 * view's index together decide what is seen, so a new order needs a redraw.
 */
#include "app/economy/topbar/MissionsTopBar.h"

#include <algorithm>

#include "app/clubs/IClubsModel.h"
#include "app/clubs/realtime/IFayeDispatcherModel.h"
#include "app/competitions/IMissionsService.h"
#include "app/competitions/missions/MissionsModel.h"
#include "backend/api/IEbrixService.h"
#include "core/utilities/Time.h"
#include "framework/app/IApplicationModel.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/host/IPavexModel.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/device/EngineLog.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::MissionsWidgetTopBarProperties, (PrefabBehaviour),
         (MissionTitleText, MissionProgressText, ProgressBar, MissionTitleTextContainer,
          MissionProgressFillTransform, MissionWidgetAnimation, MissionWidgetButton))
DESCRIBE(Prefabs::Components::TopBar::MissionsTopBarProperties, (PrefabBehaviour),
         (ViewSelector, MissionsWidget, NoClubJoinNowText))
DESCRIBE(MissionsTopBarPresenter, (ClubWidgetPresenter), (OpenMissionsPopup))
DESCRIBE(MissionsTopBarView, (MissionsTopBarView::Base), ())

namespace {

constexpr Lumen::Seconds TimeToRead{5};
// How long a completed mission keeps its place before the rows are put in order again.
constexpr Lumen::Seconds TimeToCelebrate{2};

}  // namespace

// ---- The missions

void MissionsTopBarPresenter::Initialize() {
  Get<IFayeDispatcherModel>()->Subscribe<IMissionProgressUpdate>(this,
                                                                 &MissionsTopBarPresenter::OnProgressUpdate);
}

void MissionsTopBarPresenter::Dispose() {
  // An empty list isn't kept, so a bar that closes before its first answer doesn't wipe out the
  // missions an earlier one has left.
  if (!activeObjectives_.empty()) Get<IMissionsModel>()->LastShown = activeObjectives_;
}

void MissionsTopBarPresenter::OnEnterState() {
  LoadMissions();
  // Bridges the time until the answer comes. Rows that are already there are left alone.
  if (activeObjectives_.empty()) ShowLastMissions();
}

void MissionsTopBarPresenter::ShowLastMissions() {
  activeObjectives_ = Get<IMissionsModel>()->LastShown;
  // The rows may have been kept while another game, or none, was running, so the mark is set again
  // before they are ordered.
  MissionsObjectiveHelper::MarkCurrentGame(activeObjectives_, *Get<IPavexModel>());
  RearrangeMissions();
  MissionsLoaded.Raise();
}

DateTime MissionsTopBarPresenter::ServerTime() { return GetVeltroContext()->Ebrix()->ServerTime()->Now(); }

void MissionsTopBarPresenter::LoadMissions() {
  if (const auto service = GetVeltroContext()->Missions()) {
    // Noted when asking, not when the answer comes, so ReplaceEndedMissions counts its pause from
    // here even if the request fails. Without a service the time stays as it was.
    askedAt_ = ServerTime();
    // The missions are asked for in a second step, once the refresh of the rewards has been
    // answered.
    service->RefreshUncollectedRewards()->Then(this, &MissionsTopBarPresenter::UpdateMissions);
  }
}

void MissionsTopBarPresenter::UpdateMissions() {
  GetVeltroContext()
      ->Missions()
      ->UpdateOnce({})
      ->Then(this, &MissionsTopBarPresenter::OnMissionsReceived)
      ->Fail(this, [this](const Failure& why) {
        // The rows stay as they are, so the bar goes on showing what it had.
        Lumen::EngineLog::Warning(Format("Failed to get missions: {0}", why->what()), this);
      });
}

// Replaces the whole list, including progress that pushes have brought in the meantime. The event
// is raised for an empty list too; the view checks for that itself.
void MissionsTopBarPresenter::OnMissionsReceived(const Ref<IMissionsData>& missions) {
  activeObjectives_ =
      MissionsObjectiveHelper::InitializeMissionList(missions->Missions, Get<IPavexModel>().Get());
  RearrangeMissions();
  MissionsLoaded.Raise();
}

// An end that came after the last request is asked about at once, an older one only after the
// pause. Say the request was at 12:00 and a mission ends at 12:01: at 12:02 the end is newer than
// the request, so it asks. If the answer still holds the mission of 12:01, that end is now older
// than the request, and the next one waits until 12:03.
void MissionsTopBarPresenter::ReplaceEndedMissions() {
  constexpr auto Pause = TimeSpan::FromMinutes(1);  // the backend may not have the next ones yet
  const DateTime now = ServerTime();
  const bool mayAskAgain = now - askedAt_ >= Pause;
  const bool isDue = std::ranges::any_of(activeObjectives_, [&](const ActiveObjective& row) {
    const DateTime end = row.Mission->EndTime;
    // A default DateTime stands for a mission without an end; without the first check it would
    // count as long past.
    return end != DateTime() && end <= now && (end > askedAt_ || mayAskAgain);
  });
  if (isDue) LoadMissions();
}

// Pushes for another club are dropped, as are those that come before there are rows. Rows are
// changed in place and keep their order; the view decides when to rearrange them, since a
// completed mission should stay visible for a moment.
void MissionsTopBarPresenter::OnProgressUpdate(const Ref<IMissionProgressUpdate>& update) {
  const auto club = Get<IClubsModel>()->Club();
  if (activeObjectives_.empty() || !club || club->Id != update->ClubId) return;
  std::vector<ActiveObjective> changed;
  for (const auto& objective : *update->MissionObjectives) {
    const auto row = std::ranges::find(activeObjectives_, objective->InstanceId,
                                       [](const auto& known) { return known.Objective->InstanceId; });
    // A push can name objectives that aren't in the list. They are skipped, not added.
    if (row == activeObjectives_.end()) continue;
    row->Progress = MissionsObjectiveHelper::CalculateMissionItemProgress(*objective);
    row->Status = objective->Status;
    // A copy, in the order of the push. The view looks at the last one.
    changed.push_back(*row);
  }
  MissionsUpdated.Raise(changed);
}

void MissionsTopBarPresenter::RearrangeMissions() {
  activeObjectives_ = MissionsObjectiveHelper::OrderMissions(std::move(activeObjectives_));
}

IBindableProperty<bool>& MissionsTopBarPresenter::UIEnabled() {
  return Get<IApplicationModel>()->UIEnabled();
}

std::string MissionsTopBarPresenter::GetGameId() {
  const auto games = Get<IPavexModel>();
  // The session is read only while a game is there. If either is missing, the result is empty,
  // which the view takes for the lobby.
  const auto session = games->CurrentGame() ? games->CurrentGameSession() : nullptr;
  return session ? ToText(session->GameTile()->GameId()) : "";
}

std::string MissionsTopBarPresenter::GetMissionObjectiveLocalisedName(const Text& textDescription) {
  return LocalisedDescription(textDescription, *Get<Norvik::ILocaleModel>());
}

// ---- The widget

void MissionsTopBarView::Initialize() {
  Presenter()->UIEnabled().AddListenerAndCallIt(this, &MissionsTopBarView::OnUIEnabledChanged);
  Presenter()->MissionsLoaded.Add(this, &MissionsTopBarView::OnMissionsLoaded);
  Presenter()->MissionsUpdated.Add(this, &MissionsTopBarView::OnMissionsUpdate);
  Presenter()->ClubChanged().Add(this, &MissionsTopBarView::ShowMissionsOrInvitation);
  Prefab()->MissionsWidget->MissionTitleText->SetText(Translate(TranslationKeys::NOT_LOCALISED, ""));
  Prefab()->NoClubJoinNowText->SetText(Translate(TranslationKeys::MISSIONS_TOP_BAR_JOIN_CLUB));
}

void MissionsTopBarView::OnEnterState() {
  Prefab()->MissionsWidget->MissionWidgetButton->Clicked.Add(
      Entered(), Presenter().Get(), &MissionsTopBarPresenter::TriggerOpenMissionsPopup);
  ShowMissionsOrInvitation();
}

void MissionsTopBarView::ShowMissionsOrInvitation() {
  // The numbers are positions in the selector: first the missions, then the invitation.
  Prefab()->ViewSelector->SelectViewGameObject(Presenter()->IsInClub() ? 0 : 1);
}

void MissionsTopBarView::OnUIEnabledChanged(bool enabled) {
  Prefab()->MissionsWidget->MissionWidgetButton->SetInteractable(enabled);
}

void MissionsTopBarView::OnMissionsLoaded() {
  // Nothing is stopped or cleared here, so the last text stays.
  if (Presenter()->ActiveObjectives().empty()) return;
  const bool inLobby = Presenter()->GetGameId().empty();
  // In a game the cycle never advances the index, so it has to point to the first row from the
  // start. In the lobby the turn goes on from where it was.
  if (!inLobby) currentMissionObjectiveIndex_ = 0;
  // Each cycle runs forever. Without this, a second answer would leave two of them advancing the
  // same index.
  StopRoutine(cycle_);
  cycle_ = StartRoutine(MissionListCycle(inLobby));
}

void MissionsTopBarView::OnMissionsUpdate(const std::vector<ActiveObjective>& changed) {
  // The player first sees that she has completed it.
  if (!changed.empty() && (changed.back().Objective->Status == MissionObjectiveStatusType::Completed ||
                           changed.back().Progress >= 1)) {
    StartRoutine(RearrangeMissionObjectivesWithDelay());
  } else {
    Presenter()->RearrangeMissions();
    SetMissionWidgetData();
  }
}

Lumen::Routine MissionsTopBarView::RearrangeMissionObjectivesWithDelay() {
  co_yield TimeToCelebrate;
  Presenter()->RearrangeMissions();
  SetMissionWidgetData();
}

void MissionsTopBarView::SetMissionWidgetData() {
  const auto& rows = Presenter()->ActiveObjectives();
  if (rows.empty()) return;
  // The cycle counts up without a limit and the list may have become shorter; both are caught
  // here. With three rows, index 3 becomes 0.
  if (currentMissionObjectiveIndex_ >= rows.size()) currentMissionObjectiveIndex_ = 0;
  const ActiveObjective& row = rows[currentMissionObjectiveIndex_];
  const float progress = std::clamp(row.Progress, 0.f, 1.f);
  const auto widget = Prefab()->MissionsWidget;
  widget->MissionTitleText->SetText(
      Translate(TranslationKeys::NOT_LOCALISED,
                Presenter()->GetMissionObjectiveLocalisedName(row.Objective->Description)));
  // Cut off, not rounded: .999 gives 99%, so 100% appears only when the mission is really full.
  widget->MissionProgressText->SetText(
      Translate(TranslationKeys::NOT_LOCALISED, Format("{0}%", static_cast<std::int32_t>(progress * 100))));
  // The right anchor is a share of the parent's width, so .5 fills half of the bar at whatever
  // size it has.
  widget->MissionProgressFillTransform->SetAnchorMax({progress, 1});
}

Lumen::Routine MissionsTopBarView::MissionListCycle(bool inLobby) {
  for (;;) {
    Presenter()->ReplaceEndedMissions();
    SetMissionWidgetData();
    co_yield Lumen::NextFrame{};  // by then the title has its width
    if (ShouldWaitForAnimation()) {
      PlayMissionTitleTickerAnimation();
      while (!missionTitleTickerAnimationComplete_) co_yield Lumen::NextFrame{};
    } else {
      co_yield TimeToRead;
    }
    // Not wrapped here; SetMissionWidgetData does that in the next round.
    if (inLobby) ++currentMissionObjectiveIndex_;
  }
}

bool MissionsTopBarView::ShouldWaitForAnimation() const {
  const auto widget = Prefab()->MissionsWidget;
  return widget->MissionTitleText->Owner().Rectangle().Rect().Width >
         widget->MissionTitleTextContainer->Rect().Width;
}

void MissionsTopBarView::PlayMissionTitleTickerAnimation() {
  // Both the flag and the listener have to be set before the animation starts, or an end that
  // comes at once would be lost and the cycle would wait for good.
  missionTitleTickerAnimationComplete_ = false;
  const auto animation = Prefab()->MissionsWidget->MissionWidgetAnimation;
  animation->AddListener(SwitcherAnimationState::StartTitleAnimation, this,
                         &MissionsTopBarView::OnAnimationComplete);
  animation->PlayAnimation(SwitcherAnimationState::StartTitleAnimation);
}

void MissionsTopBarView::OnAnimationComplete() {
  // Each run adds its own listener, so it is taken away again here; otherwise they would pile up
  // with every long title.
  Prefab()->MissionsWidget->MissionWidgetAnimation->RemoveListener(
      SwitcherAnimationState::StartTitleAnimation);
  missionTitleTickerAnimationComplete_ = true;
}

}  // namespace Veltro
