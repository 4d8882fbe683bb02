/*
 * Ties an empty presenter to a view whose prefab brings a message label and an animator.
 */
#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class NetworkLossProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> MessageText;
  // The type needs its namespace, as Animator alone names this field inside the class.
  Lumen::Handle<Lumen::Animator> Animator;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// Says that there is no connection.
class NetworkLossPresenter : public PresenterBehaviour {};

class NetworkLossView : public ViewBehaviour<NetworkLossPresenter, Prefabs::Popups::NetworkLossProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
