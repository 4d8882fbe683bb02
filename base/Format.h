#pragma once

#include <array>
#include <boost/describe/enum_to_string.hpp>
#include <concepts>
#include <span>
#include <string>
#include <string_view>

#include "base/Exception.h"
#include "base/Text.h"

namespace Veltro {

// How a value reads inside a message. A type of its own brings a ToText beside it.
inline std::string ToText(std::string_view value) { return std::string(value); }
inline std::string ToText(const std::string& value) { return value; }
inline std::string ToText(const char* value) { return value ? value : ""; }
inline std::string ToText(const Text& value) { return value.value_or(""); }
inline std::string ToText(bool value) { return value ? "True" : "False"; }
inline std::string ToText(const Failure& value) { return FullText(value); }
inline std::string ToText(const std::exception& value) { return FullText(value); }
template <std::integral Number>
  requires(!std::same_as<Number, bool>)
std::string ToText(Number value) {
  if constexpr (std::same_as<Number, std::uint64_t>) return std::to_string(value);
  return NumberText(static_cast<std::int64_t>(value));
}
inline std::string ToText(float value) { return NumberText(value); }
inline std::string ToText(double value) { return NumberText(value); }
template <class Enumeration>
  requires(boost::describe::has_describe_enumerators<Enumeration>::value)
std::string ToText(Enumeration value) {
  return boost::describe::enum_to_string(value, "");  // one without a name is empty
}

// Puts the arguments in the place of "{0}", "{1}" and so on; "{{" and "}}" give single braces. It never
// fails: a placeholder without an argument and any other brace stay in the text.
std::string FormatWith(std::string_view format, std::span<const std::string> arguments);

template <class... Arguments>
std::string Format(std::string_view format, const Arguments&... arguments) {
  return FormatWith(format, std::array<std::string, sizeof...(Arguments)>{ToText(arguments)...});
}

}  // namespace Veltro
