#pragma once

#include "app/liveops/screens/DisplayPresenters.h"

namespace Veltro {

// Shows an advert between two screens. The item ends as closed, however that goes.
class LiveOpsInterstitialDisplayActionPresenter final
    : public DisplayPresenterOf<DisplayPresenter, ILiveOpsInterstitialDisplayAction>,
      public IStateComponentWithStartState {
 public:
  void OnStartState() override;
};

}  // namespace Veltro
