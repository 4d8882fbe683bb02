#pragma once

#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Removes the member whom an admin has chosen, once that is confirmed.
class RemoveUserFromClubPresenter final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> ClubMembersUpdated;
  Trigger<> MemberRemovedFailed;

  void OnStartState() override;
};

}  // namespace Veltro
