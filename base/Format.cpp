/*
 * Fills numbered placeholders by going through the format from brace to brace and shortening the
 * view from the front. The text of an argument goes straight to the output and is not scanned
 * again, so braces inside it stay as they are.
 */
#include "base/Format.h"

#include <algorithm>
#include <cstdlib>

namespace Veltro {
namespace {

constexpr std::size_t LongestPlaceholder = 16;  // so that a text full of braces is still read in one go
constexpr std::int64_t WidestColumn = 1000;

// "0", or "0,4" for a column of four characters, or "0,-4" for one that starts at the left.
bool AppendArgument(std::string& text, std::string_view placeholder, std::span<const std::string> arguments) {
  const std::size_t comma = placeholder.find(',');
  const auto index = ParseInteger(placeholder.substr(0, comma));
  const auto width = comma == placeholder.npos ? 0 : ParseInteger(placeholder.substr(comma + 1));
  if (!index || *index < 0 || *index >= std::ssize(arguments)) return false;
  // Both checks come before the first append, so after a false return the text is unchanged and
  // the caller can write the brace itself.
  if (!width || *width < -WidestColumn || *width > WidestColumn) return false;

  const std::string& argument = arguments[static_cast<std::size_t>(*index)];
  const auto startsCharacter = [](char byte) { return (byte & 0xC0) != 0x80; };
  // Counts the bytes that start a UTF-8 character: "€5" has four bytes but two characters, so a
  // width of 4 lacks 2 blanks. An argument wider than its column gives a negative number and is
  // not cut.
  const auto missing = std::abs(*width) - std::ranges::count_if(argument, startsCharacter);
  const std::string blanks(static_cast<std::size_t>(std::max<std::int64_t>(missing, 0)), ' ');
  if (*width > 0) text += blanks;
  text += argument;
  if (*width < 0) text += blanks;
  return true;
}

}  // namespace

std::string FormatWith(std::string_view format, std::span<const std::string> arguments) {
  std::string text;
  for (;;) {
    const std::size_t brace = format.find_first_of("{}");
    text += format.substr(0, brace);
    if (brace == format.npos) return text;
    format.remove_prefix(brace);

    const bool doubled = format.size() > 1 && format[1] == format[0];
    // Doubled braces are taken first, so "{{{0}}}" reads as "{{", "{0}" and "}}".
    const std::size_t end =
        doubled || format[0] == '}' ? format.npos : format.substr(0, LongestPlaceholder).find('}');
    if (end != format.npos && AppendArgument(text, format.substr(1, end - 1), arguments)) {
      format.remove_prefix(end + 1);
    } else {
      text += format[0];
      format.remove_prefix(doubled ? 2 : 1);
    }
  }
}

}  // namespace Veltro
