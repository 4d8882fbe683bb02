#pragma once

#include "base/Text.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

namespace PlayerProfileClient {

// How other players see this one.
struct PlayerProfile {
  Text Name;
};
using IPlayerProfile = const PlayerProfile;

}  // namespace PlayerProfileClient

class IProfileModel : public virtual IModel {
 public:
  virtual Ref<PlayerProfileClient::IPlayerProfile> ProfileInfo() const = 0;
  virtual Ref<Promise<Ref<PlayerProfileClient::IPlayerProfile>>> RetrieveProfile() = 0;
};

}  // namespace Veltro
