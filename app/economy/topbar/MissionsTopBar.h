#pragma once

#include "app/competitions/missions/ActiveObjective.h"
#include "app/lobby/widgets/ClubWidgets.h"
#include "contracts/missions/MissionsData.h"
#include "contracts/pushes/Updates.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/effects/GradientImage.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Components {

class MissionsWidgetTopBarProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::PlainLabel> MissionTitleText;
  Lumen::Handle<Lumen::Label> MissionProgressText;
  Lumen::Handle<GradientImage> ProgressBar;
  Lumen::Handle<Lumen::RectTransform> MissionTitleTextContainer, MissionProgressFillTransform;
  Lumen::Handle<SwitcherAnimation> MissionWidgetAnimation;
  Lumen::Handle<Lumen::Button> MissionWidgetButton;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro::Prefabs::Components::TopBar {

class MissionsTopBarProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<ActiveViewSelector> ViewSelector;
  Lumen::Handle<Prefabs::Components::MissionsWidgetTopBarProperties> MissionsWidget;
  Lumen::Handle<Lumen::Label> NoClubJoinNowText;
};

}  // namespace Veltro::Prefabs::Components::TopBar

namespace Veltro {

// The missions of the player's club.
class MissionsTopBarPresenter final : public ClubWidgetPresenter {
 public:
  Trigger<> OpenMissionsPopup;
  Event<> MissionsLoaded;
  Event<std::vector<ActiveObjective>> MissionsUpdated;  // with the rows that have changed

  void Initialize() override;
  void OnEnterState() override;
  void Dispose() override;

  const std::vector<ActiveObjective>& ActiveObjectives() const { return activeObjectives_; }
  void RearrangeMissions();
  void ReplaceEndedMissions();  // asks for the next ones, each minute until they come

  IBindableProperty<bool>& UIEnabled();
  std::string GetGameId();  // of the running game, or empty
  std::string GetMissionObjectiveLocalisedName(const Text& textDescription);
  void TriggerOpenMissionsPopup() { OpenMissionsPopup.Fire(); }

 private:
  DateTime ServerTime();
  void ShowLastMissions();
  void LoadMissions();
  void UpdateMissions();
  void OnMissionsReceived(const Ref<IMissionsData>& missions);
  void OnProgressUpdate(const Ref<IMissionProgressUpdate>& update);

  std::vector<ActiveObjective> activeObjectives_;
  DateTime askedAt_;  // for the missions
};

// One mission at a time: in the lobby they take turns, in a game the first one stays. Who has no club is
// asked to join one.
class MissionsTopBarView final
    : public ViewBehaviour<MissionsTopBarPresenter, Prefabs::Components::TopBar::MissionsTopBarProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void ShowMissionsOrInvitation();
  void OnMissionsLoaded();
  void OnMissionsUpdate(const std::vector<ActiveObjective>& changed);
  void SetMissionWidgetData();
  void OnUIEnabledChanged(bool enabled);
  bool ShouldWaitForAnimation() const;
  void PlayMissionTitleTickerAnimation();
  void OnAnimationComplete();
  Lumen::Routine MissionListCycle(bool inLobby);
  Lumen::Routine RearrangeMissionObjectivesWithDelay();

  std::size_t currentMissionObjectiveIndex_ = 0;
  bool missionTitleTickerAnimationComplete_ = false;
  Lumen::RoutineHandle cycle_;
};

}  // namespace Veltro
