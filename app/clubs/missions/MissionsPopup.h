/*
 * Declares the popup that lists club missions and a plain missions screen, each as a presenter, a
 * view and the prefab fields the view works on. In the popup the presenter decides about the data,
 * while the view passes its prefab's widgets to a MissionBoard and keeps only the fixed texts and
 * buttons to itself. The plain screen does no more than turn a press into a trigger that leads out
 * of it.
 */
#pragma once

#include "app/clubs/missions/MissionBoard.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Popups {

// The view sets some of these itself; it hands the whole prefab to MissionBoardWidgets::Of for the
// board.
class MissionsPopupProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RectTransform> ClubMissionsContentTransform;
  Lumen::Handle<Lumen::Object> SeasonMissionsUncollectedRewardsParent, MissionsBannerParent,
      MissionsTimerParent, MissionListParent, MissionCompleteTicker, MissionListItem;
  Lumen::Handle<Lumen::Button> MissionsUncollectedRewardsButton, CloseButton;
  Lumen::Handle<Lumen::Label> MissionsUncollectedRewardsButtonText, MissionsUncollectedRewardsMainText,
      MissionsUncollectedRewardsCoinText, MissionTimerMainText, MissionTimerText, MissionCoinText,
      NoMissionsText, NoMissionsBannerText, MissionsBannerCoinDescriptionText, MissionsCompletedBannerText;
  Lumen::Handle<Lumen::Animator> SeasonUncollectedRewardsAnimator;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro::Prefabs::Views {

class MissionsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> BackButton, LobbyButton;
  Lumen::Handle<Lumen::Label> MissionTimeLeft;
  Lumen::Handle<Lumen::RectTransform> MissionListContentTransform;
  Lumen::Handle<Lumen::Object> MissionListItem, MissionObjectiveListItem;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// All missions, in the lobby or over a game: the one that is most urgent last, so that it stands first.
class MissionsPopupPresenter final : public ClubMissionsPresenter {
 public:
  bool IsInGame();
  // True only outside a game and for a mission with exactly one game id.
  bool HasPlayButton(const DataContracts::Missions::IMission& mission) override;

 private:
  // Also replaces the set of known rewards, so a call does more than sort.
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

  // Connected in Initialize; the rewards button calls it directly, so it has to live as long as
  // the view.
  MissionBoard board_;
};

// A plain screen with a way back.
class MissionsPresenter final : public PresenterBehaviour {
 public:
  // Fired by GoBack; whoever shows the screen listens here to learn that it should be left.
  Trigger<> Back;

  void GoBack() { Back.Fire(); }
};

class MissionsView final : public ViewBehaviour<MissionsPresenter, Prefabs::Views::MissionsProperties> {
 public:
  void OnEnterState() override;
};

}  // namespace Veltro
