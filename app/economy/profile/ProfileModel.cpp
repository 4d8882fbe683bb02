/*
 * Keeps the player's profile, account id and avatar library. The id comes from player records on
 * the router, the profile from answers of the profile API, and a change of user drops the profile.
 * Creating and retrieving both pass through Keeping, which stores the answer and raises
 * ProfileChanged.
 */
#include "app/economy/profile/ProfileModel.h"

#include "backend/routing/DataRouterService.h"
#include "backend/routing/SamePlayer.h"
#include "framework/mvp/IAssetsModel.h"
#include "games/assets/TextureLibraries.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void ProfileModel::Initialize() {
  api_.Connect(*this);
  VeltroContext()->Router()->Subscribe<IPlayer>(this, &ProfileModel::OnPlayer);
  VeltroContext()->User()->UserChanged.Add(this, &ProfileModel::OnUserChanged);
}

void ProfileModel::OnPlayer(const Ref<IPlayer>& player) {
  const auto id = ParseInteger<std::int32_t>(player->GameAccountId.value_or(""));
  // An id that does not parse ends the check early, so the gate never sees that record.
  if (id && gameAccountIdGate_.Pass(*player)) gameAccountId_ = *id;
}

void ProfileModel::OnUserChanged(const Ref<IPlayer>&) {
  // Lets the new player's records be judged afresh, not against the last one passed for the old
  // player.
  gameAccountIdGate_.Reset();
  profileInfo_ = nullptr;
}

Ref<Promise<>> ProfileModel::InitProfile() {
  playerAvatarLibrary_ = Veltro::PlayerAvatarLibrary::Load(Get<Norvik::IAssetsModel>());
  return PromiseFactory::CreateFulfilledPromise();
}

Ref<Promise<IProfileModel::Profile>> ProfileModel::CreateProfile(
    const Text& name, const Text& description, std::optional<PlayerProfileClient::CountryCode> country,
    std::int32_t avatar, std::int32_t, const Text&) {
  // Only the four named arguments go into the update; the other two are not sent.
  const auto update = MakeRef<PlayerProfileUpdate>();
  update->Name = name;
  update->Description = description;
  update->CountryCode = country;
  update->AvatarId = avatar;
  return Keeping(api_->PlayerProfilePut(update, api_.Token()));
}

Ref<Promise<IProfileModel::Profile>> ProfileModel::RetrieveProfile() {
  return Keeping(api_->PlayerProfileGet(api_.Token()));
}

Ref<Promise<Ref<PlayerProfileClient::IInlineResponse200>>> ProfileModel::RetrieveProfiles(
    const List<std::int32_t>& userProfilesIds) {
  // Does not pass through Keeping, as profiles asked for by id must not replace the player's own.
  return api_->PlayersProfilesGet(api_.Token(), userProfilesIds);
}

// Before the caller hears of it. The answer to a question about another player comes too late.
Ref<Promise<IProfileModel::Profile>> ProfileModel::Keeping(const Ref<Promise<Profile>>& answer) {
  const auto keep = [this](const Profile& profile) {
    // Stored before the event, so a listener that reads ProfileInfo gets the new profile.
    profileInfo_ = profile;
    ProfileChanged.Raise();
  };
  answer->Then(this, WhileSamePlayer(VeltroContext()->User(), keep));
  return answer;
}

}  // namespace Veltro
