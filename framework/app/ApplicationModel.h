/*
 * Keeps the state of the running app that other models and screens read: the backend's settings,
 * the input and UI switches, the present and previous location, and the restart flags. Most
 * getters hand out a field as it stands, so until the backend's data arrive they give the initial
 * values set below. Restarts pass through two flags, one that allows them and one that remembers a
 * request made while they were not allowed.
 */
#pragma once

#include "framework/app/IApplicationModel.h"
#include "framework/mvp/Model.h"

namespace Lumen {
class EventSystem;
}

namespace Veltro {

struct InitData;
struct ServerConfiguration;

class ApplicationModel : public Model, public virtual IApplicationModel {
 public:
  static constexpr const char* ApiTokenKey = "ApiToken";      // among the values that survive restarts
  static constexpr double DelayBeforeQuitingApplication = 1;  // in seconds

  void Initialize() override;
  // Allows restarts again after a DisableRestart, but leaves isAwaitingRestart_ as it is and
  // raises nothing itself.
  void Reset() override { isRestartEnabled_ = true; }

  Ref<Promise<>> Startup() override;

  // Absent until the backend has told them.
  Text TermsAndConditionsUrl() const override { return termsAndConditionsUrl_; }
  Text PrivatePolicyUrl() const override { return privatePolicyUrl_; }
  std::int32_t ReinitInterval() const override { return reinitInterval_; }
  std::int64_t ServerTimeOffset() const override { return serverTimeOffset_; }
  bool DisplayFeedbackButton() const override { return displayFeedbackButton_; }
  List<Ref<IAbTest>> AbTesting() const override { return abTesting_; }
  // Looks a test up by its experiment name; a name that no test has gives an empty Text.
  Text GetAbTestByKey(std::string_view key) const override;

  std::int64_t ServerTime() const override;

  bool IsPaused() const { return isPaused_; }

  IBindableProperty<bool>& InputEnabled() override { return inputEnabled_; }
  // Goes through SwitchInput rather than setting the property, because the scene's event system
  // has to change along with it.
  void EnableInput() override { SwitchInput(true); }
  void DisableInput() override { SwitchInput(false); }
  IBindableProperty<bool>& UIEnabled() override { return uiEnabled_; }
  void EnableUI() override { uiEnabled_.Set(true); }
  void DisableUI() override { uiEnabled_.Set(false); }

  bool IsRestartEnabled() const override { return isRestartEnabled_; }
  bool IsAwaitingRestart() const override { return isAwaitingRestart_; }
  void RestartApplication() override;
  void EnableRestart(bool forceRestart) override;
  // Only closes the gate: a restart asked for from now on is noted in isAwaitingRestart_ until
  // EnableRestart lets it through.
  void DisableRestart() override { isRestartEnabled_ = false; }
  void QuitApplication() override;

  IBindableProperty<std::string>& PreviousLocation() override { return previousLocation_; }
  IBindableProperty<std::string>& CurrentLocation() override { return currentLocation_; }
  void ChangeLocation(std::string_view value) override;

 protected:
  virtual void ConfigureApplication();

 private:
  void ConfigureEbrix();
  void OnInitData(const Ref<const InitData>& data);
  void OnConfigureData(const Ref<const ServerConfiguration>& configuration);
  void OnStartupComplete(const Ref<const InitData>& data, const Ref<Promise<>>& outcome);
  void SwitchInput(bool on);
  void LogPause(bool paused);

  Lumen::Handle<Lumen::EventSystem> eventInputSystem_;
  MutableBindableProperty<bool> inputEnabled_{true};
  MutableBindableProperty<bool> uiEnabled_{false};
  // Both locations start with the same name, so the first change already has a previous one to
  // tell: going to "Lobby" reports "ApplicationPreloader" as the place before.
  MutableBindableProperty<std::string> previousLocation_{"ApplicationPreloader"};
  MutableBindableProperty<std::string> currentLocation_{"ApplicationPreloader"};
  Text termsAndConditionsUrl_;
  Text privatePolicyUrl_;
  std::int32_t reinitInterval_ = 0;
  // The device's clock minus the server's, in milliseconds: a server that is 90 seconds behind
  // gives 90000.
  std::int64_t serverTimeOffset_ = 0;
  bool displayFeedbackButton_ = false;
  List<Ref<IAbTest>> abTesting_;
  bool isPaused_ = false;
  bool isRestartEnabled_ = false;
  bool isAwaitingRestart_ = false;
};

}  // namespace Veltro
