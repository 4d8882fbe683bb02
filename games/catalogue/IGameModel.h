#pragma once

#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"
#include "games/catalogue/GameTile.h"

namespace Veltro {

// Which games there are, and where the lobby shows them. What isn't found is none. Lists are those of the
// latest configuration, and stay as they are when the next one comes.
class IGameModel : public virtual IModel {
 public:
  virtual Ref<ICategory> GetCategory(GameCategory name) const = 0;
  virtual std::int32_t GetCategoryIndex(GameCategory name) const = 0;  // or -1

  // None until a screen chooses one.
  virtual IBindableProperty<Ref<ICategory>>& CurrentCategory() = 0;
  virtual List<Ref<ITileConfiguration>> CurrentCategoryTiles() const = 0;
  virtual void ChangeCurrentCategory(GameCategory name) = 0;

  virtual GameCategory FindGameInAnyCategory(const Ref<IGameConfiguration>& game) const = 0;  // or Unknown
  virtual bool CurrentCategoryContainsGame(const Ref<IGameConfiguration>& game) const = 0;

  virtual List<Ref<IGameConfiguration>> Games() const = 0;
  virtual List<Ref<IGameConfiguration>> GetGamesToDownloadOnDemand() const = 0;
  virtual Ref<IGameConfiguration> TryGetGameById(std::int32_t gameId) const = 0;
  virtual Ref<IGameTile> TryGetGameTileById(std::int32_t tileId) const = 0;
  virtual Ref<ICrmTileConfiguration> TryGetCrmTileById(const Text& tileId) const = 0;
  Ref<IGameConfiguration> GetGame(std::int32_t gameId) const { return TryGetGameById(gameId); }
  Ref<ICrmTileConfiguration> GetCrmTileConfiguration(const Text& tileId) const {
    return TryGetCrmTileById(tileId);
  }

  // A reward can unlock a game, until the next configuration.
  virtual void UnlockGame(const Ref<IGameConfiguration>& game) = 0;
  Event<Ref<IGameConfiguration>> GameUnlocked;
  virtual bool IsEnabled(const IGameTile& tile) const = 0;
  virtual bool IsUnlocked(const IGameTile& tile) const = 0;
  virtual bool IsEnabledOrUnlocked(const IGameTile& tile) const = 0;
};

class IPallowGameModel : public virtual IGameModel {
 public:
  virtual List<Ref<IGameTile>> GameTiles() const = 0;  // each id once
};

}  // namespace Veltro
