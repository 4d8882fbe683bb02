#pragma once

#include "app/holders/Popups.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

// Says that there is no connection.
class NetworkLossPresenter : public PresenterBehaviour {};

class NetworkLossView : public ViewBehaviour<NetworkLossPresenter, Prefabs::Popups::NetworkLossProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
