#pragma once

#include "app/lobby/tiles/JackpotFactory.h"
#include "app/lobby/tiles/TileBorderFactory.h"
#include "app/lobby/tiles/TileDecorators.h"

namespace Veltro {

namespace Prefabs::Components {
class GameTileProperties;
}
namespace Prefabs::Views {
class GameScrollerProperties;
}

class CrmTileView;
class IGameTileView;
class RoomTileView;

// Makes the strip's tiles from its templates, as high as the strip is now. What fails leaves no half-made
// tile behind.
class TileBuilder final {
 public:
  TileBuilder(const Lumen::Handle<Prefabs::Views::GameScrollerProperties>& strip,
              SupportedLinkType isSupported);

  Lumen::Handle<IGameTileView> Build(const Ref<LobbyGameTile>& tile,
                                     const Lumen::Handle<Lumen::Object>& parent) const;
  Lumen::Handle<RoomTileView> Build(const Ref<RoomTileDecorator>& tile) const;
  Lumen::Handle<CrmTileView> Build(const Ref<CrmTileDecorator>& tile) const;

  // Resizes all tiles if the strip has got another height, and tells whether it has.
  bool FollowHeight();

 private:
  template <class View, class Original, class Tile, class Finish>
  Lumen::Handle<View> Make(const Original& original, const Ref<Tile>& tile,
                           const Lumen::Handle<Lumen::Object>& parent, const Finish& finish) const;
  void BuildJackpot(IGameTileView& view) const;
  void BuildBorder(const LobbyGameTile& tile, const Prefabs::Components::GameTileProperties& holder) const;

  const Lumen::Handle<Prefabs::Views::GameScrollerProperties> strip_;
  const SupportedLinkType isSupported_;
  float rowHeight_;
  const JackpotFactory jackpots_;
  const TileBorderFactory borders_;
};

}  // namespace Veltro
