/*
 * Declares what the lobby shows: tiles of three kinds on a common base, the factory that chooses
 * among them, and the assets of lobby components. Callers get a tile as the base type and have to
 * find out its kind before they can use the fields of a game, campaign or placeholder tile.
 */
#pragma once

#include <map>

#include "contracts/games/GameTypes.h"
#include "contracts/registry/Reading.h"

namespace Veltro {

// Declaring the type is enough for the reference below; the source file that reads it includes the
// full definition.
struct ComponentAsset;

// What the lobby shows in one place of a category.
struct TileConfiguration : IJsonReadable {
  // The type is qualified because the field has the same name and hides it within the struct.
  Veltro::TileSize TileSize = Veltro::TileSize::Unknown;

  void Read(const JsonValue& json) override;
};
using ITileConfiguration = TileConfiguration;

struct GameTileConfiguration : TileConfiguration {
  std::int32_t GameTileId = 0;
  std::int32_t GameId = 0;
  GameFooter Footer = GameFooter::Unknown;
  GameTopper Topper = GameTopper::Unknown;
  GameStatus Status = GameStatus::Unknown;
  // Holds the text behind Topper, for toppers that the enum has no value for.
  Text TopperName;
  Text FooterName;
  GameSubstatus Substatus = GameSubstatus::Unknown;
  GameCabinet CabinetType = GameCabinet::Unknown;
  std::int32_t BigWinMultiplier = 0;
  std::int32_t XpMultiplier = 0;
  Text Sider;
  std::int32_t UnlockLevel = 0;
  std::int32_t CorrimRequired = 0;

  void Read(const JsonValue& json) override;
};
using IGameTileConfiguration = const GameTileConfiguration;

struct PlaceHolderTileConfiguration : TileConfiguration {
  Text Name;

  void Read(const JsonValue& json) override;
};

// Hosts the messages of campaigns.
struct CrmTileConfiguration : TileConfiguration {
  Text CrmTileId;
  std::int32_t MaxCrms = 0;
  std::int32_t ScrollInterval = 0;
  Text Name;
  Text TileImage;

  void Read(const JsonValue& json) override;
};
using ICrmTileConfiguration = const CrmTileConfiguration;

struct TileFactory {
  static Ref<ITileConfiguration> Create(const JsonValue& json);  // none for an unknown type
};

struct LobbyComponents : IJsonReadable {
  // Sorted by name, so the order of the members in the message is not kept.
  std::map<std::string, Text> Assets;

  void Read(const JsonValue& json) override;
};
using ILobbyComponents = const LobbyComponents;

struct LobbyComponentJson : IJsonReadable {
  Text Name;
  Ref<const ComponentAsset> Asset;

  void Read(const JsonValue& json) override;
};
using ILobbyComponentJson = const LobbyComponentJson;

}  // namespace Veltro
