#pragma once

#include "app/competitions/views/LeaguesPresenter.h"
#include "app/holders/Views.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

// The ladder of leagues, lit up to where the player's club stands.
class LeaguesView final : public ViewBehaviour<LeaguesPresenter, Prefabs::Views::LeaguesProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void SetLeagueTierText();
  void SetLeaguePoints(std::int64_t points);
};

}  // namespace Veltro
