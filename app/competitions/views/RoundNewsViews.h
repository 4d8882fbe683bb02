/*
 * Declares the prefabs and views of popups with news of clubs and seasons. Each prefab class holds
 * handles to labels and buttons, which its view reaches through Prefab(). RoundNewsView is the
 * common part: on entry it passes taps on CloseButton to its presenter's TriggerClosed. A view
 * derived from it that overrides OnEnterState has to call Base there, or the popup couldn't be
 * closed.
 */
#pragma once

#include "app/competitions/prizes/RoundNews.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

class ClubPromotedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> ClubPromotedTitle, ClubPromotedMessage;
  Lumen::Handle<Lumen::Button> CloseButton;
};

class ClubDemotedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> ClubDemotedTitle, ClubDemotedMessage;
  Lumen::Handle<Lumen::Button> CloseButton;
};

class ClubRewardsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
};

class SeasonRewardsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<Lumen::Label> HeaderText;
};

class EndOfSeasonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> CollectingSeasonRewardsText, CollectingSpecialMentionsText;
  Lumen::Handle<Lumen::Button> CloseButton;
};

class SeasonLeagueContributionProperties : public PrefabBehaviour {
 public:
  // There is no CloseButton here, so this prefab can't serve a RoundNewsView, whose OnEnterState
  // names that field.
  Lumen::Handle<Lumen::Button> SeasonButton, LeagueButton;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// One that has only its button.
template <std::derived_from<RoundNewsPresenter> TPresenterBehaviour, class TPrefabBehaviour>
class RoundNewsView : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = RoundNewsView;

  // The base depends on template parameters, so its members are found only through this->.
  void OnEnterState() override {
    this->Prefab()->CloseButton->Clicked.Add(this->Entered(), [this] { this->Presenter()->TriggerClosed(); });
  }

 private:
  // Stands inside the class, as a description from outside can't cover a template.
  BOOST_DESCRIBE_CLASS(RoundNewsView, (Bound), (), (), ())
};

class ClubPromotedView final
    : public RoundNewsView<ClubPromotedPresenter, Prefabs::Views::ClubPromotedProperties> {};
class ClubDemotedView final
    : public RoundNewsView<ClubDemotedPresenter, Prefabs::Views::ClubDemotedProperties> {};
class ClubRewardsView final
    : public RoundNewsView<ClubRewardsPresenter, Prefabs::Views::ClubRewardsProperties> {};

class SeasonRewardsView final
    : public RoundNewsView<SeasonRewardsPresenter, Prefabs::Views::SeasonRewardsProperties> {
 public:
  void OnEnterState() override;
};

// Its two lines light up one after the other before it can be closed.
class EndOfSeasonView final
    : public RoundNewsView<EndOfSeasonPresenter, Prefabs::Views::EndOfSeasonProperties> {
 public:
  void OnEnterState() override;

 private:
  Lumen::Routine SimulateCollecting();

  // Kept so that the next entry can stop a run that hasn't finished.
  Lumen::RoutineHandle collecting_;
};

class SeasonLeagueContributionView final
    : public ViewBehaviour<SeasonLeagueContributionPresenter,
                           Prefabs::Views::SeasonLeagueContributionProperties> {
 public:
  void OnEnterState() override;
};

}  // namespace Veltro
