/*
 * Stands between the ladder's view and the league model: the view reads its numbers through it and
 * leaves by its two triggers.
 */
#pragma once

#include "app/competitions/ILeaguesModel.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// The ladder of leagues, with the place of the player's club.
class LeaguesPresenter final : public PresenterBehaviour {
 public:
  Trigger<> BackToLobby;
  Trigger<> BackToClubHome;

  void Initialize() override;

  // Looked up at each call, so the presenter holds no copy of the model's state.
  Lumen::Handle<ILeaguesModel> LeaguesModel() { return Get<ILeaguesModel>(); }
  std::int32_t CurrentDivision() { return LeaguesModel()->CurrentDivision(); }
  std::int32_t CurrentTier() { return LeaguesModel()->TierInCurrentDivision(); }
  Ref<IParticipantStatus> ParticipantStatus();
  // The model's own property, so a listener added to it follows later changes.
  IBindableProperty<std::int64_t>& CurrentLeaguePoints() { return LeaguesModel()->CurrentLeaguePoints(); }

  void TriggerBackToLobby() { BackToLobby.Fire(); }
  void TriggerBackToClubHome() { BackToClubHome.Fire(); }
};

}  // namespace Veltro
