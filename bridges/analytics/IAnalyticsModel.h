#pragma once

#include <cstdint>
#include <string_view>

#include "framework/mvp/IModelLocator.h"

namespace Veltro::Framework::Analytics {

// One operation for each event that analytics knows.
class IAnalyticsModel : public virtual IModel {
 public:
  virtual bool LobbyReadySent() const = 0;  // since the last start

  virtual void LogLobbyReady() = 0;
  virtual void LogAssetsGameFailed(std::int32_t gameId) = 0;
  virtual void LogAssetsCommonFailed(std::string_view error) = 0;
  virtual void LogLobbyLoaded() = 0;
  virtual void LogTransition(std::string_view fromLocation) = 0;
  virtual void LogApplicationBackgrounded() = 0;
  virtual void LogApplicationForegrounded() = 0;
  virtual void LogHandledErrorShown(std::string_view error) = 0;
};

}  // namespace Veltro::Framework::Analytics
