/*
 * Fetches the league, its leaderboard and the standing of the player's club, and keeps the latest
 * answers for the getters. InitLeagues loads them in sequence, since the club search needs the ids
 * on the leaderboard. Afterwards a check that runs every second decides whether the league must be
 * loaded again or the status asked for, and pushes may bring a status in between. A change of user
 * empties what was loaded, and a session start brings the settings that the regular status
 * requests depend on.
 */
#include "app/competitions/leagues/LeaguesModel.h"

#include "app/clubs/IClubsModel.h"
#include "app/clubs/realtime/IFayeDispatcherModel.h"
#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/SamePlayer.h"
#include "contracts/pushes/Updates.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseChain.h"
#include "core/utilities/Time.h"
#include "games/kit/game/IPavexGameState.h"
#include "games/kit/host/IPavexModel.h"
#include "games/locale/TranslationKeys.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

constexpr TimeSpan Second = TimeSpan::FromSeconds(1);

struct DivisionTexts {
  TranslationKeys Name, Color;
};
// The index is the division's number as FindTier counts it, so the order matters: 0 is cyan, 4 is
// black.
constexpr std::array Divisions{
    DivisionTexts{TranslationKeys::LEAGUE_NAME_CYAN, TranslationKeys::LEAGUE_COLOR_CYAN},
    DivisionTexts{TranslationKeys::LEAGUE_NAME_RED, TranslationKeys::LEAGUE_COLOR_RED},
    DivisionTexts{TranslationKeys::LEAGUE_NAME_WHITE, TranslationKeys::LEAGUE_COLOR_WHITE},
    DivisionTexts{TranslationKeys::LEAGUE_NAME_GOLDEN, TranslationKeys::LEAGUE_COLOR_GOLDEN},
    DivisionTexts{TranslationKeys::LEAGUE_NAME_BLACK, TranslationKeys::LEAGUE_COLOR_BLACK}};

// Those beyond the last one look like that.
const DivisionTexts& TextsOf(std::int32_t division) {
  // With five entries, division 7 becomes min(7, 4) = 4, which is black. A negative number would
  // turn into a huge unsigned one and end at the last entry too.
  return Divisions[std::min<std::size_t>(division, Divisions.size() - 1)];
}

struct TierPlace {
  std::int32_t Division = 0, Tier = 0;
};
// Both numbers count from 0 in the order of the server's lists. With tier 11 in the first division
// and tiers 21 and 22 in the second, id 22 gives division 1, tier 1. A division without tiers is
// still counted, so those after it keep their numbers.
std::optional<TierPlace> FindTier(const Ref<ILeague>& league, std::int64_t id) {
  if (!league || !league->Divisions) return {};
  for (std::int32_t number = 0; const auto& division : *league->Divisions) {
    const List<Ref<ITier>> tiers = division->Tiers ? division->Tiers : EmptyList();
    const auto tier = std::ranges::find(*tiers, id, [](const auto& each) { return each->Id; });
    if (tier != tiers->end()) return TierPlace{number, static_cast<std::int32_t>(tier - tiers->begin())};
    ++number;
  }
  return {};
}

// Who has no club any more may still have a prize from the league of her last round.
TierPlace CurrentTier(const Ref<ILeague>& league) {
  if (!league) return {};
  const auto& status = league->OverallParticipationStatus;
  const auto& last = league->LastRoundResult;
  // The present status goes before the last round. With neither, id 0 is looked up, and an id that
  // isn't found ends as division 0, tier 0.
  const std::int64_t tier = status ? status->CurrentTierId : last ? last->TierId : 0;
  return FindTier(league, tier).value_or(TierPlace());
}

bool HasStandings(const ILeague& league, double now) {
  const auto round = league.ActiveSeason ? league.ActiveSeason->Round : nullptr;
  // A round that is over still counts if the start of a following one is given. Otherwise it must
  // end later than now: at the very second of its end there are no standings any more.
  return round && (round->NextRoundStartTime || now < static_cast<double>(round->EndTime));
}

// Null means that no call has been made yet, which counts as not under way.
bool IsUnderWay(const Ref<BasePromise>& call) { return call && call->State() == PromiseState::Pending; }

}  // namespace

void LeaguesModel::Initialize() {
  api_.Connect(*this);
  VeltroContext()->User()->UserChanged.Add(this, &LeaguesModel::OnUserChanged);
  VeltroContext()->Router()->Subscribe<IInitData>(this, &LeaguesModel::OnSessionStart);
  Get<IFayeDispatcherModel>()->Subscribe<IParticipantStatusUpdate>(this, &LeaguesModel::OnStatusPushed);
  // Fires once; CheckSeasonAndStatus resets it each time to keep it going.
  everySecond_ = GenericDeferredCall::Execute(Second, Listener<>(this, &LeaguesModel::CheckSeasonAndStatus));
}

void LeaguesModel::Dispose() { StopTimer(everySecond_); }

// ---- Loading

Ref<Promise<>> LeaguesModel::InitLeagues() {
  // A step begins only when the one before has succeeded, so a failed leaderboard leaves the clubs
  // as they were. The last step is a lambda because leaderboard_ has to be read when its turn
  // comes, not while the chain is being built.
  return PromiseChain::Make()
      ->Chain(this, &LeaguesModel::UpdateLeague)
      ->Chain(this, &LeaguesModel::UpdateLeaderboard)
      ->Chain(this, [this] { return UpdateClubsCache(leaderboard_); })
      ->Do();
}

Ref<Promise<>> LeaguesModel::UpdateLeague() {
  const auto answer = RequestLeagues();
  const auto take = [this](const Ref<ILeague>& league) { TakeLeague(league); };
  // The answer may arrive after OnUserChanged has emptied the fields; hence the check for the same
  // player before anything is stored.
  answer->Then(this, WhileSamePlayer(VeltroContext()->User(), take));
  return OutcomeOf(answer);
}

Ref<Promise<Ref<ILeague>>> LeaguesModel::RequestLeagues() {
  // Only puts off the next status request. The league is handed to the caller but not stored,
  // which is left to UpdateLeague.
  return api_->Leagues(api_.Token())->Then(this, [this](const Ref<ILeague>&) { DelayStatus(); });
}

void LeaguesModel::TakeLeague(const Ref<ILeague>& league) {
  league_ = league;
  leagueRewards_ = Collectable(league->UncollectedRewards);
  tournamentRewards_ = Collectable(league->IntraGroupUncollectedRewards);
  // Worked out from the time of loading and kept until the next load.
  showRoundStandings_ = HasStandings(*league, TimeHelper::ToUnixTimeSeconds(Now()));
  // Raised last, so that listeners who turn to the getters find the new league with its rewards.
  LeagueDataUpdated.Raise(league);
}

// Without those that couldn't be read, and those that an answer from before their payment still lists.
ILeaguesModel::Rewards LeaguesModel::Collectable(const Rewards& rewards) const {
  if (!rewards) return nullptr;
  // A copy is filtered, so the list inside the league's answer stays whole.
  std::vector<Ref<IUncollectedReward>> waiting(*rewards);
  std::erase_if(waiting, [this](const auto& reward) {
    return !reward || !reward->UncollectedRewardId || paidRewards_.contains(*reward->UncollectedRewardId);
  });
  // Null stands for "nothing to collect", so callers need to test only the pointer and never meet
  // an empty list.
  return waiting.empty() ? nullptr : MakeList(std::move(waiting));
}

// Remembers the paid ids first and then filters the list with them. If 5 is paid while 5 and 6 are
// waiting, 6 remains; a later answer that still lists 5 is filtered in the same way. The entries
// of the paid list must not be null, which holds for lists that came from Collectable.
void LeaguesModel::Clear(Rewards& rewards, const Rewards& paid) {
  if (!paid) return;
  for (const auto& reward : *paid) {
    if (reward->UncollectedRewardId) paidRewards_.insert(*reward->UncollectedRewardId);
  }
  rewards = Collectable(rewards);
}

Ref<Promise<>> LeaguesModel::UpdateLeaderboard() {
  const auto answer = api_->Leaderboard(api_.Token());
  const auto take = [this](const Ref<LeaguesClient::ILeaderboardResponse>& response) {
    // An answer without a leaderboard counts as a success but keeps the earlier leaderboard,
    // points and rank. The event below is raised nonetheless, with whatever is kept.
    if (!response->Leaderboard) return;
    leaderboard_ = response->Leaderboard;
    // The answer brings the club's status along, so asking for it separately can wait a full
    // interval.
    DelayStatus();
    TakeStatus(leaderboard_->ParticipantStatus);
  };
  answer->Then(this, WhileSamePlayer(VeltroContext()->User(), take))->Then(this, [this](const auto&) {
    LeaderboardDataUpdated.Raise(leaderboard_);
  });
  return OutcomeOf(answer);
}

Ref<Promise<>> LeaguesModel::UpdateClubsCache(const Ref<LeaguesClient::ILeaderboard>& leaderboard) {
  // Emptied before the search, so that clubs of an earlier leaderboard don't stay behind when the
  // new one is empty or the search fails.
  clubs_ = EmptyList();
  std::vector<std::int32_t> ids;
  if (leaderboard && leaderboard->Participants) {
    for (const auto& participant : *leaderboard->Participants) ids.push_back(participant->ParticipantId);
  }
  // A search for no ids would find every club.
  if (ids.empty()) return PromiseUtil::CreateSuccessfulPromise();
  const auto answer = Get<IClubsModel>()->FindClubsInLeague(MakeList(std::move(ids)));
  answer->Then(this, [this](const Ref<ClubsClient::IClubs>& found) {
    if (found->ClubsData) clubs_ = found->ClubsData;
  });
  return OutcomeOf(answer);
}

Ref<Promise<Ref<ITopContributors>>> LeaguesModel::RequestTopContributors() {
  return api_->LeaguesTopContributorsGet(api_.Token())
      ->Then(this, [this](const Ref<ITopContributors>& contributors) { topContributors_ = contributors; });
}

// ---- The club's status

Ref<Promise<Ref<IParticipantStatusResponse>>> LeaguesModel::ParticipantStatus() {
  // Runs before take, so the event goes out before points and rank are set. Listeners should use
  // the status they are handed, which is null when the club takes no part.
  const auto tell = [this](const Ref<IParticipantStatusResponse>& response) {
    DelayStatus();
    ParticipantStatusUpdated.Raise(response->ParticipantStatus);
  };
  const auto take = [this](const Ref<IParticipantStatusResponse>& response) {
    TakeStatus(response->ParticipantStatus);
  };
  const auto user = VeltroContext()->User();
  return api_->ParticipantStatus(api_.Token())
      ->Then(this, WhileSamePlayer(user, tell))
      ->Then(this, WhileSamePlayer(user, take));
}

// Leaves nextStatus_ alone: a push doesn't put off the regular request. Here points and rank are
// set before the event.
void LeaguesModel::OnStatusPushed(const Ref<IParticipantStatusUpdate>& push) {
  TakeStatus(push->ParticipantStatus);
  ParticipantStatusUpdated.Raise(push->ParticipantStatus);
}

void LeaguesModel::TakeStatus(const Ref<IParticipantStatus>& status) {
  // No status means rank 0 and 0 points. The rank comes first, so that it already fits when the
  // property takes the new points.
  rank_ = status ? status->Rank : 0;
  points_.Set(status ? status->Points : 0);
}

// ---- From time to time

void LeaguesModel::OnUserChanged(const Ref<IPlayer>&) {
  league_ = nullptr;
  leaderboard_ = nullptr;
  topContributors_ = nullptr;
  clubs_ = EmptyList();
  leagueRewards_ = tournamentRewards_ = nullptr;
  TakeStatus(nullptr);
}

void LeaguesModel::OnSessionStart(const Ref<IInitData>& data) {
  // Stands before the checks, so the ids are forgotten even if this session brings no settings.
  paidRewards_.clear();  // another player's may have the same numbers
  if (!data->Settings) return Log::Warn(this, "Init Data received with Settings missing..");
  if (!data->Settings->LeaguesSettings) {
    return Log::Warn(this, "Init Data received with League Settings missing..");
  }
  settings_ = data->Settings->LeaguesSettings;
  // Without this the first status request would go out at the next check instead of one interval
  // after the start.
  DelayStatus();
}

void LeaguesModel::CheckSeasonAndStatus() {
  everySecond_->Reset();
  CheckSeason();
  CheckStatus();
}

// Loads the league once the announced start of the next season is reached. After a success the new
// league decides by its own NextSeasonInfo whether there is anything to wait for. After a failure
// the old one remains, whose start has passed, so nextSeasonCheck_ holds back the next try: with
// an interval of 60 seconds, a failure at second 10 is followed by a try at second 70.
void LeaguesModel::CheckSeason() {
  const auto next = league_ ? league_->NextSeasonInfo : nullptr;
  if (!next || IsUnderWay(seasonCall_) || Now() < nextSeasonCheck_) return;
  if (TimeHelper::ToUnixTimeSeconds(Now()) < static_cast<double>(next->StartTime)) return;
  seasonCall_ = UpdateLeague();
  seasonCall_->Fail(this, [this](const Failure&) { nextSeasonCheck_ = AfterStatusInterval(); });
}

void LeaguesModel::CheckStatus() {
  if (!settings_ || IsUnderWay(statusCall_) || Now() < nextStatus_) return;
  statusCall_ = ParticipantStatus();
  // A success has put off the next request in ParticipantStatus already. A failure must do it
  // here, or the request would be repeated at the next check.
  statusCall_->Fail(this, [this](const Failure&) { DelayStatus(); });
}

DateTime LeaguesModel::Now() const { return VeltroContext()->Ebrix()->ServerTime()->Now(); }

// The interval depends on whether a game is loaded at this moment. A wait that has begun keeps its
// length: with 60 seconds in the lobby and 30 in a game, opening a game shortens only the wait
// after the next request. Without settings there is no wait.
DateTime LeaguesModel::AfterStatusInterval() const {
  if (!settings_) return Now();
  const auto game = Get<IPavexModel>()->CurrentGameState();
  return Now() + (game && game->IsLoaded() ? settings_->UpdateIntervalGame : settings_->UpdateIntervalLobby);
}

// ---- Divisions and tiers

std::int32_t LeaguesModel::CurrentDivision() const { return CurrentTier(league_).Division; }
std::int32_t LeaguesModel::TierInCurrentDivision() const { return CurrentTier(league_).Tier; }

std::int32_t LeaguesModel::GetDivisionForTier(std::int64_t tierId) const {
  if (const auto place = FindTier(league_, tierId)) return place->Division;
  const bool hasDivisions = league_ && league_->Divisions && !league_->Divisions->empty();
  // An unknown tier counts as being in the last division: with three divisions that is 2. Without
  // a league or divisions it is 0.
  return hasDivisions ? static_cast<std::int32_t>(league_->Divisions->size()) - 1 : 0;
}

TranslationKeys LeaguesModel::GetCurrentLeagueName() const { return TextsOf(CurrentDivision()).Name; }
TranslationKeys LeaguesModel::GetCurrentLeagueColor() const { return TextsOf(CurrentDivision()).Color; }

LastRoundResultTypes::PromotionStatusEnum LeaguesModel::GetLastRoundPromotionStatus() const {
  return league_ && league_->LastRoundResult ? league_->LastRoundResult->PromotionStatus
                                             : LastRoundResultTypes::PromotionStatusEnum::NEUTRAL;
}

}  // namespace Veltro
