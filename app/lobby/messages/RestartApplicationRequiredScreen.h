#pragma once

#include "app/holders/Popups.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

// A state that restarts the app, also when restarts are disabled.
class RestartApplicationRequiredPresenter : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  void OnStartState() override;
};

class RestartApplicationRequiredView
    : public ViewBehaviour<RestartApplicationRequiredPresenter,
                           Prefabs::Popups::RestartApplicationRequiredProperties> {};

}  // namespace Veltro
