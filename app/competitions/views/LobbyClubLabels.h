#pragma once

#include "app/holders/Components.h"
#include "app/lobby/widgets/ClubWidgets.h"
#include "framework/mvp/ViewBehaviour.h"

// The player in the club, as the lobby tells it. Both stay as they were when it was made, and who is in no
// club then doesn't see them.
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
