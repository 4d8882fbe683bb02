#pragma once

#include <string>
#include <string_view>

namespace Veltro {

// The phone's plug-ins vouch for what the app passes on to the backend. Only these two can sign it.
std::string SignatureOf(std::string_view text);
bool IsSigned(std::string_view text, std::string_view signature);

}  // namespace Veltro
