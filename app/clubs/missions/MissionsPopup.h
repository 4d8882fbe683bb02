#pragma once

#include "app/clubs/missions/MissionBoard.h"
#include "app/holders/Popups.h"

namespace Veltro {

// All missions, in the lobby or over a game: the one that is most urgent last, so that it stands first.
class MissionsPopupPresenter final : public ClubMissionsPresenter {
 public:
  bool IsInGame();
  bool HasPlayButton(const DataContracts::Missions::IMission& mission) override;

 private:
  std::vector<ActiveObjective> ListMissions(
      const List<Ref<DataContracts::Missions::IMission>>& missions) override;
  Ref<Promise<>> Collect(const List<Ref<IReward>>& seasonRewards) override;
  void OnClubInfoUpdated() override;
};

class MissionsPopupView final
    : public ViewBehaviour<MissionsPopupPresenter, Prefabs::Popups::MissionsPopupProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void OnUiEnabledChange(bool enabled);

  MissionBoard board_;
};

// A plain screen with a way back.
class MissionsPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Back;

  void GoBack() { Back.Fire(); }
};

class MissionsView final : public ViewBehaviour<MissionsPresenter, Prefabs::Views::MissionsProperties> {
 public:
  void OnEnterState() override;
};

}  // namespace Veltro
