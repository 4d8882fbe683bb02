/*
 * Works out what share of the stakes a player gets back from each machine that has bets in the
 * catalogue, with bonuses, festival and jackpots included. Machines lists the bets; LongDay plays
 * 10,000 rounds of one in a world of its own and compares the balance at the end with the start.
 * The reel wins come from exact means over the reel strips and not from drawn stops, so the result
 * is steady and can be held to narrow limits.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <map>
#include <numeric>
#include <optional>

#include "base/Clock.h"
#include "base/Format.h"
#include "sandbox/rules/Files.h"
#include "sandbox/rules/Game.h"
#include "sandbox/services/world/Bonuses.h"
#include "sandbox/services/world/Catalogue.h"
#include "sandbox/services/world/Clubs.h"
#include "sandbox/services/world/Jackpots.h"
#include "sandbox/services/world/Missions.h"
#include "sandbox/services/world/Rounds.h"

namespace Veltro {
namespace {

struct Machine {
  std::string Folder;
  int Id;
  std::int64_t Stake;
};

// All that can be played, at each bet on offer.
std::vector<Machine> Machines() {
  const KeptJson catalogue =
      KeptJson::Parse(Ferrowane::ReadFile(std::string("sandbox/content/backend/") + CatalogueFile));
  std::vector<Machine> machines;
  for (const JsonValue game : GameTiles(*catalogue)) {
    if (!game.Has("coin_denominations")) continue;  // another tile of a game, or one that is still to come
    const bool isNative = game["provider"].TextOf("name") == "pavex";
    for (const JsonValue bet : game["coin_denominations"].EachItem()) {
      machines.push_back({(isNative ? "packages/" : "engine/") + game.TextOf("internal_name"),
                          game["game_id"].AsInt(), bet[0].AsLong() * game["bet_multiplier"].AsLong()});
    }
  }
  return machines;
}

// Somebody plays one machine all day long. Each round wins what is the mean, and jackpots count by chance
// times value: drawn rounds would scatter by more than what the house keeps.
class LongDay {
 public:
  explicit LongDay(const Machine& played) : machine_(played) {
    clock_.SetUtcNow(*DateTime::Parse("2027-01-01T01:00:00Z"));
    world_.Sample = [read = std::map<std::string, KeptJson>()](const std::string& name) mutable {
      const auto known = read.find(name);
      if (known != read.end()) return known->second;
      return read[name] = KeptJson::Parse(Ferrowane::ReadFile("sandbox/content/backend/" + name));
    };
    world_.Keep<ClubRules>().FirstClub = 1;
    world_.Keep<MissionRules>().Wait = false;
    world_.Keep<JackpotRules>().RoundsForAWin = std::numeric_limits<std::int32_t>::max();
    world_.AddAccount("ann").Balance = Start;
  }

  double PercentBack();
  // If this bet plays for any. A wheel has small ones, too.
  std::optional<double> HighestJackpot() {
    // A machine with jackpots on its own reels is asked for its top tier. Otherwise a lucky player
    // plays one round without a win, and what it left uncollected tells the value. No entry, or
    // one of another type, means no jackpot.
    const std::vector<Tier> tiers = OwnTiers();
    if (!tiers.empty()) return (*Win(tiers.back(), 1))["value"].AsDouble();
    world_.Keep<LuckCorner>().IsLucky = true;
    Play(0);
    const auto& wins = Player().Keep<JackpotWinsCorner>().Uncollected;
    const KeptJson win = KeptJson::Parse(wins.empty() ? "{}" : wins[0].Record);
    return win->TextOf("type") == "single" ? std::optional((*win)["value"].AsDouble()) : std::nullopt;
  }
  double HighestLine() const {
    double highest = 0;
    for (const auto& symbol : game_.Symbols) highest = std::max(highest, stake_ * symbol.Pays.back() / 100);
    return highest;
  }

 private:
  static constexpr int Rounds = 10'000;
  static constexpr std::int64_t SecondsARound = 4;

  // One of these.
  struct Tier {
    std::size_t Position;
    double Chance;
    double Due = 0;  // how often it should have been won, and hasn't
  };

  BackendWorld::Account& Player() { return world_.Accounts.at(0); }
  KeptJson Ask(const std::string& path, const std::string& parameters, const std::string& body = "") {
    ServerRequest request;
    request.Target = Format("{0}?api_token=ann&token=ann&{1}", path, parameters);
    request.Body = body;
    return KeptJson::Parse(world_.Serve(request, *KeptJson::Parse("{}")).Body);
  }

  void Play(std::int64_t win) {
    // 10,000 rounds of 4 seconds take 11 hours, 6 minutes and 40 seconds. Starting at 01:00, the
    // whole run stays within one day and one festival week.
    clock_.SetUtcNow(clock_.UtcNow() + TimeSpan::FromSeconds(SecondsARound));
    // This round is booked directly and not through Serve, so the event before a call is raised by
    // hand.
    world_.BeforeCall.Raise();
    BackendCall call(world_, Player(), {}, KeptJson::Parse(Format(R"({"game_id":{0}})", machine_.Id)));
    BookRound(call, {"round", machine_.Stake, win});
    for (const auto& message : world_.TakeMessages()) {
      if (message.Text.find("thermometer_prize") == message.Text.npos) continue;
      Ask("/api/thermometer/collect", "prize_id=" + KeptJson::Parse(message.Text)->TextOf("collect_id"));
    }
  }
  void CollectBonuses() {
    Ask("/api/game_updates", "bonuses=true");  // in the lobby
    Ask("/api/bonuses/collect", Format("bonus_type[]={0}&bonus_type[]={1}&bonus_type[]=cashback_bonus",
                                       LevelUpBonusType, MeterBonusType));
  }

  // ---- Jackpots

  KeptJson Jackpots() {
    const KeptJson answer = Ask("/api/game_updates", Format("jackpots=true&game_id={0}", machine_.Id));
    return KeptJson::Parse((*answer)["jackpots"].Compact());
  }
  // Whether the bet is high enough for jackpots that stand beside the machine, if it has any.
  bool PlaysForTheBackends() {
    const KeptJson jackpots = Jackpots();
    if (game_.Jackpot || jackpots->Size() == 0) return false;
    const KeptJson session = world_.Sample("session_start.json");
    const auto templates = (*session)["jackpots_templates"].EachItem();
    const std::string id = (*jackpots)[0].TextOf("template_id");
    const auto played =
        std::ranges::find(templates, id, [](const JsonValue& one) { return one.TextOf("id"); });
    return (*played)["min_wager"].AsLong() <= machine_.Stake;
  }
  // Those that stand on the reels, the highest last.
  std::vector<Tier> OwnTiers() const {
    std::vector<Tier> tiers;
    if (!game_.Jackpot || machine_.Stake < game_.Jackpot->Stake) return tiers;
    double chance = 1;  // of so many symbols from the left, in the middle row
    for (std::size_t count = 0; count <= game_.Reels.size(); ++count) {
      const double next =
          count == game_.Reels.size() ? 0 : ShareOf(game_.Jackpot->Symbol, game_.Reels[count]);
      // Tiers needs an entry for each count from 0 to the number of reels. A 0 means no jackpot;
      // the others count from 1, while positions count from 0.
      const int tier = game_.Jackpot->Tiers[count];
      // The chance of exactly this many symbols: so many hits, then a miss on the next reel. After
      // the last reel no miss is needed, so next is 0 there. With a share of 1/2 on three reels,
      // two symbols have 1/2 * 1/2 * 1/2 = 1/8, and three have 1/8 as well.
      if (tier > 0) tiers.push_back({static_cast<std::size_t>(tier - 1), chance * (1 - next)});
      chance *= next;
    }
    return tiers;
  }
  // What all lines win on average, in hundredths of the stake. Each of them sees the same symbols as often.
  double MeanPay(Ferrowane::Stops stops = {}) const {
    // The recursion goes down one reel at a time until each has a stop. Just the first line is
    // evaluated and multiplied by the number of lines. That holds for an average, because expected
    // values add up even though the lines share their stops.
    if (stops.size() == game_.Reels.size()) {
      return game_.WinOn(0, stops).Pay * static_cast<double>(game_.Lines.size());
    }
    const std::vector<int>& reel = game_.Reels[stops.size()];
    std::map<int, int> places;  // one of each symbol
    // Which place a symbol keeps doesn't matter, as one stands for all of them and ShareOf gives
    // the weight. So the recursion visits each symbol of a reel once and not each stop.
    for (int place = 0; place < std::ssize(reel); ++place) places[reel[place]] = place;
    const int row = game_.Lines[0][stops.size()];
    stops.push_back(0);
    double pay = 0;
    for (const auto& [symbol, place] : places) {
      // The stop that puts this place into the line's row. With place 1, row 2 and 30 places it is
      // 29, and (29 + 2) % 30 is 1 again. Adding the size avoids a negative remainder.
      stops.back() = (place - row + static_cast<int>(reel.size())) % static_cast<int>(reel.size());
      pay += ShareOf(symbol, reel) * MeanPay(stops);
    }
    return pay;
  }
  // How many a round brings on average.
  double MeanFreeSpins() const {
    if (!game_.Free) return 0;
    std::vector<double> chances{1};  // of so many symbols in the window
    for (const std::vector<int>& reel : game_.Reels) {
      // Entry n of chances is the chance of n symbols on the reels so far. A reel adds at most
      // Rows of them, and its stops are equally likely. A reel of four places with one such symbol
      // and three rows turns {1} into {1/4, 3/4, 0, 0}.
      std::vector<double> next(chances.size() + static_cast<std::size_t>(game_.Rows));
      for (std::size_t stop = 0; stop < reel.size(); ++stop) {
        std::size_t count = 0;
        for (int row = 0; row < game_.Rows; ++row) {
          count += reel[(stop + static_cast<std::size_t>(row)) % reel.size()] == game_.Free->Symbol;
        }
        for (std::size_t before = 0; before < chances.size(); ++before) {
          next[before + count] += chances[before] / static_cast<double>(reel.size());
        }
      }
      chances = next;
    }
    const auto enough = chances.begin() + game_.Free->Count;
    return game_.Free->Spins * std::accumulate(enough, chances.end(), 0.);
  }
  static double ShareOf(int symbol, const std::vector<int>& reel) {
    return static_cast<double>(std::ranges::count(reel, symbol)) / static_cast<double>(reel.size());
  }
  KeptJson Win(const Tier& tier, int round) {
    const KeptJson answer = Ask(
        "/api/jackpot_win", "",
        Format(R"({"pavex_params":{"pavex_session_id":"{2}","token":{0},"wager":{1},"tier_position":{2}},)"
               R"("user_id":{3},"game_id":{4}})",
               round, machine_.Stake, tier.Position, Player().PlatformAccountId, machine_.Id));
    return KeptJson::Parse((*answer)["jackpots_wins"][0].Compact());
  }
  void Collect(const KeptJson& win) {
    Ask("/api/jackpots_collect_call", "uncollected_win_id=" + win->TextOf("win_id"));
  }
  void WinCoins(double coins) {
    Player().Keep<JackpotWinsCorner>().Uncollected.push_back(
        {Format(R"({"win_id":"part","value":{0}})", std::llround(coins)), ""});
    Ask("/api/jackpots_collect_call", "uncollected_win_id=part");
  }

  // Enough for 10,000 stakes of up to 1,000,000 coins even if nothing comes back.
  static constexpr std::int64_t Start = 10'000'000'000;
  // A reference, so the machine has to outlive its day.
  const Machine& machine_;
  const double stake_ = static_cast<double>(machine_.Stake);
  TestClock clock_;
  BackendWorld world_;
  const Ferrowane::Game game_ =
      Ferrowane::Game::Read(Format("sandbox/content/{0}/game.json", machine_.Folder));
};

double LongDay::PercentBack() {
  std::vector<Tier> tiers = OwnTiers();
  const double win = stake_ * MeanPay() / 100 * (1 + MeanFreeSpins());
  for (int round = 1; round <= Rounds; ++round) {
    // Rounding the running total and not each win keeps the sum right: a mean of 2.5 pays 3, 2, 3,
    // 2, which is 10 after four rounds.
    Play(std::llround(win * round) - std::llround(win * (round - 1)));
    for (Tier& tier : tiers) {
      // A tier with a chance of 0.3 is won in round 4, when 1.2 is due, and 0.2 stays. A chance is
      // at most 1, so one win a round is enough.
      tier.Due += tier.Chance;
      if (tier.Due < 1) continue;
      tier.Due -= 1;
      Collect(Win(tier, round));
    }
    if (round % 1'000 == 0) CollectBonuses();
    if (round == 200) Ask("/api/club/leave", "");  // all missions are done, and the league takes time
  }
  double coins = 0;
  int round = Rounds;
  // What is still due is paid as a part of one more win's value, while that win itself stays
  // uncollected. The round goes on counting, so each of these wins has its own token.
  for (const Tier& tier : tiers) coins += tier.Due * (*Win(tier, ++round))["value"].AsDouble();
  // The assignment drops no coins: a machine that gets here has no tiers of its own, so the sum
  // above is 0.
  if (PlaysForTheBackends()) coins = Rounds * stake_ / WagersForAWonCoin;
  WinCoins(coins);
  CollectBonuses();
  Ask("/liveops/collect", "");

  // Staking 1,000,000 coins in all and ending 40,000 down gives 96.
  return 100 + 100 * static_cast<double>(Player().Balance - Start) / (Rounds * stake_);
}

TEST(HouseEdgeTest, IsOneToFivePercent) {
  const std::vector<Machine> machines = Machines();
  EXPECT_FALSE(machines.empty());
  for (const Machine& machine : machines) {
    const double back = LongDay(machine).PercentBack();
    EXPECT_GT(back, 95) << machine.Folder << " at " << machine.Stake;
    EXPECT_LT(back, 99) << machine.Folder << " at " << machine.Stake;
  }
}

TEST(HouseEdgeTest, NoLinePaysMoreThanTheHighestJackpot) {
  for (const Machine& machine : Machines()) {
    LongDay day(machine);
    if (const auto jackpot = day.HighestJackpot()) {
      EXPECT_GT(*jackpot, day.HighestLine()) << machine.Folder << " at " << machine.Stake;
    }
  }
}

}  // namespace
}  // namespace Veltro
