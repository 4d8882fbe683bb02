#pragma once

#include "app/clubs/missions/ClubMissionsPresenter.h"
#include "app/holders/Views.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

class MissionItemPresenter final : public PresenterBehaviour {
 public:
  DateTime CurrentServerTime();
};

// A row of a list of missions. It tells when its mission is about to end, and that it has ended.
class MissionItemView final
    : public ViewBehaviour<MissionItemPresenter, Prefabs::Views::MissionItemProperties> {
 public:
  Ref<IMissionItemDecorator> Decorator;

  using Base::Initialize;
  void Initialize(const Ref<IMissionItemDecorator>& decorator);
  void ToggleSelected(bool selected);
  void StopTimer() { StopRoutine(timer_); }

 protected:
  void WhenEnabled() override { StartTimer(); }
  void WhenDisabled() override { StopTimer(); }

 private:
  void StartTimer();
  Lumen::Routine WatchEnd();

  Lumen::RoutineHandle timer_;
};

}  // namespace Veltro
