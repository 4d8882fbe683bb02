/*
 * Lights the ladder of divisions up to the current league and writes its name and points.
 * Initialize connects the buttons, follows the points and writes the texts once, while
 * OnEnterState reads the division and the tier for the lights. Indexes from the model go through
 * UpTo before they reach the template's lists, which may be shorter than the backend's.
 */
#include "app/competitions/views/LeaguesView.h"

#include <algorithm>

#include "app/competitions/views/LeagueClub.h"
#include "base/Classes.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::LeaguesProperties, (PrefabBehaviour),
         (HomeButton, ClubButton, HighlightColors, Divisions, LeagueNameText, LeaguesContrubutionPointsText,
          LeaguesContrubutionHeaderText, ClubButtonText, TopHighlight, BottomHighlight, LogoShine))
DESCRIBE(LeaguesView, (LeaguesView::Base), ())

namespace {

// The template may have fewer of something than the backend has leagues: then its last one stands for those.
template <class T>
std::size_t UpTo(std::int32_t index, const std::vector<T>& list) {
  // In a list of two, 7 becomes 1 and -3 becomes 0. The list must not be empty, or the size minus
  // one wraps around to a huge number.
  return std::min(static_cast<std::size_t>(std::max(index, 0)), list.size() - 1);
}

}  // namespace

void LeaguesView::Initialize() {
  const auto presenter = Presenter();
  Prefab()->HomeButton->Clicked.Add(this, [this] { Presenter()->TriggerBackToLobby(); });
  Prefab()->ClubButton->Clicked.Add(this, [this] { Presenter()->TriggerBackToClubHome(); });
  // Calls the listener at once too, so the label is filled before the points first change.
  presenter->CurrentLeaguePoints().AddListenerAndCallIt(this, &LeaguesView::SetLeaguePoints);
  Prefab()->LeaguesContrubutionHeaderText->SetText(
      Translate(TranslationKeys::VIEW_CLUB_HOME_LEAGUES_CONTRIBUTION_HEADER));
  Prefab()->ClubButtonText->SetText(Translate(TranslationKeys::LEAGUE_CLUB_BUTTON));
  SetLeagueTierText();
}

void LeaguesView::SetLeaguePoints(std::int64_t points) {
  Prefab()->LeaguesContrubutionPointsText->SetText(
      Translate(TranslationKeys::NOT_LOCALISED, GroupedText(points)));
}

// Each language has its own order of words.
void LeaguesView::SetLeagueTierText() {
  // The color with its tier goes in as one argument: with the pattern "{0} {1}", "Red 2" and
  // "League" give "Red 2 League".
  Prefab()->LeagueNameText->SetText(Translate("LEAGUE_NAME_WITH_COLOR",
                                              LeagueColorText(*Presenter()->LeaguesModel(), Translator()),
                                              Translate(TranslationKeys::LEAGUE_NAME_ITEM)));
}

void LeaguesView::OnEnterState() {
  const auto screen = Prefab();
  const auto& divisions = screen->Divisions;
  const std::size_t own = UpTo(Presenter()->CurrentDivision(), divisions);
  // This only switches lights on, so the template has to start dark.
  for (std::size_t i = 0; i <= own; ++i) {
    const auto& tiers = divisions[i].Tiers;
    // Divisions below the own one are lit in full. For division 1 and tier 0 in a ladder of two by
    // two, the first division gets both tiers and the second only its first.
    const std::size_t last = i < own ? tiers.size() - 1 : UpTo(Presenter()->CurrentTier(), tiers);
    for (std::size_t tier = 0; tier <= last; ++tier) tiers[tier]->SetFillAmount(1);
    divisions[i].SpriteSwitcher->SwitchState(true);
  }
  divisions[own].Highlight->SetActive(true);
  // The colors are a list of their own, so the index is limited by their number and not by that of
  // the divisions.
  const Lumen::Color& color =
      screen->HighlightColors[UpTo(Presenter()->CurrentDivision(), screen->HighlightColors)];
  screen->TopHighlight->SetColor(color);
  screen->BottomHighlight->SetColor(color);
  screen->LogoShine->SetColor(color);
}

}  // namespace Veltro
