/*
 * Hashes UTF-8 names by way of UTF-16, so both overloads agree.
 */
#include "games/engineclient/packs/StringHash.h"

#include "base/Text.h"

namespace Veltro {

std::uint32_t StringHash::Calculate(std::string_view name) { return Calculate(ToUtf16(name)); }

}  // namespace Veltro
