#pragma once

#include <filesystem>
#include <vector>

#include "base/Json.h"

namespace Veltro {

// The sample with the games on offer, and its tiles that stand for one.
inline constexpr const char* CatalogueFile = "games_catalogue.json";
std::vector<JsonValue> GameTiles(const JsonValue& catalogue);
// The first tile of a game, which says what all its tiles share.
JsonValue DescriptionOf(const JsonValue& catalogue, const std::string& gameId);

// Empty for a package that nobody has built yet.
std::string FileSignature(const std::filesystem::path& package);

// With whole tiles, and each package with the signature of its file.
KeptJson WholeCatalogue(const KeptJson& games, const std::filesystem::path& files);

}  // namespace Veltro
