#include "app/competitions/views/RoundNewsViews.h"

#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Label.h"

namespace Veltro {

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
  StopRoutine(collecting_);
  collecting_ = StartRoutine(SimulateCollecting());
}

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
