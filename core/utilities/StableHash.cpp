#include "core/utilities/StableHash.h"

#include "base/Text.h"

namespace Veltro {

std::int32_t StableHash(std::string_view text) {
  std::uint32_t hash = 2166136261;
  for (const char16_t unit : ToUtf16(text)) hash = (hash ^ unit) * 16777619;
  return static_cast<std::int32_t>(hash);
}

}  // namespace Veltro
