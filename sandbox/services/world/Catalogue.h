#pragma once

#include <vector>

#include "base/Json.h"

namespace Veltro {

// The sample with the games on offer, and its tiles that stand for one.
inline constexpr const char* CatalogueFile = "games_catalogue.json";
std::vector<JsonValue> GameTiles(const JsonValue& catalogue);

}  // namespace Veltro
