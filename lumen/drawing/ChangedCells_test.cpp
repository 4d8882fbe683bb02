/*
 * Runs a series of frames through one grid and checks how many areas come back and how large they
 * are. Each draw is a whole frame and is compared with the one before it, so the order of the
 * checks matters.
 */
#include "lumen/drawing/ChangedCells.h"

#include <SDL_rect.h>
#include <gtest/gtest.h>

namespace Lumen {
namespace {

int Sum(const std::vector<SDL_Rect>& areas) {
  int sum = 0;
  for (const SDL_Rect& area : areas) sum += area.w * area.h;
  return sum;
}

TEST(ChangedCellsTest, FindsFewAreasAroundWhatHasChanged) {
  ChangedCells cells(1280, 720);
  const auto draw = [&](std::uint64_t background, const std::vector<SDL_Rect>& areas) {
    cells.Add({0, 0, 1280, 720}, background);
    for (const SDL_Rect& area : areas) cells.Add(area, 2);
    return cells.Take();
  };
  ASSERT_EQ(draw(1, {}).size(), 1);
  EXPECT_TRUE(draw(1, {}).empty());

  const SDL_Rect text{100, 100, 60, 20};
  const auto comes = draw(1, {text});
  ASSERT_EQ(comes.size(), 1);
  SDL_Rect both;
  SDL_UnionRect(&comes[0], &text, &both);
  EXPECT_TRUE(SDL_RectEquals(&both, &comes[0]));
  // The text touches columns 3 to 4 and rows 6 to 7, which makes 64 x 32 = 2048 pixels.
  EXPECT_LT(Sum(comes), 100 * 60);
  EXPECT_TRUE(draw(1, {text}).empty());
  EXPECT_EQ(draw(1, {}).size(), 1) << "it has gone";

  EXPECT_EQ(draw(1, {text, {1279, 719, 1, 1}}).size(), 2) << "far from each other";
  // Takes the text away, so that both texts are new in the next frame.
  draw(1, {});
  EXPECT_EQ(draw(1, {text, {180, 100, 60, 20}}).size(), 1) << "side by side";

  std::vector<SDL_Rect> many;
  for (int i = 0; i < 500; ++i) many.push_back({i % 25 * 50, i / 25 * 36, 5, 5});
  EXPECT_LT(draw(1, many).size(), 50);
  // A new background changes every cell, and the sum shows that the areas neither overlap nor
  // leave gaps.
  EXPECT_EQ(Sum(draw(3, many)), 1280 * 720);
}

}  // namespace
}  // namespace Lumen
