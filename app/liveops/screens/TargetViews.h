/*
 * Pairs each popup's presenter with the prefab parts that its view works on. The Properties
 * classes hold handles to the labels, button and particles, and the views reach them through
 * Prefab() and their presenter through Presenter(). Control mostly stays with the presenters; the
 * coins and form-sent views are the ones that complete a state themselves.
 */
#pragma once

#include "app/liveops/screens/TargetPresenters.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/effects/ParticleAttractor.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class LiveOpsCoinsTargetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
  // May be empty; the view then completes without an animation.
  Lumen::Handle<ParticleAttractor> CoinsParticleAttractor;
};

class LiveOpsFormTargetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
};

class LiveOpsFormSentTargetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading, Subheading, Message, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

class LiveOpsLoyaltyPointsTargetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// Coins fly into the balance.
class LiveOpsCoinsTargetView final : public ViewBehaviour<Norvik::LiveOpsCoinsTargetActionPresenter,
                                                          Prefabs::Popups::LiveOpsCoinsTargetProperties> {
 public:
  void Initialize() override;

 private:
  void OnSuccess();
  void OnAttractionCompleted();
};

// Shows a heading while the details are being sent. It has no button, since the backend's answer
// moves the presenter on.
class LiveOpsFormTargetView final
    : public ViewBehaviour<LiveOpsFormTargetActionPresenter, Prefabs::Popups::LiveOpsFormTargetProperties> {
 public:
  void Initialize() override;
};

// Its presenter starts nothing by itself, so the click on the button is what completes this state.
class LiveOpsFormSentTargetView final
    : public ViewBehaviour<LiveOpsTargetActionPresenter, Prefabs::Popups::LiveOpsFormSentTargetProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

// Its template says all.
class LiveOpsLoyaltyPointsTargetView final
    : public ViewBehaviour<LiveOpsLoyaltyPointsTargetActionPresenter,
                           Prefabs::Popups::LiveOpsLoyaltyPointsTargetProperties> {};

}  // namespace Veltro
