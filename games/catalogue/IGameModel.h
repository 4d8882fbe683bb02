#pragma once

#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"
#include "games/catalogue/GameTile.h"

namespace Veltro {

// Which games there are, and where the lobby shows them.
class IGameModel : public virtual IModel {
 public:
  virtual Ref<ICategory> GetCategory(GameCategory name) const = 0;  // none where there is no such category
  virtual IBindableProperty<Ref<ICategory>>& CurrentCategory() = 0;
  virtual GameCategory FindGameInAnyCategory(const Ref<IGameConfiguration>& game) const = 0;  // or Unknown
  virtual bool IsEnabledOrUnlocked(const IGameTile& tile) const = 0;
};

}  // namespace Veltro
