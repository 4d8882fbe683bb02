/*
 * Gives each kind of round or season news a presenter of its own type, whose method fires a
 * trigger to lead on from it.
 */
#pragma once

#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// What is told of a round or season, and pays nothing.
class RoundNewsPresenter : public PresenterBehaviour {
 public:
  Trigger<> Closed;

  void TriggerClosed() { Closed.Fire(); }
};

class ClubPromotedPresenter final : public RoundNewsPresenter {};
class ClubDemotedPresenter final : public RoundNewsPresenter {};
class ClubRewardsPresenter final : public RoundNewsPresenter {
 public:
  // Another name for TriggerClosed, so both fire the same trigger.
  void TriggerClose() { TriggerClosed(); }
};
class SeasonRewardsPresenter final : public RoundNewsPresenter {};
class EndOfSeasonPresenter final : public RoundNewsPresenter {};

// Stands apart from RoundNewsPresenter, as it leads on to SeasonRewards and has no Closed.
class SeasonLeagueContributionPresenter final : public PresenterBehaviour {
 public:
  Trigger<> SeasonRewards;

  void TriggerSeasonRewards() { SeasonRewards.Fire(); }
};

}  // namespace Veltro
