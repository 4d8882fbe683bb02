/*
 * Ranks the participants of a round by points and writes them into row templates. RankedClubs
 * gives each participant a place and a zone, and makes a decorator for those whose club is in the
 * list. ShowLeagueClub and ShowLeagueZone then copy such values into a row, where the plain and
 * the Selected labels get the same texts, and both sets of points labels the same color.
 * LeagueColorText is apart from this: it names the current league from the model.
 */
#include "app/competitions/views/LeagueClub.h"

#include <algorithm>
#include <array>

#include "app/clubs/rows/ClubLogo.h"
#include "app/competitions/ILeaguesModel.h"
#include "base/Classes.h"
#include "contracts/leagues/Leaderboard.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::LeagueClubProperties, (PrefabBehaviour),
         (LayoutToggle, PromotionZone, DemotionZone, NeutralZone, ClubLogo, SelectedClubLogo, MakeClubLogoBig,
          Rank, Points, PtsLabel, MembersAmount, SelectedPoints, SelectedPtsLabel, SelectedMembersAmount,
          ClubName, SelectedClubName, BackgroundSprite, LeaguePointsBacking))
DESCRIBE(LeagueClubPresenter, (PresenterBehaviour), ())
DESCRIBE(LeagueClubView, (LeagueClubView::Base), (OnClicked))

namespace {

using Zone = ParticipantStatusTypes::PromotionStatusEnum;

// The index counts from 0. Promotion is tested first, so it wins where both zones overlap in a
// short table. With 10 participants, 3 promoted and 2 demoted, 0 to 2 are promoted, 3 to 7
// neutral, and 8 and 9 demoted.
Zone ZoneOf(std::int32_t index, std::int32_t count, const LeaguesClient::ILeaderboard& leaderboard) {
  if (index < leaderboard.PromotedCount) return Zone::PROMOTION;
  return index >= count - leaderboard.DemotedCount ? Zone::DEMOTION : Zone::NEUTRAL;
}

// A template without this logo, or a logo without a ClubLogoView, is skipped.
void ShowLogo(const Lumen::Handle<Lumen::Object>& logo, const Ref<ClubsClient::IClub>& club) {
  if (const auto view = logo ? logo->Get<ClubLogoView>() : nullptr) view->SetOtherClub(club);
}

}  // namespace

// The club is dereferenced here, so it must not be null. An unknown number of members becomes 0.
LeagueClubDecorator::LeagueClubDecorator(const IParticipant& participant, const Ref<ClubsClient::IClub>& club,
                                         std::int32_t position,
                                         ParticipantStatusTypes::PromotionStatusEnum promotionStatus)
    : Club(club),
      Place(position),
      Position(TwoDigits(position)),
      Name(club->Name),
      PointsNumber(participant.Points),
      Points(GroupedText(participant.Points)),
      Members(club->MembersNumber.value_or(0)),
      PromotionStatus(promotionStatus) {}

std::vector<Ref<ILeagueClubDecorator>> RankedClubs(const Ref<LeaguesClient::ILeaderboard>& leaderboard,
                                                   const List<Ref<ClubsClient::IClub>>& clubs) {
  std::vector<Ref<ILeagueClubDecorator>> rows;
  if (!leaderboard || !leaderboard->Participants) return rows;
  // The copy is what gets sorted; the leaderboard itself is const and keeps its order.
  std::vector<Ref<IParticipant>> ranked = *leaderboard->Participants;
  // Stable, so clubs with equal points stay in the order the leaderboard gave them.
  std::ranges::stable_sort(ranked, std::greater(), &IParticipant::Points);
  const auto count = static_cast<std::int32_t>(ranked.size());
  for (std::int32_t i = 0; i < count; ++i) {
    const auto& participant = ranked[static_cast<std::size_t>(i)];
    const auto club =
        std::ranges::find(*clubs, std::optional(participant->ParticipantId), &ClubsClient::IClub::Id);
    // The place is used up all the same: if the second of three clubs isn't found, the rows have
    // places 1 and 3. The count for the zones includes it too.
    if (club == clubs->end()) continue;
    rows.push_back(MakeRef<ILeagueClubDecorator>(*participant, *club, i + 1, ZoneOf(i, count, *leaderboard)));
  }
  return rows;
}

void ShowLeagueClub(const ILeagueClubDecorator& club, const Prefabs::Views::LeagueClubProperties& row,
                    ITranslator& translator) {
  row.Rank->SetText(club.Position);
  for (const auto& name : {row.ClubName, row.SelectedClubName}) name->SetText(club.Name.value_or(""));
  for (const auto& points : {row.Points, row.SelectedPoints}) points->SetText(club.Points);
  for (const auto& label : {row.PtsLabel, row.SelectedPtsLabel}) {
    label->SetText(translator.Translate(TranslationKeys::LEAGUES_CONTRIBUTION_TEXT_PTS));
  }
  for (const auto& members : {row.MembersAmount, row.SelectedMembersAmount}) {
    // Only the members labels and the logos may be absent from a template; the other labels are
    // used unchecked.
    if (members) members->SetText(ToText(club.Members));
  }
  ShowLogo(row.ClubLogo, club.Club);
  ShowLogo(row.SelectedClubLogo, club.Club);
}

bool HasTiers(TranslationKeys leagueColor) {
  return leagueColor != TranslationKeys::LEAGUE_COLOR_CYAN &&
         leagueColor != TranslationKeys::LEAGUE_COLOR_BLACK;
}

std::string LeagueColorText(const ILeaguesModel& leagues, const ITranslator& translator) {
  const TranslationKeys color = leagues.GetCurrentLeagueColor();
  const std::string text = translator.Translate(color);
  // Tiers count from 0 in the model and from 1 on screen, so tier 1 of the red league reads "Red
  // 2".
  return HasTiers(color) ? Format("{0} {1}", text, leagues.TierInCurrentDivision() + 1) : text;
}

Lumen::Color ZoneColor(Zone zone) {
  // Indexed by the value of the zone, so the order here has to follow PromotionStatusEnum, and a
  // new status needs a color of its own.
  static const std::array colors{*Lumen::Color::Parse("#2edb00"), *Lumen::Color::Parse("#b622b3"),
                                 *Lumen::Color::Parse("#c90a01")};
  return colors[static_cast<std::size_t>(zone)];
}

void ShowLeagueZone(Zone zone, const Prefabs::Views::LeagueClubProperties& row) {
  row.PromotionZone->SetActive(zone == Zone::PROMOTION);
  row.NeutralZone->SetActive(zone == Zone::NEUTRAL);
  row.DemotionZone->SetActive(zone == Zone::DEMOTION);
  for (const auto& label : {row.Points, row.PtsLabel, row.SelectedPoints, row.SelectedPtsLabel}) {
    label->SetColor(ZoneColor(zone));
  }
}

}  // namespace Veltro
