/*
 * Two watchers note the time when the app is paused and, when it resumes, restart it if it was
 * away for at least the reinit interval and nothing forbids it. They share IsOutOfDate but not the
 * conditions. The Framework one is also held back by a Facebook login and keeps the error model
 * disabled during the pause, while the Norvik one needs the foreground service to be enabled.
 */
#include "framework/app/watchers/BackgroundRestartWatcher.h"

#include "app/economy/IWalletModel.h"
#include "base/Classes.h"
#include "base/Clock.h"
#include "bridges/social/IFacebookModel.h"
#include "framework/app/IApplicationModel.h"
#include "framework/app/IForegroundService.h"
#include "framework/errors/IErrorModel.h"

namespace Veltro {
namespace {

bool IsOutOfDate(DateTime since, const IApplicationModel& application) {
  const std::int32_t interval = application.ReinitInterval();
  // An interval of 0 or less turns restarts off. With 600, an absence of 599 seconds is too short
  // and one of 600 is enough.
  return interval > 0 && Clock::Current().UtcNow() - since >= TimeSpan::FromSeconds(interval);
}

}  // namespace

namespace Framework {

DESCRIBE(BackgroundRestartWatcher, (WatcherBehaviour), ())

bool BackgroundRestartWatcher::IsRestartable(IModelLocator& models) {
  return !models.Get<IWalletModel>()->IsPurchasing() && !models.Get<IFacebookModel>()->IsAttemptingLogin() &&
         !models.Get<IErrorModel>()->IsDisplayingError().Value();
}

// Starts the count here, so that a resume with no pause before it isn't measured from an unset
// time.
void BackgroundRestartWatcher::Initialize() { backgroundTime_ = Clock::Current().UtcNow(); }

void BackgroundRestartWatcher::WhenPaused(bool paused) {
  const auto application = Get<IApplicationModel>();
  if (paused) {
    backgroundTime_ = Clock::Current().UtcNow();
    Get<IErrorModel>()->Disable();
  } else if (IsOutOfDate(backgroundTime_, *application) && IsRestartable(ModelLocator())) {
    // Errors stay disabled on this path until the models are reset.
    application->RestartApplication();
  } else {
    Get<IErrorModel>()->Enable();
  }
}

}  // namespace Framework

namespace Norvik {

DESCRIBE(BackgroundRestartWatcher, (WatcherBehaviour), ())

void BackgroundRestartWatcher::Initialize() { backgroundTime_ = Clock::Current().UtcNow(); }

void BackgroundRestartWatcher::WhenPaused(bool paused) {
  const auto application = Get<IApplicationModel>();
  if (paused) {
    backgroundTime_ = Clock::Current().UtcNow();
  } else if (IsOutOfDate(backgroundTime_, *application) && IsRestartable()) {
    application->RestartApplication();
  }
}

bool BackgroundRestartWatcher::IsRestartable() {
  return !Get<IWalletModel>()->IsPurchasing() && !Get<IErrorModel>()->IsDisplayingError().Value() &&
         Get<IForegroundService>()->Enabled();
}

}  // namespace Norvik
}  // namespace Veltro
