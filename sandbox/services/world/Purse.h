#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace Veltro {

// A player's balance, which notes why it has changed.
class Purse {
 public:
  using Notes = std::map<std::string, std::int64_t>;  // all coins so far, by reason

  static constexpr const char* Payment = "payment";
  static constexpr const char* Earlier = "earlier";  // before there were notes

  Purse() = default;
  explicit Purse(Notes changes) : changes_(std::move(changes)) {}

  std::int64_t Coins() const;
  operator std::int64_t() const { return Coins(); }
  void Add(std::int64_t coins, std::string_view reason);
  // By hand, as tests do it, and people who look after players.
  Purse& operator=(std::int64_t coins);

  const Notes& Changes() const { return changes_; }

 private:
  Notes changes_ = {{"welcome", 100'000}};
};

}  // namespace Veltro
