#pragma once

#include "contracts/player/PublicProfile.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class PlayerAvatarLibrary;

// How other players see this one, and how they are seen.
class IProfileModel : public virtual IModel {
 public:
  using Profile = Ref<PlayerProfileClient::IPlayerProfile>;

  Event<> ProfileChanged;  // or has been read

  virtual Profile ProfileInfo() const = 0;  // as last answered
  virtual std::int32_t GameAccountId() const = 0;
  virtual Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary() const = 0;  // none before InitProfile
  virtual Ref<Promise<>> InitProfile() = 0;
  // Saves it. An avatar below 0 stands for the picture of a connected account.
  virtual Ref<Promise<Profile>> CreateProfile(const Text& name, const Text& description,
                                              std::optional<PlayerProfileClient::CountryCode> country,
                                              std::int32_t avatar, std::int32_t charm,
                                              const Text& fbAvatarUrl) = 0;
  virtual Ref<Promise<Profile>> RetrieveProfile() = 0;
  virtual Ref<Promise<Ref<PlayerProfileClient::IInlineResponse200>>> RetrieveProfiles(
      const List<std::int32_t>& userProfilesIds) = 0;
};

}  // namespace Veltro
