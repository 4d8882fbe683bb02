/*
 * Keeps the catalogue of games, tiles and categories in memory and answers the lobby's questions
 * about it. Nothing is fetched on request: Initialize subscribes to the backend, and each message
 * replaces the lists. Whether a game may be played combines the status that the backend sent with
 * the unlocks recorded here since then.
 */
#pragma once

#include <map>
#include <set>

#include "framework/mvp/Model.h"
#include "games/catalogue/IGameModel.h"

namespace Veltro::BrumFixed {

// Rebuilds itself from each games configuration that the backend sends.
class GameModel : public Model, public virtual IPallowGameModel {
 public:
  void Initialize() override;
  void Reset() override;

  List<Ref<ICategory>> Categories() const { return categories_; }
  Ref<ICategory> GetCategory(GameCategory name) const override;
  std::int32_t GetCategoryIndex(GameCategory name) const override;
  IBindableProperty<Ref<ICategory>>& CurrentCategory() override { return currentCategory_; }
  List<Ref<ITileConfiguration>> CurrentCategoryTiles() const override;
  void ChangeCurrentCategory(GameCategory name) override;
  GameCategory FindGameInAnyCategory(const Ref<IGameConfiguration>& game) const override;
  bool CurrentCategoryContainsGame(const Ref<IGameConfiguration>& game) const override;

  List<Ref<IGameConfiguration>> Games() const override { return games_; }
  List<Ref<IGameConfiguration>> GetGamesToDownloadOnDemand() const override;
  List<Ref<IGameTile>> GameTiles() const override { return gameTiles_; }
  Ref<IGameConfiguration> TryGetGameById(std::int32_t gameId) const override;
  Ref<IGameTile> TryGetGameTileById(std::int32_t tileId) const override;
  Ref<ICrmTileConfiguration> TryGetCrmTileById(const Text& tileId) const override;

  void UnlockGame(const Ref<IGameConfiguration>& game) override;
  bool IsEnabled(const IGameTile& tile) const override { return tile.Status == GameStatus::Enabled; }
  // Goes by the game's id and not the tile's, so one unlock opens all tiles of that game.
  bool IsUnlocked(const IGameTile& tile) const override { return unlockedGames_.contains(tile.GameId()); }
  bool IsEnabledOrUnlocked(const IGameTile& tile) const override {
    return IsEnabled(tile) || IsUnlocked(tile);
  }

 protected:
  // What the lobby shows for a tile of the backend's, if anything.
  virtual Ref<ITileConfiguration> DecorateGameTile(const IGameTileConfiguration& tile,
                                                   const Ref<IGameConfiguration>& game) const;

 private:
  void OnGamesConfigurationData(const Ref<IGamesConfiguration>& configuration);
  Ref<ITileConfiguration> Decorate(const Ref<ITileConfiguration>& tile) const;

  // Holds the category object itself and not an index, which could point to another category after
  // a rebuild.
  MutableBindableProperty<Ref<ICategory>> currentCategory_;
  // Never null, so lookups work before the first configuration has come.
  List<Ref<IGameConfiguration>> games_ = EmptyList();
  List<Ref<ICategory>> categories_ = EmptyList();
  // One entry for each tile id over all categories, whereas a category's own list may repeat an
  // id.
  List<Ref<IGameTile>> gameTiles_ = EmptyList();
  // Campaign tiles are found by a text id, which is why they are kept apart from the game tiles
  // and their numbers.
  std::map<Text, Ref<ICrmTileConfiguration>> crmTiles_;
  std::set<std::int32_t> unlockedGames_;
};

}  // namespace Veltro::BrumFixed
