/*
 * Checks which inset and which frame the factory prefers when link, room and size compete. The
 * insets differ in X alone, so that one number tells which entry was chosen.
 */
#include "app/lobby/tiles/TileBorderFactory.h"

#include <gtest/gtest.h>

#include "lumen/drawing/Sprite.h"

namespace Veltro {
namespace {

TEST(TileBorderFactoryTest, TheRoomGoesBeforeTheSizeAndTheLinkBeforeTheRoom) {
  const auto library = MakeRef<TileBorderLibrary>();
  library->Small = MakeRef<Lumen::Sprite>();
  library->Tall = MakeRef<Lumen::Sprite>();
  library->SmallInset = {1, 0, 0, 0};
  library->TallInset = {2, 0, 0, 0};
  library->HugeInset = {3, 0, 0, 0};
  library->HighRollerInset = {4, 0, 0, 0};
  // Only Tarnwick is listed, here and in the high-roller table, so that Fenmoor shows what an
  // unlisted link gets.
  library->LinkTileInsets = {{LinkType::Tarnwick, {5, 0, 0, 0}}};
  library->HighRollerLinkTileInsets = {{LinkType::Tarnwick, {6, 0, 0, 0}}};
  const TileBorderFactory factory(library);
  const struct {
    TileSize size;
    bool isHighRoller;
    LinkType link;
    float inset;
  } cases[] = {
      {TileSize::Small, false, LinkType::None, 1},     {TileSize::Wide, false, LinkType::None, 1},
      {TileSize::Huge, false, LinkType::None, 3},      {TileSize::Huge, true, LinkType::None, 4},
      {TileSize::Small, false, LinkType::Tarnwick, 5}, {TileSize::Small, true, LinkType::Tarnwick, 6},
      {TileSize::Small, true, LinkType::Fenmoor, 2}};
  // Wide has no inset of its own and gets the small one, 1. Fenmoor gets the tall inset, 2,
  // although its tile is small and stands in the high-roller room.
  for (const auto& [size, isHighRoller, link, inset] : cases) {
    EXPECT_EQ(factory.GetInset(size, isHighRoller, link).X, inset);
  }

  EXPECT_EQ(factory.Create(TileSize::Small, true), library->Tall);  // the room has no frame yet
  // The factory shares the library instead of copying it, so a frame that is added later counts
  // from the next call on.
  library->HighRoller = MakeRef<Lumen::Sprite>();
  EXPECT_EQ(factory.Create(TileSize::Small, true), library->HighRoller);
  EXPECT_EQ(factory.Create(TileSize::Small, false), library->Small);
}

}  // namespace
}  // namespace Veltro
