#pragma once

#include <string_view>

#include "games/engineclient/tools/OnScreenDebug.h"

namespace Veltro {

struct ProfileTaskNames {
  static constexpr const char* GetBalanceApiTask = "GetBalanceApiTask";
  static constexpr const char* SetBalanceApiTask = "SetBalanceApiTask";
  static constexpr const char* SelectGameApiTask = "SelectGameApiTask";
  static constexpr const char* FrontendJsLoad = "frontend.js load";
  static constexpr const char* JitTime = "jit time";
  static constexpr const char* PostJitToLoad = "post-jit to load";
  static constexpr const char* RoundDuration = "Round duration";
  static constexpr const char* GameDuration = "Game duration";
  static constexpr const char* CompleteLoadTime = "Complete load time";
  static constexpr const char* TovianFilesDownload = "Tovian files download";
  static constexpr const char* WebKitInit = "webkit init";
};

// Where a profiler is told what begins and ends. None is attached, so that marking a point costs nothing.
class ProfileManager {
 public:
  static ProfileManager& Instance() {
    static ProfileManager only;
    return only;
  }

  void CreateProfilePoint(std::string_view, const OnScreenDebug::DisplayParams&) {}
  void CreateProfilePoint(std::string_view) {}
  void Start(std::string_view) {}
  void StopAndReport(std::string_view) {}
  bool IsRunning(std::string_view) const { return false; }
};

}  // namespace Veltro
