/*
 * Builds a machine's rules from its JSON description and works out what a set of stops wins.
 * Reading turns symbol names into indices and checks the strips and lines, and the methods that
 * judge a spin rely on that instead of checking again. Those methods change nothing and take the
 * stops as an argument, so several threads can ask one game at once. Line wins, free spins and
 * jackpots are judged separately from the same window.
 */
#include "sandbox/rules/Game.h"

#include <algorithm>
#include <boost/json.hpp>
#include <stdexcept>

#include "sandbox/rules/Files.h"

namespace Ferrowane {
namespace {

namespace json = boost::json;

void Check(bool right, const std::string& what) {
  if (!right) throw std::runtime_error("game.json: " + what);
}

// A flag that is left out counts as false; one that isn't a boolean throws.
bool IsSet(const json::object& described, std::string_view member) {
  const json::value* flag = described.if_contains(member);
  return flag && flag->as_bool();
}

// Numbers by how many symbols there are. Four in a row are three as well.
std::vector<int> ReadCounts(const json::value* numbers, std::size_t reels) {
  // One more than there are reels, so that a count is its own index. A count beyond the reels
  // throws below.
  std::vector<int> counts(reels + 1);
  if (!numbers) return counts;
  for (const auto& [count, number] : numbers->as_object()) {
    counts.at(std::stoul(std::string(count))) = number.to_number<int>();
  }
  // Goes upwards, so a gap takes the number of the next lower count: with 20 for three and 100 for
  // five, five reels get 0, 0, 0, 20, 20, 100.
  for (std::size_t i = 1; i <= reels; ++i) {
    if (counts[i] == 0) counts[i] = counts[i - 1];
  }
  return counts;
}

Symbol ReadSymbol(std::string_view name, const json::object& described, std::size_t reels) {
  return {std::string(name), json::value_to<std::string>(described.at("picture")),
          ReadCounts(described.if_contains("pays"), reels), IsSet(described, "wild"),
          IsSet(described, "scatter")};
}

// Some names are the same everywhere.
Title ReadTitle(const json::value& title) {
  const auto read = [&](const char* language) {
    return json::value_to<std::string>(title.is_object() ? title.at(language) : title);
  };
  return {read("en"), read("fr")};
}

Game::Jackpots::Label ReadLabel(const json::value& label) {
  const auto colour = json::value_to<std::string>(label.at("colour"));
  return {json::value_to<std::string>(label.at("name")),
          static_cast<std::uint32_t>(std::stoul(colour.substr(1), nullptr, 16))};
}

}  // namespace

Game Game::Read(const std::filesystem::path& file) {
  const json::value text = json::parse(ReadFile(file));
  const json::object& described = text.as_object();
  const json::array& reels = described.at("reels").as_array();

  Game game;
  game.Title = ReadTitle(described.at("title"));
  game.Rows = described.at("rows").to_number<int>();
  game.Multiplier = described.at("multiplier").to_number<std::int64_t>();
  for (const auto& [name, symbol] : described.at("symbols").as_object()) {
    game.Symbols.push_back(ReadSymbol(name, symbol.as_object(), reels.size()));
  }
  // Needs the symbols to be complete, as it answers with their index. Reels, free spins and
  // jackpot are therefore read after them.
  const auto find = [&](const json::value& name) {
    const auto found = std::ranges::find(game.Symbols, json::value_to<std::string>(name), &Symbol::Name);
    Check(found != game.Symbols.end(), "there is no symbol " + json::serialize(name));
    return static_cast<int>(found - game.Symbols.begin());
  };
  for (const json::value& reel : reels) {
    std::vector<int>& strip = game.Reels.emplace_back();
    for (const json::value& name : reel.as_array()) strip.push_back(find(name));
    // Keeps a window from showing the same stop twice. With the check for at least one row below,
    // it also rules out an empty strip, by whose size SymbolAt divides.
    Check(static_cast<int>(strip.size()) >= game.Rows, "a reel is shorter than the window");
  }
  game.Lines = json::value_to<std::vector<std::vector<int>>>(described.at("lines"));
  if (const json::value* free = described.if_contains("free_spins")) {
    game.Free = {find(free->at("symbol")), free->at("count").to_number<int>(),
                 free->at("spins").to_number<int>()};
  }
  if (const json::value* jackpot = described.if_contains("jackpot")) {
    game.Jackpot = {find(jackpot->at("symbol")),
                    jackpot->at("stake").to_number<std::int64_t>(),
                    ReadCounts(&jackpot->at("tiers"), reels.size()),
                    {}};
    for (const json::value& label : jackpot->at("labels").as_array()) {
      game.Jackpot->Labels.push_back(ReadLabel(label));
    }
    // Tiers count from 1, so the highest may equal the number of labels but not exceed it.
    Check(std::ranges::max(game.Jackpot->Tiers) <= std::ssize(game.Jackpot->Labels), "a jackpot has no name");
  }
  if (const json::value* bar = described.if_contains("jackpot_bar")) {
    for (const auto& [name, stake] : bar->as_object()) {
      game.LobbyJackpots.push_back({std::string(name), stake.to_number<std::int64_t>()});
    }
  }

  Check(game.Rows > 0 && game.Multiplier > 0 && !game.Reels.empty(), "there is nothing to play");
  for (const std::vector<int>& line : game.Lines) {
    Check(line.size() == reels.size(), "a line doesn't name one row a reel");
    Check(std::ranges::all_of(line, [&](int row) { return row >= 0 && row < game.Rows; }),
          "a line leaves the window");
  }
  return game;
}

// Weighs two readings of the line: the leading wilds as a win of their own, and the first other
// symbol with the wilds before and after it counted in. Where nothing pays, Line and Count may be
// left at 0, so look at Pay first.
Win Game::WinOn(int line, const Stops& stops) const {
  const std::vector<int>& rows = Lines[line];
  const int reels = static_cast<int>(rows.size());
  const auto at = [&](int reel) { return SymbolAt(stops, reel, rows[reel]); };

  const int first = at(0);
  int wilds = 0;
  while (wilds < reels && Symbols[at(wilds)].IsWild) ++wilds;
  Win best;
  if (wilds > 0) best = {line, wilds, Symbols[first].Pays[wilds]};
  if (wilds == reels) return best;

  const int symbol = at(wilds);
  // Wilds don't stand in for a scatter, so a scatter behind them can't win and only their own pay
  // is left.
  if (wilds > 0 && Symbols[symbol].IsScatter) return best;
  int count = wilds + 1;
  const bool takesWilds = !Symbols[symbol].IsScatter;
  while (count < reels && (at(count) == symbol || (takesWilds && Symbols[at(count)].IsWild))) ++count;
  const int pay = Symbols[symbol].Pays[count];
  // Three wilds that pay 50 lose to the four plums they complete for 100. When both pay the same,
  // the wilds' win stays.
  return pay > best.Pay ? Win{line, count, pay} : best;
}

std::vector<Win> Game::WinsOf(const Stops& stops) const {
  std::vector<Win> wins;
  for (std::size_t line = 0; line < Lines.size(); ++line) {
    const Win win = WinOn(static_cast<int>(line), stops);
    if (win.Pay > 0) wins.push_back(win);
  }
  return wins;
}

// Every line's pay is in hundredths of the whole stake, not of a share for the line, so they can
// simply be added.
int Game::PayOf(const Stops& stops) const {
  int pay = 0;
  for (std::size_t line = 0; line < Lines.size(); ++line) pay += WinOn(static_cast<int>(line), stops).Pay;
  return pay;
}

std::set<Place> Game::PlacesOf(int symbol, const Stops& stops) const {
  std::set<Place> places;
  for (int reel = 0; reel < std::ssize(Reels); ++reel) {
    for (int row = 0; row < Rows; ++row) {
      if (SymbolAt(stops, reel, row) == symbol) places.insert({reel, row});
    }
  }
  return places;
}

// Counts the symbol anywhere in the window, whatever the lines are. More than the required count
// brings no extra spins.
int Game::FreeSpinsOf(const Stops& stops) const {
  return Free && std::ssize(PlacesOf(Free->Symbol, stops)) >= Free->Count ? Free->Spins : 0;
}

std::set<Place> Game::JackpotPlacesOf(const Stops& stops) const {
  std::set<Place> places;
  if (!Jackpot) return places;
  // Stops at the first other symbol, and a wild is one too. Of three rows the middle one is row 1.
  for (int reel = 0; reel < std::ssize(Reels) && SymbolAt(stops, reel, Rows / 2) == Jackpot->Symbol; ++reel) {
    places.insert({reel, Rows / 2});
  }
  return places;
}

int Game::JackpotOf(const Stops& stops, std::int64_t stake) const {
  // There is at most one place a reel, and Tiers has an entry for each count from 0 to the number
  // of reels, so the index fits.
  return Jackpot && stake >= Jackpot->Stake ? Jackpot->Tiers[JackpotPlacesOf(stops).size()] : 0;
}

}  // namespace Ferrowane
