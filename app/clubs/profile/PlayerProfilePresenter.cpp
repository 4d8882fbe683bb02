/*
 * Gives the profile screen its data and saves what the player changes. UpdateProfile locks the UI
 * and sends the whole profile; OnSaved or OnRefused then takes the answer and unlocks the UI
 * again. A saved profile is copied into the records that the client holds before the view hears of
 * it.
 */
#include "app/clubs/profile/PlayerProfilePresenter.h"

#include "app/accounts/signin/ISocialSignInModel.h"
#include "app/competitions/ILeaguesModel.h"
#include "app/economy/IUserAvatarModel.h"
#include "base/Classes.h"
#include "base/ProcessState.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/Error.h"
#include "games/assets/TextureLibraries.h"

namespace Veltro {

DESCRIBE(PlayerProfilePresenter, (ClubScreenPresenter), (BackToLobby, ToClubCreateOrJoin, ValidationError))

namespace {

// The two events are static and shared by all presenters of this class, so their listeners are not
// dropped with any one of them; this callback empties both.
const ProcessState freshProfiles([] {
  PlayerProfilePresenter::SelectedAvatar.RemoveAll();
  PlayerProfilePresenter::SelectedCountry.RemoveAll();
});

}  // namespace

Event<Ref<Lumen::Texture>, std::int32_t> PlayerProfilePresenter::SelectedAvatar;
Event<Ref<Lumen::Sprite>, ClubsClient::Countries> PlayerProfilePresenter::SelectedCountry;

void PlayerProfilePresenter::OnEnterState() { Get<IApplicationModel>()->EnableUI(); }

IBindableProperty<bool>& PlayerProfilePresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

std::int32_t PlayerProfilePresenter::GetClubDivision() { return Get<ILeaguesModel>()->CurrentDivision(); }

bool PlayerProfilePresenter::IsFacebookSignedIn() {
  return Get<ISocialSignInModel>()->FindAccount(AccountType::Facebook) != nullptr;
}

std::string PlayerProfilePresenter::FacebookUserName() {
  const auto account = Get<ISocialSignInModel>()->FindAccount(AccountType::Facebook);
  // An account without a name gives the same empty text as no account.
  return account ? account->Name.value_or("") : "";
}

Ref<Lumen::Texture> PlayerProfilePresenter::OwnPicture() {
  return IsSelf() ? Get<IUserAvatarModel>()->UserAvatar().Value() : nullptr;
}

void PlayerProfilePresenter::UpdateProfile(const std::string& name, const std::string& description,
                                           std::optional<ClubsClient::Countries> country, std::int32_t avatar,
                                           bool useUserAvatar) {
  constexpr std::int32_t NoCharm = 0;
  Get<IApplicationModel>()->DisableUI();
  // Without a picture address, the avatar id alone says which picture is meant.
  const Text picture = useUserAvatar ? Get<IUserAvatarModel>()->UserAvatarUrl() : std::nullopt;
  ProfileModel()
      ->CreateProfile(name, description, ClubsClient::ToProfile(country), avatar, NoCharm, picture)
      ->Then(this, &PlayerProfilePresenter::OnSaved)
      ->Fail(this, &PlayerProfilePresenter::OnRefused);
}

// The list of members has a record of its own for her, which may be the one on show, or a later one.
void PlayerProfilePresenter::OnSaved(const IProfileModel::Profile& profile) {
  ClubsModel()->UpdateClubPlayerPoints();
  // These records have to be up to date before PlayerInfoSaved is raised, because the view then
  // leaves edit mode and looks at the profile again.
  ClubsModel()->ClubsUserProfile()->SetProfileInfo(profile);
  PlayerClubsProfile()->SetProfileInfo(profile);
  for (const auto& member : *ClubsModel()->ClubUserProfiles()) {
    if (member->ProfileInfo && member->ProfileInfo->UserId == profile->UserId)
      member->SetProfileInfo(profile);
  }
  Get<IApplicationModel>()->EnableUI();
  PlayerInfoSaved.Raise();
}

void PlayerProfilePresenter::OnRefused(const Failure& why) {
  // If single fields were refused, both the event and the trigger carry them. PlayerInfoSaved is
  // not raised, so the view stays in edit mode and unlocks its inputs once the UI is enabled.
  if (const RefusedFields fields = FieldsOf(why)) {
    ValidationErrorEvent.Raise(fields);
    ValidationError.Fire(fields);
  } else {
    ThrowErrorAndRestart(Error::GenericError);
  }
  Get<IApplicationModel>()->EnableUI();
}

}  // namespace Veltro
