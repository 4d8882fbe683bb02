/*
 * Declares the two lobby labels about the player's own part in the club, one for points and one
 * for rank. Both views have a single private method that shows or hides them and writes their
 * texts.
 */
#pragma once

#include "app/lobby/widgets/ClubWidgets.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Label.h"

// The player in the club, as the lobby tells it. Who is in no club doesn't see it.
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
  void Initialize() override;
  // Reads the points anew whenever the state is entered, besides each change of club.
  void OnEnterState() override { ShowPoints(); }

 private:
  void ShowPoints();
};

class LobbyClubPlayerRankingView final
    : public ViewBehaviour<LobbyClubPlayerRankingPresenter,
                           Prefabs::Components::LobbyClubPlayerRankingProperties>,
      public ITransitionComponent {
 public:
  // The rank is written here and when the club changes; unlike the points, it isn't read again on
  // entering the state.
  void Initialize() override;

 private:
  void ShowRank();
};

}  // namespace Veltro
