#pragma once

#include "app/clubs/ClubsUserProfile.h"
#include "app/economy/CountUp.h"
#include "app/holders/ComponentsTopBar.h"
#include "app/holders/Prefabs.h"
#include "app/lobby/widgets/ClubWidgets.h"
#include "framework/mvp/ViewBehaviour.h"

// Who the player is, and how she stands in her club's own tournament.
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

// Her points and her rank. Whoever is in no club when it is made doesn't see it.
class TopBarPointsView final
    : public ViewBehaviour<TopBarPointsPresenter, Prefabs::Components::TopBar::TopBarPointsProperties> {
 public:
  void Initialize() override;
  void Dispose() override;

 private:
  void ChangePoints(std::int32_t points);
  void ShowPoints(std::int32_t points);
  void ShowRank(std::int32_t rank);
};

class PlayerTopBarProfilePresenter final : public PresenterBehaviour {
 public:
  IBindableProperty<std::int32_t>& DisplayLeaguePoints();
};

// What she contributes to her club. More is counted up.
class PlayerTopBarProfileView final
    : public ViewBehaviour<PlayerTopBarProfilePresenter,
                           Prefabs::Components::TopBar::PlayerTopBarProfileProperties> {
 public:
  void Initialize() override;
  void Dispose() override;

 private:
  void ChangePoints(std::int32_t points);
  void ShowPoints(std::int64_t points);

  CountUp points_{{this, &PlayerTopBarProfileView::ShowPoints}};
  bool isSwitching_ = false;  // between the points and what else stands in their place
};

class PlayerScrollBarInformationPresenter final : public PresenterBehaviour {
 public:
  Trigger<PlayerInfoWithContext> OpenPlayerProfile;

  Ref<PlayerProfileClient::IPlayerProfile> ProfileInfo();  // may be none
  Text ProfileName();
  Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary();
  IBindableProperty<Ref<Lumen::Texture>>& UserAvatar();
  IBindableProperty<bool>& UiEnabled();
  void TriggerOpenPlayerProfile();
};

// Her picture and name, which lead to her profile.
class PlayerScrollBarInformationView final
    : public ViewBehaviour<PlayerScrollBarInformationPresenter,
                           Prefabs::Components::TopBar::PlayerScrollBarInformationProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
  void OnExitState() override;
  void Dispose() override;

 private:
  void EnableButton(bool enabled);
  Ref<Lumen::Texture> ChoosePicture() const;
};

// An ornament that moves by itself.
class CharmPresenter final : public PresenterBehaviour {};
class CharmView final : public ViewBehaviour<CharmPresenter, Prefabs::CharmProperties> {};

}  // namespace Veltro
