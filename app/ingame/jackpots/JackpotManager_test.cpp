/*
 * Drives a JackpotManager through sessions, status answers and wins, and checks which games it
 * drops, which tiers it reports and which jackpots it still finds. The fixture listens to two of
 * the manager's events: removed game ids pile up in one list over a whole test, while the tier
 * hashes are replaced with each update. So an expectation on removals covers the test so far, and
 * one on updates only the last raise.
 */
#include "app/ingame/jackpots/JackpotManager.h"

#include "app/ingame/jackpots/TestJackpots.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class JackpotManagerTest : public Tracked, public testing::Test {
 protected:
  using Templates = std::vector<Ref<IJackpotTemplate>>;
  using Games = std::vector<Ref<IGameConfiguration>>;
  using Statuses = std::vector<Ref<IJackpotStatus>>;

  JackpotManagerTest() {
    manager.JackpotGameRemoved.Add(this, [this](const auto& game) {
      removed.push_back(game->GameId());
      // By the time the event is raised the game must no longer be found, so a listener that looks
      // it up gets nothing.
      EXPECT_FALSE(manager.TryGetJackpotGame(game->GameId()));
    });
    manager.JackpotsUpdated.Add(this, [this](const auto& tiers) { updated = HashesOf(tiers); });
  }
  void Init(Templates templates, Games games) {
    manager.Init(MakeList(std::move(templates)), MakeList(std::move(games)));
  }
  void Update(Statuses statuses, std::optional<std::int32_t> gameId, bool shouldTryRemove) {
    manager.Update(MakeList(std::move(statuses)), gameId, shouldTryRemove);
  }

  const Ref<IJackpotTemplate> one = JackpotFor("single", 1, 1, 9), two = JackpotFor("wap", 2, 1, 9, {"a"}),
                              three = JackpotFor("wap", 3, 1, 9, {"a"});
  JackpotManager manager;
  std::vector<std::int32_t> removed;
  std::vector<std::string> updated;
};

TEST_F(JackpotManagerTest, ANewSessionKeepsTheValuesOfWhatIsStillThere) {
  Init({one, two}, {GameWith(10, {1}), GameWith(11, {2})});
  Update({StatusOf(1, {100}, 60), StatusOf(2, {200}, 60)}, {}, false);
  Init({two}, {GameWith(10, {1}), GameWith(11, {2})});
  // Game 10 had only jackpot 1, whose template is missing from the second session. Jackpot 2 keeps
  // its 200 though no status has come since.
  EXPECT_THAT(removed, ElementsAre(10));
  EXPECT_FALSE(manager.GetJackpot(1));
  EXPECT_EQ(manager.GetAllTiers().front()->CurrentValue(), 200);
  manager.Update(MakeList<Ref<IGameConfiguration>>({}));
  EXPECT_THAT(removed, ElementsAre(10, 11));
}

TEST_F(JackpotManagerTest, WhatAnAnswerNoLongerNamesIsGone) {
  Init({one, two, three}, {GameWith(10, {1, 2, 3}), GameWith(11, {2})});
  EXPECT_TRUE(manager.IsTarnwickJackpot(2));
  Update({StatusOf(1, {100})}, 10, true);
  EXPECT_THAT(updated, ElementsAre("1-Single-0"));
  EXPECT_FALSE(manager.GetJackpot(3));
  EXPECT_TRUE(manager.GetJackpot(2));  // the other game has it
  EXPECT_FALSE(manager.IsJackpotLinked(2));
  // Jackpot 1 is missing from this answer, yet game 10 stays, as removal was not asked for. The
  // same answer with true removes it below.
  Update({StatusOf(2, {100})}, {}, false);
  EXPECT_THAT(removed, IsEmpty());

  Update({StatusOf(2, {100})}, {}, true);
  EXPECT_THAT(removed, ElementsAre(10));
  EXPECT_THAT(updated, ElementsAre("2-Wap-0"));
  Update({}, 11, true);
  EXPECT_THAT(removed, ElementsAre(10, 11));
}

TEST_F(JackpotManagerTest, WinsWaitByKindUntilTheyAreConsumed) {
  const Ref<IJackpotWin> sap = MakeRef<JackpotSapWin>(), single = MakeRef<JackpotSingleWin>(),
                         wap = MakeRef<JackpotWapWin>();
  EXPECT_FALSE(manager.UserWins()->HasJackpotWins<IJackpotSingleWin>());
  manager.Update(MakeList<Ref<IJackpotWin>>({sap, single, wap}));
  auto& wins = *manager.UserWins();
  EXPECT_THAT(wins.GetJackpotWins(typeid(IJackpotSingleWin)), ElementsAre(single));
  EXPECT_THAT(wins.GetJackpotWins(typeid(IInGameProgressiveJackpotWin)), ElementsAre(sap, wap));
  wins.ConsumeWin(sap);
  // Consuming the same win a second time must change nothing.
  wins.ConsumeWin(sap);
  EXPECT_THAT(wins.GetJackpotWins(typeid(IInGameProgressiveJackpotWin)), ElementsAre(wap));
  EXPECT_THROW(wins.GetJackpotWins(typeid(IJackpotWin)), KeyNotFoundException);
}

}  // namespace
}  // namespace Veltro
