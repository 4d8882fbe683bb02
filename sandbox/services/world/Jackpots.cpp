/*
 * Keeps the jackpots that players share, decides who wins them, and holds each player's wins until
 * they are collected. A jackpot's value isn't stored: JackpotBank works it out from the time and
 * the wagers since its tier last began again, which are kept in JackpotsCorner. A settled round
 * adds its wager and may win at once, while tiers seen on the reels come in by a call of their
 * own. Either way a record goes to the player's uncollected wins, is told with the round or the
 * session, and is paid once. Sample players win too, by a timer, and what they missed is made up
 * before a call is answered.
 */
#include "sandbox/services/world/Jackpots.h"

#include <algorithm>
#include <optional>
#include <random>

#include "sandbox/services/world/Bonuses.h"
#include "sandbox/services/world/Catalogue.h"
#include "sandbox/services/world/Rounds.h"

namespace Veltro {
namespace {

constexpr int WinUnknown = 27;
constexpr std::int64_t PauseOfStrangers = 90;  // seconds
constexpr std::int64_t CountOfSigns = 35;      // seconds, in which they hear of the jackpots again

// All players play for the same bank.
struct JackpotsCorner {
  // Where a tier stood when it was won, and began again.
  struct Start {
    std::int64_t Time = 0;
    std::int64_t Wagered = 0;
  };
  // Zero until the first bank is built, which sets it to that moment.
  std::int64_t Since = 0;                       // when they began to grow, in seconds since 1970
  std::map<std::string, std::int64_t> Wagered;  // by template
  // A tier without an entry counts from Since, with nothing wagered.
  std::map<std::string, Start> Starts;          // by template and position
  // The rate that Wagered and Starts are scaled to. Change it only through GrowBy, which scales
  // them along, or the values jump.
  std::int64_t WagersForGrowth = 100;           // for a coin, as they have grown so far
  std::int32_t Wins = 0;
  std::int32_t WinsOfStrangers = 0;
  std::int64_t StrangerAt = 0;  // when the latest of them won

  std::int64_t LatestStranger() const { return std::max(StrangerAt, Since); }
  // Who would have won while there was no backend. The next one is still to come.
  std::int64_t MissedStrangers() const {
    // One pause is taken off for the win that is still to come: 86,400 seconds make 960 pauses and
    // 959 missed wins. It is -1 in the first 90 seconds, so callers have to ask for more than 0.
    return Since == 0 ? 0 : (BackendWorld::Now() - LatestStranger()) / PauseOfStrangers - 1;
  }
};
// Boost.Describe sees only the members listed, so a new field has to be named here as well.
BOOST_DESCRIBE_STRUCT(JackpotsCorner::Start, (), (Time, Wagered))
BOOST_DESCRIBE_STRUCT(JackpotsCorner, (),
                      (Since, Wagered, Starts, WagersForGrowth, Wins, WinsOfStrangers, StrangerAt))

constexpr std::int32_t JackpotsOfStrangers[] = {7, 8, 9, 10};

// Copies the items into a vector, since callers filter, reverse and index them.
std::vector<JsonValue> ItemsOf(const JsonValue& array) {
  const auto items = array.EachItem();
  return {items.begin(), items.end()};
}

struct Winner {
  std::string Name;
  std::string PlatformAccountId;
  Text Image;
};

// The jackpots as they stand now. Their templates also say what each starts with and how it grows, by itself
// or tier by tier; one without tiers is its own only tier.
class JackpotBank {
 public:
  // Reads the clock once, so that the values of one bank agree with each other. Even a bank that
  // is only read from may change the corner here, as it starts the growth and takes over the
  // current rate.
  explicit JackpotBank(BackendWorld& world)
      : world_(world),
        session_(world.Sample("session_start.json")),
        catalogue_(world.Sample(CatalogueFile)),
        corner_(world.Keep<JackpotsCorner>()),
        now_(BackendWorld::Now()) {
    if (corner_.Since == 0) corner_.Since = now_;
    GrowBy(world.Keep<JackpotRules>().WagersForGrowth);
  }

  std::vector<JsonValue> All() const { return ItemsOf((*session_)["jackpots_templates"]); }
  // Keeps the templates that the game's description names, in the order of the session's list.
  std::vector<JsonValue> Of(const std::string& gameId) const {
    const JsonValue game = DescriptionOf(*catalogue_, gameId);
    std::vector<JsonValue> found = All();
    std::erase_if(found, [&](const JsonValue& jackpot) { return !UseIn(game, jackpot); });
    return found;
  }

  // With no tiers the jackpot is passed as its own tier, so ValueOf, Give and KeyOf need no second
  // case.
  static std::vector<JsonValue> TiersOf(const JsonValue& jackpot) {
    for (const char* name : {"jackpot_tiers", "multitiers"}) {
      if (jackpot.Has(name)) return ItemsOf(jackpot[name]);
    }
    return {jackpot};
  }
  static bool Takes(const JsonValue& jackpot, std::int64_t wager) {
    return jackpot["min_wager"].AsLong() <= wager && wager <= jackpot["max_wager"].AsLong();
  }

  // Now, or so many seconds later if nobody plays.
  std::int64_t ValueOf(const JsonValue& jackpot, const JsonValue& tier, std::int64_t later = 0) const {
    const auto found = corner_.Starts.find(KeyOf(jackpot, tier));
    const auto [time, wagered] =
        found == corner_.Starts.end() ? JackpotsCorner::Start{corner_.Since, 0} : found->second;
    // A clock that was set back must not take anything from the fund.
    const std::int64_t seconds = std::max<std::int64_t>(now_ + later - time, 0);
    return tier["starting_fund"].AsLong() + tier["growth_per_second"].AsLong() * seconds +
           (WageredOn(jackpot) - wagered) / corner_.WagersForGrowth;
  }
  // A game can pay some jackpots more than once, by what is bet on each line.
  std::int64_t MultiplierOf(const JsonValue& jackpot, const std::string& gameId, std::int64_t wager) const {
    const JsonValue game = DescriptionOf(*catalogue_, gameId);
    const auto use = UseIn(game, jackpot);
    if (!jackpot.Has("scalable") || !use || !use->Has("scalable_multipliers")) return 1;
    const std::int64_t lineBet = wager / game["bet_multiplier"].AsLong();
    const auto multiplier = (*use)["scalable_multipliers"].Find(std::to_string(lineBet));
    return multiplier ? multiplier->AsLong() : 1;
  }

  // Tiers share this sum, and each one's Start remembers how much of it came before.
  void Add(const JsonValue& jackpot, std::int64_t wager) { corner_.Wagered[jackpot.TextOf("id")] += wager; }
  // Numbers run on across players, so an id names one win in the whole world.
  std::int32_t NextWin() { return ++corner_.Wins; }

  // The tier begins again, and everybody hears why.
  void Give(const JsonValue& jackpot, const JsonValue& tier, const Winner& winner, const std::string& gameId,
            std::int64_t value) {
    // This comes before the status is written, so the message shows the fund it fell back to.
    // Callers must therefore work out the value before they call Give.
    BeginAgain(jackpot, tier, now_);
    const std::int32_t position = PositionOf(tier);
    JsonWriter json;
    json.BeginObject().Key("event").Value("jackpot_win_info").Key("jackpot");
    // Only the tier that was won is told, not its neighbours.
    WriteStatus(json, jackpot, {tier});
    json.Key("win_info").BeginObject().Key("name").Value(winner.Name);
    if (winner.Image) json.Key("image").Value(winner.Image);
    json.Key("value").Value(value).Key("platform_account_id").Value(winner.PlatformAccountId);
    json.Key("template_id").Value(jackpot["id"]).Key("game_id").Value(ParseInteger(gameId).value_or(0));
    json.Key("tier_position").Value(position).EndObject().EndObject();
    world_.Push((*session_)["settings"]["faye"]["client_channel"].AsString(), std::move(json).Text());
  }

  void Write(JsonWriter& json, const std::vector<JsonValue>& jackpots) const {
    json.BeginArray();
    for (const JsonValue& jackpot : jackpots) WriteStatus(json, jackpot, TiersOf(jackpot));
    json.EndArray();
  }

  // One of the sample players wins, the smallest jackpot first.
  void LetAStrangerWin() {
    const std::vector<Prize> prizes = PrizesOfStrangers();
    // The count picks the prize and the game, so the turns go on where they stopped after a
    // restart.
    const auto turn = static_cast<std::size_t>(corner_.WinsOfStrangers++);
    corner_.StrangerAt = now_;
    const auto [jackpot, tier] = Pick(prizes, turn);
    std::vector<std::string> games;
    for (const JsonValue& game : GameTiles(*catalogue_)) {
      if (UseIn(game, jackpot)) games.push_back(game.TextOf("game_id"));
    }
    const KeptJson players = world_.Sample("jackpot_winners.json");
    const JsonValue player = Pick(ItemsOf(*players), turn);
    Give(jackpot, tier,
         {player.TextOf("name"), player.TextOf("platform_account_id"), player["image"].AsText()},
         Pick(games, turn / prizes.size()),  // or each tier would always be won in the same one
         ValueOf(jackpot, tier));
  }

  // Nobody hears of these any more.
  void LetMissedStrangersWin() {
    // Must be above 0, as CatchUp checks; with -1 the time of the latest win would move back.
    const std::int64_t missed = corner_.MissedStrangers();
    const std::int64_t latest = corner_.LatestStranger();
    const std::vector<Prize> prizes = PrizesOfStrangers();
    // What was won earlier has been won again since.
    for (std::int64_t win = std::max<std::int64_t>(missed - std::ssize(prizes), 0); win < missed; ++win) {
      const auto [jackpot, tier] = Pick(prizes, static_cast<std::size_t>(corner_.WinsOfStrangers + win));
      // Dated to when it would have happened, so the tier has already grown since then. Wagers
      // count from now on, as nobody could bet in between.
      BeginAgain(jackpot, tier, latest + (win + 1) * PauseOfStrangers);
    }
    corner_.WinsOfStrangers += static_cast<std::int32_t>(missed);
    // Moves on by whole pauses, which leaves 90 to 179 seconds to now, so MissedStrangers then
    // gives 0.
    corner_.StrangerAt = latest + missed * PauseOfStrangers;
  }

  static std::int32_t PositionOf(const JsonValue& tier) {
    return tier.Has("tier_position") ? tier["tier_position"].AsInt() : 0;
  }

 private:
  // A new rule takes nothing from what stands there.
  void GrowBy(std::int64_t wagers) {
    const std::int64_t before = std::exchange(corner_.WagersForGrowth, wagers);
    if (before == wagers) return;
    for (auto& [id, wagered] : corner_.Wagered) wagered = wagered * wagers / before;
    for (auto& [id, start] : corner_.Starts) start.Wagered = start.Wagered * wagers / before;
  }

  struct Prize {
    JsonValue Jackpot;
    JsonValue Tier;
    std::int64_t Value() const { return Tier["starting_fund"].AsLong(); }
  };
  // A prize is one tier, so a jackpot with four of them takes four turns.
  std::vector<Prize> PrizesOfStrangers() const {
    std::vector<Prize> prizes;
    for (const JsonValue& jackpot : All()) {
      if (std::ranges::count(JackpotsOfStrangers, jackpot["id"].AsInt()) == 0) continue;
      for (const JsonValue& tier : TiersOf(jackpot)) prizes.push_back({jackpot, tier});
    }
    // By what they start with and not by what they hold, or the order would shift between turns.
    std::ranges::sort(prizes, {}, &Prize::Value);
    return prizes;
  }
  template <class T>
  static T Pick(const std::vector<T>& all, std::size_t turn) {
    // Goes round the list. The 1 avoids a remainder by zero, so an empty list ends in the
    // exception of at() instead.
    return all.at(turn % std::max<std::size_t>(all.size(), 1));
  }

  // Notes the present sum of wagers, so those made so far no longer count for this tier. The sum
  // itself stays, as the other tiers still need it.
  void BeginAgain(const JsonValue& jackpot, const JsonValue& tier, std::int64_t time) {
    corner_.Starts[KeyOf(jackpot, tier)] = {time, WageredOn(jackpot)};
  }

  // Template 7 at position 2 gives "7 2", and one without tiers gives "7 0". Starts are kept under
  // these keys, so another format would lose them.
  static std::string KeyOf(const JsonValue& jackpot, const JsonValue& tier) {
    return jackpot.TextOf("id") + " " + std::to_string(PositionOf(tier));
  }
  std::int64_t WageredOn(const JsonValue& jackpot) const {
    const auto found = corner_.Wagered.find(jackpot.TextOf("id"));
    return found == corner_.Wagered.end() ? 0 : found->second;
  }

  // Gives the game's own entry for the jackpot, which can carry its multipliers, or nothing if the
  // game doesn't have it.
  static std::optional<JsonValue> UseIn(const JsonValue& game, const JsonValue& jackpot) {
    if (!game.Has("jackpots_templates")) return {};
    for (const JsonValue use : game["jackpots_templates"].EachItem()) {
      if (use.TextOf("id") == jackpot.TextOf("id")) return use;
    }
    return {};
  }

  void WriteStatus(JsonWriter& json, const JsonValue& jackpot, const std::vector<JsonValue>& tiers) const {
    // A sign counts from the one to the other, and so shows what the jackpot holds at each moment.
    const auto writeFund = [&](const JsonValue& tier) {
      // Despite its name, this field takes the value of now and not the fund that the tier began
      // with.
      json.Key("starting_fund").Value(ValueOf(jackpot, tier));
      json.Key("value").Value(ValueOf(jackpot, tier, CountOfSigns));
    };
    json.BeginObject().Key("template_id").Value(jackpot["id"]);
    // A jackpot with a fund of its own is written whole, and the tiers passed in are ignored.
    if (jackpot.Has("starting_fund")) {
      writeFund(jackpot);
    } else {
      json.Key("instances").BeginArray();
      for (const JsonValue& tier : tiers) {
        json.BeginObject().Key("tier_position").Value(tier["tier_position"]);
        json.Key("tier_name").Value(tier["tier_name"]);
        writeFund(tier);
        json.EndObject();
      }
      json.EndArray();
    }
    json.EndObject();
  }

  BackendWorld& world_;
  const KeptJson session_;
  const KeptJson catalogue_;
  // A reference into the world, so that changes outlast this bank.
  JackpotsCorner& corner_;
  const std::int64_t now_;
};

// ---- The player's wins

Winner WinnerOf(const BackendWorld::Account& account) {
  return {account.Name, account.PlatformAccountId, {}};
}

// Leaves the object open for the caller to add to and close. It uses up a win number, so call it
// only once the win is certain.
JsonWriter BeginWin(JackpotBank& bank, const JsonValue& jackpot, std::string_view type, std::int64_t value) {
  JsonWriter json;
  json.BeginObject().Key("win_id").Value(bank.NextWin()).Key("type").Value(type);
  json.Key("template_id").Value(jackpot["id"]).Key("value").Value(value);
  return json;
}

// Whether a round wins so much.
bool IsWon(BackendCall& call, std::int64_t wager, std::int64_t value) {
  if (call.World.Keep<LuckCorner>().IsLucky) return true;
  if (const std::int32_t rounds = call.World.Keep<JackpotRules>().RoundsForAWin; rounds > 0) {
    return ++call.Account.Keep<JackpotWinsCorner>().Rounds >= rounds;
  }
  std::random_device random;
  return std::uniform_int_distribution<std::int64_t>(1, WagersForAWonCoin * value)(random) <= wager;
}

// What a round wins, if it does. Here it's two prizes of coins and a tier. Each round plays for another one,
// since many players would never see a wheel while the highest is due.
std::optional<std::string> PlayWheel(JackpotBank& bank, BackendCall& call, const JsonValue& jackpot,
                                     const std::string& gameId, std::int64_t wager) {
  constexpr std::int64_t CoinPrizes = 12;
  const auto coins = [](std::int64_t prize) { return 500 * (prize + 1); };
  // Counts wheels that win nothing too, so the prizes change from round to round.
  const std::int32_t turn = call.Account.Keep<JackpotWinsCorner>().Wheels++;
  // The first prize steps through 3, 7 and 11, the second through all twelve. Turn 1 gives 7 and
  // 10, which are 4,000 and 5,500 coins; every fourth turn, from 0 on, both are the same.
  const std::int64_t prizes[] = {(3 + 4 * turn) % CoinPrizes, (3 + 7 * turn) % CoinPrizes};

  std::vector<JsonValue> tiers = JackpotBank::TiersOf(jackpot);
  const auto qualifies = [&](const JsonValue& tier) { return tier["qualifying_bet"].AsLong() <= wager; };
  // Counts the tiers that this bet qualifies for and takes one from the front of the list, so
  // those with lower qualifying bets have to come first, and at least one must qualify. With three
  // of them, turn 7 plays for the one at index 1.
  const JsonValue won = tiers.at(static_cast<std::size_t>(turn % std::ranges::count_if(tiers, qualifies)));
  const std::int64_t tierValue = bank.ValueOf(jackpot, won);
  // What is at stake has to be known before the draw, since the chance depends on it.
  const std::int64_t value = coins(prizes[0]) + coins(prizes[1]) + tierValue;
  if (!IsWon(call, wager, value)) return {};

  JsonWriter json = BeginWin(bank, jackpot, "multi", value);
  json.Key("max_number_of_wins").Value(3);
  json.Key("tier_wins").BeginArray().Value(won["multitiered_type"]).EndArray();
  json.Key("fixed_wins").BeginArray().Value(prizes[0]).Value(prizes[1]).EndArray();
  json.Key("possible_tier_wins").BeginArray();
  // Only now, since the index above counts from the other end.
  std::ranges::reverse(tiers);
  for (const JsonValue& tier : tiers) {
    json.BeginObject().Key("multitiered_type").Value(tier["multitiered_type"]);
    json.Key("value").Value(bank.ValueOf(jackpot, tier)).Key("qualified").Value(qualifies(tier));
    json.EndObject();
  }
  json.EndArray().Key("possible_fixed_wins").BeginArray();
  for (std::int64_t prize = 0; prize < CoinPrizes; ++prize) {
    json.BeginObject().Key("type").Value("coins").Key("value").Value(coins(prize));
    json.Key("qualified").Value(true).EndObject();
  }
  // After the record, which tells what the tiers held when the wheel was won. Others hear of the
  // tier alone, without the coins.
  bank.Give(jackpot, won, WinnerOf(call.Account), gameId, tierValue);
  return std::move(json.EndArray().EndObject()).Text();
}

// Takes the same parameters as PlayWheel, so that Play can choose between them.
std::optional<std::string> PlayWhole(JackpotBank& bank, BackendCall& call, const JsonValue& jackpot,
                                     const std::string& gameId, std::int64_t wager) {
  const std::int64_t value = bank.ValueOf(jackpot, jackpot) * bank.MultiplierOf(jackpot, gameId, wager);
  if (!IsWon(call, wager, value)) return {};
  bank.Give(jackpot, jackpot, WinnerOf(call.Account), gameId, value);
  return std::move(BeginWin(bank, jackpot, "single", value).EndObject()).Text();
}

// Machines whose jackpots stand beside them leave it to the backend who wins.
void Play(BackendCall& call, const BackendWorld::Round& round) {
  const std::string gameId = call.Json->TextOf("game_id");
  auto& wins = call.Account.Keep<JackpotWinsCorner>();
  JackpotBank bank(call.World);
  for (const JsonValue& jackpot : bank.Of(gameId)) {
    // A bet that multiplies the jackpot will also multiply what it has grown by.
    bank.Add(jackpot, round.Wager / bank.MultiplierOf(jackpot, gameId, round.Wager));
    // Tiers of this kind are won on the reels, and come in through WinProgressive.
    if (jackpot.Has("jackpot_tiers") || !JackpotBank::Takes(jackpot, round.Wager)) continue;
    const auto play = jackpot.Has("multitiers") ? PlayWheel : PlayWhole;
    const auto record = play(bank, call, jackpot, gameId, round.Wager);
    if (!record) continue;
    wins.Rounds = 0;
    // The id may still be empty here; the handler of AnsweringRound then fills it in.
    wins.Uncollected.push_back({*record, round.Id});
  }
}

void WriteWins(BackendCall& call, const std::string& round) {
  JsonWriter& json = call.Member("jackpots_wins").BeginArray();
  for (const auto& win : call.Account.Keep<JackpotWinsCorner>().Uncollected) {
    // Records are kept as text, and parsed so that they go in as objects and not as quoted
    // strings.
    if (win.Round == round) json.Value(*KeptJson::Parse(win.Record));
  }
  json.EndArray();
}

void WriteRound(BackendCall& call, const std::string& round) {
  WriteWins(call, round);
  const JackpotBank bank(call.World);
  bank.Write(call.Member("jackpots"), bank.Of(call.Json->TextOf("game_id")));
}

// Doesn't take the win off the list. The caller has to, or it could be paid again.
std::int64_t PayWin(BackendCall& call, const JackpotWinsCorner::Win& win) {
  const std::int64_t coins = (*KeptJson::Parse(win.Record))["value"].AsLong();
  call.Account.Balance.Add(coins, "jackpot");
  CountLoss(call.World, call.Account, -coins);
  return coins;
}

// Progressive wins come back with their round. When that has ended, nobody would collect them any more. The
// others no longer come with a round, since clients hold each win as often as they hear of it.
void StartSession(BackendCall& call) {
  constexpr const char* Session = "session";
  auto& wins = call.Account.Keep<JackpotWinsCorner>().Uncollected;
  // Must come before the wins are sorted out below, or these would be paid and dropped with their
  // ended rounds.
  for (auto& win : wins) {
    const std::string type = KeptJson::Parse(win.Record)->TextOf("type");
    if (type == "single" || type == "multi") win.Round = Session;
  }
  // The standard has the predicate called once for each element, so paying in here pays each lost
  // win once.
  std::erase_if(wins, [&](const auto& win) {
    const bool isLost = win.Round != Session && !HasOpenWager(call.Account, win.Round);
    if (isLost) PayWin(call, win);
    return isLost;
  });
  WriteWins(call, Session);
}

// The machine has seen it on its reels.
std::string WinTier(JackpotBank& bank, BackendCall& call, const std::string& gameId, const JsonValue& event) {
  const std::int64_t wager = ParseInteger(event.TextOf("wager")).value_or(0);
  for (const JsonValue& jackpot : bank.Of(gameId)) {
    if (!jackpot.Has("jackpot_tiers") || !JackpotBank::Takes(jackpot, wager)) continue;
    for (const JsonValue& tier : JackpotBank::TiersOf(jackpot)) {
      // Compared as text, so it doesn't matter whether the client sends a number or a string.
      if (tier.TextOf("tier_position") != event.TextOf("tier_position")) continue;
      const std::int64_t value = bank.ValueOf(jackpot, tier) * bank.MultiplierOf(jackpot, gameId, wager);
      JsonWriter json = BeginWin(bank, jackpot, jackpot.TextOf("jackpot_template_type"), value);
      json.Key("game_id").Value(ParseInteger(gameId).value_or(0));
      json.Key("tier_position").Value(tier["tier_position"]);
      json.Key("pavex_session_id").Value(event.TextOf("pavex_session_id")).EndObject();
      bank.Give(jackpot, tier, WinnerOf(call.Account), gameId, value);
      return std::move(json).Text();
    }
  }
  // Refuse doesn't return, which is why no record is needed after it.
  BackendCall::Refuse(WinUnknown, "This game has no such jackpot for this wager");
}

void WinProgressive(BackendCall& call) {
  const auto event = call.Json->Find("pavex_params");
  if (!event) BackendCall::Refuse(WinUnknown, "There is no round that wins");
  const std::string round = GameEvent::IdOf(*event);
  // When a client repeats the event, nothing is won again, but the answer still tells of the win
  // kept for that round.
  if (GameEvent::IsNew(call, *event)) {
    JackpotBank bank(call.World);
    const std::string record = WinTier(bank, call, call.Json->TextOf("game_id"), *event);
    call.Account.Keep<JackpotWinsCorner>().Uncollected.push_back({record, round});
  }
  call.Member("user").Value("$player");
  WriteRound(call, round);
}

void Collect(BackendCall& call) {
  const std::string id = call.Request.Field("uncollected_win_id").value_or("");
  call.Once(id);
  auto& wins = call.Account.Keep<JackpotWinsCorner>().Uncollected;
  const auto win = std::ranges::find_if(
      wins, [&](const auto& win) { return KeptJson::Parse(win.Record)->TextOf("win_id") == id; });
  if (win == wins.end()) BackendCall::Refuse(WinUnknown, "There is no such win to collect");
  // Paid before it is erased, since win points into the list.
  const std::int64_t coins = PayWin(call, *win);
  wins.erase(win);
  call.Member("user").Value("$player");
  call.Member("collected_coins").Value(coins);
}

// Asks the corner first, so a bank is built only when there is something to make up.
void CatchUp(BackendWorld& world) {
  if (world.Keep<JackpotsCorner>().MissedStrangers() > 0) JackpotBank(world).LetMissedStrangersWin();
}

const Row<BackendWorld> jackpots(50, [](BackendWorld& world) {
  world.Answer("/api/init", StartSession);
  world.Answer("/api/game_updates", [](BackendCall& call) {
    if (call.Request.Field("jackpots") != "true") return;
    const JackpotBank bank(call.World);
    const Text gameId = call.Request.Field("game_id");
    bank.Write(call.Member("jackpots"), gameId ? bank.Of(*gameId) : bank.All());
  });
  world.Answer("/api/jackpot_win", WinProgressive);
  world.Answer("/api/jackpots_collect_call", Collect);
  world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round& round) { Play(call, round); });
  world.AnsweringRound.Add([](BackendCall& call, const BackendWorld::Round& round) {
    // Before WriteRound, which finds wins by their round and would leave out those without one.
    for (auto& win : call.Account.Keep<JackpotWinsCorner>().Uncollected) {
      if (win.Round.empty()) win.Round = round.Id;
    }
    WriteRound(call, round.Id);
  });
  world.ListingDebts.Add([](BackendWorld::Account& account, std::vector<std::string>& debts) {
    for (const auto& win : account.Keep<JackpotWinsCorner>().Uncollected) {
      debts.push_back("Uncollected jackpot: " + win.Record);
    }
  });
  // Before the answer, so that it doesn't show funds which others would have won by now.
  world.BeforeCall.Add([&world] { CatchUp(world); });
  world.Every(TimeSpan::FromSeconds(PauseOfStrangers), [](BackendWorld& world) {
    // Missed wins come first, since the turn and time of the next one go on from theirs.
    CatchUp(world);
    JackpotBank(world).LetAStrangerWin();
  });
});

}  // namespace
}  // namespace Veltro
