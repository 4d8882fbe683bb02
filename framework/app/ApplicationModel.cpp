/*
 * Takes the app through its start and keeps what the backend tells it. Initialize prepares the
 * device and the backend service and subscribes to the incoming data; Startup then sends the first
 * request, and OnStartupComplete decides whether it counts as a success. The two data handlers
 * fill the fields from which methods such as ServerTime and GetAbTestByKey answer. The rest
 * switches input, restarts or quits the app and reports pauses and changes of location.
 */
#include "framework/app/ApplicationModel.h"

#include "app/economy/IWalletModel.h"
#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "base/Clock.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "bridges/realtime/IFayeModel.h"
#include "contracts/configuration/ABTestExtensions.h"
#include "contracts/configuration/AbTest.h"
#include "contracts/configuration/Account.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/promises/PromiseFactory.h"
#include "core/promises/PromiseWrapper.h"
#include "core/threads/Scheduler.h"
#include "framework/app/IApplicationConfigurationModel.h"
#include "framework/app/IPersistentStoreModel.h"
#include "framework/errors/AccountStatusException.h"
#include "lumen/device/App.h"
#include "lumen/device/Input.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "lumen/ui/EventSystem.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/facts/IDeviceDataProvider.h"

namespace Veltro {
namespace {

// An iPhone's apps don't end themselves.
Lumen::Routine WaitToExit() {
  co_yield Lumen::Seconds{ApplicationModel::DelayBeforeQuitingApplication};
  if (Lumen::App::Platform() != Lumen::RuntimePlatform::IPhone) Lumen::App::Quit();
}

}  // namespace

// Has to run before Startup, so that the version and timeout are set and the handlers are
// subscribed when the first data arrive.
void ApplicationModel::Initialize() {
  ConfigureApplication();
  const auto router = VeltroContext()->Router();
  router->Subscribe<IInitData>(this, &ApplicationModel::OnInitData);
  router->Subscribe<IConfiguration>(this, &ApplicationModel::OnConfigureData);
  isRestartEnabled_ = true;
  ModelLocator().OnPause.Add(this, &ApplicationModel::LogPause);
}

void ApplicationModel::ConfigureApplication() {
  Lumen::Input::SetSingleFinger(true);
  Lumen::Screen::SetSleepTimeout(Lumen::Screen::NeverSleep);
  ConfigureEbrix();
  eventInputSystem_ = Lumen::World::Find<Lumen::EventSystem>();  // none is current while the scene wakes
}

void ApplicationModel::ConfigureEbrix() {
  constexpr std::int32_t Patience = 20;  // seconds
  const auto ebrix = VeltroContext()->Ebrix();
  ebrix->SetVersion(Get<IApplicationConfigurationModel>()->EbrixVersionNumber());
  ebrix->SetTimeoutSeconds(Patience);
}

// The try spans the whole body: a failure while the request is being put together also comes back
// as a failed promise, so callers have one way to handle errors.
Ref<Promise<>> ApplicationModel::Startup() try {
  const auto configuration = Get<IApplicationConfigurationModel>();
  const EnvironmentType environment = configuration->Environment();
  const auto app = VeltroContext()->App();
  // Stays empty when neither the store nor an older app supplies one; Init is called all the same.
  Text token;
  // What an older app has left is for the first start alone: later its account may have been forgotten.
  if (!Get<IPersistentStoreModel>()->GetValueWithKey(ApiTokenKey, token) && !app->HasInstallCookie()) {
    token = app->Device()->GetLegacyToken(EnvironmentTypeExtensions::AsString(environment));
  }
  // The promise returned here is the outcome that OnStartupComplete settles, so an answer from the
  // backend alone is not yet a success.
  return ConditionalPromiseWrapper<Ref<IInitData>>::Make(
      VeltroContext()->Ebrix()->Init(environment, configuration->EbrixHost(), {}, token), this,
      &ApplicationModel::OnStartupComplete);
} catch (...) {
  return PromiseFactory::CreateFailedPromise(CurrentFailure());
}

void ApplicationModel::OnStartupComplete(const Ref<IInitData>& data, const Ref<Promise<>>& outcome) {
  Get<IFayeModel>()->SetFayeConfiguration(data->Settings->Faye);
  const auto wallet = Get<IWalletModel>();
  wallet->InitializeWallet();
  wallet->SynchronizeDisplayBalance();

  const auto& status = data->AccountStatus;
  // A missing status counts as not blocked. The realtime service and the wallet are set up by now
  // even for a blocked account.
  if (status && status->Blocked) return outcome->ReportFail(MakeFailure<AccountStatusException>(status));
  outcome->Dispatch();
}

void ApplicationModel::OnInitData(const Ref<IInitData>& data) {
  // Device time minus server time: a device five seconds ahead gives 5000 milliseconds, which
  // ServerTime subtracts again.
  const TimeSpan offset = Clock::Current().UtcNow() - data->Settings->ServerTime;
  abTesting_ = data->AbTesting;
  reinitInterval_ = data->Settings->ReinitInterval;
  serverTimeOffset_ = offset.Ticks() / TimeSpan::TicksPerMillisecond;
  displayFeedbackButton_ = data->Settings->DisplayFeedbackButton;
}

void ApplicationModel::OnConfigureData(const Ref<IConfiguration>& configuration) {
  termsAndConditionsUrl_ = configuration->TermsAndConditionsUrl;
  privatePolicyUrl_ = configuration->PrivacyPolicyUrl;
}

Text ApplicationModel::GetAbTestByKey(std::string_view key) const {
  const auto test = ABTestExtensions::Get(abTesting_, key);
  // An unknown key gives an empty Text, not a failure.
  return test ? test->Value : Text();
}

// Milliseconds since 1970 by the server's clock, worked out from the device's clock and the offset
// of the latest init data.
std::int64_t ApplicationModel::ServerTime() const {
  const TimeSpan since1970 = Clock::Current().UtcNow() - DateTime::FromUnixSeconds(0);
  return since1970.Ticks() / TimeSpan::TicksPerMillisecond - ServerTimeOffset();
}

void ApplicationModel::SwitchInput(bool on) {
  inputEnabled_.Set(on);
  // The state is recorded above even when the scene had no event system to switch.
  if (eventInputSystem_) eventInputSystem_->SetEnabled(on);
}

void ApplicationModel::LogPause(bool paused) {
  // Stores the new state and compares it with the old, so a repeated notice is not logged twice.
  if (std::exchange(isPaused_, paused) == paused) return;
  const auto analytics = Get<Framework::Analytics::IAnalyticsModel>();
  paused ? analytics->LogApplicationBackgrounded() : analytics->LogApplicationForegrounded();
}

// While restarts are disabled the wish is only remembered, and EnableRestart carries it out.
// Several wishes in that time lead to one restart.
void ApplicationModel::RestartApplication() {
  isAwaitingRestart_ = !isRestartEnabled_;
  if (isRestartEnabled_) RestartRequired.Raise();
}

void ApplicationModel::EnableRestart(bool forceRestart) {
  isRestartEnabled_ = true;
  // With force it restarts even if nobody has asked. The flag set above makes RestartApplication
  // raise the event and clear the remembered wish.
  if (isAwaitingRestart_ || forceRestart) ApplicationModel::RestartApplication();
}

void ApplicationModel::QuitApplication() {
  // Input goes off first, because WaitToExit lets some seconds pass before the app quits.
  DisableInput();
  Scheduler::Instance()->SubmitCoroutine(WaitToExit());
}

// Both locations are set before the event, so a listener that reads them finds the new state.
// Going from "lobby" to "game" leaves "lobby" as the previous one. The same value twice is not
// filtered out: both are then equal and the event is still raised.
void ApplicationModel::ChangeLocation(std::string_view value) {
  const std::string current(value);
  const std::string previous = currentLocation_.Value();
  previousLocation_.Set(previous);
  currentLocation_.Set(current);
  LocationChanged.Raise(current, previous);
}

}  // namespace Veltro
