/*
 * Reads the catalogue of games from the lobby's categories. GamesConfiguration goes through the
 * categories, has TileFactory create their tiles, and reads the object of a game tile a second
 * time as a GameConfiguration. The same game may stand behind several tiles, so games are gathered
 * by id across all known categories. A game's bet steps come in one of two forms, which end up in
 * the same list.
 */
#include "contracts/games/GameConfiguration.h"

#include <algorithm>
#include <unordered_map>

#include "base/Format.h"
#include "contracts/games/Assets.h"
#include "contracts/games/Provider.h"
#include "contracts/jackpots/JackpotTemplate.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void CoinDenomination::Read(const JsonValue& json) {
  // Anything but an array counts as having no values, so the fields keep their defaults.
  const std::size_t size = json.IsArray() ? json.Size() : 0;
  std::size_t position = 0;
  const auto next = [&](auto& field) {
    if (position < size) ReadValue(json[position++], field);
  };
  // The order of these calls is the format: a value is known by its position alone. A short array
  // such as [100, 1, 50, true] leaves BetMultiplier and BetUpIndex unset, and values after the
  // sixth are ignored.
  next(Amount);
  next(AvailableFrom);
  next(AvailableTo);
  next(IsVisble);
  next(BetMultiplier);
  next(BetUpIndex);
}

void CoinDenominationInfo::Read(const JsonValue& json) {
  Required(json, "bet_multiplier", Amount);
  Required(json, "available_from", AvailableFrom);
  Required(json, "available_to", AvailableTo);
  Required(json, "display", IsVisble);
  Optional(json, "min_bet", BetMultiplier);
  Optional(json, "bet_up_index", BetUpIndex);
}

void GameFeature::Read(const JsonValue& json) {
  Optional(json, "icon_name", IconName);
  Optional(json, "desc", Description);
  Optional(json, "title", Title);
  Optional(json, "localised_desc", LocalisedDescription);
}

void GameConfiguration::Read(const JsonValue& json) {
  Required(json, "game_id", GameId);
  Required(json, "internal_name", InternalName);
  Required(json, "display_name", DisplayName);
  NonNull(json, "lines_number", LinesNumber);
  Nested<Configuration::Provider>(json, "provider", Provider, Absent::AlsoNull);
  NonNull(json, "bet_multiplier", BetMultiplier);
  // The fallback must be set after "internal_name" is read and before the next line, which leaves
  // it in place if the sheet's name is missing or null.
  SpritesheetName = InternalName;
  NonNull(json, "spritesheet_name", SpritesheetName);
  EachItemBy(json, "jackpots_template_ids", JackpotTemplateIds, &JsonValue::AsInt, Absent::Empties);
  Optional(json, "download_on_demand", DownloadOnDemand);
  NonNull(json, "number_of_lines", NumberOfLines);
  // One member fills two fields: the text as it was sent, and below it the matching LinkType.
  Optional(json, "link_type", LinkTypeName);
  Optional(json, "link_type", LinkType, LinkTypeFactory);
  Optional(json, "reel_type", ReelType);
  // The mere presence of the member decides. If it holds something other than an array, the list
  // stays unset and the second form isn't consulted.
  if (json.Has("coin_denominations")) {
    Items<CoinDenomination>(json, "coin_denominations", CoinDenominations);
  } else {
    Items<CoinDenominationInfo>(json, "coin_denominations_info", CoinDenominations);
  }
  Nested<CommonAsset>(json, "assets", Asset);
  Optional(json, "display_mode", DisplayMode, GameDisplayModeNames);
  EachItem<GameFeature>(json, "game_features", GameFeatures);
  EachItem<GameJackpotTemplate>(json, "jackpots_templates", GameJackpotTemplates);
  Optional(json, "description", Description);
  Optional(json, "localised_desc", LocalisedDescription);
  Optional(json, "variation", Variation);
  Flag(json, "show_size_warning", ShowSizeWarning);
  Optional(json, "quick_play_balance_percentage", QuickPlayBalancePercentage);
  // Absent::AlsoNoArray lets an empty object stand for a missing list. The field then stays unset.
  EachItem<CommonAsset>(json, "required_assets", RequiredAssets, Absent::AlsoNoArray);
  EachItemBy(json, "tournaments_template_ids", TournamentsTemplateId, &JsonValue::AsInt, Absent::Empties);
  NonNull(json, "localised_display_name", LocalisedDisplayName);
  Optional(json, "theme", Theme);
  Optional(json, "family_name", FamilyName);
  Flag(json, "use_for_dev_env", UseForDevelopmentEnvironment);
  Flag(json, "link_topper", LinkTopper);
}

void GamesConfiguration::Read(const JsonValue& json) {
  EachItemBy(json, "favourite_games", FavouriteGames, &JsonValue::AsInt, Absent::Empties);
  EachItemBy(json, "game_history", GamesHistory, &JsonValue::AsInt, Absent::Empties);
  // Cleared first, so that nothing of an earlier Read is mixed with the new categories. Without
  // any categories, Games is an empty list and not an unset one.
  GameCategories.clear();
  Games = EmptyList();
  if (const auto categories = json.Find("game_categories")) ReadCategories(*categories);
}

void GamesConfiguration::ReadCategories(const JsonValue& categories) {
  std::vector<Ref<IGameConfiguration>> games;
  std::unordered_map<std::int32_t, std::size_t> places;  // of the games, by their ids
  // Creates the tile and, if it shows a game, also records the game. Other tiles, and a null for
  // an unknown type, fail the cast and are returned as they are.
  const auto readTile = [&](const JsonValue& item) {
    const auto tile = TileFactory::Create(item);
    if (const auto gameTile = dynamic_pointer_cast<IGameTileConfiguration>(tile)) {
      // The tile's object describes the game, too. Of a game with several tiles the last one counts.
      const auto [place, isNew] = places.emplace(gameTile->GameId, games.size());
      // A new id was given games.size() as its place, so the slot must be appended before the next
      // line fills it. Tiles for the games 7, 5 and 7 give the places 0, 1 and 0, so 7 stays first
      // but has the contents of its last tile.
      if (isNew) games.emplace_back();
      games[place->second] = ToObject<GameConfiguration>(item);
    }
    return tile;
  };
  for (const JsonValue category : categories.EachItem()) {
    const std::string name = category["name"].AsString();
    const GameCategory type = GameCategoryFactory::FromString(name);
    if (type == GameCategory::Unknown) {
      DataContracts::Logger::Warn.Raise("GamesConfiguration", Format("Unknown game category {0}", name));
      // Skipped before its tiles are read, so games that stand in an unknown category alone don't
      // get into Games.
      continue;
    }
    List<Ref<ITileConfiguration>> tiles;
    EachKnownItem(category, "game_configurations", tiles, readTile, Absent::Fails);
    // Different names can mean the same category, as "LOBBY" and "default" do. The later one
    // replaces the tiles but keeps the category's place, and games from the replaced tiles remain
    // in Games.
    const auto known = std::ranges::find(GameCategories, type, [](const auto& entry) { return entry.first; });
    if (known == GameCategories.end()) {
      GameCategories.emplace_back(type, tiles);
    } else {
      known->second = tiles;
    }
  }
  // Games is set at the very end, so an exception on the way leaves it as the empty list from
  // Read.
  Games = MakeList(std::move(games));
}

}  // namespace Veltro
