#pragma once

#include <compare>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace Ferrowane {

struct Symbol {
  std::string Name;
  std::string Picture;
  std::vector<int> Pays;  // by how many stand side by side from the left, in hundredths of the stake
  bool IsWild = false;
  bool IsScatter = false;
};

struct Win {
  int Line = 0;
  int Count = 0;  // symbols from the left
  int Pay = 0;    // in hundredths of the stake
};

// In the window.
struct Place {
  int Reel = 0;
  int Row = 0;
  auto operator<=>(const Place&) const = default;
};

// Which symbol of its strip each reel shows in the top row.
using Stops = std::vector<int>;

// In each language that the lobby speaks.
struct Title {
  std::string English;
  std::string French;
};

// The rules of a machine, as its package describes them. Symbols are known by their index.
struct Game {
  struct FreeSpins {
    int Symbol = 0;
    int Count = 0;
    int Spins = 0;
  };
  // Symbols side by side from the left, in the middle row, win one of the lobby's jackpots.
  struct Jackpots {
    // What the lobby calls a tier, and its colour 0xRRGGBB there.
    struct Label {
      std::string Name;
      std::uint32_t Colour = 0;
    };

    int Symbol = 0;
    std::int64_t Stake = 0;     // the lowest that plays for them
    std::vector<int> Tiers;     // by how many symbols there are; counted from 1, or 0 for none
    std::vector<Label> Labels;  // of the tiers
  };

  // One that the lobby shows above the machine. Every round from that stake on can win it.
  struct LobbyJackpot {
    std::string Name;
    std::int64_t Stake = 0;
  };

  // Throws when the file is missing or contradicts itself.
  static Game Read(const std::filesystem::path& file);

  int SymbolAt(const Stops& stops, int reel, int row) const {
    const std::vector<int>& strip = Reels[reel];
    return strip[(stops[reel] + row) % strip.size()];
  }
  Win WinOn(int line, const Stops& stops) const;  // its best
  std::vector<Win> WinsOf(const Stops& stops) const;
  int PayOf(const Stops& stops) const;
  std::int64_t WinOf(const Stops& stops, std::int64_t stake) const { return stake * PayOf(stops) / 100; }
  std::set<Place> PlacesOf(int symbol, const Stops& stops) const;
  int FreeSpinsOf(const Stops& stops) const;
  std::set<Place> JackpotPlacesOf(const Stops& stops) const;    // the symbols that count, won or not
  int JackpotOf(const Stops& stops, std::int64_t stake) const;  // the tier, or 0

  Ferrowane::Title Title;
  int Rows = 0;
  std::int64_t Multiplier = 1;
  std::vector<Symbol> Symbols;
  std::vector<std::vector<int>> Reels;
  std::vector<std::vector<int>> Lines;
  std::optional<FreeSpins> Free;
  std::optional<Jackpots> Jackpot;
  std::vector<LobbyJackpot> LobbyJackpots;
};

}  // namespace Ferrowane
