#pragma once

#include "app/clubs/ClubScreenPresenter.h"
#include "app/clubs/ClubsUserProfile.h"
#include "app/clubs/IClubsModel.h"

namespace Lumen {
class Sprite;
class Texture;
}  // namespace Lumen

namespace Veltro {

// How a player shows herself to others. She can change her own profile.
class PlayerProfilePresenter final : public ClubScreenPresenter,
                                     public IStateComponentWithPayload<PlayerInfoWithContext> {
 public:
  // What is picked on any profile, before it is saved.
  static Event<Ref<Lumen::Texture>, std::int32_t> SelectedAvatar;
  static Event<Ref<Lumen::Sprite>, ClubsClient::Countries> SelectedCountry;

  Trigger<> BackToLobby;
  Trigger<> ToClubCreateOrJoin;
  Trigger<RefusedFields> ValidationError;

  Event<RefusedFields> ValidationErrorEvent;
  Event<> PlayerInfoSaved;

  void SetPayload(const PlayerInfoWithContext& player) override { player_ = player; }
  void OnEnterState() override;

  bool IsSelf() const { return player_.IsSelf; }
  const Ref<IClubsUserProfile>& PlayerClubsProfile() const { return player_.PlayerClubsProfile; }
  // Her own, once it is known: what is saved takes the place of all that she had.
  bool CanBeChanged() const { return IsSelf() && PlayerClubsProfile()->ProfileInfo; }

  Lumen::Handle<IProfileModel> ProfileModel() { return Get<IProfileModel>(); }
  Lumen::Handle<IClubsModel> ClubsModel() { return Get<IClubsModel>(); }
  Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary() { return ProfileModel()->PlayerAvatarLibrary(); }
  Ref<Veltro::CountryFlagLibrary> CountryFlagLibrary() { return ClubsModel()->CountryFlagLibrary(); }
  IBindableProperty<bool>& UIEnabled();
  std::int32_t GetClubDivision();
  bool IsFacebookSignedIn();
  std::string FacebookUserName();    // empty without an account there
  Ref<Lumen::Texture> OwnPicture();  // of an account that she has connected, or none

  // With the picture of her connected account, if she uses that one.
  void UpdateProfile(const std::string& name, const std::string& description,
                     std::optional<ClubsClient::Countries> country, std::int32_t avatar, bool useUserAvatar);

  void SelectAvatar(const Ref<Lumen::Texture>& picture, std::int32_t id) {
    SelectedAvatar.Raise(picture, id);
  }
  void SelectCountry(const Ref<Lumen::Sprite>& flag, ClubsClient::Countries country) {
    SelectedCountry.Raise(flag, country);
  }
  void TriggerBackToLobby() { BackToLobby.Fire(); }
  void TriggerToClubCreateOrJoin() { ToClubCreateOrJoin.Fire(); }

 private:
  void OnSaved(const IProfileModel::Profile& profile);
  void OnRefused(const Failure& why);

  PlayerInfoWithContext player_;
};

}  // namespace Veltro
