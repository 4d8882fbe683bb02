#pragma once

#include "bridges/analytics/AbstractAnalyticsModel.h"
#include "bridges/analytics/IAnalyticsModel.h"

namespace Veltro::Framework::Analytics {

// Writes the events to the log.
class AnalyticsModel : public AbstractAnalyticsModel, public virtual IAnalyticsModel {
 public:
  void Reset() override { lobbyReadySent_ = lobbyIconReadySent_ = false; }

  bool LobbyReadySent() const override { return lobbyReadySent_; }

  void LogLobbyReady() override;
  bool LobbyIconReadySent() const override { return lobbyIconReadySent_; }
  void LogLobbyIconReady(std::string_view iconType) override;
  void LogDailyWheelShown() override;
  void LogDailyWheelComplete() override;
  void LogCatalogOpened(std::string_view catalog) override;
  void LogCatalogClosed(std::string_view catalog) override;
  void LogUpsellTriggered() override;
  void LogPaymentResumptionStarted() override;
  void LogFeedbackFormOpened(std::string_view source) override;
  void LogAssetsGameFailed(std::int32_t gameId) override;
  void LogAssetsCommonFailed(std::string_view error) override;
  void LogLobbyLoaded() override;
  void LogTransition(std::string_view fromLocation) override;
  void LogApplicationBackgrounded() override;
  void LogApplicationForegrounded() override;
  void LogHandledErrorShown(std::string_view error) override;

  void LogFBConnectClicked() override;
  void LogCategorySelected(std::int32_t position) override;
  void LogAudioToggled(bool isEnabled) override;
  void LogCabinetSelected(std::int32_t gameId) override;

  void LogGameWrapperLoadingCompleted(std::int32_t gameId) override;
  void LogPavexRecoveryStatus(std::int32_t status) override;
  void LogHaldenConnectionDropped(std::uint32_t consecutiveEventCount, double secondsSinceRecovered) override;
  void LogHaldenConnectionRecovered(double secondsSinceDropped) override;
  void LogHaldenRecoveryStarted(std::int32_t gameId, const Text& sessionId) override;
  void LogHaldenRecoveryEnded(std::int32_t gameId, const Text& sessionId, bool success) override;
  void LogHaldenError(std::int32_t gameId, std::int32_t errorCode) override;

 private:
  bool lobbyReadySent_ = false;
  bool lobbyIconReadySent_ = false;
};

}  // namespace Veltro::Framework::Analytics

namespace Veltro::Analytics {

class AnalyticsModel final : public Framework::Analytics::AnalyticsModel, public virtual IAnalyticsModel {
 public:
  void LogEnterYourProfileScreen(std::int64_t profileId) override;
  void LogResponsiblePlayClicked() override;
  void LogSkipDailyWheel() override;
  void LogBalanceLevelChanged(std::int32_t balanceLevelId, std::int64_t balanceChange,
                              std::int64_t newBalance) override;
  void LogNoSellDataClicked() override;

  void LogEnterClubHome(std::int32_t clubId) override;
  void LogEnterMissionScreen(std::int32_t clubId) override;
  void LogOpenChatRoom(std::int32_t clubId) override;
  void LogEnterChatMessage(std::int32_t clubId) override;
  void LogCloseChatRoom(std::int32_t clubId) override;
  void LogLeaderboardPayouts(std::int32_t clubId) override;
  void LogLeaderboardRewardsPopUp(std::int32_t clubId) override;
  void LogLeaderboardFindMe(std::int32_t clubId) override;
  void LogEnterOtherProfileScreen(std::int32_t memberId) override;
  void LogEnterLeagueLeaderboardTab(std::int32_t clubId) override;
  void LogEnterLeagueOverview(std::int32_t clubId) override;
  void LogEnterLeagueRewardPayout(std::int32_t clubId) override;
  void LogEnterLeagueRewardPopup(std::int32_t clubId) override;
  void LogLeagueUserFindMeUsed(std::int32_t clubId) override;
  void LogEnterHallOfFame() override;
  // These reach the backend, too.
  void LogTutorialClose(std::string_view tab) override;
  void LogTutorialTabSwitch(std::string_view tab) override;
  void LogClubAdminTutorialSeen() override;

 private:
  void LogClubTutorial(std::string_view item, const char* action);
};

}  // namespace Veltro::Analytics
