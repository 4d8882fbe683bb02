/*
 * Shows the league's clubs as a list with zone dividers, and the current club's points with the
 * buttons that depend on them. Connect must come first, since it stores the handles and adds the
 * listeners; after that the presenter's events drive everything. Show builds the whole list anew
 * from LeagueClubItems at each update. The first club fills a fixed place and isn't among rows_,
 * which matters to everything that searches the rows.
 */
#include "app/clubs/home/LeagueTable.h"

#include <algorithm>

#include "app/clubs/IClubsModel.h"
#include "app/clubs/home/MemberList.h"
#include "app/clubs/rows/ClubLogo.h"
#include "app/competitions/views/LeagueClub.h"
#include "framework/ui/text/GroupedText.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "framework/ui/widgets/LayoutElementHeightToggle.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/assets/Template.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using enum TranslationKeys;
using Zone = ParticipantStatusTypes::PromotionStatusEnum;

}  // namespace

void LeagueTable::Connect(const Lumen::Handle<ClubHomePresenter>& presenter,
                          const Lumen::Handle<Prefabs::Views::ClubHomeProperties>& screen) {
  presenter_ = presenter;
  screen_ = screen;
  // Rows and dividers get the same parent, so the order in which Show creates them is their order
  // on the screen.
  rows_.WithPrefab(screen->LeagueClubListItem, &screen->LeagueClubsContentTransform->Owner());
  presenter->LeaderboardLoaded.Add(this, &LeagueTable::ShowPoints);
  presenter->LeagueClubsUpdated.Add(this, &LeagueTable::Show);
}

bool LeagueTable::IsOwn(const ILeagueClubDecorator& club) const {
  return presenter_->IsCurrentClub(club.Club->Id);
}

void LeagueTable::ShowPoints() {
  const bool hasStandings = presenter_->ShowRoundStandings();
  const std::int64_t points = presenter_->CurrentLeaguePoints();
  // With standings, 0 points show the text about spins and 1 point or more shows the two buttons
  // instead. Without standings all three are hidden.
  screen_->LeagueSpinsNeededText->Owner().SetActive(hasStandings && points < 1);
  screen_->LeagueProgressButton->Owner().SetActive(hasStandings && points > 0);
  screen_->LeaguePayoutsButton->Owner().SetActive(hasStandings && points > 0);
  screen_->LeaguesContrubutionPointsText->SetText(GroupedText(points));
}

void LeagueTable::Show() {
  rows_.Clear();
  // rows_ doesn't know the dividers, so they are destroyed separately. The exchange leaves
  // dividers_ empty for the new ones.
  for (const auto& divider : std::exchange(dividers_, {})) {
    if (divider) divider->Destroy();
  }
  const auto& clubs = presenter_->LeagueClubItems;
  screen_->TopLeagueClubProperties->Owner().SetActive(true);
  screen_->LeaguesTopClubScrollRank->SetActive(!clubs.empty());
  screen_->LeaguesTopClubScrollPoints->SetActive(!clubs.empty());
  // With no standings to list, the top place shows the current club by name and logo, without rank
  // or points titles.
  if (clubs.empty()) return ShowOnlyOwnClub();
  Fill(*clubs.front(), *screen_->TopLeagueClubProperties);
  // Starts at 0 although the first club gets no row, because its zone may still need a divider.
  for (std::size_t i = 0; i < clubs.size(); ++i) {
    if (i > 0) {
      const auto row = rows_.Add(clubs[i]);
      Fill(*clubs[i], *row->Prefab());
      if (IsOwn(*clubs[i])) row->Prefab()->LayoutToggle->SetSelected();
    }
    const Zone zone = clubs[i]->PromotionStatus;
    // A zone ends at the last club or where the next one has another status. This relies on clubs
    // of one zone standing together; a zone in two pieces would get two dividers.
    const bool isLast = i + 1 == clubs.size() || clubs[i + 1]->PromotionStatus != zone;
    // Statuses PROMOTION, PROMOTION, X, X give dividers after i = 1 and i = 3. If the first club
    // alone makes up a zone, a divider follows just when that zone is PROMOTION, and it then heads
    // the list.
    if (isLast && (i > 0 || zone == Zone::PROMOTION)) AddDivider(zone);
  }
}

void LeagueTable::ShowOnlyOwnClub() {
  const auto club = presenter_->ClubsModel()->Club();
  if (!club) return;
  screen_->TopLeagueClubProperties->ClubName->SetText(club->Name.value_or(""));
  // The logo view is optional; without it the name alone is shown.
  if (const auto logo = screen_->TopLeagueClubProperties->ClubLogo->Get<ClubLogoView>()) {
    logo->SetOtherClub(club);
  }
}

void LeagueTable::Fill(const ILeagueClubDecorator& club, const Prefabs::Views::LeagueClubProperties& row) {
  ShowLeagueClub(club, row, presenter_->Translator());
  // Not every row layout has a zone display.
  if (row.NeutralZone) ShowLeagueZone(club.PromotionStatus, row);
}

void LeagueTable::AddDivider(Zone zone) {
  const auto divider = Lumen::Instantiate(screen_->LeagueLeaderboardPromotionDivider,
                                          &screen_->LeagueClubsContentTransform->Owner());
  const auto texts = divider->Get<Prefabs::ClubLeagueZoneDividerProperties>();
  texts->PromotionDividerText->SetText(Translate(COMPONENT_ZONE_DIVIDER_PROMOTION));
  texts->SafeDividerText->SetText(Translate(COMPONENT_ZONE_DIVIDER_SAFE));
  texts->DemotionDividerText->SetText(Translate(COMPONENT_ZONE_DIVIDER_DEMOTION));
  // The zone's number picks the view, so the selector's views must be in the order of the enum.
  texts->ActiveViewSelector->SelectViewGameObject(static_cast<std::int32_t>(zone));
  dividers_.push_back(divider);
}

void LeagueTable::FindCurrentClub() {
  presenter_->SendLeaguesClubFindMeAnalyticsEvent();
  ScrollToOwn();
}

// Does nothing if the own club is first, since that place is above the list and has no row.
void LeagueTable::ScrollToOwn() {
  const auto own = rows_.Find([this](const ILeagueClubDecorator& club) { return IsOwn(club); });
  if (own) ScrollTo(screen_->LeagueClubsScrollRect, own->Owner());
}

}  // namespace Veltro
