/*
 * The calls that EnabledState makes on the messenger, kept abstract so that tests can put a
 * recorder in its place.
 */
#pragma once

#include "base/TextMap.h"

namespace Veltro {

// The messenger of its maker.
class IIntercom {
 public:
  virtual ~IIntercom() = default;

  virtual bool DebugLog() const = 0;
  virtual void SetDebugLog(bool on) = 0;
  virtual void SetShowInAppMessages(bool shows) = 0;
  virtual bool ShowLauncher() const = 0;
  virtual void SetShowLauncher(bool shows) = 0;

  // EnabledState calls this before RegisterUser(), and calls Logout() first if a session with
  // other keys is open.
  virtual void Initialise(const Text& apiKey, const Text& appId) = 0;
  virtual void Logout() = 0;
  virtual void RegisterUser(const Text& userId, const Text& email, const TextMap& userAttributes) = 0;
  virtual void ShowMessageComposer(const Text& message) = 0;
  virtual void ShowConversationsList() = 0;
};

}  // namespace Veltro
