/*
 * Puts together a small app for tests: telemetry that writes reports into a list, pushes that
 * connect at once, a wallet, a sign-in and a configuration with simple answers, next to the real
 * error, application and foreground models. TestModels registers the services in a context, hands
 * that to the locator and then adds the models. Tests set public fields, act through the
 * interfaces and read what was recorded.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "backend/api/TestAnalyticsEvents.h"
#include "backend/api/TestEbrix.h"
#include "backend/api/TestNetwork.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "bridges/analytics/IInsightsModel.h"
#include "bridges/realtime/IFayeModel.h"
#include "bridges/social/IFacebookModel.h"
#include "bridges/telemetry/INewRelicModel.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "framework/app/ForegroundService.h"
#include "framework/app/IApplicationConfigurationModel.h"
#include "framework/app/PallowApplicationModel.h"
#include "framework/app/TestStorefront.h"
#include "framework/errors/ErrorModel.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/device/EngineLog.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {

// Writes down what would leave the device.
class TestTelemetry final : public Model,
                            public virtual INewRelicModel,
                            public virtual IInsightsModel,
                            public virtual Analytics::IAnalyticsModel {
 public:
  // One list for all three interfaces, in the order of the calls. Tests compare these texts, so a
  // change of wording here changes what they must expect. LobbyReadySent and LobbyIconReadySent
  // search the list too, so clearing it makes both answer false again.
  std::vector<std::string> Sent;
  bool Offline = false;  // then each report ends in an error line

  // The message is noted even when Offline is set, and the second argument is dropped. The error
  // line comes after the entry: if error lines were themselves reported, each report would cause
  // the next, and the list would show it.
  void ReportException(std::string_view message, std::string_view) override {
    Sent.emplace_back(message);
    if (Offline) Lumen::EngineLog::Error("Nothing was reported");
  }
  // Interactions, traced methods and insights leave no entry, so a test can't check them through
  // Sent.
  void StartInteraction(NewRelicInteraction) override {}
  void StartInteraction(NewRelicInteraction, const Ref<Promise<>>&) override {}
  void CompleteInteraction() override {}
  void TraceMethod(NewRelicMethod) override {}
  void LogInsight(const IInsight&) override {}
  bool LobbyReadySent() const override { return std::ranges::find(Sent, "lobby_ready") != Sent.end(); }
  // Doesn't look whether it was called before. A caller that forgets to ask LobbyReadySent shows
  // up as a second entry.
  void LogLobbyReady() override { Sent.emplace_back("lobby_ready"); }
  // Answers for one icon only. The text must match what LogLobbyIconReady builds: "special_offer"
  // becomes "icon special_offer", while another type leaves this false.
  bool LobbyIconReadySent() const override {
    return std::ranges::find(Sent, "icon special_offer") != Sent.end();
  }
  void LogLobbyIconReady(std::string_view iconType) override { Sent.push_back(Format("icon {0}", iconType)); }
  void LogDailyWheelShown() override { Sent.emplace_back("wheel shown"); }
  void LogDailyWheelComplete() override { Sent.emplace_back("wheel complete"); }
  void LogSkipDailyWheel() override { Sent.emplace_back("wheel skipped"); }
  void LogCatalogOpened(std::string_view catalog) override { Sent.push_back(Format("{0} opened", catalog)); }
  void LogCatalogClosed(std::string_view catalog) override { Sent.push_back(Format("{0} closed", catalog)); }
  // Mind the wording: this call is noted as "wheel bought", while LogUpsellWheelBought is noted as
  // "upsell bought".
  void LogUpsellTriggered() override { Sent.emplace_back("wheel bought"); }
  void LogPaymentResumptionStarted() override { Sent.emplace_back("resumption started"); }
  void LogFeedbackFormOpened(std::string_view source) override {
    Sent.push_back(Format("feedback from {0}", source));
  }
  // The entry keeps the order of the arguments: id 3, change 50 and balance 200 give "balance
  // level 3 by 50 at 200".
  void LogBalanceLevelChanged(std::int32_t id, std::int64_t change, std::int64_t balance) override {
    Sent.push_back(Format("balance level {0} by {1} at {2}", id, change, balance));
  }
  void LogAssetsGameFailed(std::int32_t gameId) override {
    Sent.push_back("assets failed of game " + std::to_string(gameId));
  }
  void LogAssetsCommonFailed(std::string_view error) override {
    Sent.push_back("common assets failed: " + std::string(error));
  }
  // Another text than "lobby_ready", so this call alone doesn't make LobbyReadySent true.
  void LogLobbyLoaded() override { Sent.emplace_back("lobby_loaded"); }
  void LogTransition(std::string_view from) override {
    Sent.push_back("transition from " + std::string(from));
  }
  void LogApplicationBackgrounded() override { Sent.emplace_back("app_backgrounded"); }
  void LogApplicationForegrounded() override { Sent.emplace_back("app_foregrounded"); }
  // Noted without a prefix, just as in ReportException, so the entry alone doesn't tell which of
  // the two was called.
  void LogHandledErrorShown(std::string_view error) override { Sent.emplace_back(error); }
  void LogFBConnectClicked() override { Sent.emplace_back("facebook"); }
  void LogCategorySelected(std::int32_t position) override { Sent.push_back(Format("tab {0}", position)); }
  void LogAudioToggled(bool isEnabled) override { Sent.emplace_back(isEnabled ? "audio on" : "audio off"); }
  void LogEnterYourProfileScreen(std::int64_t profileId) override {
    Sent.push_back(Format("own profile {0}", profileId));
  }
  void LogResponsiblePlayClicked() override { Sent.emplace_back("responsible play"); }
  void LogNoSellDataClicked() override { Sent.emplace_back("data not for sale"); }
  void LogCabinetSelected(std::int32_t gameId) override { Sent.push_back(Format("cabinet {0}", gameId)); }
  // The club's id ends the entry, here and in the other club events that are given one, so a test
  // with two clubs can tell them apart.
  void LogEnterClubHome(std::int32_t clubId) override {
    Sent.push_back(Format("club_home_screen {0}", clubId));
  }
  void LogEnterMissionScreen(std::int32_t clubId) override {
    Sent.push_back(Format("club_mission_screen {0}", clubId));
  }
  void LogOpenChatRoom(std::int32_t clubId) override {
    Sent.push_back(Format("club_chat_started {0}", clubId));
  }
  void LogEnterChatMessage(std::int32_t clubId) override {
    Sent.push_back(Format("club_chat_message {0}", clubId));
  }
  void LogCloseChatRoom(std::int32_t clubId) override {
    Sent.push_back(Format("club_chat_closed {0}", clubId));
  }
  void LogLeaderboardPayouts(std::int32_t clubId) override {
    Sent.push_back(Format("leaderboard_payout {0}", clubId));
  }
  void LogLeaderboardRewardsPopUp(std::int32_t clubId) override {
    Sent.push_back(Format("leaderboard_reward_popup {0}", clubId));
  }
  void LogLeaderboardFindMe(std::int32_t clubId) override { Sent.push_back(Format("find_me {0}", clubId)); }
  // The number is the member's id here, not the club's.
  void LogEnterOtherProfileScreen(std::int32_t memberId) override {
    Sent.push_back(Format("member_profile_screen {0}", memberId));
  }
  void LogEnterLeagueLeaderboardTab(std::int32_t clubId) override {
    Sent.push_back(Format("league_leaderboard {0}", clubId));
  }
  void LogEnterLeagueOverview(std::int32_t clubId) override {
    Sent.push_back(Format("leagues_overview {0}", clubId));
  }
  void LogEnterLeagueRewardPayout(std::int32_t clubId) override {
    Sent.push_back(Format("leagues_reward_payout {0}", clubId));
  }
  void LogEnterLeagueRewardPopup(std::int32_t clubId) override {
    Sent.push_back(Format("leagues_reward_collect_popup {0}", clubId));
  }
  // Differs from the "find_me" of LogLeaderboardFindMe only by its prefix, so a search for part of
  // the text would find both.
  void LogLeagueUserFindMeUsed(std::int32_t clubId) override {
    Sent.push_back(Format("leagues_find_me {0}", clubId));
  }
  void LogEnterHallOfFame() override { Sent.emplace_back("hall_of_fame_open"); }
  void LogTutorialClose(std::string_view tab) override { Sent.push_back(Format("read about {0}", tab)); }
  void LogTutorialTabSwitch(std::string_view tab) override { Sent.push_back(Format("help about {0}", tab)); }
  void LogClubAdminTutorialSeen() override { Sent.emplace_back("help about club administration"); }
  void LogGameWrapperLoadingCompleted(std::int32_t gameId) override {
    Sent.push_back(Format("loaded game {0}", gameId));
  }
  void LogPavexRecoveryStatus(std::int32_t status) override {
    Sent.push_back(Format("recovery status {0}", status));
  }
  void LogHaldenConnectionDropped(std::uint32_t count, double seconds) override {
    Sent.push_back(Format("drop {0} after {1} s", count, seconds));
  }
  void LogHaldenConnectionRecovered(double seconds) override {
    Sent.push_back(Format("connected after {0} s", seconds));
  }
  // The text argument is left out of the entry, here and when the recovery ends; only the game's
  // id can be checked.
  void LogHaldenRecoveryStarted(std::int32_t gameId, const Text&) override {
    Sent.push_back(Format("recovery of game {0}", gameId));
  }
  void LogHaldenRecoveryEnded(std::int32_t gameId, const Text&, bool success) override {
    Sent.push_back(Format("recovery of game {0} ended: {1}", gameId, success));
  }
  // The code is written before the game, the reverse of the parameters: game 12 with code 5 gives
  // "error 5 of game 12".
  void LogHaldenError(std::int32_t gameId, std::int32_t code) override {
    Sent.push_back(Format("error {0} of game {1}", code, gameId));
  }
  void LogApplicationRunning() override { Sent.emplace_back("running"); }
  void LogFayeConnectionError() override { Sent.emplace_back("no pushes"); }
  void LogAssetsLobbyStarted() override { Sent.emplace_back("lobby assets"); }
  void LogAssetsLobbyCompleted() override { Sent.emplace_back("lobby assets complete"); }
  void LogAssetsLobbyFailed(std::string_view error) override {
    Sent.push_back(Format("lobby assets failed: {0}", error));
  }
  void LogNotificationsToggled(bool isEnabled) override {
    Sent.emplace_back(isEnabled ? "notifications on" : "notifications off");
  }
  void LogIntercomHistoryOpen() override { Sent.emplace_back("conversations"); }
  void LogFBLogoutClicked() override { Sent.emplace_back("facebook left"); }
  void LogFbConnectMergeComplete() override { Sent.emplace_back("facebook merged"); }
  void LogFacebookShare(std::string_view eventType) override {
    Sent.push_back(Format("shared {0}", eventType));
  }
  // Notes only that it happened; the text passed in is dropped.
  void LogUserAccountDuplicated(std::string_view) override { Sent.emplace_back("account twice"); }
  void LogJackpotNotificationClosed() override { Sent.emplace_back("jackpot closed"); }
  void LogUpsellWheelBought() override { Sent.emplace_back("upsell bought"); }
  void LogUpsellWheelCancelled() override { Sent.emplace_back("upsell cancelled"); }
};

// Connects as soon as it is started.
class TestPushes final : public Model, public virtual IFayeModel {
 public:
  bool IsConnected() const override { return isConnected_; }
  Ref<IFayeConfiguration> FayeConfiguration() const override { return configuration_; }
  // Kept just to be handed back. StartFaye connects without looking at it, so a test needn't set
  // one.
  void SetFayeConfiguration(Ref<IFayeConfiguration> configuration) override {
    configuration_ = std::move(configuration);
  }
  // Has no condition of its own: a call while already connected raises Connected once more.
  void TryConnectFaye() override { StartFaye(); }
  void StartFaye() override {
    // Set before the event, so that a listener who asks IsConnected already gets true.
    isConnected_ = true;
    Connected.Raise();
  }
  // Raises nothing; only the answer of IsConnected changes.
  void StopFaye() override { isConnected_ = false; }

 private:
  bool isConnected_ = false;
  Ref<IFayeConfiguration> configuration_;
};

// A wallet whose balances are plain values in memory. The two are independent: amounts move the
// display balance only, and the server balance changes when a test sets it. It can be derived from
// where a test needs other behaviour.
class TestWallet : public Model, public TestStorefront {
 public:
  bool Purchasing = false;
  // Each call adds its word and a space, so initialising and then synchronising gives "initialise
  // synchronise ", with the space at the end to be expected too.
  std::string Calls;

  MutableBindableProperty<std::int64_t> Server, Display;

  IBindableProperty<std::int64_t>& ServerBalance() override { return Server; }
  IBindableProperty<std::int64_t>& DisplayBalance() override { return Display; }
  // Only noted: with 100 in Server and 0 in Display, Display is still 0 afterwards.
  void SynchronizeDisplayBalance() override { Calls += "synchronise "; }
  // There is no lower limit: 30 less 50 gives -20.
  void DecrementDisplayBalance(std::int64_t amount) override { Display.SetValue(Display.Value() - amount); }
  void IncrementDisplayBalance(std::int64_t amount) override { Display.SetValue(Display.Value() + amount); }
  Ref<Promise<>> InitializeWallet() override {
    // Noted before the storefront's own initialisation starts, whose promise is passed on
    // unchanged.
    Calls += "initialise ";
    return TestStorefront::InitializeWallet();
  }
  bool IsPurchasing() const override { return Purchasing; }
};

// Nobody signs in, unless the test says that somebody tries to.
class TestSignIn : public Model, public virtual IFacebookModel {
 public:
  // Changes the answer of IsAttemptingLogin alone; IsLoggedIn stays false whatever is set here.
  bool Attempting = false;

  bool IsAttemptingLogin() const override { return Attempting; }
  bool HasLoggedInBefore() const override { return false; }
  bool IsLoggedIn() const override { return false; }
  bool IsLogoutSupported() const override { return false; }
  // Gives an empty reference here, as Login and LogoutCurrentUser do, not a promise that is
  // already fulfilled. Code that waits for a result needs a derived class that returns one.
  Ref<Promise<>> InitializeFacebook() override { return {}; }
  Ref<Promise<bool>> Login() override { return {}; }
  Ref<Promise<>> LogoutCurrentUser() override { return {}; }
  void RefreshUser() override {}
  void Logout() override {}
  void ShareToWall(const Ref<IFacebookPost>&) override {}
  // A test can set a user or a picture to reach those bound to it, though IsLoggedIn goes on
  // answering false.
  MutableBindableProperty<Ref<IFacebookUser>> Person;
  MutableBindableProperty<Ref<Lumen::Texture>> Picture;
  IBindableProperty<Ref<IFacebookUser>>& User() override { return Person; }
  IBindableProperty<Ref<Lumen::Texture>>& UserImage() override { return Picture; }
};

// Fixed answers, apart from the host. The two version numbers differ in their last part, 2.7.0 and
// 2.7.15, so that a mix-up of them shows.
class TestConfiguration final : public Model, public virtual IApplicationConfigurationModel {
 public:
  // Read at each call of EbrixHost. A ModelClientAddress copies it when session data arrives, so a
  // later change reaches that client only with the next session data.
  std::string Host = "https://backend.example";

  bool Automation() const override { return false; }
  std::string EbrixVersionNumber() const override { return "2.7.0"; }
  std::string VersionNumber() const override { return "2.7.15"; }
  std::string BuildNumber() const override { return ""; }
  bool BuildNumberEnabled() const override { return false; }
  std::string EbrixHost() const override { return Host; }
  float CanvasScaleFactor() const override { return 1; }
  float GameXOffset() const override { return 0; }
  float GameYOffset() const override { return 0; }
  EnvironmentType Environment() const override { return EnvironmentType::Uat; }
};

// The models that watchers work with, and the services that those need, for tests.
class TestModels : public ModelLocator {
 public:
  // Made together with the object, and the same instances are registered in CreateModels, so what
  // a test prepares on them is what the models meet.
  const Ref<TestEbrix> Ebrix = MakeRef<TestEbrix>();
  const Ref<TestNetwork> Network = MakeRef<TestNetwork>();
  const Ref<Veltro::VeltroContext> Context = MakeRef<Veltro::VeltroContext>();

  // The backend says after how long in the background the app starts anew.
  void SetReinitInterval(std::int32_t seconds) const {
    const auto settings = MakeRef<ServerConfiguration>();
    settings->ReinitInterval = seconds;
    const auto data = MakeRef<InitData>();
    data->Settings = settings;
    // Goes through the router, which CreateModels registers, so the models must have been created.
    // Everybody subscribed to IInitData is told, not only those interested in the interval, and
    // the other fields keep their initial values.
    Context->Router()->Publish<IInitData>(data);
  }

 protected:
  // The order matters: the services are registered and the context is set before the first model
  // is added, so that a model can reach them from its initialisation on. A service that a further
  // model needs belongs above SetVeltroContext.
  void CreateModels() override {
    Context->Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
    Context->Register<IEbrixService>(ServiceType::Public, Ebrix);
    Context->Register<INetworkReachability>(ServiceType::Public, Network);
    Context->Register<IAnalyticsEventService>(ServiceType::Public, MakeRef<TestAnalyticsEvents>());
    Context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>());
    SetVeltroContext(Context);
    AddModel<TestConfiguration>();
    AddModel<ErrorModel>();
    AddModel<TestTelemetry>();
    AddModel<PallowApplicationModel>();
    AddModel<TestPushes>();
    AddModel<TestWallet>();
    AddModel<TestSignIn>();
    AddModel<ForegroundService>();
  }
};

}  // namespace Veltro
