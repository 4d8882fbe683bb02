#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <string_view>
#include <utility>

namespace Veltro {

// The texts by which an enumeration travels. The first row of a member is the one that is written.
//
//   constexpr WireNames LinkNames{std::array{WireName{LinkType::Shop, "shop"},
//                                            WireName{LinkType::Web, "web"}}};
template <class Enumeration>
struct WireName {
  Enumeration value;
  std::string_view text;
};

template <class Enumeration, std::size_t Count>
class WireNames {
 public:
  constexpr explicit WireNames(std::array<WireName<Enumeration>, Count> rows) : rows_(rows) {}

  constexpr std::optional<Enumeration> Find(std::string_view text) const {
    const auto row = std::ranges::find(rows_, text, &WireName<Enumeration>::text);
    return row == rows_.end() ? std::nullopt : std::optional(row->value);
  }
  // Unrecognised texts read as member 0.
  constexpr Enumeration Read(std::string_view text) const { return Find(text).value_or(Enumeration{}); }

  constexpr std::string_view Text(Enumeration value) const {
    const auto row = std::ranges::find(rows_, value, &WireName<Enumeration>::value);
    return row == rows_.end() ? std::string_view() : row->text;
  }

 private:
  std::array<WireName<Enumeration>, Count> rows_;
};

}  // namespace Veltro
