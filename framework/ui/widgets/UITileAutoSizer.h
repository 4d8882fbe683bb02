#pragma once

#include <optional>

#include "contracts/games/GameTypes.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// Gives a tile of the lobby its size, which hangs on the height of the row that it lies in. Each kind has its
// share of that height, and a width that goes with its own.
class UITileAutoSizer : public Lumen::Component {
 public:
  // Width times the ratio is the height.
  float SmallAspectRatio = .939f;
  float TallApsectRatio = 2.095f;
  float HugeAspectRatio = .976f;
  float WideAspectRatio = .477f;
  float DefaultSmallHeightRatio = .45f;
  float DefaultTallHeightRatio = 1;
  float DefaultHugeHeightRatio = 1;
  float DefaultWideHeightRatio = .45f;

  void Resize(TileSize size);
  void Resize(TileSize size, float rowHeight);  // for many at once: asking the row has it laid out each time
  void Follow(float rowHeight);                 // once it has a size: the row has got another height

 private:
  std::optional<TileSize> size_;
};

}  // namespace Veltro
