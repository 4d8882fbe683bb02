#pragma once

#include <cstdint>
#include <string>

namespace Veltro {

// The fixed texts of the app: each name is its key in the text tables.
enum class TranslationKeys : std::int32_t {
#define KEY(name, number) name = number,
#include "games/locale/TranslationKeys.inc"
#undef KEY
};

std::string ToText(TranslationKeys key);

}  // namespace Veltro
