/*
 * Declares the screen on which a club is founded or edited: the fields of its prefab, the chosen
 * look, the presenter and the view. The view collects a ClubLook and hands it with the written
 * texts to LaunchClub or UpdateClub. The presenter passes them to the clubs model and reports the
 * outcome by its triggers, while a refusal also reaches the view through an event.
 */
#pragma once

#include <vector>

#include "app/clubs/ClubScreenPresenter.h"
#include "app/clubs/ClubsUserProfile.h"
#include "app/clubs/IClubsModel.h"
#include "app/clubs/editor/ClubElements.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro::Prefabs::Views {

class CreateClubProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> LaunchClubButton, SaveClubButton, LobbyButton, BackButton,
      ClubNameInputEditButton, ClubInfoInputEditButton;
  Lumen::Handle<Lumen::Object> ClubNameInputLockIcon, LaunchClubParent;
  Lumen::Handle<Lumen::Label> BackButtonText, CreateLogoTabText, CreateLogoTabSelectedText,
      CreateAffiliationTabText, CreateAffiliationTabSelectedText, CreateRegionTabText,
      CreateRegionTabSelectedText, CreateCreateLogoText, CreateChooseLogoImageText,
      CreateChooseBackgroundLogoText, CreateChooseBackgroundColorText, CreateBackButtonText,
      CreateSelectAffiliationText, CreateSelectRegionText, CreateLaunchText, SaveAndExitText;
  Lumen::Handle<Lumen::InputField> ClubNameInput, ClubInfoInput;
  // Holds the tabs and pages that FollowTabs links. What is chosen there arrives by the static
  // events of ClubElementsPresenter, not through this handle.
  Lumen::Handle<ClubElementsProperties> ClubElements;
  // The previews repeat what the logo images show, so a Take method has to set both. The two error
  // images are turned on for refused fields.
  Lumen::Handle<Lumen::Image> LogoForeground, LogoBackground, AffiliationBorder, RegionFlag,
      ForegroundPreview, BackgroundPreview, ColorPreview, NameErrorImage, DescriptionErrorImage, GemDivision;
  Ref<Lumen::Sprite> PheonixBorder, TigerBorder, DragonBorder;
  Lumen::Handle<Lumen::Animator> CreateClubAnimator;
  Lumen::Handle<Lumen::PlainLabel> CreateNameClubText, CreateDescriptionClubText;
  // GemOf picks from these by the number of the club's division.
  std::vector<Ref<Lumen::Sprite>> GemsDivisions;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// What is chosen for a club, not written. A club keeps an animal and a country that nobody has chosen.
struct ClubLook {
  // The ids have no unset state: 0 is sent if neither the club nor a choice has filled them in.
  std::int32_t MainId = 0;  // of the symbol in the middle
  std::int32_t BackgroundId = 0;
  std::string Color = "FFFFFF";  // of the background
  // Unset is handled by the caller's purpose: founding puts PHOENIX here and ALL for the country,
  // editing passes both on unset.
  std::optional<Veltro::Affiliation> Affiliation;
  std::optional<ClubsClient::Countries> Country;
};

// Founds a club, or changes the one that the player has. The name of that stays as it is.
class CreateClubPresenter final : public ClubScreenPresenter {
 public:
  Trigger<ClubWithContext> ClubCreated;
  Trigger<> Back;
  Trigger<> BackToAdmin;
  Trigger<> BackToLobby;
  Trigger<RefusedFields> ValidationError;

  // Raised with the same fields just before ValidationError. The view listens to this one.
  Event<RefusedFields> ValidationErrorEvent;

  void Initialize() override;
  // Entering turns the UI on, in whatever state the screen before has left it.
  void OnEnterState() override { EnableUI(); }
  void OnStartState() override;

  bool HasClub() const { return hasClub_; }  // when the screen was made
  // Asks the model at each call, so it follows later changes. The two getters below dereference
  // the result, so call them only when there is a club.
  Ref<ClubsClient::IClub> Club() { return Get<IClubsModel>()->Club(); }
  Text GetClubName() { return Club()->Name; }
  Text GetClubDescription() { return Club()->Description; }
  std::int32_t GetClubDivision(std::int64_t tierId);
  Ref<Veltro::ClubLogoLibrary> ClubLogoLibrary() { return Get<IClubsModel>()->ClubLogoLibrary(); }
  IBindableProperty<bool>& UIEnabled();

  void LaunchClub(std::string_view name, const std::string& description, const ClubLook& look);
  void UpdateClub(const std::string& description, const ClubLook& look);
  // Both branches are members of the same type, so the expression refers to the trigger itself and
  // fires no copy.
  void GoBack() { (HasClub() ? BackToAdmin : Back).Fire(); }
  void GoBackToLobby() { BackToLobby.Fire(); }

 private:
  void EnableUI();
  void DisableUI();
  void OnFailed(const Failure& why);

  // Set by Initialize and not changed afterwards, even when LaunchClub succeeds.
  bool hasClub_ = false;
};

class CreateClubView final : public ViewBehaviour<CreateClubPresenter, Prefabs::Views::CreateClubProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void WriteTexts();
  void FollowTabs();
  void ShowClub(const ClubsClient::IClub& club);
  void ShowDivision();

  // The Take methods serve as handlers of the choices' events, and all but TakeRegion also help
  // ShowClub to fill in an existing club.
  void TakeBackground(const Ref<Lumen::Sprite>& picture, std::int32_t id);
  void TakeForeground(const Ref<Lumen::Sprite>& picture, std::int32_t id);
  void TakeColor(const Lumen::Color& color, std::int32_t);
  void TakeAffiliation(Affiliation affiliation);
  void TakeRegion(const Ref<Lumen::Sprite>& flag, ClubsClient::Countries country);

  void OnNameChanged(const std::string& name);
  void OnDescriptionChanged(const std::string& description);
  void OnUIEnabledChanged(bool enabled);
  void MarkRefused(const CreateClubPresenter::RefusedFields& fields);
  bool NameAndDescrEmpty() const;
  void CheckEnableCreateClubUI();

  // Passed to the presenter by reference when launch or save is pressed.
  ClubLook look_;
};

}  // namespace Veltro
