/*
 * Turns a category's text into its enum value by lower-casing it and looking it up, with "lobby"
 * and "default" both leading to the default category.
 */
#include "contracts/games/GameTypes.h"

#include "base/Text.h"

namespace Veltro {

GameCategory GameCategoryFactory::FromString(std::string_view text) {
  static constexpr auto Names = NamesOf<GameCategory>({{GameCategory::HighRollerRoom, "high_roller"},
                                                       {GameCategory::Jackpots, "jackpots"},
                                                       {GameCategory::Featured, "featured"},
                                                       {GameCategory::Default, "lobby"},
                                                       {GameCategory::Default, "default"}});
  // The table's names are lower case, so "Jackpots" has to become "jackpots" to match.
  return Names.Create(ToLower(text));
}

}  // namespace Veltro
