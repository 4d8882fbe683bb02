/*
 * Helps tests that need profiles: one function builds a profile record, and a base class answers
 * every question of the profile interface with null or 0. A test derives from it and overrides
 * what its subject really asks for.
 */
#pragma once

#include "app/economy/IProfileModel.h"

namespace Veltro {

// Sets the id and the name alone. Other fields keep their defaults, and the caller may change
// them, as the record isn't const.
inline Ref<PlayerProfileClient::PlayerProfile> ProfileOf(std::int32_t userId, std::string name) {
  const auto profile = MakeRef<PlayerProfileClient::PlayerProfile>();
  profile->UserId = userId;
  profile->Name = std::move(name);
  return profile;
}

// For test models that only some questions concern.
class TestProfile : public virtual IProfileModel {
 public:
  Profile ProfileInfo() const override { return nullptr; }
  std::int32_t GameAccountId() const override { return 0; }
  Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary() const override { return nullptr; }
  // This is a null promise, not a fulfilled one. A test whose subject waits for it has to override
  // this.
  Ref<Promise<>> InitProfile() override { return nullptr; }
  Ref<Promise<Profile>> CreateProfile(const Text&, const Text&,
                                      std::optional<PlayerProfileClient::CountryCode>, std::int32_t,
                                      std::int32_t, const Text&) override {
    return nullptr;
  }
  Ref<Promise<Profile>> RetrieveProfile() override { return nullptr; }
  Ref<Promise<Ref<PlayerProfileClient::IInlineResponse200>>> RetrieveProfiles(
      const List<std::int32_t>&) override {
    return nullptr;
  }
};

}  // namespace Veltro
