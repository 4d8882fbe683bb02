/*
 * Holds the events that need more than a fixed name: those that change a flag, hash a value, carry
 * extra arguments or replace the default balance. All of them end in a LogEvent of the base class.
 * The lobby download events share one flag, which decides whether a call is logged at all.
 */
#include "bridges/analytics/AnalyticsModel.h"

#include "base/Digest.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/network/INetworkReachability.h"

namespace Veltro::Framework::Analytics {

void AnalyticsModel::LogLobbyReady() {
  LogEvent("lobby_ready");
  // The flag only records that the event went out. It doesn't hold back a second call, which logs
  // again.
  lobbyReadySent_ = true;
}

void AnalyticsModel::LogLobbyIconReady(std::string_view iconType) {
  LogEvent("lobby_icon_ready", "icon_type", ToText(iconType));
  lobbyIconReadySent_ = true;
}

void AnalyticsModel::LogAssetsLobbyStarted() {
  // The exchange opens the download and returns what was there before: false on the first call,
  // which logs, and true on a second, which doesn't.
  if (!std::exchange(isDownloadingLobbyAssets_, true)) LogEvent("assets_lobby_started");
}

void AnalyticsModel::LogAssetsLobbyCompleted() {
  // Closes the download as it asks whether one was open, so a failure told afterwards finds false
  // and logs nothing.
  if (std::exchange(isDownloadingLobbyAssets_, false)) LogEvent("assets_lobby_completed");
}

void AnalyticsModel::LogAssetsLobbyFailed(std::string_view error) {
  if (std::exchange(isDownloadingLobbyAssets_, false)) {
    LogEvent("assets_lobby_failed", "error", ToText(error));
  }
}

void AnalyticsModel::LogUserAccountDuplicated(std::string_view airApiToken) {
  // The token leaves only as the 64 hex digits of its SHA-256. Equal tokens give equal ids, so
  // events can still be matched.
  LogEvent("lumen_account_dupe", "air_api_token", HexText(Sha256(airApiToken)));
}

void AnalyticsModel::LogHaldenConnectionDropped(std::uint32_t consecutiveEventCount,
                                                double secondsSinceRecovered) {
  // Asked at the time of logging, so it tells the network's state now, not at the moment of the
  // drop.
  const bool isReachable = VeltroContext()->NetworkReachability()->IsInternetReachable();
  LogEvent("halden_connection_dropped", "halden", {},
           {{"consecutive_event_count", consecutiveEventCount},
            {"time_since_halden_connection_recovered", secondsSinceRecovered},
            {"is_network_reachable", isReachable}});
}

void AnalyticsModel::LogHaldenConnectionRecovered(double secondsSinceDropped) {
  LogEvent("halden_connection_recovered", "halden", {},
           {{"time_since_last_halden_connection_dropped", secondsSinceDropped}});
}

void AnalyticsModel::LogHaldenRecoveryStarted(std::int32_t gameId, const Text& sessionId) {
  LogEvent("halden_recovery_started", "halden", ToText(gameId), {{"session_id", sessionId}});
}

void AnalyticsModel::LogHaldenRecoveryEnded(std::int32_t gameId, const Text& sessionId, bool success) {
  LogEvent("halden_recovery_ended", "halden", ToText(gameId),
           {{"session_id", sessionId}, {"success", success}});
}

void AnalyticsModel::LogHaldenError(std::int32_t gameId, std::int32_t errorCode) {
  LogEvent("halden_error", "halden", ToText(gameId), {{"error_code", errorCode}});
}

}  // namespace Veltro::Framework::Analytics

namespace Veltro::Analytics {

void AnalyticsModel::LogBalanceLevelChanged(std::int32_t balanceLevelId, std::int64_t balanceChange,
                                            std::int64_t newBalance) {
  // Built by hand because the short LogEvent has no parameter for the change or the new balance.
  // The default event already holds the server's balance, which newBalance replaces.
  const auto event = CreateDefaultEvent();
  event->ActionType = "balance_level_crossed";
  event->ItemType = "balance_level";
  event->ItemId = ToText(balanceLevelId);
  event->ArgumentChange = balanceChange;
  event->ArgumentNewValue = newBalance;  // as the player sees it
  LogEvent(event);
}

}  // namespace Veltro::Analytics
