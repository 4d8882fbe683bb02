#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Ferrowane {

// The machine's texts in the player's language.
class Words {
 public:
  enum Word {
    Spin,
    AutoPlay,
    MostBet,
    Pays,
    Balance,
    Bet,
    Won,
    Best,    // {0}: coins
    BigWin,  // {0}: coins
    TooFewCoins,
    FreeSpins,      // {0}: how many
    FreeSpin,       // {0} of {1}
    FreeSpinsWon,   // {0}: coins
    FreeSpinsRule,  // {0} symbols give {1}
    WildRule,
    LinesRule,  // {0}: how many lines
    Jackpot,
    JackpotWon,   // {0}: coins
    JackpotRule,  // {0} symbols from a stake of {1} on
  };

  explicit Words(std::string_view locale);

  std::string Text(Word word, std::string_view first = {}, std::string_view second = {}) const;
  std::string Number(std::int64_t number) const;

 private:
  bool isFrench_;
};

}  // namespace Ferrowane
