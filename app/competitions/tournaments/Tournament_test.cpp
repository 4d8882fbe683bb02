/*
 * Checks a single tournament against a clock that the tests move by hand. The fixture notes each
 * state that the tournament reports, and a test compares the notes after feeding in records and
 * waiting. The later tests pass in groups and look at the payout tiers found for them, both in the
 * tournament and in the map shared by all.
 */
#include "app/competitions/tournaments/Tournament.h"

#include "app/competitions/tournaments/TestTournaments.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum TournamentState;

class TournamentLifeTest : public TournamentsTestBase {
 protected:
  TournamentLifeTest() {
    tournament->StateChanged.Add([this](TournamentState state) { states.push_back(state); });
  }
  // Those since the last question.
  std::vector<TournamentState> States() { return std::exchange(states, {}); }

  std::vector<TournamentState> states;
  Ref<Tournament> tournament = MakeRef<Tournament>(time, Template(3), calls);
};

TEST_F(TournamentLifeTest, ChangesByItselfWhenItsMomentsCome) {
  tournament->Update(Instance(3, 5, 30));
  // Steps of one second let each moment be noticed by itself: start at 5, end at 15, end of grace
  // at 20, next start at 30. One long wait would jump over the states between.
  for (int second = 0; second < 40; ++second) Wait(1);
  EXPECT_THAT(States(), ElementsAre(Pending, Running, Grace, Pending, Limbo));

  tournament->Update(Instance(3, 0));  // the moment itself counts as past
  EXPECT_THAT(States(), ElementsAre(Running));
  Wait(10);
  Wait(5);
  EXPECT_THAT(States(), ElementsAre(Grace, Disabled));
}

TEST_F(TournamentLifeTest, WaitsForTheRestWhenTheServersTimeIsSetBack) {
  tournament->Update(Instance(3, 10));
  Wait(5);
  // After 5 s the start is 5 s away, and setting the time back makes that 5.4. The next 5 s
  // therefore leave 0.4, and the tournament must still be pending.
  time->Resync(time->Now() - TimeSpan::FromSeconds(0.4));
  Wait(5);
  EXPECT_EQ(tournament->State(), Pending);
  Wait(0.4);
  EXPECT_EQ(tournament->State(), Running);
  Wait(10);
  EXPECT_EQ(tournament->State(), Grace);
}

TEST_F(TournamentLifeTest, StaysDisqualifiedUntilTheNextRecord) {
  tournament->Update(Instance(3, 5));
  tournament->Disqualify();
  // Passes the start, the end and the end of grace, none of which may replace the
  // disqualification.
  Wait(20);
  EXPECT_THAT(States(), ElementsAre(Pending, Disqualified));
  EXPECT_FALSE(tournament->HasQualified());
  tournament->Update(Instance(3, -1));
  EXPECT_THAT(States(), ElementsAre(Running));
  EXPECT_TRUE(tournament->HasQualified());
}

TEST_F(TournamentLifeTest, CanBeLetGoByWhoeverHearsOfIt) {
  tournament->Update(Instance(3, 5));
  // Drops the fixture's reference while the event is still being raised. The long wait then passes
  // the remaining moments, and no further state may be reported.
  tournament->StateChanged.Add([this](TournamentState) { tournament = nullptr; });
  Wait(5);
  Wait(100);
  EXPECT_THAT(States(), ElementsAre(Pending, Running));
}

TEST_F(TournamentLifeTest, ThePlayersRankFallsIntoAPayoutTier) {
  using Tiers = std::vector<std::pair<std::int32_t, std::int32_t>>;
  const Tiers tiers{{2, 10}, {3, 50}, {1, 3}, {2, 1000}};  // of the two with number 2 the first counts
  // The pairs sit on the edges of the tiers: ranks 1 to 3, 4 to 13 and 14 to 63. An expected 0
  // stands for no tier.
  const std::pair<std::int32_t, std::int32_t> tierOfRank[] = {{0, 0},  {1, 1},  {3, 1},  {4, 2},
                                                              {13, 2}, {14, 3}, {63, 3}, {64, 0}};
  for (const auto& [rank, expected] : tierOfRank) {
    tournament->UpdateGroups(MakeList<Ref<IGroup>>({GroupWith(rank, tiers)}));
    const auto found = tournament->Groups().UserPayoutTiers();
    EXPECT_EQ(found.empty() ? 0 : found.front()->Tier, expected) << rank;
    EXPECT_EQ(tournament->Groups().UserEligibleForPayout(), expected > 0) << rank;
  }
}

TEST_F(TournamentLifeTest, ItsGroupsAreForgottenWithIt) {
  EXPECT_EQ(tournament->Groups().HighestPotAmount(), -1);
  const auto group = GroupWith(1, {{1, 3}});
  // Rank 9 lies beyond the 3 users of the only tier, so just the first group gets an entry in the
  // shared map.
  const auto other = GroupWith(9, {{1, 3}});
  tournament->UpdateGroups(MakeList<Ref<IGroup>>({group, other}));
  EXPECT_EQ(tournament->Groups().HighestPotAmount(), 0);
  ASSERT_EQ(GroupPayoutTier::UserPayoutMap().size(), 1);
  EXPECT_EQ(GroupPayoutTier::UserPayoutMap().at(group), group->PayoutTiers->front());
  // A null list leaves the groups as they are, unlike an empty one, which would remove them.
  tournament->UpdateGroups(nullptr);
  EXPECT_EQ(tournament->Groups().Items().size(), 2);
  tournament->Dispose();
  EXPECT_THAT(GroupPayoutTier::UserTiers(), IsEmpty());
}

}  // namespace
}  // namespace Veltro
