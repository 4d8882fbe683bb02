/*
 * Takes texts apart, converts them and reads or writes numbers, whatever the locale. TakeCharacter
 * eats UTF-8 off the front of a view until ToUtf16 has used it up; the other way, ToUtf8 pairs
 * UTF-16 units and AppendUtf8 writes them. Numbers go through Parse and RealText, thin layers over
 * from_chars and to_chars that settle what these leave open. Nothing is kept between calls. Split
 * and Trim return views into their argument, so its characters must outlive the result.
 */
#include "base/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Veltro {
namespace {

constexpr char32_t Replacement = U'\uFFFD';

char Lower(char letter) { return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter; }
char Upper(char letter) { return letter >= 'a' && letter <= 'z' ? static_cast<char>(letter - 32) : letter; }

// Expects a code point up to U+10FFFF that is no surrogate. U+20AC takes three bytes: 0xE0 | 2,
// 0x80 | 2 and 0x80 | 0x2C, which is E2 82 AC.
void AppendUtf8(std::string& text, char32_t character) {
  const auto tail = [&](int shift) { text += static_cast<char>(0x80 | (character >> shift & 0x3F)); };
  if (character < 0x80) {
    text += static_cast<char>(character);
  } else if (character < 0x800) {
    text += static_cast<char>(0xC0 | character >> 6);
    tail(0);
  } else if (character < 0x10000) {
    text += static_cast<char>(0xE0 | character >> 12);
    tail(6), tail(0);
  } else {
    text += static_cast<char>(0xF0 | character >> 18);
    tail(12), tail(6), tail(0);
  }
}

template <class Number>
std::optional<Number> Parse(std::string_view text) {
  text = Trim(text);
  // from_chars takes no plus, so one is dropped here. Before a minus it stays, or "+-1" would read
  // as -1.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  Number value{};
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, value);
  // An empty text or a number out of range sets the error; a rest such as the " 2" of "1 2" shows
  // in stop.
  if (error != std::errc() || stop != end) return {};
  return value;
}

}  // namespace

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (;;) {
    const std::size_t end = text.find(separator);
    parts.push_back(text.substr(0, end));
    // The rest is the last part, even when empty, so there is always at least one: "" gives one
    // part and ",a,,b," gives five.
    if (end == text.npos) return parts;
    text.remove_prefix(end + 1);
  }
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n\v\f";
  const std::size_t first = text.find_first_not_of(blanks);
  // Nothing but blanks. substr would throw if it were to start at npos.
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::string Join(std::span<const std::string> parts, std::string_view separator) {
  std::string text;
  for (const std::string& part : parts) {
    // Compares places, not contents, so that empty and equal parts get their separator too.
    if (&part != parts.data()) text += separator;
    text += part;
  }
  return text;
}

std::string Replace(std::string text, std::string_view from, std::string_view to) {
  // An empty text would be found again and again at the same place, and the loop would never end.
  std::size_t found = from.empty() ? text.npos : text.find(from);
  if (found == text.npos) return text;
  std::string replaced;
  std::size_t copied = 0;
  for (; found != text.npos; found = text.find(from, copied)) {
    replaced.append(text, copied, found - copied).append(to);
    // The search goes on behind the match in the old text, so what was put in is not searched
    // itself.
    copied = found + from.size();
  }
  return replaced.append(text, copied);
}

std::string ToLower(std::string_view text) {
  std::string result(text);
  std::ranges::transform(result, result.begin(), Lower);
  return result;
}

std::string ToUpper(std::string_view text) {
  std::string result(text);
  std::ranges::transform(result, result.begin(), Upper);
  return result;
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, {}, Lower, Lower);
}

char32_t TakeCharacter(std::string_view& text) {
  const auto byte = [&](std::size_t index) { return static_cast<unsigned char>(text[index]); };
  const unsigned char first = byte(0);
  // No character begins with these: 0x80 to 0xBF only continue one, 0xC0 and 0xC1 could only start
  // overlong forms, and above 0xF4 all would lie beyond U+10FFFF.
  if ((first >= 0x80 && first < 0xC2) || first > 0xF4) {
    text.remove_prefix(1);
    return Replacement;
  }
  const std::size_t length = first < 0x80 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
  // The mask leaves the first byte's share of the character: 0x1F, 0x0F or 0x07 for two, three or
  // four bytes.
  char32_t character = length == 1 ? first : first & (0x7F >> length);
  std::size_t taken = 1;
  for (; taken < length; ++taken) {
    // The second byte alone tells overlong forms, surrogates and what lies beyond U+10FFFF.
    const unsigned char low = taken > 1 ? 0x80 : first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
    const unsigned char high = taken > 1 ? 0xBF : first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
    // A byte that doesn't fit isn't taken, as it may begin the next character: F0 9F 8E and then
    // "a" give one U+FFFD and the "a".
    if (taken == text.size() || byte(taken) < low || byte(taken) > high) {
      character = Replacement;
      break;
    }
    character = character << 6 | (byte(taken) & 0x3F);
  }
  text.remove_prefix(taken);
  return character;
}

std::u16string ToUtf16(std::string_view text) {
  std::u16string units;
  units.reserve(text.size());
  while (!text.empty()) {
    const char32_t character = TakeCharacter(text);
    if (character < 0x10000) {
      units += static_cast<char16_t>(character);
    } else {
      // 0xD7C0 is 0xD800 less 0x40, the share of the 0x10000 that surrogates leave out. U+1F3B0
      // becomes 0xD7C0 + 0x7C = 0xD83C and 0xDC00 | 0x3B0 = 0xDFB0.
      units += static_cast<char16_t>(0xD7C0 + (character >> 10));
      units += static_cast<char16_t>(0xDC00 | (character & 0x3FF));
    }
  }
  return units;
}

std::string ToUtf8(std::u16string_view text) {
  std::string result;
  result.reserve(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) {
    char32_t character = text[i];
    if (character >= 0xD800 && character < 0xE000) {
      // Only a high half directly before a low one makes a pair and uses up two units. After a
      // lone half the next unit is looked at by itself.
      const bool pair = character < 0xDC00 && i + 1 < text.size() && (text[i + 1] & 0xFC00) == 0xDC00;
      character = pair ? 0x10000 + ((character & 0x3FF) << 10) + (text[++i] & 0x3FF) : Replacement;
    }
    AppendUtf8(result, character);
  }
  return result;
}

template <class Integer>
std::optional<Integer> ParseInteger(std::string_view text) {
  return Parse<Integer>(text);
}
// The body of the template is seen only in this file, so callers can link with just the types
// listed here.
template std::optional<std::int32_t> ParseInteger(std::string_view text);
template std::optional<std::uint32_t> ParseInteger(std::string_view text);
template std::optional<std::int64_t> ParseInteger(std::string_view text);
template std::optional<std::uint64_t> ParseInteger(std::string_view text);

std::optional<double> ParseReal(std::string_view text) {
  const auto value = Parse<double>(text);
  // from_chars accepts "nan" and "inf", which don't count as numbers here.
  return value && std::isfinite(*value) ? value : std::nullopt;
}

std::string NumberText(std::int64_t value) { return std::to_string(value); }

namespace {

template <class Real>
std::string RealText(Real value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
  // Left to itself, to_chars writes 100000 as "1e+05".
  const Real size = std::abs(value);
  // Zero needs its own test, or it would come out as "0e+00". Within these bounds the plain form
  // of a double stays below 32 characters.
  const bool plain = size == 0 || (size >= Real(1e-5) && size < Real(1e15));
  char text[32];
  const auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
  return std::string(text, std::to_chars(text, std::end(text), value, format).ptr);
}

}  // namespace

// A float must not pass through double: 0.1f would then read "0.10000000149011612" instead of
// "0.1".
std::string NumberText(float value) { return RealText(value); }
std::string NumberText(double value) { return RealText(value); }

std::string HexText(std::string_view bytes) {
  constexpr std::string_view digits = "0123456789abcdef";
  std::string text;
  // The byte must be unsigned, or one from 0x80 up could give a negative index.
  for (const unsigned char byte : bytes) text += {digits[byte >> 4], digits[byte & 15]};
  return text;
}

int HexDigit(char digit) {
  if (digit >= '0' && digit <= '9') return digit - '0';
  const char letter = Lower(digit);
  return letter >= 'a' && letter <= 'f' ? letter - 'a' + 10 : -1;
}

std::string EscapeUrl(std::string_view text) {
  constexpr std::string_view digits = "0123456789ABCDEF";
  std::string escaped;
  escaped.reserve(text.size());
  for (const char letter : text) {
    const char lower = Lower(letter);
    if ((lower >= 'a' && lower <= 'z') || (letter >= '0' && letter <= '9') ||
        std::string_view("-_.~").find(letter) != std::string_view::npos) {
      escaped += letter;
    } else {
      const auto byte = static_cast<unsigned char>(letter);
      escaped += '%';
      escaped += digits[byte >> 4];
      escaped += digits[byte & 15];
    }
  }
  return escaped;
}

std::string UnescapeUrl(std::string_view text) {
  std::string plain;
  plain.reserve(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) {
    // An escape needs two digits after the sign, so "%4" at the end stays as it is. A plus stays a
    // plus and doesn't become a blank.
    const int high = text[i] == '%' && i + 2 < text.size() ? HexDigit(text[i + 1]) : -1;
    const int low = high >= 0 ? HexDigit(text[i + 2]) : -1;
    if (low >= 0) {
      plain += static_cast<char>(high << 4 | low);
      // Passes the digits, so that the result isn't unescaped again: "%2541" gives "%41", not "A".
      i += 2;
    } else {
      plain += text[i];
    }
  }
  return plain;
}

}  // namespace Veltro
