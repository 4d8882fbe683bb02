#pragma once

#include <string>
#include <string_view>

namespace Veltro {

// The text without what is neither a part of words, in any script, nor among the others.
//
//   KeepWords("Sea-gulls!", " -")  // "Sea-gulls"
std::string KeepWords(std::string_view text, std::string_view others);

// What a description may have: words, some marks, and no line without text. A line break behind the last text
// stays, or nobody could begin a new line.
std::string KeepDescription(std::string_view text);

// In any script, unlike ToUpper.
std::string InCapitals(std::string_view text);

}  // namespace Veltro
