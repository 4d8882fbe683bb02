#include "bridges/analytics/AnalyticsModel.h"

#include "core/log/Log.h"

namespace Veltro::Framework::Analytics {

void AnalyticsModel::LogLobbyReady() {
  Log::Info(this, "lobby_ready");
  lobbyReadySent_ = true;
}
void AnalyticsModel::LogLobbyIconReady(std::string_view iconType) {
  Log::Info(this, "lobby_icon_ready, icon_type: {0}", iconType);
  lobbyIconReadySent_ = true;
}
void AnalyticsModel::LogDailyWheelShown() { Log::Info(this, "daily_wheel_shown"); }
void AnalyticsModel::LogDailyWheelComplete() { Log::Info(this, "daily_wheel_complete"); }
void AnalyticsModel::LogCatalogOpened(std::string_view catalog) {
  Log::Info(this, "catalogue_open, catalogue: {0}", catalog);
}
void AnalyticsModel::LogCatalogClosed(std::string_view catalog) {
  Log::Info(this, "catalogue_closed, catalogue: {0}", catalog);
}
void AnalyticsModel::LogUpsellTriggered() { Log::Info(this, "upsell_wheel_spin_button_clicked"); }
void AnalyticsModel::LogPaymentResumptionStarted() { Log::Info(this, "resumption_started"); }
void AnalyticsModel::LogFeedbackFormOpened(std::string_view source) {
  Log::Info(this, "feedback_form_open, source: {0}", source);
}
void AnalyticsModel::LogAssetsGameFailed(std::int32_t gameId) {
  Log::Info(this, "assets_game_failed, game: {0}", gameId);
}
void AnalyticsModel::LogAssetsCommonFailed(std::string_view error) {
  Log::Info(this, "assets_common_failed, error: {0}", error);
}
void AnalyticsModel::LogLobbyLoaded() { Log::Info(this, "lobby_loaded"); }
void AnalyticsModel::LogTransition(std::string_view fromLocation) {
  Log::Info(this, "transition, previous_location: {0}", fromLocation);
}
void AnalyticsModel::LogApplicationBackgrounded() { Log::Info(this, "app_backgrounded"); }
void AnalyticsModel::LogApplicationForegrounded() { Log::Info(this, "app_foregrounded"); }
void AnalyticsModel::LogHandledErrorShown(std::string_view error) {
  Log::Info(this, "error_popup_shown: {0}", error);
}
void AnalyticsModel::LogFBConnectClicked() { Log::Info(this, "fb_connect_clicked"); }
void AnalyticsModel::LogCategorySelected(std::int32_t position) {
  Log::Info(this, "tab_selected, position: {0}", position);
}
void AnalyticsModel::LogAudioToggled(bool isEnabled) {
  Log::Info(this, "audio, enabled: {0}", isEnabled ? 1 : 0);
}
void AnalyticsModel::LogCabinetSelected(std::int32_t gameId) {
  Log::Info(this, "cabinet_clicked: {0}", gameId);
}

void AnalyticsModel::LogGameWrapperLoadingCompleted(std::int32_t gameId) {
  Log::Info(this, "wrapper_loading_completed, game: {0}", gameId);
}
void AnalyticsModel::LogPavexRecoveryStatus(std::int32_t status) {
  Log::Info(this, "pavex_recovery_status, status: {0}", status);
}
void AnalyticsModel::LogHaldenConnectionDropped(std::uint32_t consecutiveEventCount,
                                                double secondsSinceRecovered) {
  Log::Info(this, "halden_connection_dropped, count: {0}, seconds: {1}", consecutiveEventCount,
            secondsSinceRecovered);
}
void AnalyticsModel::LogHaldenConnectionRecovered(double secondsSinceDropped) {
  Log::Info(this, "halden_connection_recovered, seconds: {0}", secondsSinceDropped);
}
void AnalyticsModel::LogHaldenRecoveryStarted(std::int32_t gameId, const Text&) {
  Log::Info(this, "halden_recovery_started, game: {0}", gameId);
}
void AnalyticsModel::LogHaldenRecoveryEnded(std::int32_t gameId, const Text&, bool success) {
  Log::Info(this, "halden_recovery_ended, game: {0}, success: {1}", gameId, success);
}
void AnalyticsModel::LogHaldenError(std::int32_t gameId, std::int32_t errorCode) {
  Log::Info(this, "halden_error, game: {0}, error: {1}", gameId, errorCode);
}

}  // namespace Veltro::Framework::Analytics

namespace Veltro::Analytics {

void AnalyticsModel::LogEnterYourProfileScreen(std::int64_t profileId) {
  Log::Info(this, "own_profile_screen, Profile: {0}", profileId);
}
void AnalyticsModel::LogSkipDailyWheel() { Log::Info(this, "daily_wheel_skip"); }
void AnalyticsModel::LogBalanceLevelChanged(std::int32_t balanceLevelId, std::int64_t balanceChange,
                                            std::int64_t newBalance) {
  Log::Info(this, "balance_level_crossed, balance_level: {0}, change: {1}, balance: {2}", balanceLevelId,
            balanceChange, newBalance);
}
void AnalyticsModel::LogResponsiblePlayClicked() { Log::Info(this, "rg_link_clicked"); }
void AnalyticsModel::LogNoSellDataClicked() { Log::Info(this, "dnsmpi_link_clicked"); }

void AnalyticsModel::LogEnterClubHome(std::int32_t clubId) {
  Log::Info(this, "club_home_screen, Club: {0}", clubId);
}
void AnalyticsModel::LogEnterMissionScreen(std::int32_t clubId) {
  Log::Info(this, "club_mission_screen, Club: {0}", clubId);
}
void AnalyticsModel::LogOpenChatRoom(std::int32_t clubId) {
  Log::Info(this, "club_chat_started, Club: {0}", clubId);
}
void AnalyticsModel::LogEnterChatMessage(std::int32_t clubId) {
  Log::Info(this, "club_chat_message, Club: {0}", clubId);
}
void AnalyticsModel::LogCloseChatRoom(std::int32_t clubId) {
  Log::Info(this, "club_chat_closed, Club: {0}", clubId);
}
void AnalyticsModel::LogLeaderboardPayouts(std::int32_t clubId) {
  Log::Info(this, "leaderboard_payout, Club: {0}", clubId);
}
void AnalyticsModel::LogLeaderboardRewardsPopUp(std::int32_t clubId) {
  Log::Info(this, "leaderboard_reward_popup, Club: {0}", clubId);
}
void AnalyticsModel::LogLeaderboardFindMe(std::int32_t clubId) {
  Log::Info(this, "find_me, Club: {0}", clubId);
}
void AnalyticsModel::LogEnterOtherProfileScreen(std::int32_t memberId) {
  Log::Info(this, "member_profile_screen, Member: {0}", memberId);
}
void AnalyticsModel::LogEnterLeagueLeaderboardTab(std::int32_t clubId) {
  Log::Info(this, "league_leaderboard, club_id: {0}", clubId);
}
void AnalyticsModel::LogEnterLeagueOverview(std::int32_t clubId) {
  Log::Info(this, "leagues_overview, club_id: {0}", clubId);
}
void AnalyticsModel::LogEnterLeagueRewardPayout(std::int32_t clubId) {
  Log::Info(this, "leagues_reward_payout, club_id: {0}", clubId);
}
void AnalyticsModel::LogEnterLeagueRewardPopup(std::int32_t clubId) {
  Log::Info(this, "leagues_reward_collect_popup, club_id: {0}", clubId);
}
void AnalyticsModel::LogLeagueUserFindMeUsed(std::int32_t clubId) {
  Log::Info(this, "leagues_find_me, club_id: {0}", clubId);
}
void AnalyticsModel::LogEnterHallOfFame() { Log::Info(this, "hall_of_fame_open"); }

void AnalyticsModel::LogTutorialClose(std::string_view tab) { LogClubTutorial(tab, "tutorial_close"); }
void AnalyticsModel::LogTutorialTabSwitch(std::string_view tab) { LogClubTutorial(tab, "tutorial_seen"); }
void AnalyticsModel::LogClubAdminTutorialSeen() { LogClubTutorial("club_admin_tutorial", "tutorial_seen"); }
void AnalyticsModel::LogClubTutorial(std::string_view item, const char* action) {
  Log::Info(this, "{0}, tutorial: {1}", action, item);
  LogEvent(action, "tutorial", std::string(item));
}

}  // namespace Veltro::Analytics
