#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "sandbox/rules/Game.h"

namespace Ferrowane {

// The machine's texts in the player's language.
class Words {
 public:
  enum Word {
    Spin,
    AutoPlay,
    Stop,
    MostBet,
    Pays,
    Balance,
    Bet,
    Won,
    Best,  // {0}: coins
    BigWin,
    TooFewCoins,
    FreeSpins,  // {0}: how many
    FreeSpinsName,
    FreeSpin,       // {0} of {1}
    FreeSpinsWon,   // {0}: coins
    FreeSpinsRule,  // {0} symbols give {1}
    Wild,
    WildRule,
    LinesRule,    // {0}: how many lines
    Jackpot,      // {0}: its name
    JackpotRule,  // {0}: the lowest bet
  };

  explicit Words(std::string_view locale);

  const std::string& Of(const Title& title) const { return isFrench_ ? title.French : title.English; }
  std::string Text(Word word, std::string_view first = {}, std::string_view second = {}) const;
  std::string Number(std::int64_t number) const;

 private:
  bool isFrench_;
};

}  // namespace Ferrowane
