#pragma once

#include "games/assets/Libraries.h"

namespace Veltro {

// Chooses the frame of a tile or page, and how far the frame reaches over it: an inset has the lower left
// corner's two values first, then those of the upper right one.
class TileBorderFactory final {
 public:
  explicit TileBorderFactory(Ref<TileBorderLibrary> library) : library_(std::move(library)) {}

  // None where the designers have no such frame.
  Ref<Lumen::Sprite> CreateJackpot(TileSize size) const;
  Ref<Lumen::Sprite> CreateLinkedJackpot(LinkType type) const;
  Ref<Lumen::Sprite> Create(TileSize size, bool isHighRoller) const;

  Lumen::Vector4 GetInset() const;
  Lumen::Vector4 GetInset(TileSize size, bool isHighRoller, LinkType type) const;
  Lumen::Vector4 GetJackpotInset(TileSize size) const;

 private:
  Ref<TileBorderLibrary> library_;
};

}  // namespace Veltro
