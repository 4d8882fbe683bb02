/*
 * Plays the rounds of games that run in a web page. OpenGameServer gives the page its addresses
 * and a session, and PlayerOf finds the account by that session on later calls. A spin is checked,
 * drawn, booked and then kept as a record in the account; the state answer repeats that record
 * until the page reports it as seen. Unseen records are also listed among the account's debts.
 */
#include "sandbox/services/world/GameServer.h"

#include <algorithm>

#include "base/Format.h"
#include "sandbox/rules/Chance.h"
#include "sandbox/services/world/Catalogue.h"
#include "sandbox/services/world/Languages.h"
#include "sandbox/services/world/Rounds.h"

namespace Veltro {
namespace {

using Account = BackendWorld::Account;

constexpr int GameNotHosted = 11;
constexpr int StakeUnknown = 4001;

struct GameServerCorner {
  struct Round {
    std::string Id;
    std::string Record;  // as answers carry it, until the player has seen it
  };
  // Just the newest round of each game: the next spin overwrites even an unseen one.
  std::map<std::string, Round> Latest;  // by game
};
BOOST_DESCRIBE_STRUCT(GameServerCorner::Round, (), (Id, Record))
BOOST_DESCRIBE_STRUCT(GameServerCorner, (), (Latest))

struct GameSessionCorner {
  static constexpr bool IsSecret = true;  // whoever names it plays for the player
  std::string Id;
};
BOOST_DESCRIBE_STRUCT(GameSessionCorner, (), (Id))

std::string FolderOf(const JsonValue& game) { return "engine/" + game.TextOf("internal_name"); }

Account& PlayerOf(BackendWorld& world, const ServerRequest& request) {
  const std::string session = request.Json()->TextOf("session");
  const auto player = std::ranges::find_if(world.Accounts, [&](Account& account) {
    // An account that has opened no game has an empty id, so without the first test an empty
    // session would match it.
    return !session.empty() && account.Keep<GameSessionCorner>().Id == session;
  });
  if (player == world.Accounts.end()) {
    BackendCall::Refuse(BackendWorld::PlayerUnknown, "There is no player with this session");
  }
  return *player;
}

void WriteState(BackendCall& call) {
  call.Member("speed").Value(call.World.Keep<GameServerRules>().Speed);
  call.Member("language").Value(LanguageOf(call.Account));
  const auto& latest = call.Account.Keep<GameServerCorner>().Latest;
  const auto round = latest.find(call.Json->TextOf("game_id"));
  if (round == latest.end() || round->second.Record.empty()) return;
  call.Member("round").Value(*KeptJson::Parse(round->second.Record));
}

// The stake is what one of the game's bets costs.
std::int64_t StakeOf(const BackendCall& call, const JsonValue& game) {
  // Text that isn't a number leaves this empty, which equals no bet and ends in the refusal. A bet
  // of 5 with a multiplier of 20 allows a stake of 100.
  const auto stake = ParseInteger(call.Json->TextOf("stake"));
  for (const JsonValue bet : game["coin_denominations"].EachItem()) {
    if (stake == bet[0].AsLong() * game["bet_multiplier"].AsLong()) return *stake;
  }
  BackendCall::Refuse(StakeUnknown, "There is no such bet");
}

// Preset stops are used up first: they go into the chance before drawing, and what it leaves goes
// back, so eleven spins on five reels take 55 of them. The list belongs to the world, so whichever
// player spins next gets them.
std::vector<Ferrowane::Stops> DrawSpins(BackendWorld& world, const Ferrowane::Game& game) {
  auto& next = world.Keep<GameServerRules>().NextStops;
  Ferrowane::Chance chance;
  chance.Next.assign(next.begin(), next.end());
  const auto spins = chance.DrawSpins(game);
  next.assign(chance.Next.begin(), chance.Next.end());
  return spins;
}

void Spin(BackendCall& call) {
  const std::string id = call.Json->TextOf("round");
  // A repeated round id gets the first answer again instead of a second booking.
  call.Once(id);
  call.SaveAtOnce();
  call.HideToken();
  const KeptJson games = call.World.Sample(CatalogueFile);
  const JsonValue game = DescriptionOf(*games, call.Json->TextOf("game_id"));
  if (!IsWebHosted(game)) BackendCall::Refuse(GameNotHosted, "There is no such game here");
  BackendWorld::Round round{id, StakeOf(call, game)};

  const auto rules = Ferrowane::Game::Read(call.World.Files / FolderOf(game) / "game.json");
  const auto spins = DrawSpins(call.World, rules);
  // Free spins are part of the list, so their wins are summed into this one round while the stake
  // is paid once.
  for (const Ferrowane::Stops& stops : spins) round.Win += rules.WinOf(stops, round.Wager);
  call.Member("user").Value("$player");
  BookRound(call, round);

  JsonWriter& record = call.Member("round").BeginObject();
  record.Key("id").Value(id).Key("stake").Value(round.Wager).Key("spins");
  Stored::Write(record, spins);
  record.Key("win").Value(round.Win).EndObject();
  call.Account.Keep<GameServerCorner>().Latest[call.Json->TextOf("game_id")] = {id, record.Text()};
}

void ForgetRound(BackendCall& call) {
  auto& latest = call.Account.Keep<GameServerCorner>().Latest;
  const auto round = latest.find(call.Json->TextOf("game_id"));
  // A late report about an earlier round must not hide a newer one, so the ids have to match. The
  // id stays; only the record goes.
  if (round != latest.end() && round->second.Id == call.Json->TextOf("round")) round->second.Record.clear();
}

const Row<BackendWorld> gameServer(31, [](BackendWorld& world) {
  world.ListingDebts.Add([](Account& account, std::vector<std::string>& debts) {
    for (const auto& [game, round] : account.Keep<GameServerCorner>().Latest) {
      if (!round.Record.empty()) debts.push_back(Format("Unseen round of game {0}: {1}", game, round.Record));
    }
  });
  for (const auto& [path, handler] :
       {std::pair("/gs/state", &WriteState), {"/gs/spin", &Spin}, {"/gs/seen", &ForgetRound}}) {
    world.AnswerService(path, handler);
    world.Admit(path, PlayerOf);
  }
});

}  // namespace

bool IsWebHosted(const JsonValue& game) {
  const auto provider = game.Find("provider");
  return provider && provider->TextOf("name") == "halden";
}

void OpenGameServer(BackendCall& call, const JsonValue& game, const std::string& session, JsonWriter& json) {
  // Replaces the earlier session, so a page that is still open with the old one is refused from
  // now on.
  call.Account.Keep<GameSessionCorner>().Id = session;
  const std::string folder = FolderOf(game);
  // Another pack has another address, so no client takes an old one from its cache.
  const std::string pack = FileSignature(call.World.Files / folder / "resources/android/main.tovian.tgz");
  const std::string& address = call.World.Address;
  json.BeginObject();
  json.Key("halden_url").Value(Format("{0}/files/{1}@{2}/frontend.js", address, folder, pack.substr(0, 8)));
  json.Key("server_host").Value(address + "/gs");
  json.Key("platform_account_id").Value(call.Account.PlatformAccountId);
  json.Key("game_id").Value(game.TextOf("game_id")).Key("game_session_id").Value(session).EndObject();
}

}  // namespace Veltro
