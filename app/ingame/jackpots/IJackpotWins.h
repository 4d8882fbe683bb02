#pragma once

#include <typeinfo>

#include "contracts/jackpots/JackpotWin.h"

namespace Veltro {

// Whoever knows the jackpots that the player has won and not yet collected.
class IJackpotWins {
 public:
  virtual ~IJackpotWins() = default;

  // Named by the kind of win: GetJackpotWins<IJackpotSingleWin>().
  template <class T>
  bool HasJackpotWins() const {
    return !GetJackpotWins(typeid(T)).empty();
  }
  template <class T>
  std::vector<Ref<const T>> GetJackpotWins() const {
    std::vector<Ref<const T>> wins;
    for (const auto& win : GetJackpotWins(typeid(T))) wins.push_back(dynamic_pointer_cast<const T>(win));
    return wins;
  }

  virtual std::vector<Ref<IJackpotWin>> GetJackpotWins(const std::type_info& type) const = 0;
};

}  // namespace Veltro
