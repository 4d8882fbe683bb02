#pragma once

#include "framework/app/ApplicationModel.h"

namespace Veltro {

// The app's own: it is played in landscape, and its music has a switch.
class PallowApplicationModel final : public ApplicationModel, public IPallowApplicationModel {
 public:
  void Reset() override;
  void RestartApplication() override;

  IBindableProperty<bool>& BackgroundMusicEnabled() override { return backgroundMusicEnabled_; }
  void SetBackgroundMusicStatus(bool isEnabled) override { backgroundMusicEnabled_.Set(isEnabled); }

 protected:
  void ConfigureApplication() override;

 private:
  MutableBindableProperty<bool> backgroundMusicEnabled_{false};
};

}  // namespace Veltro
