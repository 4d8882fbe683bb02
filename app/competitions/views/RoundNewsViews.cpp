/*
 * Describes the views and prefabs of the news popups, and holds what some of them do when they are
 * entered. Season rewards get a translated header, and the end of the season keeps its button
 * disabled while a routine lights its lines. Both call Base::OnEnterState for the closing button;
 * the league contribution has no such button and listens to its season button alone.
 */
#include "app/competitions/views/RoundNewsViews.h"

#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubPromotedProperties, (PrefabBehaviour),
         (ClubPromotedTitle, ClubPromotedMessage, CloseButton))
DESCRIBE(Prefabs::Views::ClubDemotedProperties, (PrefabBehaviour),
         (ClubDemotedTitle, ClubDemotedMessage, CloseButton))
DESCRIBE(Prefabs::Views::ClubRewardsProperties, (PrefabBehaviour), (CloseButton))
DESCRIBE(Prefabs::Views::SeasonRewardsProperties, (PrefabBehaviour), (CloseButton, HeaderText))
DESCRIBE(Prefabs::Views::EndOfSeasonProperties, (PrefabBehaviour),
         (CollectingSeasonRewardsText, CollectingSpecialMentionsText, CloseButton))
DESCRIBE(Prefabs::Views::SeasonLeagueContributionProperties, (PrefabBehaviour), (SeasonButton, LeagueButton))
DESCRIBE(ClubPromotedView, (ClubPromotedView::Base), ())
DESCRIBE(ClubDemotedView, (ClubDemotedView::Base), ())
DESCRIBE(ClubRewardsView, (ClubRewardsView::Base), ())
DESCRIBE(SeasonRewardsView, (SeasonRewardsView::Base), ())
DESCRIBE(EndOfSeasonView, (EndOfSeasonView::Base), ())
DESCRIBE(SeasonLeagueContributionView, (SeasonLeagueContributionView::Base), ())

void SeasonRewardsView::OnEnterState() {
  Base::OnEnterState();
  Prefab()->HeaderText->SetText(Translate(TranslationKeys::POPUP_SEASON_REWARDS_HEADER));
}

void EndOfSeasonView::OnEnterState() {
  Base::OnEnterState();
  Prefab()->CloseButton->SetInteractable(false);
  // On a second entry an older run may still be waiting; left alone, it would enable the button
  // too early.
  StopRoutine(collecting_);
  collecting_ = StartRoutine(SimulateCollecting());
}

// With steps of two seconds the lines turn white after 2 and 4 seconds, and the button works after
// 6.
Lumen::Routine EndOfSeasonView::SimulateCollecting() {
  constexpr Lumen::Color waiting{.5f, .5f, .5f, 1};
  constexpr Lumen::Seconds step{2};
  const auto popup = Prefab();
  const auto lines = {popup->CollectingSeasonRewardsText, popup->CollectingSpecialMentionsText};
  for (const auto& line : lines) line->SetColor(waiting);
  for (const auto& line : lines) {
    co_yield step;
    line->SetColor(Lumen::White);
  }
  co_yield step;
  popup->CloseButton->SetInteractable(true);
}

void SeasonLeagueContributionView::OnEnterState() {
  Prefab()->SeasonButton->Clicked.Add(Entered(), [this] { Presenter()->TriggerSeasonRewards(); });
}

}  // namespace Veltro
