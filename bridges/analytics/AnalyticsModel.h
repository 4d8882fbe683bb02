/*
 * Maps calls from the app to analytics events, with fixed action and item names and the call's
 * values as item ids. The framework's class comes first, and the app's own class extends it with
 * clubs, leagues, profiles and tutorials. Calls go through the LogEvent of the shared base, which
 * adds the balance and sends the event. The only state is three flags about the lobby, cleared by
 * Reset. The names are what the backend receives, so a changed string is a changed event there.
 */
#pragma once

#include "base/Format.h"
#include "bridges/analytics/AbstractAnalyticsModel.h"
#include "bridges/analytics/IAnalyticsModel.h"

namespace Veltro::Framework::Analytics {

// The interface is a virtual base so that the app's class below, which reaches it by two ways, has
// a single copy of it. The overrides here then also serve the app's wider interface.
class AnalyticsModel : public AbstractAnalyticsModel, public virtual IAnalyticsModel {
 public:
  // Forgets an open download too: if it completes or fails after the reset, nothing is logged
  // until a new start is told.
  void Reset() override { lobbyReadySent_ = lobbyIconReadySent_ = isDownloadingLobbyAssets_ = false; }

  // Turns true with the first LogLobbyReady after a reset. LogLobbyLoaded doesn't touch it.
  bool LobbyReadySent() const override { return lobbyReadySent_; }
  bool LobbyIconReadySent() const override { return lobbyIconReadySent_; }

  void LogLobbyLoaded() override { LogEvent("lobby_loaded"); }
  void LogLobbyReady() override;
  void LogLobbyIconReady(std::string_view iconType) override;
  // The action sent differs from the method's name, so look for lobby_flash_running in the data.
  void LogApplicationRunning() override { LogEvent("lobby_flash_running"); }
  void LogApplicationBackgrounded() override { LogEvent("app_backgrounded"); }
  void LogApplicationForegrounded() override { LogEvent("app_foregrounded"); }
  // Only the place that was left is told, as the item id; the event has no field for where the
  // player goes.
  void LogTransition(std::string_view fromLocation) override {
    LogEvent("transition", "previous_location", ToText(fromLocation));
  }
  void LogFayeConnectionError() override { LogEvent("faye_failed"); }

  // These three share isDownloadingLobbyAssets_. A start opens the download, and either of the
  // other two closes it.
  void LogAssetsLobbyStarted() override;
  void LogAssetsLobbyCompleted() override;
  void LogAssetsLobbyFailed(std::string_view error) override;
  // Unlike the lobby's downloads, those of games and of common assets have no flag, so each call
  // logs an event, repeated or not.
  void LogAssetsGameFailed(std::int32_t gameId) override {
    LogEvent("assets_game_failed", "game", ToText(gameId));
  }
  void LogAssetsCommonFailed(std::string_view error) override {
    LogEvent("assets_common_failed", "error", ToText(error));
  }

  // The item id is text, so the switch is told as 1 or 0, and by the state it is given rather than
  // the one before.
  void LogAudioToggled(bool isEnabled) override { LogEvent("audio", "enabled", isEnabled ? "1" : "0"); }
  void LogNotificationsToggled(bool isEnabled) override {
    LogEvent("notifications", "enabled", isEnabled ? "1" : "0");
  }
  void LogFeedbackFormOpened(std::string_view source) override {
    LogEvent("feedback_form_open", "source", ToText(source));
  }
  void LogIntercomHistoryOpen() override { LogEvent("intercom_history_open"); }
  void LogHandledErrorShown(std::string_view error) override {
    LogEvent("error_popup_shown", "error", ToText(error));
  }
  void LogFBConnectClicked() override { LogEvent("fb_connect_clicked"); }
  void LogFBLogoutClicked() override { LogEvent("fb_logout_clicked"); }
  void LogFbConnectMergeComplete() override { LogEvent("fb_connect_merge_complete"); }
  // The kind of share goes in the item type and the id stays at its default: a share of "level" is
  // sent with item_type level.
  void LogFacebookShare(std::string_view eventType) override { LogEvent("fb_share", ToText(eventType)); }
  void LogUserAccountDuplicated(std::string_view airApiToken) override;

  void LogCategorySelected(std::int32_t position) override {
    LogEvent("tab_selected", "position", ToText(position));
  }
  void LogCabinetSelected(std::int32_t gameId) override {
    LogEvent("cabinet_clicked", "game", ToText(gameId));
  }
  void LogJackpotNotificationClosed() override { LogEvent("jackpot_notification_closed"); }
  // The method says catalog but the event says catalogue, in both the action and the item type.
  // Opening and closing must keep the same spelling for the two to be matched.
  void LogCatalogOpened(std::string_view catalog) override {
    LogEvent("catalogue_open", "catalogue", ToText(catalog));
  }
  void LogCatalogClosed(std::string_view catalog) override {
    LogEvent("catalogue_closed", "catalogue", ToText(catalog));
  }
  // Sent as a click on the spin button, which is another action than buying or cancelling the
  // wheel.
  void LogUpsellTriggered() override { LogEvent("upsell_wheel_spin_button_clicked"); }
  void LogUpsellWheelBought() override { LogEvent("upsell_wheel_bought"); }
  void LogUpsellWheelCancelled() override { LogEvent("upsell_wheel_cancelled"); }
  // Here the second argument is an item type with no id.
  void LogPaymentResumptionStarted() override { LogEvent("resumption_started", "payment_resumption"); }
  void LogDailyWheelShown() override { LogEvent("daily_wheel_shown"); }
  void LogDailyWheelComplete() override { LogEvent("daily_wheel_complete"); }

  void LogGameWrapperLoadingCompleted(std::int32_t gameId) override {
    LogEvent("wrapper_loading_completed", "game", ToText(gameId));
  }
  // The number is passed on as text without being checked or translated.
  void LogPavexRecoveryStatus(std::int32_t status) override {
    LogEvent("pavex_recovery_status", "status", ToText(status));
  }
  // These five use halden as the item type. Those about a game put its id in the item id, and the
  // connection events leave it at its default.
  void LogHaldenConnectionDropped(std::uint32_t consecutiveEventCount, double secondsSinceRecovered) override;
  void LogHaldenConnectionRecovered(double secondsSinceDropped) override;
  void LogHaldenRecoveryStarted(std::int32_t gameId, const Text& sessionId) override;
  void LogHaldenRecoveryEnded(std::int32_t gameId, const Text& sessionId, bool success) override;
  void LogHaldenError(std::int32_t gameId, std::int32_t errorCode) override;

 private:
  bool lobbyReadySent_ = false;
  bool lobbyIconReadySent_ = false;
  // True from a logged start until the completion, the failure or a reset.
  bool isDownloadingLobbyAssets_ = false;
};

}  // namespace Veltro::Framework::Analytics

namespace Veltro::Analytics {

// Final, and the one that implements both interfaces in full. What isn't overridden here comes
// from the framework's class.
class AnalyticsModel final : public Framework::Analytics::AnalyticsModel, public virtual IAnalyticsModel {
 public:
  void LogSkipDailyWheel() override { LogEvent("daily_wheel_skip"); }
  // The club events differ only in their action, so they go through LogClub, which keeps the item
  // type the same for all of them.
  void LogEnterClubHome(std::int32_t clubId) override { LogClub("club_home_screen", clubId); }
  void LogEnterMissionScreen(std::int32_t clubId) override { LogClub("club_mission_screen", clubId); }
  void LogOpenChatRoom(std::int32_t clubId) override { LogClub("club_chat_started", clubId); }
  void LogEnterChatMessage(std::int32_t clubId) override { LogClub("club_chat_message", clubId); }
  void LogCloseChatRoom(std::int32_t clubId) override { LogClub("club_chat_closed", clubId); }
  void LogLeaderboardPayouts(std::int32_t clubId) override { LogClub("leaderboard_payout", clubId); }
  void LogLeaderboardFindMe(std::int32_t clubId) override { LogClub("find_me", clubId); }
  void LogLeaderboardRewardsPopUp(std::int32_t clubId) override {
    LogClub("leaderboard_reward_popup", clubId);
  }
  // Takes 64 bits where the other ids here have 32, so an id such as 12345678901 must not be
  // narrowed on its way.
  void LogEnterYourProfileScreen(std::int64_t profileId) override {
    LogEvent("own_profile_screen", "Profile", ToText(profileId));
  }
  void LogEnterOtherProfileScreen(std::int32_t memberId) override {
    LogEvent("member_profile_screen", "Member", ToText(memberId));
  }
  // League events must use LogLeague even though they take a club's id as well; LogClub would send
  // them with the wrong item type.
  void LogEnterLeagueLeaderboardTab(std::int32_t clubId) override { LogLeague("league_leaderboard", clubId); }
  void LogEnterLeagueOverview(std::int32_t clubId) override { LogLeague("leagues_overview", clubId); }
  void LogEnterLeagueRewardPopup(std::int32_t clubId) override {
    LogLeague("leagues_reward_collect_popup", clubId);
  }
  void LogEnterLeagueRewardPayout(std::int32_t clubId) override {
    LogLeague("leagues_reward_payout", clubId);
  }
  void LogLeagueUserFindMeUsed(std::int32_t clubId) override { LogLeague("leagues_find_me", clubId); }
  void LogEnterHallOfFame() override { LogEvent("hall_of_fame_open"); }
  void LogBalanceLevelChanged(std::int32_t balanceLevelId, std::int64_t balanceChange,
                              std::int64_t newBalance) override;
  // Closing is told as tutorial_close and switching as tutorial_seen, each with the tab as its id.
  void LogTutorialClose(std::string_view tab) override { LogClubTutorial(tab, "tutorial_close"); }
  void LogTutorialTabSwitch(std::string_view tab) override { LogClubTutorial(tab, "tutorial_seen"); }
  // Shares the action of a tab switch; only the fixed id club_admin_tutorial tells the two apart.
  void LogClubAdminTutorialSeen() override { LogClubTutorial("club_admin_tutorial", "tutorial_seen"); }
  void LogResponsiblePlayClicked() override { LogEvent("rg_link_clicked"); }
  void LogNoSellDataClicked() override { LogEvent("dnsmpi_link_clicked"); }

 private:
  // The backend knows the clubs of leagues by another type.
  void LogClub(const char* action, std::int32_t clubId) { LogEvent(action, "Club", ToText(clubId)); }
  // For club 7, LogClub sends item type Club and this one club_id, both with item id 7.
  void LogLeague(const char* action, std::int32_t clubId) { LogEvent(action, "club_id", ToText(clubId)); }
  // Takes the item first and the action second, the other way round from the two helpers above.
  void LogClubTutorial(std::string_view item, const char* action) {
    LogEvent(action, "tutorial", ToText(item));
  }
};

}  // namespace Veltro::Analytics
