/*
 * Keeps a small league table beside a game: some rows around the player's club, and a clock for
 * the round. The presenter loads the leaderboard, then its clubs, builds the ranked list and tells
 * the view through events; the view picks the rows to show and runs the clock. A new status of the
 * club either changes the points in its row or starts another load, with an animation if the rank
 * has changed. What happens to a status depends on the state of the last load, so loads have to go
 * through Load.
 */
#include "app/competitions/table/LeaguesLeaderboardWidget.h"

#include <algorithm>

#include "app/clubs/IClubsModel.h"
#include "backend/api/IEbrixService.h"
#include "base/Classes.h"
#include "core/utilities/Time.h"
#include "framework/ui/device/DeviceUtils.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Image.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::LeaguesLeaderboardWidgetProperties, (PrefabBehaviour),
         (RoundText, RoundTimeLeft, ToNextRoundTimeLeft, RoundTimerParent, NextRoundTimerParent,
          ChangeRankingsAnimation, WidgetLeaguesClubProperties, ShowWidget))
DESCRIBE(LeaguesLeaderboardWidgetPresenter, (ClubWidgetPresenter), ())
DESCRIBE(LeaguesLeaderboardWidgetView, (LeaguesLeaderboardWidgetView::Base), ())

namespace {

using enum LeaderboardAnimationRanking;
using enum TranslationKeys;

// On narrower screens the table would lie on the reels, so it waits in its tab.
constexpr float LeastAspectRatio = 1.7f;

Lumen::Color ColorFrom(const char* hex) { return *Lumen::Color::Parse(hex); }

// The two largest units that there are.
std::string ShortTime(TimeSpan left) {
  // 29 hours give "1D : 5H". Minutes are left out while there are days, and seconds while there
  // are hours.
  if (left.Days() > 0) return Format("{0}D : {1}H", left.Days(), left.Hours());
  if (left.Hours() > 0) return Format("{0}H : {1}M", left.Hours(), left.Minutes());
  return Format("{0}M : {1}S", left.Minutes(), left.Seconds());
}

// Whether the club has more points now than the one above it on the table.
bool Overtakes(const IParticipantStatus& status, const LeaguesClient::ILeaderboard& leaderboard) {
  // Ranks count from 1 and the list from 0, so rank 10 finds the club above it at index 8. The
  // first club has none above it, and equal points don't overtake.
  if (status.Rank < 2 || !leaderboard.Participants) return false;
  const auto above = static_cast<std::size_t>(status.Rank - 2);
  return above < leaderboard.Participants->size() &&
         (*leaderboard.Participants)[above]->Points < status.Points;
}

// Tells rounds apart by their start; 0 means that there is no round.
std::int64_t RoundOf(const Ref<ILeague>& league) {
  const auto round = league && league->ActiveSeason ? league->ActiveSeason->Round : nullptr;
  return round ? round->StartTime : 0;
}

}  // namespace

// ---- The presenter

void LeaguesLeaderboardWidgetPresenter::Initialize() {
  Get<ILeaguesModel>()->ParticipantStatusUpdated.Add(
      this, &LeaguesLeaderboardWidgetPresenter::OnParticipantStatusUpdated);
  Get<ILeaguesModel>()->LeagueDataUpdated.Add(this, &LeaguesLeaderboardWidgetPresenter::OnLeagueUpdated);
  if (HasClub()) ReloadElements();
}

bool LeaguesLeaderboardWidgetPresenter::HasLeaderboard() {
  const auto leaderboard = Get<ILeaguesModel>()->Leaderboard();
  return leaderboard && leaderboard->Participants && !leaderboard->Participants->empty();
}

DateTime LeaguesLeaderboardWidgetPresenter::CurrentServerTime() {
  return GetVeltroContext()->Ebrix()->ServerTime()->Now();
}

bool LeaguesLeaderboardWidgetPresenter::IsOwn(const ILeagueClubDecorator& club) {
  return Get<IClubsModel>()->IsCurrentClub(club.Club->Id);
}

// Loads without a move: for the first table, a new round or another try after a failure.
void LeaguesLeaderboardWidgetPresenter::ReloadElements() {
  Load([this] { return LoadLeaderboard(); });
}

// The leaderboard comes first because UpdateLeagueClubs reads it. A status that came during the
// load is handled after LoadComplete, and the exchange empties laterStatus_ before that, so it
// isn't handled twice. If none came, the handler gets null and returns.
void LeaguesLeaderboardWidgetPresenter::Load(const PromiseStep& leaderboard) {
  table_ = PromiseChain::Make()
               ->Chain(this, leaderboard)
               ->Chain(this, &LeaguesLeaderboardWidgetPresenter::UpdateLeagueClubs)
               ->Do();
  table_->Then(this, &LeaguesLeaderboardWidgetPresenter::LoadComplete)
      ->Then(this, [this] { OnParticipantStatusUpdated(std::exchange(laterStatus_, nullptr)); })
      ->Fail(this, &LeaguesLeaderboardWidgetPresenter::PromiseLoadFailed);
}

Ref<Promise<>> LeaguesLeaderboardWidgetPresenter::LoadLeaderboard() {
  return Get<ILeaguesModel>()->UpdateLeaderboard()->Then(this, [this] { LeaderboardLoaded.Raise(); });
}

Ref<Promise<>> LeaguesLeaderboardWidgetPresenter::UpdateLeagueClubs() {
  const auto leagues = Get<ILeaguesModel>();
  return leagues->UpdateClubsCache(leagues->Leaderboard())
      ->Then(this, &LeaguesLeaderboardWidgetPresenter::BuildTable);
}

void LeaguesLeaderboardWidgetPresenter::LoadComplete() {
  // The league of this load is kept, so that OnLeagueUpdated can tell a new round from the one on
  // show. It is set before the event because the clock reads it.
  League = Get<ILeaguesModel>()->League();
  LeagueLoaded.Raise();
}

// The player goes on with the table as it was, until the club's next status.
void LeaguesLeaderboardWidgetPresenter::PromiseLoadFailed(const Failure& failure) {
  Log::Warn(this, "The league's table can't be loaded: {0}", failure);
  // The waiting status can be dropped: table_ has failed, so the next status loads everything
  // again. The points below come from the model instead.
  laterStatus_ = nullptr;
  LeagueClubsUpdated.Raise();  // a move may have covered the rows
  UpdatePoints.Raise(Get<ILeaguesModel>()->CurrentLeaguePoints().Value());
}

void LeaguesLeaderboardWidgetPresenter::BuildTable() {
  MyPosition = 0;
  LeagueClubItems = RankedClubs(Get<ILeaguesModel>()->Leaderboard(), Get<ILeaguesModel>()->Clubs());
  if (!HasLeaderboard()) return;
  const auto own = std::ranges::find_if(LeagueClubItems, [this](const auto& club) { return IsOwn(*club); });
  // The place is a rank and not an index, as clubs that aren't known are missing from the list and
  // leave a gap.
  if (own != LeagueClubItems.end()) MyPosition = (*own)->Place;
  LeagueClubsUpdated.Raise();
}

void LeaguesLeaderboardWidgetPresenter::OnParticipantStatusUpdated(const Ref<IParticipantStatus>& status) {
  const auto leagues = Get<ILeaguesModel>();
  if (!HasClub() || !status || !leagues->ShowRoundStandings() || !StartAnimatingRanking.HasListeners())
    return;
  // The old rank may change during a load, so the status waits. A later one takes its place, as
  // just the newest matters.
  if (table_ && table_->State() == PromiseState::Pending) {
    laterStatus_ = status;
    return;
  }
  const auto leaderboard = leagues->Leaderboard();
  const bool isMissing = table_ && table_->State() == PromiseState::Failed;
  // After a failure, or without an own status, there is no sure rank to move from, so the table is
  // loaded without a move.
  if (isMissing || !leaderboard || !leaderboard->ParticipantStatus) return ReloadElements();
  const std::int64_t oldRank = leaderboard->ParticipantStatus->Rank;
  // With the same rank but more points than the club above, the rank may be out of date, so that
  // loads too. If the club above has 2,100 points, 2,050 changes the label and 2,101 loads the
  // table.
  if (status->Rank == oldRank && !Overtakes(*status, *leaderboard)) return UpdatePoints.Raise(status->Points);
  Load([this, oldRank] {
    return Get<ILeaguesModel>()->UpdateLeaderboard()->Then(this, [this, oldRank] { ShowMove(oldRank); });
  });
}

// Takes the new rank from the loaded leaderboard, so a load that brings the same place plays
// nothing. It runs before BuildTable, so the shutter is told to close before PopulateLeagueClubs
// changes the rows and opens it again.
void LeaguesLeaderboardWidgetPresenter::ShowMove(std::int64_t oldRank) {
  const auto leaderboard = Get<ILeaguesModel>()->Leaderboard();
  const auto status = leaderboard ? leaderboard->ParticipantStatus : nullptr;
  if (status && status->Rank != oldRank) StartAnimatingRanking.Raise(GetTypeAnimation(oldRank, status->Rank));
  LeaderboardLoaded.Raise();
}

// Each round has a table and a time of its own.
void LeaguesLeaderboardWidgetPresenter::OnLeagueUpdated(const Ref<ILeague>& league) {
  if (HasClub() && League && RoundOf(league) != RoundOf(League)) ReloadElements();
}

// With 30 clubs beforeLast is 28: from 10 to 4 is Up, to 2 UpTop, to 20 Down and to 28 DownBottom.
// During a move LeagueClubItems is still the list from before it.
LeaderboardAnimationRanking LeaguesLeaderboardWidgetPresenter::GetTypeAnimation(std::int64_t oldRank,
                                                                                std::int64_t newRank) const {
  const auto beforeLast = static_cast<std::int64_t>(LeagueClubItems.size()) - 2;
  if (newRank < oldRank) return oldRank == beforeLast ? DownBottom : newRank < 3 ? UpTop : Up;
  return oldRank == 1 ? UpTop : newRank >= beforeLast ? DownBottom : Down;
}

// ---- The view

void LeaguesLeaderboardWidgetView::Initialize() {
  const auto presenter = Presenter();
  presenter->LeagueClubsUpdated.Add(this, &LeaguesLeaderboardWidgetView::PopulateLeagueClubs);
  presenter->StartAnimatingRanking.Add(this, &LeaguesLeaderboardWidgetView::AnimateRanking);
  presenter->LeagueLoaded.Add(this, &LeaguesLeaderboardWidgetView::FollowTime);
  presenter->LeaderboardLoaded.Add(this, &LeaguesLeaderboardWidgetView::ShowOrHide);
  presenter->UpdatePoints.Add(this, &LeaguesLeaderboardWidgetView::ShowPoints);
  ShowOrHide();
  EachFrame();  // so a narrow screen never sees it open
}

// The window can get another size during a game.
void LeaguesLeaderboardWidgetView::EachFrame() {
  const bool hasRoom = DeviceUtils::AspectRatio() >= LeastAspectRatio;
  // Goes on just when the room has changed, so the player's choice with the button holds until the
  // window crosses the limit. hasRoom_ starts as true, so a narrow screen counts as a change in
  // the first call.
  if (std::exchange(hasRoom_, hasRoom) == hasRoom) return;
  isFolded_ = !hasRoom;
  ShowOrHide();
}

void LeaguesLeaderboardWidgetView::OnEnterState() {
  Prefab()->ShowWidget->Clicked.Add(Entered(), this, &LeaguesLeaderboardWidgetView::ShowHideWidget);
  // The club may have removed the player since.
  if (!Presenter()->HasClub()) ShowOrHide();
}

// The animator forgets the switch while the table isn't there.
void LeaguesLeaderboardWidgetView::ShowOrHide() {
  Owner().SetActive(HasTable());
  Prefab()->ChangeRankingsAnimation->PlayAnimation("Hidden", isFolded_);
}

void LeaguesLeaderboardWidgetView::ShowHideWidget() {
  isFolded_ = !isFolded_;
  ShowOrHide();
}

// The own club stands in the middle, unless it is at an end of the table.
void LeaguesLeaderboardWidgetView::PopulateLeagueClubs() {
  const auto& clubs = Presenter()->LeagueClubItems;
  const auto& rows = Prefab()->WidgetLeaguesClubProperties;
  const auto count = std::ssize(clubs), shown = std::ssize(rows);
  const auto own =
      std::ranges::find(clubs, Presenter()->MyPosition, &ILeagueClubDecorator::Place) - clubs.begin();
  // With 30 clubs and 3 rows, index 14 starts at 13 and shows the places 14 to 16. Index 29 would
  // start at 28 but is held at 27, so the last row isn't empty. The inner max is for fewer clubs
  // than rows, where clamp's upper bound would fall below 0.
  const auto first =
      std::clamp<std::ptrdiff_t>(own - shown / 2, 0, std::max<std::ptrdiff_t>(count - shown, 0));
  myPositionIndex_ = own < count ? static_cast<std::int32_t>(own - first) : -1;
  for (std::ptrdiff_t i = 0; i < shown; ++i) {
    const auto& row = *rows[static_cast<std::size_t>(i)];
    const bool isFilled = own < count && first + i < count;
    row.Owner().SetActive(isFilled);
    if (isFilled)
      SetLeagueClubProperties(*clubs[static_cast<std::size_t>(first + i)], row, i == myPositionIndex_);
  }
  Prefab()->ChangeRankingsAnimation->PlayAnimation("CloseShutter", false);
}

// A row can pass from the own club to another one, so the zones and colours of the own look are
// set back for the others.
void LeaguesLeaderboardWidgetView::SetLeagueClubProperties(const ILeagueClubDecorator& club,
                                                           const Prefabs::Views::LeagueClubProperties& row,
                                                           bool isOwn) {
  ShowLeagueClub(club, row, Translator());
  row.MakeClubLogoBig->SetActive(!isOwn);
  row.BackgroundSprite->SetColor(isOwn ? Lumen::White : ColorFrom("#1D5980"));
  row.Rank->SetColor(isOwn ? ColorFrom("#00505c") : Lumen::White);
  row.LeaguePointsBacking->SetColor(Lumen::Black);
  if (isOwn) return ShowLeagueZone(club.PromotionStatus, row);
  for (const auto& zone : {row.PromotionZone, row.NeutralZone, row.DemotionZone}) zone->SetActive(false);
  for (const auto& label : {row.Points, row.PtsLabel}) label->SetColor(Lumen::White);
}

void LeaguesLeaderboardWidgetView::ShowPoints(std::int64_t points) {
  if (myPositionIndex_ < 0) return;
  Prefab()->WidgetLeaguesClubProperties[static_cast<std::size_t>(myPositionIndex_)]->Points->SetText(
      GroupedText(points));
}

void LeaguesLeaderboardWidgetView::AnimateRanking(LeaderboardAnimationRanking move) {
  using enum ChangeLeaderboardRankingsAnimationState;
  Owner().SetActive(true);
  const auto animation = Prefab()->ChangeRankingsAnimation;
  animation->PlayAnimation("CloseShutter", true);
  animation->PlayAnimation(move == Up || move == UpTop ? MidUp : MidDown);
}

// ---- The round's time

void LeaguesLeaderboardWidgetView::FollowTime() {
  if (!HasTable()) return;
  // Loads come again with moves and new rounds; without the stop, two routines would write the
  // same labels.
  StopRoutine(showSeasonTimeLeft_);
  showSeasonTimeLeft_ = StartRoutine(ShowSeasonTimeLeft());
}

Lumen::Routine LeaguesLeaderboardWidgetView::ShowSeasonTimeLeft() {
  while (true) {
    ShowTime();
    co_yield Lumen::Seconds{1};
  }
}

void LeaguesLeaderboardWidgetView::ShowTime() {
  const auto widget = Prefab();
  const auto& league = Presenter()->League;
  const double now = TimeHelper::ToUnixTimeSeconds(Presenter()->CurrentServerTime());
  const auto until = [now](std::int64_t time) { return static_cast<double>(time) - now; };
  const auto round = league && league->ActiveSeason ? league->ActiveSeason->Round : nullptr;
  const bool isRunning = round && until(round->StartTime) <= 0 && until(round->EndTime) >= 0;
  // Between rounds the timer of the next one is shown if its start is known. If not, the round's
  // timer stays, with an empty time.
  const auto next = !isRunning && league ? league->NextSeasonInfo : nullptr;
  widget->RoundTimerParent->SetActive(!next);
  widget->NextRoundTimerParent->SetActive(next != nullptr);
  widget->RoundText->SetText(
      Translate(isRunning ? LEAGUES_WIDGET_RUNNING_TEXT : LEAGUES_WIDGET_COOLING_TEXT));
  if (next) {
    const double left = until(next->StartTime);
    // Once the start has passed, the text stays at zero until newer league data are loaded.
    widget->ToNextRoundTimeLeft->SetText(left < 0 ? "0 : 0" : ShortTime(TimeSpan::FromSeconds(left)));
  } else {
    widget->RoundTimeLeft->SetText(isRunning ? ShortTime(TimeSpan::FromSeconds(until(round->EndTime))) : "");
  }
}

}  // namespace Veltro
