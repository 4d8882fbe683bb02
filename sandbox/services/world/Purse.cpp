/*
 * Keeps no total: the balance is the sum of what was booked under each reason.
 */
#include "sandbox/services/world/Purse.h"

#include <numeric>

namespace Veltro {

std::int64_t Purse::Coins() const {
  return std::accumulate(changes_.begin(), changes_.end(), std::int64_t{0},
                         [](std::int64_t sum, const auto& change) { return sum + change.second; });
}

void Purse::Add(std::int64_t coins, std::string_view reason) {
  if (coins != 0) changes_[std::string(reason)] += coins;
}

Purse& Purse::operator=(std::int64_t coins) {
  // From 100'000, assigning 250 books -99'750, and the sum is 250.
  Add(coins - *this, "by hand");
  return *this;
}

}  // namespace Veltro
