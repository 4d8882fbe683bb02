/*
 * What the intercom model calls. The service and its two states share this interface, so the
 * service can hand a call to its current state unchanged.
 */
#pragma once

#include "base/Text.h"

namespace Veltro {

// A chat with the support within the app.
class IIntercomService {
 public:
  virtual ~IIntercomService() = default;

  virtual bool DebugLogs() const = 0;
  virtual void SetDebugLogs(bool on) = 0;
  virtual bool LauncherVisible() const = 0;
  virtual void SetLauncherVisible(bool isVisible) = 0;

  virtual void Initialize(const Text& apiKey, const Text& appId) = 0;
  virtual void ShowMessageComposer(const Text& message) = 0;
  virtual void Logout() = 0;
  virtual void ShowConversationsList() = 0;
  // The service and both of its states simply run their Logout() here.
  virtual void Deinitialize() = 0;
};

}  // namespace Veltro
