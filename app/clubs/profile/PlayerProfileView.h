/*
 * Declares the screen for a player's profile: a bundle of handles to the prefab's parts and the
 * view that drives them. The presenter supplies the profile, the view fills the fields from it,
 * and an edit in progress lives in the view's own fields until it is saved. Choosing a picture or
 * a country goes through a page of its own, which is shown over the profile and put away again.
 */
#pragma once

#include <vector>

#include "app/clubs/ClubRows.h"
#include "app/clubs/profile/AvatarComponent.h"
#include "app/clubs/profile/PlayerProfilePresenter.h"
#include "app/clubs/rows/ClubRegion.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

namespace Veltro::Prefabs::Views {

// The test builds its screen from parts that bear these field names and looks them up by name, so
// a renamed handle has to be renamed there too.
class PlayerProfileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> NoClubContainer, AvatarSelectionPage, CountrySelectionPage,
      AvatarComponentPrefab, RegionOptionGameObject, PlayerLevelProgressBar, FacebookButtonContainer;
  Lumen::Handle<Lumen::Button> EnterClubsButton, LobbyButton, AvatarButton, CountryButton, EditButton,
      SaveButton, AvatarSaveButton, CountrySaveButton, UseFacebookButton;
  Lumen::Handle<Lumen::Label> EnterClubsText, EditButtonLabelText, SaveButtonLabelText, EnterClubsButtonText,
      AvatarTitleText, AvatarOkButtonText, FlagOkButtonText, AvatarSelectYourRegionText, FacebookButtonText;
  std::vector<Lumen::Handle<Lumen::Object>> AffiliationDecorations;
  Lumen::Handle<Lumen::RawImage> AvatarImage;
  Lumen::Handle<Lumen::InputField> NameInputField, AboutInputField;
  Lumen::Handle<Lumen::PlainLabel> NamePlaceholderText, AboutPlaceholderText;
  Lumen::Handle<Lumen::Transform> AvatarComponentParent, AvatarHighlight, RegionContentTransform;
  Lumen::Handle<Lumen::Image> NameEditImage, AvatarEditImage, DescriptionEditImage, CountryEditImage,
      GemDivision;
  std::vector<Ref<Lumen::Sprite>> GemsDivisions;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// The same screen for the player's own profile and for those of others. On her own one a button makes all
// that can be changed take input.
class PlayerProfileView final
    : public ViewBehaviour<PlayerProfilePresenter, Prefabs::Views::PlayerProfileProperties> {
 public:
  Event<Ref<Lumen::Texture>> AvatarTextureLoaded;  // the picture of who is on show

  void Initialize() override;
  void OnEnterState() override;

  // Touches just the page it is given; putting another one away takes a call of its own.
  void OnPageSelected(const Lumen::Handle<Lumen::Object>& page, bool state) { page->SetActive(state); }

 private:
  void WriteTexts();
  void PopulateAvatars();
  void PopulateRegionOptions();

  void SetProfileFields(const PlayerProfileClient::PlayerProfile& profile);
  void ShowAvatar(std::optional<std::int32_t> id);
  void ShowFlag(std::optional<ClubsClient::Countries> country);
  void OnAvatarLoaded(const Ref<Lumen::Texture>& picture);
  void SetAffiliationDecoration();
  void SetLeagueGem();

  void AddButtonHandlers();
  void OnUIEnabledChanged(bool enabled);
  void SetEditState(bool isEditing);
  void EnableEditing();

  void OnNameTextChanged(const std::string& name);
  void OnAboutTextChanged(const std::string& about);
  void CheckAndSetSaveButtonInteractable();
  void OnSaveClicked();
  void LoadFacebookData();

  void OnAvatarSelected(const Lumen::Handle<AvatarComponentView>& chosen);
  void OnCountrySelected(const Lumen::Handle<ClubRegionComponentView>& chosen);
  void SetHighlightPosition(const Lumen::Handle<AvatarComponentView>& chosen);
  // As a routine it can finish in a later step than the one that started it, so the marking isn't
  // to be relied on right after the start.
  Lumen::Routine HighlightSelectedAvatar();
  Lumen::Routine HighlightSelectedCountry();

  ClubRows<AvatarComponentView, IAvatarComponentDecorator> avatars_;
  ClubRows<ClubRegionComponentView, IClubRegionComponentDecorator> countries_;
  bool isEditing_ = false;
  bool isComplete_ = true;  // so that it can be saved
  std::int32_t selectedAvatar_ = 0;
  // Empty means that no country is set, so none of the enumerators has to double as "none". A
  // profile may be saved in that state.
  std::optional<ClubsClient::Countries> selectedCountry_;
};

}  // namespace Veltro
