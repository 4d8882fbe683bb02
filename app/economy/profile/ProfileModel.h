/*
 * Declares the model that holds the player's profile, account id and avatar library. Its getters
 * return what was kept last and ask nothing of the server, so a caller has to expect null, or 0
 * for the id, before the first answer or record.
 */
#pragma once

#include "app/economy/IProfileModel.h"
#include "app/economy/VersionGate.h"
#include "app/rest/ServiceClients.h"
#include "framework/app/ModelClient.h"

namespace Veltro {

class ProfileModel final : public Model, public virtual IProfileModel {
 public:
  void Initialize() override;

  Profile ProfileInfo() const override { return profileInfo_; }
  std::int32_t GameAccountId() const override { return gameAccountId_; }
  Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary() const override { return playerAvatarLibrary_; }
  Ref<Promise<>> InitProfile() override;
  Ref<Promise<Profile>> CreateProfile(const Text& name, const Text& description,
                                      std::optional<PlayerProfileClient::CountryCode> country,
                                      std::int32_t avatar, std::int32_t charm,
                                      const Text& fbAvatarUrl) override;
  Ref<Promise<Profile>> RetrieveProfile() override;
  Ref<Promise<Ref<PlayerProfileClient::IInlineResponse200>>> RetrieveProfiles(
      const List<std::int32_t>& userProfilesIds) override;

 private:
  void OnPlayer(const Ref<IPlayer>& player);
  void OnUserChanged(const Ref<IPlayer>&);
  // Returns the same promise it was given, so the caller can chain on the answer itself.
  Ref<Promise<Profile>> Keeping(const Ref<Promise<Profile>>& answer);

  ModelClient<PlayerProfileApi> api_;
  Profile profileInfo_;
  // Decides which player records may set gameAccountId_, and is reset when the user changes.
  VersionGate gameAccountIdGate_{0};
  std::int32_t gameAccountId_ = 0;
  Ref<Veltro::PlayerAvatarLibrary> playerAvatarLibrary_;
};

}  // namespace Veltro
