/*
 * Builds the lobby's tiles and components from JSON. The factory picks the tile's type by
 * "config_type", and the chosen type's reader first lets the base read the size and then takes its
 * own keys. Component assets are gathered into a map by member name.
 */
#include "contracts/games/Tile.h"

#include "base/Format.h"
#include "contracts/games/Assets.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void TileConfiguration::Read(const JsonValue& json) { Required(json, "tile_size", TileSize, TileSizeNames); }

void GameTileConfiguration::Read(const JsonValue& json) {
  TileConfiguration::Read(json);
  Required(json, "id", GameTileId);
  Required(json, "game_id", GameId);
  Required(json, "xp_multiplier", XpMultiplier);
  Required(json, "big_win_multiplier", BigWinMultiplier);
  Required(json, "sider", Sider);
  Optional(json, "cabinet_type", CabinetType, GameCabinetNames);
  Required(json, "status", Status, GameStatusNames);
  Optional(json, "substatus", Substatus, GameSubstatusNames);
  // The key is read twice, here as text and below as an enum, because the enum can express just
  // the toppers its table names. The footer is treated the same way.
  Optional(json, "topper", TopperName);
  Optional(json, "topper", Topper, GameTopperNames);
  Optional(json, "footer", FooterName);
  Optional(json, "footer", Footer, GameFooterNames);
  NonNull(json, "unlock_level", UnlockLevel);
  Optional(json, "corrim_required", CorrimRequired);
}

void PlaceHolderTileConfiguration::Read(const JsonValue& json) {
  TileConfiguration::Read(json);
  Optional(json, "name", Name);
}

void CrmTileConfiguration::Read(const JsonValue& json) {
  TileConfiguration::Read(json);
  Required(json, "crm_tile_id", CrmTileId);
  Required(json, "max_crms", MaxCrms);
  Required(json, "scroll_interval", ScrollInterval);
  Required(json, "name", Name);
  NonNull(json, "tile_image", TileImage);
}

Ref<ITileConfiguration> TileFactory::Create(const JsonValue& json) {
  static constexpr std::array Kinds{
      KindOf<ITileConfiguration, GameTileConfiguration>("game"),
      KindOf<ITileConfiguration, CrmTileConfiguration>("crm_tile"),
      KindOf<ITileConfiguration, PlaceHolderTileConfiguration>("placeholder_tile")};
  const auto type = json.Find("config_type");
  // A tile that names no type is read as a game tile, without a warning.
  if (!type) return ToObject<GameTileConfiguration>(json);
  const Text text = type->AsText();
  const auto tile = ReadKind(Kinds, text, json);
  // An unknown type is reported but does not throw; the caller gets an empty reference and has to
  // check for it.
  if (!tile) DataContracts::Logger::Warn.Raise("", Format("Unknown tile type: {0}", text));
  return tile;
}

void LobbyComponents::Read(const JsonValue& json) {
  // Without this, a second read into the same object would keep names that the new message lacks.
  Assets.clear();
  for (const auto& [name, value] : json.EachMember()) Assets[std::string(name)] = value.AsText();
}

void LobbyComponentJson::Read(const JsonValue& json) {
  Optional(json, "component_name", Name);
  Nested<ComponentAsset>(json, "component_asset", Asset);
}

}  // namespace Veltro
