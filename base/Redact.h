#pragma once

#include <string>
#include <string_view>

namespace Veltro {

// Blanks the values of tokens, signatures, passwords and session ids in a text that is about to leave the
// process, in whichever form they stand: query, form, header, JSON or "name: value".
std::string Redact(std::string_view text);

}  // namespace Veltro
