#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Veltro {

// A text that can be absent: absent, empty and filled travel differently.
using Text = std::optional<std::string>;

std::vector<std::string_view> Split(std::string_view text, char separator);
std::string_view Trim(std::string_view text);
std::string Join(std::span<const std::string> parts, std::string_view separator);
std::string Replace(std::string text, std::string_view from, std::string_view to);

// Letters A to Z only, whatever the language.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

// Takes one character off the front of a text that isn't empty. What is no valid UTF-8 becomes U+FFFD.
char32_t TakeCharacter(std::string_view& text);

// Lengths and hashes of texts that peers count in UTF-16 units. What is no valid UTF-8 becomes U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);

// A text that holds a number in the invariant form and nothing else. Blanks around it and a plus are allowed.
template <class Integer = std::int64_t>  // of 32 or 64 bits
std::optional<Integer> ParseInteger(std::string_view text);
std::optional<double> ParseReal(std::string_view text);
std::string NumberText(std::int64_t value);
// The shortest text that reads back as the same value.
std::string NumberText(float value);
std::string NumberText(double value);

// Two digits for each byte, in small letters.
std::string HexText(std::string_view bytes);
int HexDigit(char digit);  // its value, or -1

// Everything but letters, digits and "-_.~" as %XX. Unescaping takes what is no escape as it stands.
std::string EscapeUrl(std::string_view text);
std::string UnescapeUrl(std::string_view text);

}  // namespace Veltro
