#pragma once

#include <string>
#include <string_view>

namespace Veltro {

// Blanks the values of tokens, signatures, passwords and session ids in a text that is about to leave the
// process, in whichever form they stand: query, form, header, JSON or "name: value". Secrets that were handed
// to KeepSecret are blanked wherever they stand.
std::string Redact(std::string_view text);

// Only the latest few are remembered, and none so short that it would stand in other words.
void KeepSecret(std::string_view value);

}  // namespace Veltro
