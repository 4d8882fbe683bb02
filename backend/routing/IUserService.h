#pragma once

#include <string>

#include "base/Event.h"
#include "base/Text.h"

namespace Veltro {

struct Player;
using IPlayer = const Player;

// The player behind this device.
class IUserService {
 public:
  virtual ~IUserService() = default;

  virtual Ref<IPlayer> Player() const = 0;

  // The language as an IETF code. It survives restarts.
  virtual std::string LanguageCode() const = 0;
  virtual void SetLanguageCode(std::string code) = 0;

  virtual Text ApiToken() const = 0;
  virtual Text PlatformAccountId() const = 0;

  Event<> Updated;
  Event<Text> ApiTokenRefreshed;
  Event<Ref<IPlayer>> UserChanged;
};

}  // namespace Veltro
