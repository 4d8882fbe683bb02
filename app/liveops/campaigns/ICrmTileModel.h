#pragma once

#include "app/liveops/ILiveOpsItem.h"
#include "base/Text.h"
#include "framework/mvp/IModelLocator.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {

// A campaign's message that lies on a tile of the lobby.
class ICrmTile : public virtual ILiveOpsItem {
 public:
  virtual Ref<Lumen::Texture> TileImage() const = 0;
  virtual void ShowTile() = 0;   // players can see it
  virtual void ClickTile() = 0;  // one has pressed it
};

// Which messages lie on which tile.
class ICrmTileModel : public virtual IModel {
 public:
  // With the tile's id.
  Event<Text, Ref<ICrmTile>> CrmAdded;
  Event<Text, Ref<ICrmTile>> CrmRemoved;

  virtual std::vector<Ref<ICrmTile>> TryGetCrmsForTile(const Text& tileId) const = 0;  // the oldest first
};

}  // namespace Veltro
