/*
 * Turns the presenter's missions into rows and keeps the banner, the season rewards and the
 * notification icon in step with them. Connect has to come first, as it stores the widgets and
 * subscribes the handlers. A load throws the old rows away, fills new ones and selects the
 * topmost. A collected reward comes back as an event that starts the row's animation, and when
 * that ends the row is changed in place or the list is rebuilt. The count of waiting rewards
 * decides both where rows go and whether the icon shows, so both paths have to keep it right.
 */
#include "app/clubs/missions/MissionBoard.h"

#include <algorithm>

#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using enum TranslationKeys;

// Serves both as the name of the row's animation and as the animator flag of the season rewards.
constexpr const char* CollectCoins = "CollectCoins";
constexpr const char* ZeroDate = "00:00:00:00";

// Days come first and aren't folded into the hours, so 93,784 seconds give 01:02:03:04. A time
// that has passed shows as zeros rather than as negative parts.
std::string TimeText(TimeSpan left) {
  if (left < TimeSpan()) return ZeroDate;
  return Format("{0}:{1}:{2}:{3}", TwoDigits(left.Days()), TwoDigits(left.Hours()), TwoDigits(left.Minutes()),
                TwoDigits(left.Seconds()));
}

// The only game that the mission counts in.
std::optional<std::int32_t> GameOf(const DataContracts::Missions::IMission& mission) {
  // No list, an empty one and several games all leave no single game to open, so the id stays
  // empty.
  if (!mission.GameIds || mission.GameIds->size() != 1) return {};
  return ParseInteger<std::int32_t>(mission.GameIds->front().value_or(""));
}

// Without a first target above zero the progress counts as 0, whatever the row holds. A value past
// the target is cut to 1, so the bar can't run over its end.
float ProgressOf(const ActiveObjective& row) {
  const auto& targets = row.Objective->Targets;
  const bool hasTarget = targets && !targets->empty() && targets->front()->TargetValue.value_or(0) > 0;
  return hasTarget ? std::min(row.Progress, 1.f) : 0;
}

}  // namespace

void MissionBoard::Connect(Lumen::Component& host, const Lumen::Handle<ClubMissionsPresenter>& presenter,
                           MissionBoardWidgets widgets) {
  host_ = &host;
  presenter_ = presenter;
  // The widgets are kept before any handler is added, since a load would use them at once.
  widgets_ = std::move(widgets);
  rows_.WithPrefab(widgets_.Row, widgets_.List);
  presenter->MissionsItemsLoading.Add(this, &MissionBoard::OnMissionsItemsLoading);
  presenter->MissionsItemsLoaded.Add(this, &MissionBoard::OnMissionsItemsLoaded);
  presenter->MissionRewardCollected.Add(this, &MissionBoard::OnMissionsItemCollected);
  presenter->SeasonRewardsCollected.Add(this, &MissionBoard::CheckSeasonRewards);
}

void MissionBoard::OnMissionsItemsLoading() {
  if (widgets_.Loading) widgets_.Loading->SetActive(true);
}

void MissionBoard::OnMissionsItemsLoaded() {
  if (widgets_.Loading) widgets_.Loading->SetActive(false);
  rows_.Clear();
  // Fill counts up from here. A count left from the old rows would put the new ones too low and
  // could keep the icon lit.
  waitingRewards_ = 0;
  const auto& missions = presenter_->MissionsItems();
  widgets_.Banner->SetActive(!missions.empty());
  widgets_.NoMissions->Owner().SetActive(missions.empty());
  widgets_.NoMissionsBanner->Owner().SetActive(missions.empty());
  for (const auto& mission : missions) Fill(rows_.Add(mission), *mission);

  // Fill moves the rows about, so the top one is found by its place among its siblings. With no
  // missions nothing is selected, and the banner is already hidden.
  const auto first = std::ranges::min_element(
      rows_.All(), {}, [](const Row& row) { return row->Owner().Transform().SiblingIndex(); });
  if (first != rows_.All().end()) Select(*first);
  CheckSeasonRewards();
}

// A row is in one of three states: a reward waits, the mission is completed, or it is in progress.
// A waiting reward outranks the status, so a completed mission that hasn't paid yet gets its
// collect button and not the completed mark.
void MissionBoard::Fill(const Row& row, const IMissionItemDecorator& mission) {
  const ActiveObjective& objective = mission.ActiveMissionObjective;
  const auto& widgets = *row->Prefab();
  const auto reward = presenter_->AreAnyRewardsToCollect(objective.Objective->Rewards);
  const bool isCompleted = !reward && objective.Status == MissionObjectiveStatusType::Completed;
  const bool canPlay = !reward && !isCompleted && presenter_->HasPlayButton(*objective.Mission);

  widgets.MissionCollectButton->Owner().SetActive(static_cast<bool>(reward));
  widgets.PlayButton->Owner().SetActive(canPlay);
  widgets.ButtonsContainer->SetActive(reward || canPlay);
  widgets.CompletedMission->SetActive(isCompleted);
  widgets.MissionProgressBar->Owner().SetActive(!reward && !isCompleted);
  widgets.MissionExpiredProgressBar->Owner().SetActive(false);
  widgets.MissionCompletedProgressBar->Owner().SetActive(reward || isCompleted);
  widgets.HardLevel->SetActive(MissionObjectiveExtensions::IsDifficultyHard(*objective.Objective));

  // What waits may have been earned in another club, whose progress was its own.
  const float progress = reward ? 1 : ProgressOf(objective);
  // The anchor is a fraction of the parent's width, so at 0.75 the bar's right edge stands at
  // three quarters.
  widgets.MissionProgressBar->SetAnchorMax({progress, 1});
  widgets.MissionExpiredProgressBar->SetAnchorMax({progress, 1});
  // The cast cuts the fraction off, so 0.999 reads 99% and not 100%.
  const std::string percentage = Format("{0}%", static_cast<int>(progress * 100));
  widgets.MissionPercentageText->SetText(percentage);
  widgets.MissionPercentageSelectedText->SetText(percentage);
  const std::string text =
      presenter_->GetMissionObjectiveLocalisedDescription(objective.Objective->Description);
  widgets.ObjectiveUnselectedText->SetText(text);
  widgets.ObjectiveSelectedText->SetText(text);
  widgets.MissionCollectText->SetText(row->Translate(VIEW_CLUB_HOME_MISSIONS_COLLECT_BUTTON));
  widgets.PlayText->SetText(row->Translate(VIEW_CLUB_HOME_MISSIONS_PLAY_BUTTON));
  widgets.CompletedText->SetText(row->Translate(VIEW_CLUB_HOME_MISSIONS_COMPLETED));
  widgets.SelectedCompletedText->SetText(row->Translate(VIEW_CLUB_HOME_MISSIONS_COMPLETED));
  // This text and the next are only prepared here. MissionItemView shows them when the end comes
  // near and when it has passed.
  widgets.CloseToExpire->SetText(row->Translate(VIEW_CLUB_HOME_MISSIONS_EXPIRING_SOON));
  widgets.MissionExpired->SetText(row->Translate(VIEW_CLUB_HOME_MISSIONS_EXPIRED));

  widgets.PlayButton->Clicked.Add(this, [this, played = objective.Mission] { Play(*played); });
  widgets.MissionSelectButton->Clicked.Add(this, [this, row] { Select(row); });
  // The handler is bound to this one reward. If the mission has more, the rebuild in
  // OnCollectedMission binds the next.
  if (reward) {
    widgets.MissionCollectButton->Clicked.Add(this, [this, row, reward] {
      Select(row);
      presenter_->CollectReward(reward, row->Prefab());
    });
  }

  // Rows are placed as they come, so within the first two groups a later one lands above an
  // earlier one. With two rewards waiting, a mission in progress goes to index 2, just below them
  // and above those in progress already there. The count has to go up with each waiting row for
  // that index to hold.
  auto& place = row->Owner().Transform();
  if (reward) {
    ++waitingRewards_;
    place.SetFirstSibling();
  } else if (isCompleted) {
    place.SetLastSibling();
  } else {
    place.SetSiblingIndex(waitingRewards_);
  }
}

// Asks anew whether a reward waits, since it may have been collected after the row was filled.
void MissionBoard::Select(const Row& row) {
  rows_.Select(row);
  const auto& mission = *row->Decorator->ActiveMissionObjective.Mission;
  const auto& objective = *mission.Objectives->front();
  const auto waiting = presenter_->AreAnyRewardsToCollect(objective.Rewards);
  const bool isWaiting = static_cast<bool>(waiting);
  const bool isCompleted = !isWaiting && objective.Status == MissionObjectiveStatusType::Completed;
  widgets_.Timer->SetActive(!isWaiting && !isCompleted);
  widgets_.CompleteTicker->SetActive(isCompleted);
  widgets_.Completed->Owner().SetActive(isWaiting || isCompleted);
  widgets_.Description->SetText(row->Translate(isWaiting ? VIEW_CLUB_HOME_MISSIONS_TO_COLLECT_BANNER
                                               : isCompleted
                                                   ? VIEW_CLUB_HOME_MISSIONS_TO_COMPLETED_BANNER
                                                   : VIEW_CLUB_HOME_MISSIONS_IN_PROGRESS_MESSAGE_BANNER));
  const bool pays = objective.Rewards && !objective.Rewards->empty();
  // The waiting reward gives the amount, or else the mission's first one. With 500 and 700 both
  // waiting the banner shows 500, and 700 once the first is taken.
  widgets_.Coins->SetText(GroupedText(CoinsOf(isWaiting || !pays ? waiting : objective.Rewards->front())));
  // Only one countdown may write to the label, so the former mission's is stopped before the new
  // one starts.
  host_->StopRoutine(countdown_);
  countdown_ = host_->StartRoutine(CountDown(mission.EndTime));
}

// Doesn't end by itself: past the end it goes on writing zeros until it is stopped. The end is
// taken by value because the coroutine outlives the call that started it.
Lumen::Routine MissionBoard::CountDown(DateTime end) {
  while (true) {
    widgets_.TimeLeft->SetText(TimeText(end - presenter_->CurrentServerTime()));
    co_yield Lumen::Seconds{1};
  }
}

void MissionBoard::Play(const DataContracts::Missions::IMission& mission) {
  presenter_->LoadGameFromMission(GameOf(mission));
}

// The list may have been built anew since the tap.
void MissionBoard::OnMissionsItemCollected(const ClubMissionsPresenter::Row& row) {
  if (!row) return;
  row->MissionCollectButton->SetInteractable(false);  // it flies away
  // Added for one run of the animation and taken off in OnCollectedMission, or another run on the
  // same row would be handled twice.
  row->CollectMissionAnimation->AnimationCompletedEvent.Add(this, &MissionBoard::OnCollectedMission);
  row->CollectMissionAnimation->PlayAnimation(CollectCoins, true);
}

void MissionBoard::OnCollectedMission(const Lumen::Handle<Lumen::Object>& object) {
  const auto row = object ? object->Get<MissionItemView>() : nullptr;
  if (!row) return;
  row->Prefab()->CollectMissionAnimation->AnimationCompletedEvent.Remove(this,
                                                                         &MissionBoard::OnCollectedMission);
  // If another reward still waits, the whole list is filled again, which also moves the selection
  // back to the top row. Otherwise the row is turned into a completed one where it stands; its
  // bars already look that way.
  const auto& rewards = row->Decorator->ActiveMissionObjective.Objective->Rewards;
  if (presenter_->AreAnyRewardsToCollect(rewards)) return OnMissionsItemsLoaded();  // the next one's turn
  if (row == rows_.Selected()) {  // the banner may tell of another one by now
    widgets_.Timer->SetActive(false);
    widgets_.CompleteTicker->SetActive(true);
    widgets_.Description->SetText(row->Translate(VIEW_CLUB_HOME_MISSIONS_TO_COMPLETED_BANNER));
  }
  row->Prefab()->CompletedMission->SetActive(true);
  row->Prefab()->MissionCollectButton->Owner().SetActive(false);
  row->Owner().Transform().SetLastSibling();
  // Fill counted this row while its reward waited. Without this step the icon could stay lit after
  // the last collection.
  --waitingRewards_;
  ShowNotificationIcon();
}

void MissionBoard::CollectSeasonRewards() {
  if (presenter_->IsCollecting()) return;
  // Set before the presenter is asked, because CheckSeasonRewards clears the flag once the rewards
  // are collected. In the other order a collection that ended within the call would leave it on.
  if (widgets_.SeasonRewardsAnimator) widgets_.SeasonRewardsAnimator->SetFlag(CollectCoins, true);
  presenter_->CollectSeasonUncollectedRewards();
}

void MissionBoard::CheckSeasonRewards() {
  if (widgets_.SeasonRewardsAnimator) widgets_.SeasonRewardsAnimator->SetFlag(CollectCoins, false);
  // ShowNotificationIcon reads whether this object is active, so it has to be switched first.
  widgets_.SeasonRewards->SetActive(presenter_->CheckSeasonUncollectedRewards());
  widgets_.SeasonCoins->SetText(ToText(presenter_->AmountSeasonUncollectedRewards()));
  ShowNotificationIcon();
}

void MissionBoard::ShowNotificationIcon() {
  if (widgets_.NotificationIcon) {
    widgets_.NotificationIcon->SetActive(waitingRewards_ > 0 || widgets_.SeasonRewards->Active());
  }
}

}  // namespace Veltro
