#include "bridges/analytics/AnalyticsModel.h"

#include "core/log/Log.h"

namespace Veltro::Framework::Analytics {

void AnalyticsModel::LogLobbyReady() {
  Log::Info(this, "lobby_ready");
  lobbyReadySent_ = true;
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

}  // namespace Veltro::Framework::Analytics
