/*
 * Shows the club's league points and its rank in two lobby labels. The points follow a bindable
 * property and are shortened by CompactPoints, while color and visibility are renewed when the
 * club changes. The ranking view writes everything in one pass, at the start and on each change of
 * club.
 */
#include "app/competitions/views/LobbyLeagueLabels.h"

#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::LobbyLeagueContributionProperties, (PrefabBehaviour),
         (LeaguePointsAmount, LeaguePointsTitleText))
DESCRIBE(Prefabs::Components::LobbyLeagueRankingProperties, (PrefabBehaviour),
         (LeagueRankingAmount, LeagueRankingTitleText))
DESCRIBE(LobbyLeagueContributionView, (LobbyLeagueContributionView::Base), ())
DESCRIBE(LobbyLeagueRankingView, (LobbyLeagueRankingView::Base), ())

std::int64_t CompactUnit(Lumen::SystemLanguage language) {
  // Serves as both the limit for shortening and the divisor, so the shortest form starts at 1.
  return language == Lumen::SystemLanguage::English ? 1'000 : 10'000;
}

std::string CompactPoints(std::int64_t points, Lumen::SystemLanguage language,
                          const ITranslator& translator) {
  const std::int64_t unit = CompactUnit(language);
  if (points < unit) return translator.Translate(TranslationKeys::NOT_LOCALISED, GroupedText(points));
  // The division drops the rest instead of rounding: in English 12,999 becomes "12K" and 1,234,567
  // becomes "1,234K". Exactly 1,000 is already "1K".
  return translator.Translate(TranslationKeys::CLUBS_LOBBY_NUMBER_WITH_K, GroupedText(points / unit));
}

void LobbyLeagueContributionView::Initialize() {
  const auto presenter = Presenter();
  Prefab()->LeaguePointsTitleText->SetText(
      Translate(TranslationKeys::CLUBS_LOBBY_LEAGUES_CONTRIBUTION_HEADER));
  // Writes the first text at once, whether or not there is a club; ShowClub then decides if it is
  // seen.
  presenter->CurrentLeaguePoints().AddListenerAndCallIt(this, &LobbyLeagueContributionView::SetLeaguePoints);
  presenter->ClubChanged().Add(this, &LobbyLeagueContributionView::ShowClub);
  ShowClub();
}

void LobbyLeagueContributionView::ShowClub() {
  Owner().SetActive(Presenter()->IsInClub());
  // The color depends on the promotion status and not on the points, so it is renewed here and not
  // in SetLeaguePoints.
  Prefab()->LeaguePointsAmount->SetColor(Presenter()->GetPromotionColor());
}

void LobbyLeagueContributionView::SetLeaguePoints(std::int64_t points) {
  Prefab()->LeaguePointsAmount->SetText(CompactPoints(points, Presenter()->SystemLanguage(), Translator()));
}

void LobbyLeagueRankingView::Initialize() {
  Presenter()->ClubChanged().Add(this, &LobbyLeagueRankingView::ShowRank);
  ShowRank();
}

void LobbyLeagueRankingView::ShowRank() {
  const auto presenter = Presenter();
  Owner().SetActive(presenter->IsInClub());
  if (!presenter->IsInClub()) return;
  std::string place = "--";
  // A rank of 0 means none yet and leaves "--", without a total or a word on demotion.
  if (const std::int64_t rank = presenter->GetLeagueRanking()) {
    place = Format("{0}/{1}", rank, presenter->GetTotalClubs());
    // Only demotion is spelled out, as in "2/2 - down"; otherwise the color alone tells the
    // status.
    if (presenter->IsDemotionStatus()) place += " - " + Translate(TranslationKeys::CLUBS_LOBBY_RANK_DEMOTION);
  }
  Prefab()->LeagueRankingTitleText->SetText(Translate(TranslationKeys::CLUBS_LOBBY_LEAGUES_POSITION_HEADER));
  Prefab()->LeagueRankingAmount->SetColor(presenter->GetPromotionColor());
  Prefab()->LeagueRankingAmount->SetText(Translate(TranslationKeys::NOT_LOCALISED, place));
}

}  // namespace Veltro
