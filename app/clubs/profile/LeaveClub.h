#pragma once

#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Takes the player out of her club, once she has confirmed it.
class LeaveClubPresenter final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> LeaveClub;
  Trigger<> LeaveClubFailed;

  void OnStartState() override;
};

}  // namespace Veltro
