#include "framework/app/ApplicationModel.h"

#include "base/Clock.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "core/promises/PromiseFactory.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/App.h"
#include "lumen/device/Input.h"
#include "lumen/scene/World.h"
#include "lumen/ui/EventSystem.h"

namespace Veltro {
namespace {

// An iPhone's apps don't end themselves.
Lumen::Routine WaitToExit() {
  co_yield Lumen::Seconds{ApplicationModel::DelayBeforeQuitingApplication};
  if (Lumen::App::Platform() != Lumen::RuntimePlatform::IPhone) Lumen::App::Quit();
}

}  // namespace

void ApplicationModel::Initialize() {
  ConfigureApplication();
  isRestartEnabled_ = true;
  ModelLocator().OnPause.Add(this, &ApplicationModel::LogPause);
}

void ApplicationModel::ConfigureApplication() {
  Lumen::Input::SetSingleFinger(true);
  eventInputSystem_ = Lumen::World::Find<Lumen::EventSystem>();  // none is current while the scene wakes
}

Ref<Promise<>> ApplicationModel::Startup() { return PromiseUtil::CreateSuccessfulPromise(); }

std::int64_t ApplicationModel::ServerTime() const {
  const TimeSpan since1970 = Clock::Current().UtcNow() - DateTime::FromUnixSeconds(0);
  return since1970.Ticks() / TimeSpan::TicksPerMillisecond - ServerTimeOffset();
}

void ApplicationModel::SwitchInput(bool on) {
  inputEnabled_.Set(on);
  if (eventInputSystem_) eventInputSystem_->SetEnabled(on);
}

void ApplicationModel::LogPause(bool paused) {
  if (std::exchange(isPaused_, paused) == paused) return;
  const auto analytics = Get<Framework::Analytics::IAnalyticsModel>();
  paused ? analytics->LogApplicationBackgrounded() : analytics->LogApplicationForegrounded();
}

void ApplicationModel::RestartApplication() {
  isAwaitingRestart_ = !isRestartEnabled_;
  if (isRestartEnabled_) RestartRequired.Raise();
}

void ApplicationModel::EnableRestart(bool forceRestart) {
  isRestartEnabled_ = true;
  if (isAwaitingRestart_ || forceRestart) ApplicationModel::RestartApplication();
}

void ApplicationModel::QuitApplication() {
  DisableInput();
  Scheduler::Instance()->SubmitCoroutine(WaitToExit());
}

void ApplicationModel::ChangeLocation(std::string_view value) {
  const std::string current(value);
  const std::string previous = currentLocation_.Value();
  previousLocation_.Set(previous);
  currentLocation_.Set(current);
  LocationChanged.Raise(current, previous);
}

}  // namespace Veltro
