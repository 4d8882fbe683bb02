#pragma once

#include "core/threads/IDeferredCall.h"

namespace Veltro {

// Notices when requests take long although the backend can be reached. There is one for the whole process.
class ConnectionSpeedMonitor {
 public:
  static ConnectionSpeedMonitor& Instance();

  bool IsSlow = false;
  std::int32_t SlowResponseSeconds = 0;  // how long a request may take; below 1 nothing is checked

  // The check of one request. It is none when nothing is checked.
  Ref<IDeferredCall> StartSpeedCheck();
  void StopSpeedCheck(const Ref<IDeferredCall>& check, bool succeeded);

  void ReportSlow() { IsSlow = true; }
  void ReportNormal() { IsSlow = false; }
};

}  // namespace Veltro
