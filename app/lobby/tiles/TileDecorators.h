#pragma once

#include <optional>

#include "app/lobby/RoomType.h"
#include "games/catalogue/GameTile.h"

namespace Lumen {
class Sprite;
class Template;
}  // namespace Lumen

// What the lobby's strip shows, from left to right. Each is made for one build of the strip.
namespace Veltro {

class IJackpotGameDecorator;

// In a column of two small tiles.
enum class SmallTilePosition : std::int32_t { First, Second };
// In a group of games that share a jackpot.
enum class LinkPosition : std::int32_t { Left, Middle, Right };

// A game's tile with all that the lobby knows of it.
struct LobbyGameTile : GameTile {
  explicit LobbyGameTile(IGameTile& tile) : GameTile(tile) {}

  Ref<IJackpotGameDecorator> Jackpot;  // none without one, and once it has ended
  bool IsVisible = false;
  bool IsHighRollerGame = false;  // is shown in the room for high rollers
  bool IsLinkedGame = false;      // shares its jackpot with others
};

struct GameTileDecorator final : LobbyGameTile {
  using LobbyGameTile::LobbyGameTile;

  Ref<Lumen::Sprite> TileGraphic;
  Ref<Lumen::Sprite> GameLogo;
  std::optional<Veltro::SmallTilePosition> SmallTilePosition;  // of a small tile
  std::optional<Veltro::LinkPosition> LinkPosition;            // of a linked game
};

// Its template brings all pictures.
struct AnimatedGameTileDecorator final : LobbyGameTile {
  using LobbyGameTile::LobbyGameTile;

  Ref<Lumen::Template> AnimatedTile;
};

// Room for the messages of campaigns.
struct CrmTileDecorator final : TileConfiguration {
  Text TileId;
  std::int32_t MaxCrms = 0;
  std::int32_t ScrollInterval = 0;                             // in seconds
  std::optional<Veltro::SmallTilePosition> SmallTilePosition;  // of a small tile
};

// Leads out of the strip.
struct RoomTileDecorator final : TileConfiguration {
  explicit RoomTileDecorator(Veltro::RoomType type) : RoomType(type) { TileSize = Veltro::TileSize::Tall; }

  const Veltro::RoomType RoomType;
};

}  // namespace Veltro
