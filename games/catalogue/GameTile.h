#pragma once

#include "contracts/games/GameConfiguration.h"

namespace Veltro {

// A place of the lobby that leads to a game.
struct GameTile : TileConfiguration {
  GameTile(const IGameTileConfiguration& tile, Ref<IGameConfiguration> game)
      : TileId(tile.GameTileId),
        Game(std::move(game)),
        Topper(tile.Topper),
        Footer(tile.Footer),
        Status(tile.Status) {
    TileSize = tile.TileSize;
  }

  std::int32_t GameId() const { return Game->GameId; }
  bool IsValid() const { return static_cast<bool>(Game); }

  const std::int32_t TileId;
  const Ref<IGameConfiguration> Game;
  const GameTopper Topper;
  const GameFooter Footer;
  const GameStatus Status;
};
using IGameTile = const GameTile;

// The tiles of a category, in the lobby's order: those of games, and those of campaigns as the backend sent
// them.
struct Category {
  GameCategory Name = GameCategory::Unknown;
  List<Ref<ITileConfiguration>> Tiles;
};
using ICategory = const Category;

}  // namespace Veltro
