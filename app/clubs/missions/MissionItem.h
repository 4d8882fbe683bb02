/*
 * Defines a row of the missions list: its widgets, a presenter that gives the server's time, and
 * the view that watches the mission's end. The view is given its mission through Initialize, and
 * from then on its watch follows the row being enabled and disabled.
 */
#pragma once

#include "app/clubs/missions/ClubMissionsPresenter.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Views {

// MissionBoard sets the texts, bars and buttons when it fills a row; MissionItemView later
// switches those that depend on time or selection.
class MissionItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::PlainLabel> ObjectiveUnselectedText, ObjectiveSelectedText;
  Lumen::Handle<Lumen::Label> MissionPercentageText, MissionPercentageSelectedText, MissionCollectText,
      PlayText, CompletedText, SelectedCompletedText, CloseToExpire, MissionExpired;
  Lumen::Handle<Lumen::RectTransform> MissionProgressBar, MissionExpiredProgressBar,
      MissionCompletedProgressBar;
  Lumen::Handle<Lumen::Button> MissionCollectButton, MissionSelectButton, PlayButton;
  Lumen::Handle<Lumen::Object> CompletedMission, SelectedBackground, HardLevel, ButtonsContainer;
  Lumen::Handle<ClubMissionCollectAnimation> CollectMissionAnimation;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

class MissionItemPresenter final : public PresenterBehaviour {
 public:
  DateTime CurrentServerTime();
};

// A row of a list of missions. It tells when its mission is about to end, and that it has ended.
class MissionItemView final
    : public ViewBehaviour<MissionItemPresenter, Prefabs::Views::MissionItemProperties> {
 public:
  // Null until Initialize. MissionBoard reads it to learn which mission a row stands for.
  Ref<IMissionItemDecorator> Decorator;

  using Base::Initialize;
  // Would hide the base's Initialize if it weren't for the using above.
  void Initialize(const Ref<IMissionItemDecorator>& decorator);
  void ToggleSelected(bool selected);
  void StopTimer() { StopRoutine(timer_); }

 protected:
  // Starts the watch anew, which does nothing while the row has no mission.
  void WhenEnabled() override { StartTimer(); }
  void WhenDisabled() override { StopTimer(); }

 private:
  void StartTimer();
  Lumen::Routine WatchEnd();

  Lumen::RoutineHandle timer_;
};

}  // namespace Veltro
