#pragma once

#include "app/clubs/home/LeagueTable.h"
#include "app/clubs/home/MemberList.h"
#include "app/clubs/missions/MissionBoard.h"

namespace Veltro {

// Three tabs below a header with the club's name, its league, and the time that the round has left.
class ClubHomeView final : public ViewBehaviour<ClubHomePresenter, Prefabs::Views::ClubHomeProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  using Tab = Prefabs::Views::ClubHomeTabType;

  void OnUiEnabledChange(bool enabled);
  void ChangeClubHomeTab(Tab tab);
  void WriteTexts();
  void WriteTabTexts();
  void ShowClub();
  Lumen::Routine CheckCrmTarget();
  void ShowOwnRow();
  Lumen::Routine ScrollToOwnRow();

  void SetupLeagueObjects();
  Lumen::Routine ShowTimeLeft();
  void ShowRoundTime();

  // All that are dead while the screen loads, but for the tabs'.
  std::vector<Lumen::Handle<Lumen::Button>> Buttons() const;

  MemberList members_;
  LeagueTable league_;
  MissionBoard missions_;
  Tab currentTab_ = Tab::League;
  Lumen::RoutineHandle roundTimer_;
  Lumen::RoutineHandle scrolling_;
};

}  // namespace Veltro
