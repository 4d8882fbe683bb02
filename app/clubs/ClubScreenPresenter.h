#pragma once

#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// The base of the screens that only members of a club can see. Whoever is removed from it leaves for the
// notice about that; below a popup, as soon as that has closed.
class ClubScreenPresenter : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> ShowUserRemovedFromClub;

  void Initialize() override;
  void OnStartState() override;
  void Dispose() override;

 private:
  void OnUserRemovedFromClub();
};

}  // namespace Veltro
