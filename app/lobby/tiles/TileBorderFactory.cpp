/*
 * Looks up border sprites and insets in one library by size, room and link type. Without a library
 * the sprite lookups give null and the inset lookups a default vector, so callers can ask in
 * either case.
 */
#include "app/lobby/tiles/TileBorderFactory.h"

#include "lumen/drawing/Sprite.h"

namespace Veltro {

Ref<Lumen::Sprite> TileBorderFactory::CreateJackpot(TileSize size) const {
  if (!library_) return nullptr;
  if (size == TileSize::Small) return library_->JackpotSmall;
  if (size == TileSize::Tall) return library_->JackpotTall;
  if (size == TileSize::Huge) return library_->JackpotHuge;
  return library_->Tall;
}

Ref<Lumen::Sprite> TileBorderFactory::CreateLinkedJackpot(LinkType type) const {
  return library_ ? library_->GetLinkTileBorder(type) : nullptr;
}

Ref<Lumen::Sprite> TileBorderFactory::Create(TileSize size, bool isHighRoller) const {
  if (!library_) return nullptr;
  // The room goes before the size: a huge tile for high rollers gets the room's frame, or the tall
  // one while the library has none for the room.
  if (isHighRoller) return library_->HighRoller ? library_->HighRoller : library_->Tall;
  if (size == TileSize::Huge) return library_->Huge;
  // Sizes without a frame of their own, such as Wide, take the small one.
  return size == TileSize::Tall ? library_->Tall : library_->Small;
}

Lumen::Vector4 TileBorderFactory::GetInset() const {
  return library_ ? library_->SmallInset : Lumen::Vector4{};
}

Lumen::Vector4 TileBorderFactory::GetInset(TileSize size, bool isHighRoller, LinkType type) const {
  if (!library_) return {};
  // The link goes before room and size. The library is told the room as well, because it keeps
  // separate link insets for high rollers.
  if (type != LinkType::None) return library_->GetLinkTileInset(type, isHighRoller);
  if (isHighRoller) return library_->HighRollerInset;
  if (size == TileSize::Huge) return library_->HugeInset;
  return size == TileSize::Tall ? library_->TallInset : library_->SmallInset;
}

Lumen::Vector4 TileBorderFactory::GetJackpotInset(TileSize size) const {
  if (!library_) return {};
  if (size == TileSize::Tall) return library_->JackpotTallInset;
  if (size == TileSize::Huge) return library_->JackpotHugeInset;
  return size == TileSize::Small ? library_->JackpotSmallInset : library_->SmallInset;
}

}  // namespace Veltro
