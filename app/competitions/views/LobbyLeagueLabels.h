#pragma once

#include "app/lobby/widgets/ClubWidgets.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Label.h"

// The club's league in the lobby. Who is in no club doesn't see it.
namespace Veltro::Prefabs::Components {

class LobbyLeagueContributionProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> LeaguePointsAmount, LeaguePointsTitleText;
};

class LobbyLeagueRankingProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> LeagueRankingAmount, LeagueRankingTitleText;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

// Large numbers are told in thousands, or in tens of thousands where the language counts by them.
std::int64_t CompactUnit(Lumen::SystemLanguage language);
std::string CompactPoints(std::int64_t points, Lumen::SystemLanguage language, const ITranslator& translator);

class LobbyLeagueContributionView final
    : public ViewBehaviour<LobbyLeagueContributionPresenter,
                           Prefabs::Components::LobbyLeagueContributionProperties>,
      public ITransitionComponent {
 public:
  void Initialize() override;

 private:
  void ShowClub();
  void SetLeaguePoints(std::int64_t points);
};

// Stays as it was when the player's club was last read.
class LobbyLeagueRankingView final
    : public ViewBehaviour<LobbyLeagueRankingPresenter, Prefabs::Components::LobbyLeagueRankingProperties>,
      public ITransitionComponent {
 public:
  void Initialize() override;

 private:
  void ShowRank();
};

}  // namespace Veltro
