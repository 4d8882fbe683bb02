/*
 * Shows the player's points and rank within the club in two lobby labels. Each view fills itself
 * in Initialize and again when the club changes, through one method that also hides the view from
 * players without a club. The points are shortened by the same CompactPoints that the league's
 * labels use.
 */
#include "app/competitions/views/LobbyClubLabels.h"

#include "app/competitions/views/LobbyLeagueLabels.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::LobbyClubPlayerContributionProperties, (PrefabBehaviour),
         (IntraClubPointsAmount, IntraClubPointsTitleText))
DESCRIBE(Prefabs::Components::LobbyClubPlayerRankingProperties, (PrefabBehaviour),
         (IntraClubRanking, IntraClubRankingTitleText))
DESCRIBE(LobbyClubPlayerContributionView, (LobbyClubPlayerContributionView::Base), ())
DESCRIBE(LobbyClubPlayerRankingView, (LobbyClubPlayerRankingView::Base), ())

void LobbyClubPlayerContributionView::Initialize() {
  Presenter()->ClubChanged().Add(this, &LobbyClubPlayerContributionView::ShowPoints);
  // Fills the labels at once, without waiting for a change of club.
  ShowPoints();
}

void LobbyClubPlayerContributionView::ShowPoints() {
  const auto presenter = Presenter();
  // Set on each run and not just when hiding, so the labels come back once the player joins a
  // club.
  Owner().SetActive(presenter->IsInClub());
  if (!presenter->IsInClub()) return;
  Prefab()->IntraClubPointsTitleText->SetText(
      Translate(TranslationKeys::CLUBS_LOBBY_PLAYER_POINTS_CONTRIBUTION_HEADER));
  Prefab()->IntraClubPointsAmount->SetText(
      CompactPoints(presenter->GetPlayerPoints(), presenter->SystemLanguage(), Translator()));
}

void LobbyClubPlayerRankingView::Initialize() {
  Presenter()->ClubChanged().Add(this, &LobbyClubPlayerRankingView::ShowRank);
  ShowRank();
}

void LobbyClubPlayerRankingView::ShowRank() {
  const auto presenter = Presenter();
  Owner().SetActive(presenter->IsInClub());
  if (!presenter->IsInClub()) return;
  // A missing rank is treated like 0, and both are shown as "--" without a total. Rank 2 among 4
  // players reads "2/4".
  const std::int32_t rank = presenter->GetPlayerRanking().value_or(0);
  const std::string place =
      rank == 0 ? "--" : Format("{0}/{1}", rank, presenter->GetTotalPlayers().value_or(0));
  Prefab()->IntraClubRankingTitleText->SetText(
      Translate(TranslationKeys::CLUBS_LOBBY_PLAYER_POSITION_HEADER));
  // The place is ready text by now; the key only carries it through the translator.
  Prefab()->IntraClubRanking->SetText(Translate(TranslationKeys::NOT_LOCALISED, place));
}

}  // namespace Veltro
