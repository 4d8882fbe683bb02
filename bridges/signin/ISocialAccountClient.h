#pragma once

#include "base/Event.h"
#include "bridges/signin/NativeSocialAccount.h"
#include "core/log/Log.h"
#include "core/promises/Promise.h"

namespace Veltro {

// Signs the player in to her accounts on this device. It knows nothing of the backend.
class ISocialAccountClient {
 public:
  virtual ~ISocialAccountClient() = default;

  virtual void Init(AccountType type, const Ref<ISocialAccountConfigs>& configs) = 0;
  virtual Ref<Promise<Ref<INativeSocialAccount>>> SignIn(
      AccountType type) = 0;  // shared while one is pending
  virtual Ref<Promise<>> SignOut(AccountType type) = 0;
  virtual bool IsAccountTypeSupported(AccountType type) = 0;
  virtual bool IsSignedIn(AccountType type) = 0;

  virtual Veltro::LogLevel LogLevel() const = 0;
  // A line of its log: level, source, message and arguments.
  Event<Veltro::LogLevel, LogSource, std::string_view, std::span<const std::string>> Loggers;
};

}  // namespace Veltro
