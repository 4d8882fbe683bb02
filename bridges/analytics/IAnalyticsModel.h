/*
 * Declares the operations by which the app reports events, without saying how they are sent. The
 * framework's interface has the general ones, and the app's interface extends it with those of its
 * own features. Callers hand over plain values such as ids, positions and names; the
 * implementation chooses the names and fields of the event. Apart from the two questions about the
 * lobby, the operations return nothing, so a caller isn't told whether an event was sent.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "base/Text.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro::Framework::Analytics {

// One operation for each event that analytics knows.
class IAnalyticsModel : public virtual IModel {
 public:
  virtual bool LobbyReadySent() const = 0;      // since the last start
  // Kept apart from LobbyReadySent: each turns true only by its own log call.
  virtual bool LobbyIconReadySent() const = 0;  // since the last start, too

  virtual void LogLobbyLoaded() = 0;
  // Also makes LobbyReadySent true, which LogLobbyLoaded does not.
  virtual void LogLobbyReady() = 0;
  // Makes LobbyIconReadySent true whatever the icon type, so the answer doesn't tell which icon
  // was ready.
  virtual void LogLobbyIconReady(std::string_view iconType) = 0;
  virtual void LogApplicationRunning() = 0;
  virtual void LogApplicationBackgrounded() = 0;
  virtual void LogApplicationForegrounded() = 0;
  virtual void LogTransition(std::string_view fromLocation) = 0;
  virtual void LogFayeConnectionError() = 0;

  // One download at a time: what doesn't begin or end one is no event.
  virtual void LogAssetsLobbyStarted() = 0;
  // Ends the open download, so a failure reported after it is dropped until another start.
  virtual void LogAssetsLobbyCompleted() = 0;
  // Ends it as well: after a failure, a retry has to report a new start or its completion won't be
  // logged.
  virtual void LogAssetsLobbyFailed(std::string_view error) = 0;
  // Not tied to a start, so it is logged each time, and tells the game but not the reason.
  virtual void LogAssetsGameFailed(std::int32_t gameId) = 0;
  // Tells the reason. It neither needs nor ends a download of the lobby.
  virtual void LogAssetsCommonFailed(std::string_view error) = 0;

  // Takes the new state, not the old one.
  virtual void LogAudioToggled(bool isEnabled) = 0;
  virtual void LogNotificationsToggled(bool isEnabled) = 0;
  virtual void LogFeedbackFormOpened(std::string_view source) = 0;
  virtual void LogIntercomHistoryOpen() = 0;
  virtual void LogHandledErrorShown(std::string_view error) = 0;
  virtual void LogFBConnectClicked() = 0;
  virtual void LogFBLogoutClicked() = 0;
  virtual void LogFbConnectMergeComplete() = 0;
  virtual void LogFacebookShare(std::string_view eventType) = 0;
  // The implementation sends a digest of the token, so pass the token as it is, not hashed
  // beforehand.
  virtual void LogUserAccountDuplicated(std::string_view airApiToken) = 0;  // which isn't told itself

  virtual void LogCategorySelected(std::int32_t position) = 0;  // of its tab
  virtual void LogCabinetSelected(std::int32_t gameId) = 0;     // its page was opened
  virtual void LogJackpotNotificationClosed() = 0;
  virtual void LogCatalogOpened(std::string_view catalog) = 0;
  virtual void LogCatalogClosed(std::string_view catalog) = 0;
  virtual void LogUpsellTriggered() = 0;  // the player turns the wheel after a purchase
  virtual void LogUpsellWheelBought() = 0;
  virtual void LogUpsellWheelCancelled() = 0;
  virtual void LogPaymentResumptionStarted() = 0;
  virtual void LogDailyWheelShown() = 0;
  virtual void LogDailyWheelComplete() = 0;

  virtual void LogGameWrapperLoadingCompleted(std::int32_t gameId) = 0;
  virtual void LogPavexRecoveryStatus(std::int32_t status) = 0;  // the kit's number
  // Of web-hosted games. Seconds are 0 where there was nothing to count from.
  virtual void LogHaldenConnectionDropped(std::uint32_t consecutiveEventCount,
                                          double secondsSinceRecovered) = 0;
  // Counted from the last drop, while the event above counts from the last recovery.
  virtual void LogHaldenConnectionRecovered(double secondsSinceDropped) = 0;
  // Start and end both carry the game and the session, by which the two can be paired.
  virtual void LogHaldenRecoveryStarted(std::int32_t gameId, const Text& sessionId) = 0;
  // Reported for failures too, with success false.
  virtual void LogHaldenRecoveryEnded(std::int32_t gameId, const Text& sessionId, bool success) = 0;
  // Carries no session, so an error can be matched to a game but not to one recovery.
  virtual void LogHaldenError(std::int32_t gameId, std::int32_t errorCode) = 0;
};

}  // namespace Veltro::Framework::Analytics

namespace Veltro::Analytics {

// And the events of this app's own features.
class IAnalyticsModel : public virtual Framework::Analytics::IAnalyticsModel {
 public:
  virtual void LogSkipDailyWheel() = 0;
  virtual void LogEnterClubHome(std::int32_t clubId) = 0;
  // This and the other club operations take the id of the club, not of the player.
  virtual void LogEnterMissionScreen(std::int32_t clubId) = 0;
  virtual void LogOpenChatRoom(std::int32_t clubId) = 0;
  virtual void LogEnterChatMessage(std::int32_t clubId) = 0;
  virtual void LogCloseChatRoom(std::int32_t clubId) = 0;
  virtual void LogLeaderboardPayouts(std::int32_t clubId) = 0;
  virtual void LogLeaderboardFindMe(std::int32_t clubId) = 0;
  virtual void LogLeaderboardRewardsPopUp(std::int32_t clubId) = 0;
  // The only profile id with 64 bits; the one for other members below has 32.
  virtual void LogEnterYourProfileScreen(std::int64_t profileId) = 0;
  virtual void LogEnterOtherProfileScreen(std::int32_t memberId) = 0;
  // The league operations take a club's id too, but the backend gets it under another item type
  // than for the club operations.
  virtual void LogEnterLeagueLeaderboardTab(std::int32_t clubId) = 0;
  virtual void LogEnterLeagueOverview(std::int32_t clubId) = 0;
  virtual void LogEnterLeagueRewardPopup(std::int32_t clubId) = 0;
  virtual void LogEnterLeagueRewardPayout(std::int32_t clubId) = 0;
  virtual void LogLeagueUserFindMeUsed(std::int32_t clubId) = 0;
  virtual void LogEnterHallOfFame() = 0;
  // newBalance is the balance the player sees, which may differ from the server's. It is sent in
  // place of the server's figure, so pass the balance after the change: 250 more on 5000 is 5250.
  virtual void LogBalanceLevelChanged(std::int32_t balanceLevelId, std::int64_t balanceChange,
                                      std::int64_t newBalance) = 0;
  virtual void LogTutorialClose(std::string_view tab) = 0;
  // Reaches the backend under the same action as the admin tutorial below, with the tab as its id.
  virtual void LogTutorialTabSwitch(std::string_view tab) = 0;
  // Takes no tab, since the implementation sends a fixed id.
  virtual void LogClubAdminTutorialSeen() = 0;
  virtual void LogResponsiblePlayClicked() = 0;
  virtual void LogNoSellDataClicked() = 0;
};

}  // namespace Veltro::Analytics
