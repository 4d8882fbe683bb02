#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <string_view>
#include <utility>

#include "base/Text.h"

namespace Veltro {

// The texts by which an enumeration travels, compared exactly. The first row of a member is the one that is
// written.
//
//   inline constexpr auto LinkTypeFactory =
//       NamesOf<LinkType>({{LinkType::Shop, "shop"}, {LinkType::Web, "web"}});
//   LinkTypeFactory.Create("web")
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
  std::optional<Enumeration> FindIgnoringCase(std::string_view text) const {
    const auto row = std::ranges::find_if(
        rows_, [&](const WireName<Enumeration>& one) { return EqualsIgnoringCase(one.text, text); });
    return row == rows_.end() ? std::nullopt : std::optional(row->value);
  }
  // An absent or unrecognised text gives member 0.
  constexpr Enumeration Create(const std::optional<std::string_view>& text) const {
    return text ? Find(*text).value_or(Enumeration{}) : Enumeration{};
  }

  constexpr std::string_view Text(Enumeration value) const {
    const auto row = std::ranges::find(rows_, value, &WireName<Enumeration>::value);
    return row == rows_.end() ? std::string_view() : row->text;
  }

 private:
  std::array<WireName<Enumeration>, Count> rows_;
};

template <class Enumeration, std::size_t Count>
constexpr WireNames<Enumeration, Count> NamesOf(const WireName<Enumeration> (&rows)[Count]) {
  return WireNames(std::to_array(rows));
}

}  // namespace Veltro
