#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Veltro {

// The fixed texts of the app: each name is its key in the text tables.
enum class TranslationKeys : std::int32_t {
#define KEY(name, number) name = number,
#include "games/locale/TranslationKeys.inc"
#undef KEY
};

std::string ToText(TranslationKeys key);
std::optional<TranslationKeys> TranslationKeyNamed(std::string_view name);

}  // namespace Veltro
