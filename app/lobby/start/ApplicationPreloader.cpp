/*
 * Runs the start of the app as one chain of sixteen steps and turns its outcome into a way out of
 * the screen. StartApplication checks the disk, chains what Steps() lists and starts the chain
 * under the loading funnel's tracking. Run begins a single step, attaches its failure listener and
 * decides whether the chain depends on the result. The chain and the package downloads report to
 * the same progress value, which the view shows as bar and caption. When a needed step fails, the
 * player gets an error whose dismissal restarts the app, unless OnStartupFailed fires
 * UpdateRequired or UserBlocked instead.
 */
#include "app/lobby/start/ApplicationPreloader.h"

#include <cmath>

#include "app/accounts/notices/IPlayerNoticesModel.h"
#include "app/clubs/IClubsModel.h"
#include "app/clubs/IUserFlagsModel.h"
#include "app/competitions/ILeaguesModel.h"
#include "app/economy/IBalanceLevelModel.h"
#include "app/economy/IProfileModel.h"
#include "app/economy/IThermometerModel.h"
#include "app/economy/ITutorialModel.h"
#include "app/economy/IUserAvatarModel.h"
#include "app/economy/IUserModel.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "app/lobby/start/ApplicationPreloaderError.h"
#include "app/lobby/start/PreloaderView.h"
#include "backend/api/EbrixException.h"
#include "base/ProcessState.h"
#include "bridges/analytics/ILoadingFunnelInsightsModel.h"
#include "bridges/realtime/IFayeModel.h"
#include "core/promises/PromiseFactory.h"
#include "core/promises/PromiseOf.h"
#include "core/routines/DiskUtility.h"
#include "framework/app/ApplicationModel.h"
#include "framework/app/IPersistentStoreModel.h"
#include "framework/errors/AccountStatusException.h"
#include "framework/errors/AssetError.h"
#include "games/assets/Libraries.h"
#include "games/catalogue/IGameModel.h"
#include "games/locale/ILocaleModel.h"
#include "games/packages/IGameAssetsModel.h"
#include "games/packages/PackageErrors.h"
#include "lumen/device/Screen.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

std::optional<Lumen::Screen::Resolution> deviceResolution;  // as the first start of the process found it
const ProcessState freshDeviceResolution([] { deviceResolution.reset(); });

// Needs deviceResolution to be set, as it is dereferenced unchecked. The scale applies to the size
// first found and not to an earlier result, so repeated calls don't add up. Halves go to the even
// neighbour in the default rounding mode: 1125 * 0.5 = 562.5 gives 562.
void ScaleResolution(double scale) {
  const auto scaled = [scale](int pixels) { return static_cast<int>(std::nearbyint(pixels * scale)); };
  Lumen::Screen::SetResolution(scaled(deviceResolution->Width), scaled(deviceResolution->Height));
}

}  // namespace

DESCRIBE(Prefabs::Views::ApplicationPreloaderProperties, (PrefabBehaviour),
         (LoadingText, LoadingBar, GameLogo))
DESCRIBE(ApplicationPreloaderPresenter, (PreloaderPresenter), (UserBlocked, UpdateRequired, Completed))
DESCRIBE(ApplicationPreloaderView, (ApplicationPreloaderView::Base), ())

struct ApplicationPreloaderPresenter::Step {
  const char* Name;       // for monitoring
  const char* Beginning;  // for the log; none where the model says enough
  PromiseStep Begin;
  Listener<Failure> WhenFailed;
  bool IsNeeded;  // else the lobby opens without it
};

// Zero is reported first because the start can stop at once, on a full disk, and the screen then
// still has a defined state.
void ApplicationPreloaderPresenter::Initialize() {
  ReportDownloadProgress(0);
  StartApplication();
}

void ApplicationPreloaderPresenter::StartApplication() {
  // A restart within the process comes through here again and keeps the first measurement.
  if (!deviceResolution) {
    deviceResolution = Lumen::Screen::CurrentResolution();
    ScaleResolution(1);
  }
  const IDiskUtility& disk = DiskUtility::Instance();
  Log::Info(this, "Starting application with available disk space: {0}", disk.FreeSpace());
  // Comes before asset handling and the session request, so a full device causes no backend call
  // at all.
  if (disk.IsOutOfSpace()) return RestartAfter(AssetError::DeviceStorageFull);
  StartAssetHandling.Raise();

  const auto sequence = PromiseSequenceWithAutoProgressReporting::Make();
  // The step is captured by value: the vector from Steps() dies with this loop, while the lambdas
  // run later.
  for (const Step& step : Steps()) sequence->Chain(this, [this, step] { return Run(step); });
  // Both listeners are attached before Do(), since steps that finish immediately can carry the
  // chain to its end inside that call.
  sequence->Then(this, [this] { Completed.Fire(); })
      ->Progress(this, &ApplicationPreloaderPresenter::ReportDownloadProgress);
  Get<ILoadingFunnelInsightsModel>()->TrackEvent([&] { return sequence->Do(); }, "Application Preloader");
}

std::vector<ApplicationPreloaderPresenter::Step> ApplicationPreloaderPresenter::Steps() {
  using Self = ApplicationPreloaderPresenter;
  // Makes a listener that logs the failure into the given line and then shows the given error,
  // which leads to a restart.
  const auto tell = [this](const char* line, const Ref<const Error>& error) {
    return Listener<Failure>(this, [this, line, error](const Failure& why) {
      Log::Info(this, line, why);
      RestartAfter(error);
    });
  };
  const Listener<Failure> assetsFailed(this, &Self::OnDownloadAssetsFailed);
  const auto failed = tell("OnStepFailed\n{0}", Error::ApplicationStart);
  // For dispensable steps: a warning in the log is all that happens, and the player sees no error.
  const Listener<Failure> missing(
      this, [this](const Failure& why) { Log::Warn(this, "The lobby does without it: {0}", why); });
  const auto leagues = [this] { return Get<ILeaguesModel>()->InitLeagues(); };
  const auto thermometer = [this] { return Get<IThermometerModel>()->InitThermometer(); };
  // Gives synchronous work the form of a step. It counts as done when the work returns, so Faye is
  // started but not awaited. An exception from the work passes through here and becomes a failed
  // promise in Run.
  const auto atOnce = [](const auto& work) -> PromiseStep {
    return [work] {
      work();
      return PromiseUtil::CreateSuccessfulPromise();
    };
  };
  constexpr bool needed = true, dispensable = false;

  // The order here is the order of execution, and each step waits for the one before. Every entry
  // is an equal share of the bar, 1/16 or 6.25%, so adding or removing one changes all
  // percentages. The tutorial is needed although it follows the dispensable steps.
  return {
      {"StartApplication",
       "StartupApplication",
       [this] { return Get<IApplicationModel>()->Startup(); },
       {this, &Self::OnStartupFailed},
       needed},
      {"InitializePlayerNotices", "InitializePlayerNotices",
       [this] { return Get<IPlayerNoticesModel>()->GetPendingNotices(); },
       tell("InitializePlayerNoticesFailed\n{0}", Error::ApplicationStartConnectionError), needed},
      {"DownloadProviderAssets", "DownloadProviderAssets", [this] { return DownloadProviderAssets(); },
       assetsFailed, needed},
      {"DownloadGameAssets", "DownloadGameAssets", [this] { return DownloadGameAssets(); }, assetsFailed,
       needed},
      {"InitializeJackpots", "InitializeJackpots",
       [this] { return Get<IJackpotsModel>()->InitializeJackpots(); },
       tell("OnInitializeJackpotsFailed\n{0}", Error::ApplicationStart), needed},
      {"InitializeFaye", "InitializeFaye", atOnce([this] { Get<IFayeModel>()->StartFaye(); }), failed,
       needed},
      {"LoadLocaleAssets", nullptr, [this] { return LoadLocale(); }, failed, needed},
      {"PreloadTiles", "PreloadTiles", atOnce([this] { PreloadTiles(); }), failed, needed},
      {"PreloadUserAvatar", "Preload User Avatar",
       [this] { return Get<IUserAvatarModel>()->PreloadAvatar(); }, missing, dispensable},
      {"InitializeProfile", nullptr, [this] { return Get<IProfileModel>()->InitProfile(); }, missing,
       dispensable},
      {"InitializeUserFlags", nullptr, [this] { return Get<IUserFlagsModel>()->InitialiseUserFlags(); },
       missing, dispensable},
      {"InitializeClubs", nullptr, [this] { return Get<IClubsModel>()->InitClubs(); }, missing, dispensable},
      {"InitializeBalanceLevels", nullptr,
       [this] { return Get<IBalanceLevelModel>()->UpdateBalanceLevelList(); }, missing, dispensable},
      {"InitializeLeagues", nullptr, leagues, missing, dispensable},
      {"InitializeThermometer", nullptr, thermometer, missing, dispensable},
      {"LoadTutorial", "Load Tutorial", atOnce([this] { Get<ITutorialModel>()->Load(); }), failed, needed}};
}

Ref<Promise<>> ApplicationPreloaderPresenter::Run(const Step& step) {
  if (step.Beginning) Log::Info(this, step.Beginning);
  // PromiseOf turns an exception thrown by Begin into a failed promise, so throwing and failing
  // reach the same listener. That listener sits on the step's own promise and thus hears failures
  // that the chain is later spared.
  const auto begin = [&step] { return PromiseOf(step.Begin)->Fail(step.WhenFailed); };
  const auto outcome = Get<ILoadingFunnelInsightsModel>()->TrackEvent(begin, step.Name);
  // A needed step passes its failure on, which stops the chain. A dispensable one may fail or
  // hang, and the chain goes on after a limited wait.
  return step.IsNeeded ? outcome : WaitPatiently(outcome);
}

Ref<Promise<>> ApplicationPreloaderPresenter::DownloadProviderAssets() {
  const auto packages = Get<IGameAssetsModel>();
  const auto common = packages->DefaultCommonAsset();
  if (packages->IsLatestAssetLoaded(common)) return PromiseUtil::CreateSuccessfulPromise();
  // The download's own fraction goes to the bar unscaled: half a package shows 50% even if the
  // chain stood at 12%, and the bar falls back to 18% when the step ends.
  return packages->LoadAsset(common, true)
      ->Progress(this, &ApplicationPreloaderPresenter::ReportDownloadProgress);
}

Ref<Promise<>> ApplicationPreloaderPresenter::DownloadGameAssets() {
  const auto packages = Get<IGameAssetsModel>();
  const auto sequence = PromiseSequenceWithAutoProgressReporting::Make();
  const auto games = Get<IGameModel>()->GetGamesToDownloadOnDemand();
  for (const auto& game : *games) {
    const auto download = [this, packages, game] {
      Log::Info(this, "DownloadGameAsset {0}", game->InternalName);
      return PromiseOf([&] { return packages->LoadAsset(game, false); });
    };
    // The condition is evaluated while the sequence is built. Games already present get no share
    // of the progress: with three missing out of four, the bar moves in thirds.
    sequence->Chain(this, download, !packages->IsLatestAssetLoaded(game));
  }
  sequence->Progress(this, &ApplicationPreloaderPresenter::ReportDownloadProgress);
  return sequence->Do();
}

Ref<Promise<>> ApplicationPreloaderPresenter::LoadLocale() {
  const auto locale = Get<Norvik::ILocaleModel>();
  // The step ends with the reset. The promise of Load() is dropped, so its later failure doesn't
  // reach the step's listener.
  return locale->ResetLocale()->Then(this, [locale] { locale->Load(); });  // nobody waits for these texts
}

// Covers all games, not just those downloaded on demand. The loaded assets are discarded here; the
// calls are made for their effect on the cache.
void ApplicationPreloaderPresenter::PreloadTiles() {
  const auto assets = Get<Norvik::IAssetsModel>();
  const auto games = Get<IGameModel>()->Games();
  for (const auto& game : *games) {
    assets->LoadFromCache<Game>(LibraryPaths::GetGameTilePath(game->SpritesheetName.value_or("")));
  }
}

// Sorts a failed session from the specific to the general. The first two cases leave through a
// trigger, without error or restart. A null failure makes every cast null and so ends as
// ApplicationStart.
void ApplicationPreloaderPresenter::OnStartupFailed(const Failure& why) {
  Log::Info(this, "OnStartupFailed\n{0}", why);
  if (const auto outdated = dynamic_pointer_cast<const VersionRequiredException>(why)) {
    return UpdateRequired.Fire(outdated->Versioning);
  }
  if (const auto blocked = dynamic_pointer_cast<const AccountStatusException>(why)) {
    return UserBlocked.Fire(blocked->AccountStatus());
  }
  const auto refusal = dynamic_pointer_cast<const EbrixException>(why);
  if (!refusal) return RestartAfter(Error::ApplicationStart);
  if (refusal->Error == EbrixError::UserWithGivenTokenNotFound ||
      refusal->Error == EbrixError::AuthenticationFailed) {
    // The account is forgotten when the player dismisses the error, not when it appears.
    return ThrowError(ApplicationPreloaderError::StartupUnableToLocateAccountError,
                      {this, &ApplicationPreloaderPresenter::ForgetAccount});
  }
  RestartAfter(Error::ApplicationStartConnectionError);
}

void ApplicationPreloaderPresenter::OnDownloadAssetsFailed(const Failure& why) {
  Log::Info(this, "OnDownloadAssetsFailed\n{0}", why);
  const auto asset = dynamic_pointer_cast<const AssetException>(why);
  // A failure that isn't an AssetException counts as Unknown and ends as GenericAssetError,
  // without the extra warning.
  const auto error = asset ? asset->Error : GameAssetError::Unknown;
  if (error == GameAssetError::DeviceStorageFull) return RestartAfter(AssetError::DeviceStorageFull);
  if (error == GameAssetError::CorruptedZip) return RestartAfter(AssetError::CorruptedZip);
  if (asset) Log::Warn(this, "Unknown Exception: {0}", why);
  RestartAfter(AssetError::GenericAssetError);
}

void ApplicationPreloaderPresenter::RestartAfter(const Ref<const Error>& error) {
  ThrowError(error, {this, &ApplicationPreloaderPresenter::RestartApplication});
}

void ApplicationPreloaderPresenter::RestartApplication() { Get<IApplicationModel>()->RestartApplication(); }

// The token is cleared both in the running context and in the store, before the restart, so that
// the next start asks for a session without it.
void ApplicationPreloaderPresenter::ForgetAccount() {
  Get<IUserModel>()->ResetUser();
  GetVeltroContext()->App()->SetApiToken({});
  Get<IPersistentStoreModel>()->RemoveKey(ApplicationModel::ApiTokenKey);
  RestartApplication();
}

void ApplicationPreloaderView::Initialize() {
  Presenter()->Translate(*Prefab()->GameLogo, true);
  // Asked after Translate, so that a sprite set there counts; an image without one is hidden.
  Prefab()->GameLogo->SetEnabled(static_cast<bool>(Prefab()->GameLogo->Sprite()));
  // The immediate call fills bar and caption with the current value, as the first report may
  // already be past.
  Presenter()->LoadingProgress().AddListenerAndCallIt(this,
                                                      &ApplicationPreloaderView::OnLoadingProgressChanged);
}

void ApplicationPreloaderView::OnLoadingProgressChanged(float progress) {
  Prefab()->LoadingBar->SetFillAmount(progress);
  Prefab()->LoadingText->SetText(LoadingCaption(Translator(), progress));
}

}  // namespace Veltro
