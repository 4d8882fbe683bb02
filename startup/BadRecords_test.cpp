/*
 * Spoils a single record of the catalogue, or the whole answer of a lesser service, and plays on
 * to see that the lobby and the games survive it. The first fixture rewrites the backend's
 * category list, restarts the application so that the new list is fetched, looks for the tile and
 * plays a game. The second serves one fixed answer on a row of paths before its restart. Both end
 * by counting the children of Errors, so a single message left on the screen fails them.
 */
#include <gmock/gmock.h>

#include "app/lobby/start/PreloaderPresenter.h"
#include "sandbox/services/world/Catalogue.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::Not;

// Members is raw JSON without the outer braces, as it is spliced into the record's text; two
// members parted by a comma work as well as one. IsOffered tells whether the tile is still
// expected in the lobby afterwards.
struct BadRecord {
  std::string Name, Members;
  bool IsOffered;
  std::string Played;  // another game, or this one
};

// The backend may name what this app doesn't know.
class BadRecordsTest : public MachineTest, public testing::WithParamInterface<BadRecord> {
 protected:
  // From the next start on, the catalogue says this of the game or news, wherever it stands.
  void Say(const std::string& name, const std::string& members) {
    sandbox->Backend().Change([&](BackendWorld& world) {
      const KeptJson catalogue = WholeCatalogue(world.Sample(CatalogueFile), world.Files);
      // The work is done on compact text, so that a tile's own Compact() can be found in it letter
      // by letter.
      std::string categories = (*catalogue)["game_categories"].Compact();
      for (const JsonValue category : (*catalogue)["game_categories"].EachItem()) {
        for (const JsonValue tile : category["game_configurations"].EachItem()) {
          if (tile.TextOf("display_name") != name && tile.TextOf("name") != name) continue;
          std::string told = tile.Compact();
          // The closing brace is cut off and put back behind the new members: {"name":"News"}
          // becomes {"name":"News","tile_size":"gigantic"}.
          categories = Replace(categories, told, told.substr(0, told.size() - 1) + "," + members + "}");
        }
      }
      for (const char* path : {"/api/init", "/api/game_updates"}) {
        world.Answer(path, [path, told = KeptJson::Parse(categories)](BackendCall& call) {
          // The init answer carries the categories unasked, the updates only if the request says
          // game_categories=true.
          const bool isAskedFor = call.Request.Field("game_categories") == "true";
          if (isAskedFor || path == std::string("/api/init")) call.Member("game_categories").Value(*told);
        });
      }
    });
  }
  void Restart() {
    // The states of the earlier start are dropped first, so that entered tells of the new one
    // alone.
    entered.clear();
    Get<IApplicationModel>()->RestartApplication();
    WaitForReturn();
    Wait(1);
  }
  void PlayAndLeave(const std::string& game) {
    OpenPage(game);
    Bet(Bets().back());
    WaitFor("Screen/View_Game");
    Wait(.3);
    GoHome();
  }
};

TEST_P(BadRecordsTest, CostNoMoreThanThemselves) {
  // Say has to come before Restart, as it is the new start that fetches the changed answers.
  const auto& [name, members, isOffered, played] = GetParam();
  Say(name, members);
  WatchStates();
  Restart();
  for (const char* tab : {"Jackpots", "All"}) {
    OpenCategory(tab);
    Wait(1);
    Picture(Format("{0}, {1}", name, tab));
  }
  // The loop ended on All, so the tiles are looked for with that tab open. An offered one must
  // open its page too, not just be listed.
  if (isOffered) {
    EXPECT_THAT(Tiles(), Contains(name));
    OpenPage(name);
    PressBack();
    Lumen::StepUntil(&IsInLobby);
  } else {
    EXPECT_THAT(Tiles(), Not(Contains(name)));
  }
  // If the spoilt game is gone, this is another one, which shows that its neighbours still work.
  PlayAndLeave(played);
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
}

// What these tell of isn't needed to play.
class BadServicesTest : public MachineTest, public testing::WithParamInterface<ServerAnswer> {};

TEST_P(BadServicesTest, KeepNobodyFromTheLobby) {
  for (const char* path : {"/api/balance_levels/list", "/api/club", "/api/leagues",
                           "/api/leagues/leaderboard", "/api/player_profile", "/api/thermometer",
                           "/api/tournaments/intra_group/leaderboard", "/api/user_flags"}) {
    sandbox->Network().Serve(path, [](const ServerRequest&) { return GetParam(); });
  }
  PreloaderPresenter::Patience = TimeSpan::FromSeconds(1);
  WatchStates();
  Get<IApplicationModel>()->RestartApplication();
  // An error message ends the wait too, as the lobby may not come after it. IsInLobby alone could
  // still be true of the lobby before the restart, so the state must have been entered as well;
  // entered is asked for emptiness first because back() needs an element.
  Lumen::StepUntil([&] {
    return Find("Errors")->ChildCount() > 0 || (!entered.empty() && entered.back() == "Lobby" && IsInLobby());
  });
  Play("Sugar Comet", "200");
  GoHome();
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
}

INSTANTIATE_TEST_SUITE_P(Answers, BadServicesTest,
                         testing::Values(ServerAnswer{.Body = "{}"}, ServerAnswer{.Body = "[{]"},
                                         ServerAnswer{.Status = 503}));

// The last argument names the cases. It takes out the spaces, since GoogleTest accepts no spaces
// in such names: "Orchard Row" becomes "OrchardRow".
INSTANTIATE_TEST_SUITE_P(
    Catalogue, BadRecordsTest,
    testing::Values(
        BadRecord{"Orchard Row", R"("tile_size":"gigantic")", false, "Harbour Lights"},
        BadRecord{"Harbour Lights", R"("tile_size":"none")", false, "Orchard Row"},  // its tile is animated
        BadRecord{"News", R"("tile_size":"gigantic")", false, "Sugar Comet"},
        BadRecord{"Sugar Comet", R"("family_name":"nobody's","link_type":"Nobody")", true, "Sugar Comet"},
        BadRecord{"Clockwork Crown", R"("link_type":"Fenmoor")", true, "Clockwork Crown"},  // it has no frame
        BadRecord{"Paper Lanterns", R"("provider":{"name":"nobody"})", true, "Brass Menagerie"},
        BadRecord{"Brass Menagerie", R"("spritesheet_name":"nowhere")", false, "Paper Lanterns"}),
    [](const auto& info) { return Replace(info.param.Name, " ", ""); });

}  // namespace
}  // namespace Veltro
