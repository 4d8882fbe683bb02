#pragma once

#include "bridges/analytics/IAnalyticsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro::Framework::Analytics {

// Writes the events to the log.
class AnalyticsModel : public Model, public virtual IAnalyticsModel {
 public:
  void Reset() override { lobbyReadySent_ = false; }

  bool LobbyReadySent() const override { return lobbyReadySent_; }

  void LogLobbyReady() override;
  void LogAssetsGameFailed(std::int32_t gameId) override;
  void LogAssetsCommonFailed(std::string_view error) override;
  void LogLobbyLoaded() override;
  void LogTransition(std::string_view fromLocation) override;
  void LogApplicationBackgrounded() override;
  void LogApplicationForegrounded() override;
  void LogHandledErrorShown(std::string_view error) override;

 private:
  bool lobbyReadySent_ = false;
};

}  // namespace Veltro::Framework::Analytics
