#pragma once

#include "framework/app/IApplicationModel.h"
#include "framework/mvp/Model.h"

namespace Lumen {
class EventSystem;
}

namespace Veltro {

class ApplicationModel : public Model, public virtual IApplicationModel {
 public:
  static constexpr double DelayBeforeQuitingApplication = 1;  // in seconds

  void Initialize() override;
  void Reset() override { isRestartEnabled_ = true; }

  Ref<Promise<>> Startup() override;

  // Absent until the backend has told them.
  Text TermsAndConditionsUrl() const override { return {}; }
  Text PrivatePolicyUrl() const override { return {}; }
  std::int32_t ReinitInterval() const override { return 0; }
  std::int64_t ServerTimeOffset() const override { return 0; }
  bool DisplayFeedbackButton() const override { return false; }
  List<Ref<IAbTest>> AbTesting() const override { return {}; }
  Text GetAbTestByKey(std::string_view) const override { return {}; }

  std::int64_t ServerTime() const override;

  bool IsPaused() const { return isPaused_; }

  IBindableProperty<bool>& InputEnabled() override { return inputEnabled_; }
  void EnableInput() override { SwitchInput(true); }
  void DisableInput() override { SwitchInput(false); }
  IBindableProperty<bool>& UIEnabled() override { return uiEnabled_; }
  void EnableUI() override { uiEnabled_.Set(true); }
  void DisableUI() override { uiEnabled_.Set(false); }

  bool IsRestartEnabled() const override { return isRestartEnabled_; }
  bool IsAwaitingRestart() const override { return isAwaitingRestart_; }
  void RestartApplication() override;
  void EnableRestart(bool forceRestart) override;
  void DisableRestart() override { isRestartEnabled_ = false; }
  void QuitApplication() override;

  IBindableProperty<std::string>& PreviousLocation() override { return previousLocation_; }
  IBindableProperty<std::string>& CurrentLocation() override { return currentLocation_; }
  void ChangeLocation(std::string_view value) override;

 protected:
  virtual void ConfigureApplication();

 private:
  void SwitchInput(bool on);
  void LogPause(bool paused);

  Lumen::Handle<Lumen::EventSystem> eventInputSystem_;
  MutableBindableProperty<bool> inputEnabled_{true};
  MutableBindableProperty<bool> uiEnabled_{false};
  MutableBindableProperty<std::string> previousLocation_{"ApplicationPreloader"};
  MutableBindableProperty<std::string> currentLocation_{"ApplicationPreloader"};
  bool isPaused_ = false;
  bool isRestartEnabled_ = false;
  bool isAwaitingRestart_ = false;
};

}  // namespace Veltro
