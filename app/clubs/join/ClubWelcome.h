/*
 * Declares the popup that welcomes a player to a club. The payload handed to the presenter is the
 * single source for what the view shows, and the continue button ends in the Completed trigger.
 */
#pragma once

#include "app/clubs/ClubsUserProfile.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro::Prefabs::Views {

class ClubCreatedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText, CongratsText, ButtonText;
  Lumen::Handle<Lumen::PlainLabel> ClubNameText;
  Lumen::Handle<Lumen::Button> ContinueButton;
  // The animals come in left and right pairs, and the view switches both of a pair together.
  Lumen::Handle<Lumen::Object> LeftTiger, LeftPheonix, LeftDragon, RightTiger, RightPheonix, RightDragon;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// Greets the player in the club that she has joined or founded, and asks for the bonus of her first one.
class ClubCreatedPresenter final : public PresenterBehaviour,
                                   public IStateComponentWithPayload<ClubWithContext> {
 public:
  Trigger<> Completed;

  // Keeps its own copy, so the caller's value need not outlive the call.
  void SetPayload(const ClubWithContext& welcome) override { welcome_ = welcome; }
  void OnEnterState() override;

  bool JustCreated() const { return welcome_.JustCreated; }
  // May be null, so callers check before they read from it. The reference is to the stored payload
  // and changes with the next SetPayload.
  const Ref<ClubsClient::IClub>& Club() const { return welcome_.Club; }
  void TriggerCompleted() { Completed.Fire(); }

 private:
  ClubWithContext welcome_;
};

class ClubCreatedView final
    : public ViewBehaviour<ClubCreatedPresenter, Prefabs::Views::ClubCreatedProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

}  // namespace Veltro
