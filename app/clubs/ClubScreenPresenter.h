#pragma once

#include "app/clubs/ClubsUserProfile.h"
#include "contracts/clubs/ValidationErrorContent.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// The base of the screens that only members of a club can see. Whoever is removed from it leaves for the
// notice about that; below a popup, as soon as that has closed.
class ClubScreenPresenter : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  using RefusedFields = List<Ref<ClubsClient::IValidationErrorContent>>;

  Trigger<> ShowUserRemovedFromClub;

  void Initialize() override;
  void OnStartState() override;

  bool IsCurrentUser(std::optional<std::int64_t> userId);

 protected:
  // None if the backend has failed otherwise than by refusing input.
  static RefusedFields FieldsOf(const Failure& why);
  // Leaves for a member's profile, and tells analytics whose it is.
  void OpenProfile(const Trigger<PlayerInfoWithContext>& trigger, const PlayerInfoWithContext& player);

 private:
  void OnUserRemovedFromClub();
};

}  // namespace Veltro
