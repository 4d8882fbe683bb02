/*
 * Checks how the manager adds, updates, disqualifies and drops tournaments as templates,
 * catalogues and answers come in. The fixture writes each of the manager's events down as a line
 * with the template ids, such as "added 3 4", so that tests can compare both content and order.
 * States are read from the tournaments themselves. The last test covers the collection of wins
 * that the manager owns.
 */
#include "app/competitions/tournaments/TournamentsManager.h"

#include "app/competitions/tournaments/TestTournaments.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum TournamentState;

class TournamentsManagerTest : public TournamentsTestBase {
 protected:
  TournamentsManagerTest() {
    // The ids are read while the event is being raised, so the line shows the tournaments in the
    // order in which listeners get them.
    const auto note = [this](std::string what) {
      return [this, what](const std::vector<Ref<ITournament>>& tournaments) {
        std::string line = what;
        for (const auto& each : tournaments) line += " " + std::to_string(manager.GetId(*each));
        events.push_back(line);
      };
    };
    manager.TournamentsAdded.Add(note("added"));
    manager.TournamentsRemoved.Add(note("removed"));
    manager.Updated.Add(note("updated"));
  }

  void Init(const Ids& templates, const std::map<std::int32_t, Ids>& games = {}) {
    manager.Init(Templates(templates), Catalogue(games), PlayerWith("11"));
  }
  std::vector<std::string> Events() { return std::exchange(events, {}); }
  Ref<Tournament> Get(std::size_t index) {
    return dynamic_pointer_cast<Tournament>(manager.Items().at(index));
  }
  std::vector<TournamentState> States() const { return StatesOf(manager.Items()); }

  std::vector<std::string> events;
  TournamentsManager manager{time, calls};
};

TEST_F(TournamentsManagerTest, FollowsTheTemplatesOfEachSession) {
  // Template 99 has no tournament, so the catalogue's mention of it has no effect.
  Init({3, 4}, {{101, {3}}, {104, {4, 99}}});
  EXPECT_THAT(Events(), ElementsAre("added 3 4", "updated 3 4"));
  const auto kept = Get(1);
  const auto gone = Get(0);
  manager.Update(MakeList<Ref<ITournamentData>>({Instance(3, 5), Instance(4, 5)}));
  // Throws away the lines so far, so that the check after the refused calls sees only what those
  // caused.
  Events();

  EXPECT_THROW(manager.Init(Templates({}), nullptr, PlayerWith("")), ArgumentException);
  EXPECT_THROW(manager.Init(Templates({}), nullptr, nullptr), ArgumentException);
  EXPECT_THAT(Events(), IsEmpty());

  // Without a catalogue no update is reported yet. Tournament 4 stays noted and turns up with the
  // next catalogue.
  manager.Init(Templates({4, 5}), nullptr, PlayerWith("11"));
  EXPECT_THAT(Events(), ElementsAre("added 5", "removed 3"));
  EXPECT_EQ(Get(0), kept);
  Wait(5);
  EXPECT_EQ(kept->State(), Running);
  EXPECT_EQ(gone->State(), Pending);  // it has been disposed of
  manager.Update(Catalogue({{104, {4}}}));
  EXPECT_THAT(Events(), ElementsAre("updated 4 4"));  // for its template and its game
}

TEST_F(TournamentsManagerTest, TheCatalogueSaysWhichGamesHaveThem) {
  Init({3}, {{101, {3}}});
  std::vector<std::string> changes;
  const auto note = [&](const char* what) {
    return [&changes, what](const Ref<IGameConfiguration>& game) {
      changes.push_back(what + std::to_string(game->GameId));
    };
  };
  Get(0)->GameAdded.Add(note("+"));
  Get(0)->GameRemoved.Add(note("-"));
  // Game 101 was assigned before the listeners were added and is merely assigned again, so only
  // 102 is reported.
  manager.Update(Catalogue({{101, {3}}, {102, {3}}}));
  manager.Update(Catalogue({{101, {}}, {102, {3}}}));
  manager.Update(Catalogue({}));
  EXPECT_THAT(changes, ElementsAre("+102", "-101", "-102"));
}

TEST_F(TournamentsManagerTest, DisqualifiesOnlyWhatAnAnswerShouldHaveListed) {
  Init({3, 4, 5}, {{101, {3, 4}}});
  const auto all = MakeList<Ref<ITournamentData>>({Instance(3, 0), Instance(4, 0), nullptr, Instance(5, 0)});
  const auto one = MakeList<Ref<ITournamentData>>({Instance(3, 0), Instance(99, 0)});
  // Every case first sets all three running, so that a disqualification from the case before does
  // not carry over. The null entry in that list must be skipped.
  const auto after = [&](const auto&... answer) {
    manager.Update(all);
    manager.Update(answer...);
    return States();
  };
  EXPECT_THAT(after(List<Ref<ITournamentData>>()), ElementsAre(Running, Running, Running));
  EXPECT_THAT(after(one), ElementsAre(Running, Disqualified, Disqualified));
  // Tournament 5 is not in game 101, so its absence from the answer says nothing about it.
  // Tournament 4 is in that game and is disqualified.
  EXPECT_THAT(after(one, 101), ElementsAre(Running, Disqualified, Running));
  // No tournament is in game 7, so none can be missing, yet the one listed is still updated.
  EXPECT_THAT(after(one, 7), ElementsAre(Running, Running, Running));
  EXPECT_THAT(after(one, std::nullopt, MakeList<std::int32_t>({3, 5})),
              ElementsAre(Running, Running, Disqualified));
  // An empty list of templates counts as no limit, the same as none at all.
  EXPECT_THAT(after(one, std::nullopt, MakeList<std::int32_t>({})),
              ElementsAre(Running, Disqualified, Disqualified));
}

TEST_F(TournamentsManagerTest, AnAnswerAboutOneIsTakenForThatOne) {
  Init({3, 4});
  Events();
  const auto answer = MakeList<Ref<ITournamentData>>({Instance(3, 0), Instance(4, 5)});
  manager.UpdateSingle(answer, 4);
  EXPECT_THAT(States(), ElementsAre(Disabled, Pending));
  // The answer lists only tournament 3. That one stays untouched, and 4 is disqualified because
  // its own record is lacking.
  manager.UpdateSingle(MakeList<Ref<ITournamentData>>({Instance(3, 0)}), 4);
  EXPECT_THAT(States(), ElementsAre(Disabled, Disqualified));
  // An unknown template raises no event, so only two lines are expected.
  manager.UpdateSingle(answer, 99);
  EXPECT_THAT(Events(), ElementsAre("updated 4", "updated 4"));
}

TEST_F(TournamentsManagerTest, KeepsEachWinOnce) {
  std::vector<std::size_t> added;
  const auto& wins = manager.WinCollection();
  wins->ConsumablesAdded.Add(
      [&](const std::vector<Ref<ITournamentWin>>& items) { added.push_back(items.size()); });
  // The null and the second win with id 1 are dropped, so one event with 2 items comes. Adding win
  // 3 gives the event with 1 item, and repeating it gives none.
  wins->AddAll({Win(1), nullptr, Win(2), Win(1)});
  EXPECT_FALSE(wins->TryAdd(Win(2)));
  EXPECT_TRUE(wins->TryAdd(Win(3)));
  wins->AddAll({Win(3)});
  EXPECT_THAT(added, ElementsAre(2, 1));
  EXPECT_EQ(wins->Items().size(), 3);
}

}  // namespace
}  // namespace Veltro
