#pragma once

#include <cstdint>
#include <optional>

#include "base/Text.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class PlayerAvatarLibrary;

namespace PlayerProfileClient {

// How other players see this one.
struct PlayerProfile {
  std::int32_t UserId = 0;
  Text Name;
  std::optional<std::int32_t> AvatarId{};  // below 0: the picture of a connected account
};
using IPlayerProfile = const PlayerProfile;

}  // namespace PlayerProfileClient

class IProfileModel : public virtual IModel {
 public:
  virtual Ref<Promise<>> InitProfile() = 0;

  virtual Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary() const = 0;  // none before that
  virtual Ref<PlayerProfileClient::IPlayerProfile> ProfileInfo() const = 0;
  virtual Ref<Promise<Ref<PlayerProfileClient::IPlayerProfile>>> RetrieveProfile() = 0;
};

}  // namespace Veltro
