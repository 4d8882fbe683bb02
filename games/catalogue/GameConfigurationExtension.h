#pragma once

#include "contracts/games/CoinDenominationExtensions.h"

namespace Veltro {

namespace GameConfigurationExtension {

// Names the game's package and files.
std::string GetAlias(const IGameConfiguration& game);
std::string RemoveSpecialCharacters(std::string_view text);  // all but A to Z and digits
bool Compare(const IGameConfiguration& game, const IGameConfiguration& other);
// Of those open to the level, or else of all.
Ref<ICoinDenomination> GetHighestQualifyingBet(const IGameConfiguration& game, std::int32_t level);

}  // namespace GameConfigurationExtension

namespace Adapters::GameConfigurationExtension {

// The game's own package.
Ref<const CommonAsset> GetMainAsset(const IGameConfiguration& game);

}  // namespace Adapters::GameConfigurationExtension
}  // namespace Veltro
