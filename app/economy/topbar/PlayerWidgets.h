#pragma once

#include "app/clubs/ClubsUserProfile.h"
#include "app/economy/topbar/CountUp.h"
#include "app/lobby/widgets/ClubWidgets.h"
#include "bridges/social/IFacebookModel.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

// Who the player is, and how she stands in her club's own tournament.
namespace Veltro::Prefabs::Components::TopBar {

class TopBarPointsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> ClubTournamentPositionText, TournamentPointsText, TournamentPointsSuffixText;
};

class PlayerTopBarProfileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> ClubContributionContainer;
  Lumen::Handle<Lumen::Label> ClubContributionHeaderText, ClubContributionAmountText;
  Lumen::Handle<Lumen::RawImage> CharmImage;
  Lumen::Handle<AnimationBehaviour> LeaguePointsAnimation, SwitcherAnimation;
};

class PlayerScrollBarInformationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> UserImage;
  Lumen::Handle<Lumen::Button> PlayerProfileButton;
  Lumen::Handle<Lumen::PlainLabel> PlayerNameText;
};

class PlayerTopBarInformationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Veltro::ActiveViewSelector> ActiveViewSelector;
  Lumen::Handle<Lumen::Object> PlayerProgressContainer, PlayerProfileContainer;
  Lumen::Handle<Lumen::RawImage> UserImage;
  Lumen::Handle<Lumen::Button> PlayerProfileButton;
};

}  // namespace Veltro::Prefabs::Components::TopBar

namespace Veltro::Prefabs {

class CharmProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Animator> Animator;
};

}  // namespace Veltro::Prefabs

namespace Veltro {

class TopBarPointsPresenter final : public ClubWidgetPresenter {
 public:
  IBindableProperty<std::int32_t>& DisplayLeaguePoints();
  IBindableProperty<std::int32_t>& DisplayLeagueRank();

  // 0 outside of clubs.
  std::int32_t GetPlayerPoints();
  std::int32_t GetPlayerRank();
  std::int32_t GetTotalPlayers();
};

// Her points and her rank. Whoever is in no club doesn't see it.
class TopBarPointsView final
    : public ViewBehaviour<TopBarPointsPresenter, Prefabs::Components::TopBar::TopBarPointsProperties> {
 public:
  void Initialize() override;

 private:
  void ShowPlace();
  void ChangePoints(std::int32_t points);
  void ShowPoints(std::int32_t points);
  void ShowRank(std::int32_t rank);
};

class PlayerTopBarProfilePresenter final : public PresenterBehaviour {
 public:
  IBindableProperty<std::int32_t>& DisplayLeaguePoints();
  std::int32_t& CountedPoints();  // up to which the player has seen them counted
};

// What she contributes to her club. What the last rounds have brought is counted up.
class PlayerTopBarProfileView final
    : public ViewBehaviour<PlayerTopBarProfilePresenter,
                           Prefabs::Components::TopBar::PlayerTopBarProfileProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void ChangePoints(std::int32_t points);
  void ShowPoints(std::int64_t points);

  CountUp points_{{this, &PlayerTopBarProfileView::ShowPoints}};
  bool isSwitching_ = false;  // to the points, and back to what else stands in their place
};

// Her picture leads to her profile. Where it comes from, the bars decide.
class PlayerInformationPresenter : public PresenterBehaviour {
 public:
  Trigger<PlayerInfoWithContext> OpenPlayerProfile;

  Ref<PlayerProfileClient::IPlayerProfile> ProfileInfo();  // may be none
  Event<>& ProfileChanged();
  Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary();
  IBindableProperty<bool>& UiEnabled();
  void TriggerOpenPlayerProfile();
  virtual Ref<Lumen::Texture> OwnPicture() = 0;  // of an account that she has connected, or none
  Ref<Lumen::Texture> ChoosePicture();           // of the library, her own or the default one
};

template <std::derived_from<PlayerInformationPresenter> TPresenterBehaviour, class TPrefabBehaviour>
class PlayerInformationView : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = PlayerInformationView;

  void Initialize() override {
    this->Presenter()->UiEnabled().OnChange.Add(this, &PlayerInformationView::EnableButton);
    this->Presenter()->ProfileChanged().Add(this, &PlayerInformationView::ShowProfile);
  }
  void OnEnterState() override {
    this->Prefab()->PlayerProfileButton->Clicked.Add(this->Entered(), this->Presenter().Get(),
                                                     &PlayerInformationPresenter::TriggerOpenPlayerProfile);
    ShowProfile();
  }

 protected:
  virtual void ShowProfile() { ShowPicture(this->Presenter()->ChoosePicture()); }
  void ShowPicture(const Ref<Lumen::Texture>& picture) {
    if (picture) this->Prefab()->UserImage->SetTexture(picture);
  }

 private:
  void EnableButton(bool enabled) { this->Prefab()->PlayerProfileButton->SetInteractable(enabled); }

  BOOST_DESCRIBE_CLASS(PlayerInformationView, (Bound), (), (), ())
};

class PlayerScrollBarInformationPresenter final : public PlayerInformationPresenter {
 public:
  Text ProfileName();
  IBindableProperty<Ref<Lumen::Texture>>& UserAvatar();
  Ref<Lumen::Texture> OwnPicture() override { return UserAvatar().Value(); }
};

// With her name.
class PlayerScrollBarInformationView final
    : public PlayerInformationView<PlayerScrollBarInformationPresenter,
                                   Prefabs::Components::TopBar::PlayerScrollBarInformationProperties> {
  void ShowProfile() override;
};

class PlayerTopBarInformationPresenter final : public PlayerInformationPresenter {
 public:
  bool IsLoggedIn();
  Ref<IFacebookUser> User();  // none while nobody is logged in
  IBindableProperty<Ref<Lumen::Texture>>& UserImage();
  Ref<Lumen::Texture> OwnPicture() override { return IsLoggedIn() ? UserImage().Value() : nullptr; }
};

// A new picture of the network's is shown at once.
class PlayerTopBarInformationView final
    : public PlayerInformationView<PlayerTopBarInformationPresenter,
                                   Prefabs::Components::TopBar::PlayerTopBarInformationProperties> {
 public:
  void Initialize() override;
};

// An ornament that moves by itself.
class CharmPresenter final : public PresenterBehaviour {};
class CharmView final : public ViewBehaviour<CharmPresenter, Prefabs::CharmProperties> {};

}  // namespace Veltro
