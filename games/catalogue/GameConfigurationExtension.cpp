/*
 * Answers questions about a game's configuration without changing it: the name its files go by,
 * the best bet for a level, and the package that is its own.
 */
#include "games/catalogue/GameConfigurationExtension.h"

#include <algorithm>
#include <filesystem>

#include "contracts/games/Assets.h"

namespace Veltro {

std::string GameConfigurationExtension::GetAlias(const IGameConfiguration& game) {
  const std::string name = game.InternalName.value_or("");
  const std::string variation = game.Variation.value_or("");
  // "Moon-Gold" with the variation "Gold" becomes "moon". Without a variation the special
  // characters stay, so "Moon-Gold" becomes "moon-gold".
  return ToLower(variation.empty() ? name : RemoveSpecialCharacters(Replace(name, variation, "")));
}

std::string GameConfigurationExtension::RemoveSpecialCharacters(std::string_view text) {
  std::string kept(text);
  std::erase_if(kept, [](char c) {
    const bool isDigit = c >= '0' && c <= '9';
    return !isDigit && !(c >= 'A' && c <= 'Z') && !(c >= 'a' && c <= 'z');
  });
  return kept;
}

bool GameConfigurationExtension::Compare(const IGameConfiguration& game, const IGameConfiguration& other) {
  return game.GameId == other.GameId;
}

Ref<ICoinDenomination> GameConfigurationExtension::GetHighestQualifyingBet(const IGameConfiguration& game,
                                                                           std::int32_t level) {
  Ref<ICoinDenomination> open;
  Ref<ICoinDenomination> highest;
  for (const auto& denomination : *game.CoinDenominations) {
    // Only a higher amount replaces the best, so the first of equal ones stays.
    const auto rise = [&](Ref<ICoinDenomination>& best) {
      if (!best || denomination->Amount > best->Amount) best = denomination;
    };
    rise(highest);
    if (CoinDenominationExtensions::IsOpenTo(*denomination, level)) rise(open);
  }
  // With 10 and 50 open and 100 closed this is 50; with none open it is 100. Null comes back only
  // for an empty list.
  return open ? open : highest;
}

Ref<const CommonAsset> Adapters::GameConfigurationExtension::GetMainAsset(const IGameConfiguration& game) {
  if (game.RequiredAssets) {
    for (const auto& asset : *game.RequiredAssets) {
      // The file name without folder and extension has to equal the internal name, case included:
      // "packs/moon.zip" fits "moon". The first match wins, and without one the game's plain asset
      // is returned.
      const std::filesystem::path url = asset->Url.value_or("");
      if (game.InternalName && url.stem() == *game.InternalName) return asset;
    }
  }
  return game.Asset;
}

}  // namespace Veltro
