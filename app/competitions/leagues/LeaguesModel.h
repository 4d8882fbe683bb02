/*
 * Holds the state of the league that the getters read without sending anything. Fields fill as
 * answers and pushes arrive, so a getter may give null or an empty list before the first load and
 * after a change of user. Initialize connects the API client and starts the regular checks;
 * Dispose stops them. The Update methods store what they load and promise only success or failure,
 * while the Request methods and ParticipantStatus also hand the answer to the caller.
 */
#pragma once

#include <set>

#include "app/competitions/ILeaguesModel.h"
#include "app/competitions/leagues/LeagueClients.h"
#include "core/threads/IDeferredCall.h"
#include "framework/app/ModelClient.h"

namespace Veltro {

struct LeaguesSettings;
struct ParticipantStatusUpdate;
struct Player;

// Loads the league anew when its next season begins, and asks for the club's status from time to time.
class LeaguesModel final : public Model, public virtual ILeaguesModel {
 public:
  void Initialize() override;
  void Dispose() override;

  Ref<Promise<>> InitLeagues() override;
  Ref<Promise<>> UpdateLeaderboard() override;
  Ref<Promise<>> UpdateClubsCache(const Ref<LeaguesClient::ILeaderboard>& leaderboard) override;
  Ref<Promise<Ref<ILeague>>> RequestLeagues() override;
  Ref<Promise<Ref<IParticipantStatusResponse>>> ParticipantStatus() override;
  Ref<Promise<Ref<ITopContributors>>> RequestTopContributors() override;

  Ref<ILeague> League() const override { return league_; }
  Ref<LeaguesClient::ILeaderboard> Leaderboard() const override { return leaderboard_; }
  Ref<ITopContributors> TopContributors() const override { return topContributors_; }
  List<Ref<ClubsClient::IClub>> Clubs() const override { return clubs_; }

  IBindableProperty<std::int64_t>& CurrentLeaguePoints() override { return points_; }
  std::int64_t CurrentLeagueRank() const override { return rank_; }
  bool ShowRoundStandings() const override { return showRoundStandings_; }
  LastRoundResultTypes::PromotionStatusEnum GetLastRoundPromotionStatus() const override;

  std::int32_t CurrentDivision() const override;
  std::int32_t TierInCurrentDivision() const override;
  std::int32_t GetDivisionForTier(std::int64_t tierId) const override;
  TranslationKeys GetCurrentLeagueName() const override;
  TranslationKeys GetCurrentLeagueColor() const override;

  Rewards TryGetLeagueUncollectedRewards() const override { return leagueRewards_; }
  Rewards TryGetIntraTournamentUncollectedRewards() const override { return tournamentRewards_; }
  // Pass the list that was actually paid, not the present one: rewards that arrived in the
  // meantime have to stay.
  void ClearLeagueUncollectedRewards(const Rewards& paid) override { Clear(leagueRewards_, paid); }
  void ClearIntraTournamentUncollectedRewards(const Rewards& paid) override {
    Clear(tournamentRewards_, paid);
  }

 private:
  void OnSessionStart(const Ref<const InitData>& data);
  void OnUserChanged(const Ref<const Player>&);
  void OnStatusPushed(const Ref<const ParticipantStatusUpdate>& push);
  void CheckSeasonAndStatus();
  void CheckSeason();
  void CheckStatus();

  Ref<Promise<>> UpdateLeague();
  void TakeLeague(const Ref<ILeague>& league);
  void TakeStatus(const Ref<IParticipantStatus>& status);
  // Gives null instead of an empty list.
  Rewards Collectable(const Rewards& rewards) const;
  void Clear(Rewards& rewards, const Rewards& paid);

  DateTime Now() const;                  // by the server
  DateTime AfterStatusInterval() const;  // from now on
  void DelayStatus() { nextStatus_ = AfterStatusInterval(); }

  ModelClient<LeaguesApi> api_;
  Ref<const LeaguesSettings> settings_;  // none until a session start has brought some
  Ref<IDeferredCall> everySecond_;
  // Kept so that no second automatic request starts while one is pending.
  Ref<BasePromise> seasonCall_, statusCall_;  // the last ones
  // Server times before which the regular checks send nothing. The first is moved only by a failed
  // season load, the second also by answers that arrived.
  DateTime nextSeasonCheck_, nextStatus_;

  Ref<ILeague> league_;
  Ref<LeaguesClient::ILeaderboard> leaderboard_;
  Ref<ITopContributors> topContributors_;
  List<Ref<ClubsClient::IClub>> clubs_ = EmptyList();
  // Null when nothing is waiting. They are filtered apart from league_, whose own lists still
  // contain what has been paid.
  Rewards leagueRewards_, tournamentRewards_;
  // Serves both reward lists. It has to outlive a reload of the league, since a late answer may
  // list a paid reward again.
  std::set<std::int64_t> paidRewards_;  // of this session
  MutableBindableProperty<std::int64_t> points_;
  std::int64_t rank_ = 0;
  // Set with each league that is taken, not recomputed when asked for.
  bool showRoundStandings_ = false;
};

}  // namespace Veltro
