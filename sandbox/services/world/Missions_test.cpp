/*
 * Plays rounds against a whole backend and checks missions by what clients would see: answers,
 * pushed messages, the mission list and the balance. The clock is set by hand, so that days change
 * when a test wants it. The fixture lets rewards be paid at once, and tests about collecting
 * switch that back. Expected numbers follow from the sample missions and from a starting balance
 * of 100,000.
 */
#include "sandbox/services/world/Missions.h"

#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class MissionsTest : public BackendTest {
 protected:
  static constexpr int HarbourLights = 101;
  static constexpr int ClockworkCrown = 104;
  static constexpr int OrchardRow = 106;
  static constexpr int BrassMenagerie = 108;
  // Objectives with higher ids are left out, so new sample missions don't break the lists expected
  // here.
  static constexpr int LastObjective = 61;

  MissionsTest() {
    // Set before the install, so that whatever is stored belongs to the day that the expected ids
    // name.
    clock.SetUtcNow(*DateTime::Parse("2027-01-01T18:00:00Z"));  // the day 20819
    Ask("/api/install", Install);
    SetRules({.Wait = false});
    Watch();
  }

  void SetRules(const MissionRules& rules) {
    // Replaces the rules as a whole: a field that a test doesn't name goes back to its default, so
    // SetRules({}) makes rewards wait again.
    backend->Change([&](BackendWorld& world) { world.Keep<MissionRules>() = rules; });
  }
  void Watch() {
    backend->Pushed().Add([this](const std::string& channel, const JsonValue& message) {
      // Other events are dropped, so an empty map means that no mission was reported, not that
      // nothing was sent.
      if (message.TextOf("event") == "missions_progress") pushed[channel].push_back(message.Compact());
    });
  }

  KeptJson List() { return KeptJson::Parse(Ask("/api/missions/list", Token())); }
  // The values of the objectives as the list has them: "11: 7/10". More missions than those of these tests
  // may stand there.
  std::vector<std::string> OwnObjectives() { return Objectives(false); }
  std::vector<std::string> ClubObjectives() { return Objectives(true); }
  std::vector<std::string> Objectives(bool areOfClub) {
    std::vector<std::string> objectives;
    const KeptJson list = List();
    for (const JsonValue mission : (*list)["missions"].EachItem()) {
      // In the sample list, a player's own missions have no such field at all, so its presence is
      // enough here.
      if (mission.Has("contribution_type") != areOfClub) continue;
      for (const JsonValue objective : mission["objectives"].EachItem()) {
        const JsonValue target = objective["targets"][0];
        const std::string path = objective.TextOf("instance_id");
        // What follows the last slash: "20819/1/11" gives "11", whatever the day and the mission.
        const std::string id = path.substr(path.rfind('/') + 1);
        if (ParseInteger(id) > LastObjective) continue;
        objectives.push_back(
            Format("{0}: {1}/{2}", id, target.TextOf("value"), target.TextOf("target_value")));
      }
    }
    return objectives;
  }

  std::map<std::string, std::vector<std::string>> pushed;  // by channel
};

TEST_F(MissionsTest, WhatIsDonePaysAtOnceAndOnce) {
  // Six wins of 320 make 1,920, just short of the 2,000 that objective 12 asks for. So the club
  // has heard of progress by now, but no player of a reward.
  for (int round = 1; round <= 6; ++round) Spin(round, 100, 320, HarbourLights);
  EXPECT_THAT(pushed["/users"], IsEmpty());
  for (int time = 0; time < 2; ++time) {  // as if the first answer got lost
    // Seven rounds bring 220 each, which makes 101,540. The objective adds 2,000 and the first
    // milestone 500, so the balance is 104,040. The repeated round has to give the same answer and
    // pay nothing more.
    EXPECT_THAT(Spin(7, 100, 320, HarbourLights), HasSubstr(R"("balance":104040,"update_version":8,)"));
  }
  // Seven messages for eight requests: the repeated round moves nothing.
  ASSERT_EQ(pushed["/clubs/1"].size(), 7);
  // The third round, as the club hears it: values without descriptions or rewards. Objective 31 is
  // missing, because this game isn't one of its mission's.
  EXPECT_EQ(pushed["/clubs/1"][2], R"({"event":"missions_progress","club_id":1,"objectives":[)"
                                   R"({"instance_id":"20819/1/11","status":"in_progress",)"
                                   R"("targets":[{"type":"incremental","value":3,"target_value":10}]},)"
                                   R"({"instance_id":"20819/1/12","status":"in_progress",)"
                                   R"("targets":[{"type":"incremental","value":960,"target_value":2000}]},)"
                                   R"({"instance_id":"20819/2/21","status":"in_progress",)"
                                   R"("targets":[{"type":"incremental","value":3,"target_value":20}]}]})");
  ASSERT_EQ(pushed["/users"].size(), 1);
  const KeptJson told = KeptJson::Parse(pushed["/users"][0]);
  EXPECT_EQ(told->TextOf("platform_account_id"), "11");
  EXPECT_EQ((*told)["objectives"][1]["status"].AsString(), "completed");
  EXPECT_EQ((*told)["objectives"][1]["description"].AsString(), "Win 2,000 coins");
  EXPECT_THAT((*told)["user"].Compact(), HasSubstr(R"("balance":104040,"update_version":8,)"));
  // Both rewards come from the same round. The first is linked to the objective, the second to the
  // mission, as it is paid for the number of objectives done.
  EXPECT_EQ((*told)["rewards"].Compact(),
            R"({"rewarded":[{"uncollected_reward_id":101,"source":"objective","linked_id":"20819/1/12",)"
            R"("item":{"id":208191012,"type":"coins","value":2000},"collected":true},)"
            R"({"uncollected_reward_id":102,"source":"objective_count","linked_id":"20819/1",)"
            R"("item":{"id":208191001,"type":"coins","value":500},"collected":true}]})");

  // Progress and pay must come back from what was saved, with the win capped at 2,000 and not at
  // the 2,240 that were won.
  Restart();
  EXPECT_EQ(Account(0).Balance, 104'040);
  EXPECT_THAT(OwnObjectives(), ElementsAre("11: 7/10", "12: 2000/2000", "21: 7/20", "31: 0/20000"));
}

TEST_F(MissionsTest, FinishedObjectivesGoToTheEndAndThenTheirMissionGoes) {
  // Ten rounds without bet or win finish objective 11 alone. It pays 1,500 together with the first
  // milestone, and since nothing waits to be collected, it moves behind objective 12.
  for (int round = 1; round <= 10; ++round) Spin(round, 0, 0);
  EXPECT_EQ(Account(0).Balance, 101'500);
  EXPECT_THAT(OwnObjectives(), ElementsAre("12: 0/2000", "11: 10/10", "21: 0/20", "31: 0/20000"));
  Spin(11, 0, 5000);
  // The win itself makes 106,500. Objective 12 adds 2,000, and 3,000 more fall due because both
  // objectives of the mission are done.
  EXPECT_EQ(Account(0).Balance, 106'500 + 2000 + 3000);
  pushed.clear();
  // The first mission is finished and this game belongs to no other open one, so even a large win
  // is not worth a message.
  Spin(12, 0, 5000, 103);
  EXPECT_THAT(pushed, IsEmpty());
  EXPECT_THAT(OwnObjectives(), ElementsAre("21: 0/20", "31: 0/20000"));
  const KeptJson list = List();
  const JsonValue first = (*list)["missions"][0];
  EXPECT_EQ(first["start_time"].AsUnixTime(), DateTime::Parse("2027-01-01T00:00:00Z"));
  EXPECT_EQ(first["end_time"].AsUnixTime(), DateTime::Parse("2027-01-02T00:00:00Z"));

  // Midnight in UTC is the border. The finished mission is back with its first values, and its id
  // carries the new day.
  clock.SetUtcNow(*DateTime::Parse("2027-01-02T00:00:00Z"));
  EXPECT_THAT(OwnObjectives(), ElementsAre("11: 0/10", "12: 0/2000", "21: 0/20", "31: 0/20000"));
  EXPECT_EQ((*List())["missions"][0]["instance_id"].AsString(), "20820/1");
}

TEST_F(MissionsTest, AMissionCountsOnlyItsGames) {
  // Each of the first two games moves objective 11 and one mission of its own: the bet counts for
  // 31 in the first game, the spin for 21 in the second.
  Spin(1, 15'000, 0, ClockworkCrown);
  Spin(2, 15'000, 0, HarbourLights);
  const std::int64_t before = Account(0).Balance;
  EXPECT_THAT(OwnObjectives(), ElementsAre("11: 2/10", "12: 0/2000", "21: 1/20", "31: 15000/20000"));
  Spin(3, 15'000, 0, BrassMenagerie);
  // The two bets on the crowns make 30,000, past the 20,000 asked for. That pays 5,000 and leaves
  // the mission with nothing to do, so it is gone from the list below.
  EXPECT_EQ(Account(0).Balance, before - 15'000 + 5000);
  EXPECT_THAT(OwnObjectives(), ElementsAre("11: 3/10", "12: 0/2000", "21: 1/20"));
}

TEST_F(MissionsTest, WhatWaitsIsPaidWhenItIsCollected) {
  SetRules({.Wait = true});
  Spin(1, 0, 2000);
  // The win alone. The rewards for objective 12 and the milestone are granted but not yet paid.
  EXPECT_EQ(Account(0).Balance, 102'000);
  EXPECT_THAT(pushed["/users"], ElementsAre(HasSubstr(R"("collected":false)")));
  // Waiting rewards have to survive a restart, or they would be lost for good.
  Restart();
  // Gives the ids of the rewards that wait, by either of the two calls that list them. The check
  // of the size makes sure that the answer holds nothing besides that list.
  const auto waiting = [&](const std::string& path, const std::string& fields) {
    std::vector<std::string> ids;
    const KeptJson answer = KeptJson::Parse(Ask(path, Token() + fields));
    EXPECT_EQ(answer->Size(), 1);
    for (const JsonValue reward : (*answer)["uncollected_rewards"].EachItem()) {
      ids.push_back(reward.TextOf("uncollected_reward_id"));
    }
    return ids;
  };
  // Reward 1 waits for the player without any mission. 101 and 102 come from the round above.
  EXPECT_THAT(waiting("/api/rewards_list", ""), ElementsAre("1", "101", "102"));
  EXPECT_THAT(waiting("/api/rewards_list", "&source_types%5B%5D=objective"), ElementsAre("101"));
  EXPECT_THAT(waiting("/api/game_updates", "&uncollected_rewards=true"), ElementsAre("1", "101", "102"));
  for (int time = 0; time < 2; ++time) {  // as if the first answer got lost
    const std::string answer =
        Ask("/api/rewards_collect_call", Token() + "&uncollected_reward_ids%5B%5D=101");
    EXPECT_THAT(answer, HasSubstr(R"("collected_rewards":[{"id":101}])"));
    // 2,000 are added once, though the reward is collected twice, and the second answer still
    // names it. A client that missed the first one can thus go on.
    EXPECT_THAT(answer, HasSubstr(R"("balance":104000,)"));
  }
  EXPECT_THAT(waiting("/api/rewards_list", ""), ElementsAre("1", "102"));
}

TEST_F(MissionsTest, AllWhoAreInTheClubAddToItsMissionsAndArePaid) {
  Ask("/api/install", "device_id=d2&client=Android&version=1.2");
  const std::int64_t before = Account(1).Balance;
  // The club's objective 41 starts at 90 of 100, so ten spins finish it. The second player is paid
  // the same 4,000 without having played.
  for (int round = 1; round <= 10; ++round) Spin(round, 0, 0, OrchardRow);
  EXPECT_EQ(Account(1).Balance, before + 4000);
  // Objective 41 is gone, as its mission is over. The bets are 0, so the others stay at the values
  // with which they began.
  EXPECT_THAT(ClubObjectives(), ElementsAre("51: 20000/50000", "61: 140000/200000"));
  // The tenth round also finishes the first player's own objective 11, but everything for one
  // player goes into one message.
  EXPECT_EQ(pushed["/users"].size(), 2) << "both hear of it";
  clock.SetUtcNow(*DateTime::Parse("2027-01-02T00:00:00Z"));
  EXPECT_THAT(ClubObjectives(), ElementsAre("41: 90/100", "51: 20000/50000", "61: 140000/200000"));
}

TEST_F(MissionsTest, WhoeverGoesFromClubToClubIsPaidOnceADay) {
  // Counts on through all clubs, since a number that was used before would be answered as a
  // repeated round.
  int round = 0;
  const auto spinInNextClub = [&](int club) {
    Call("POST", "club/leave");
    Call("POST", Format("clubs/{0}/join", club));
    // Twice as many spins as objective 41 needs in a club where nobody has played yet.
    for (int i = 0; i < 20; ++i) Spin(++round, 0, 0, OrchardRow);
  };
  spinInNextClub(3);
  const std::int64_t paid = Account(0).Balance;
  EXPECT_THAT(ClubObjectives(), ElementsAre("51: 20000/50000", "61: 140000/200000"));
  spinInNextClub(4);
  // The next club has its own progress and finishes the objective too, but the player already had
  // this reward today.
  EXPECT_EQ(Account(0).Balance, paid);
  Call("POST", "club/leave");
  Call("POST", "clubs/5/join");
  // Nobody has played in this club, so objective 41 stands at 90. It is hidden all the same,
  // because finishing it would pay this player nothing.
  EXPECT_THAT(ClubObjectives(), ElementsAre("51: 20000/50000", "61: 140000/200000")) << "none for nothing";
  clock.SetUtcNow(*DateTime::Parse("2027-01-02T00:00:00Z"));
  spinInNextClub(6);
  // The next day pays again. It may be more than 4,000, since the player's own missions begin anew
  // as well.
  EXPECT_GE(Account(0).Balance, paid + 4'000);
}

TEST_F(MissionsTest, WhatWaitsStandsFirst) {
  SetRules({});
  for (int round = 1; round <= 10; ++round) Spin(round, 0, 0, HarbourLights);
  // The same ten spins as in the test of finished objectives, but here the reward of 11 waits. So
  // it comes before 12 and not after it.
  EXPECT_THAT(OwnObjectives(), ElementsAre("11: 10/10", "12: 0/2000", "21: 10/20", "31: 0/20000"));
}

TEST_F(MissionsTest, AMissionStaysUntilAllIsCollected) {
  SetRules({});
  // One bet reaches the whole target of objective 31, the only one of its mission. What keeps the
  // mission in the list from here on is its reward.
  Spin(1, 20'000, 0, ClockworkCrown);
  const auto isListed = [this] {
    const KeptJson list = List();
    return std::ranges::count((*list)["missions"].EachItem(), "Crown Collector",
                              [](const JsonValue& mission) { return mission.TextOf("name"); }) == 1;
  };
  EXPECT_TRUE(isListed());
  const KeptJson waiting =
      KeptJson::Parse(Ask("/api/rewards_list", Token() + "&source_types%5B%5D=objective"));
  // The filter leaves out rewards from other sources, so the first one is that of the objective.
  const std::string id = (*waiting)["uncollected_rewards"][0].TextOf("uncollected_reward_id");
  Ask("/api/rewards_collect_call", Token() + "&uncollected_reward_ids%5B%5D=" + id);
  EXPECT_FALSE(isListed());
}

// One of a club reaches members who speak different languages.
TEST_F(MissionsTest, EachPlayerReadsTheirOwnLanguage) {
  Ask("/api/install", InstallAnother);
  Ask("/api/init", "language=fr-CA&" + Token(1));
  std::map<std::string, std::string> told;  // by player
  backend->Pushed().Add([&](const std::string& channel, const JsonValue& message) {
    if (channel != "/users" || message.TextOf("event") != "missions_progress") return;
    // Looks at the second objective of the message, that of the club. The first is the player's
    // own objective 11, which the same round finishes.
    told[message.TextOf("platform_account_id")] = message["objectives"][1].TextOf("description");
  });
  // The first player does all the playing, so the second one's message is written during somebody
  // else's call. It has to follow the language of the reader, not that of the caller.
  for (int round = 1; round <= 10; ++round) Spin(round, 0, 0, OrchardRow);
  EXPECT_THAT(told, ElementsAre(testing::Pair("11", "Spin Orchard Row 100 times together"),
                                testing::Pair("12", "Jouez ensemble 100 tours au verger")));
  const auto read = [this](std::size_t player) { return Ask("/api/missions/list", Token(player)); };
  // The list goes through the same translation when a player asks for it.
  EXPECT_THAT(read(0), HasSubstr(R"("description":"Bet 20,000 coins on the crowns")"));
  EXPECT_THAT(read(1), HasSubstr(R"("description":"Misez 20 000 jetons sur les couronnes")"));
}

// Clients take commas for the borders between languages.
TEST_F(MissionsTest, AllIsTranslatedAndHasOneCommaAtMost) {
  const auto texts = [this](const char* language) {
    // Changes the language of the same player, so both lists hold the same missions in the same
    // order and can be compared one by one.
    Ask("/api/init", std::string("language=") + language + "&" + Token());
    std::vector<std::string> texts;
    const KeptJson list = List();
    for (const JsonValue mission : (*list)["missions"].EachItem()) {
      texts.push_back(mission.TextOf("name"));
      for (const JsonValue objective : mission["objectives"].EachItem()) {
        texts.push_back(objective.TextOf("description"));
      }
    }
    return texts;
  };
  const auto english = texts("en"), french = texts("fr");
  // Fails for a text that was left in English, and also when the two lists differ in length.
  EXPECT_THAT(french, testing::Pointwise(testing::Ne(), english));
  // More commas than one part languages.
  for (const auto& all : {english, french}) {
    // One comma is allowed, as numbers need it: "Win 2,000 coins".
    EXPECT_THAT(all, testing::Each(testing::Not(testing::ContainsRegex(",.*,"))));
  }
}

TEST_F(MissionsTest, NothingMovesWhileTheyAreOff) {
  SetRules({.AreOff = true});
  // A win of 2,000 would finish objective 12 if missions were on. Here it brings just itself, and
  // the list still shows the values of the start.
  Spin(1, 0, 2000);
  EXPECT_EQ(Account(0).Balance, 102'000);
  EXPECT_THAT(pushed, IsEmpty());
  EXPECT_THAT(OwnObjectives(), ElementsAre("11: 0/10", "12: 0/2000", "21: 0/20", "31: 0/20000"));
}

}  // namespace
}  // namespace Veltro
