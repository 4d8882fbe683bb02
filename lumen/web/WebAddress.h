#pragma once

#include <string>

namespace Lumen {

// In small letters; empty for what has none.
std::string SchemeOf(const std::string& address);
std::string HostOf(const std::string& address);

}  // namespace Lumen
