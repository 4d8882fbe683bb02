#pragma once

#include "app/lobby/widgets/ClubWidgets.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Label.h"

// The player in the club, as the lobby tells it. Both stay as they were when it was made, and who is in no
// club then doesn't see them.
namespace Veltro::Prefabs::Components {

class LobbyClubPlayerContributionProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> IntraClubPointsAmount, IntraClubPointsTitleText;
};

class LobbyClubPlayerRankingProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> IntraClubRanking, IntraClubRankingTitleText;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

class LobbyClubPlayerContributionView final
    : public ViewBehaviour<LobbyClubPlayerContributionPresenter,
                           Prefabs::Components::LobbyClubPlayerContributionProperties>,
      public ITransitionComponent {
 public:
  void Initialize() override { Owner().SetActive(Presenter()->IsInClub()); }
  void OnEnterState() override;
};

class LobbyClubPlayerRankingView final
    : public ViewBehaviour<LobbyClubPlayerRankingPresenter,
                           Prefabs::Components::LobbyClubPlayerRankingProperties>,
      public ITransitionComponent {
 public:
  void Initialize() override;
};

}  // namespace Veltro
