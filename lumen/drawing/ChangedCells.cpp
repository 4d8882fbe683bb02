/*
 * Compares two frames without looking at pixels. Add mixes a number into each cell that an area
 * touches, and Take compares these sums with those of the frame before, turns each run of changed
 * cells in a row into an area and joins areas that are near. Take also starts the next frame, so
 * all calls of Add for a frame must come before it.
 */
#include "lumen/drawing/ChangedCells.h"

#include <SDL_rect.h>

#include <algorithm>

namespace Lumen {
namespace {

constexpr int CellWidth = 32;
constexpr int CellHeight = 16;       // most of what changes alone is a line of text
constexpr int CostOfArea = 64 * 64;  // in pixels that are painted while the frame is searched for one

int SizeOf(const SDL_Rect& area) { return area.w * area.h; }

// Joins it with those that are so near that one area is painted faster than two.
void AddJoined(std::vector<SDL_Rect>& areas, SDL_Rect area) {
  for (std::size_t i = 0; i < areas.size();) {
    SDL_Rect both;
    SDL_UnionRect(&areas[i], &area, &both);
    // Two cells of 512 pixels with one cell between them span 96 x 16 = 1536 pixels, well below
    // 512 + 512 + 4096, so they become one.
    if (SizeOf(both) > SizeOf(areas[i]) + SizeOf(area) + CostOfArea) {
      ++i;
      continue;
    }
    area = both;
    areas.erase(areas.begin() + static_cast<std::ptrdiff_t>(i));
    i = 0;  // it may reach others now
  }
  areas.push_back(area);
}

}  // namespace

// Columns and rows are rounded up, so a width of 100 has 4 columns. The last frame starts with a
// number that differs from the 0 of an untouched cell, so even an empty first frame counts as
// changed.
ChangedCells::ChangedCells(int width, int height)
    : width_(width),
      height_(height),
      columns_((width + CellWidth - 1) / CellWidth),
      rows_((height + CellHeight - 1) / CellHeight),
      cells_(static_cast<std::size_t>(columns_) * static_cast<std::size_t>(rows_)),
      last_(cells_.size(), UINT64_MAX) {}

void ChangedCells::Add(const SDL_Rect& area, std::uint64_t number) {
  // The last column is included: x = 100 and a width of 60 touch columns 3 to 4. Only right and
  // bottom are limited here, so x and y must not be negative.
  const int right = std::min((area.x + area.w - 1) / CellWidth, columns_ - 1);
  const int bottom = std::min((area.y + area.h - 1) / CellHeight, rows_ - 1);
  for (int row = area.y / CellHeight; row <= bottom; ++row) {
    std::uint64_t* cells = &cells_[static_cast<std::size_t>(row) * static_cast<std::size_t>(columns_)];
    for (int column = area.x / CellWidth; column <= right; ++column) {
      cells[column] = Mix(cells[column], number);
    }
  }
}

std::vector<SDL_Rect> ChangedCells::Take() {
  std::vector<SDL_Rect> areas;
  for (int row = 0; row < rows_; ++row) {
    const std::size_t first = static_cast<std::size_t>(row) * static_cast<std::size_t>(columns_);
    const auto isChanged = [&](int column) {
      const std::size_t cell = first + static_cast<std::size_t>(column);
      return cells_[cell] != last_[cell];
    };
    for (int column = 0; column < columns_; ++column) {
      if (!isChanged(column)) continue;
      // The run ends before an unchanged cell or at the row's end, so the outer loop's step skips
      // nothing that has changed.
      const int left = column;
      while (column < columns_ && isChanged(column)) ++column;
      AddJoined(areas, AreaOf(left, row, column, row + 1));
    }
  }
  last_.swap(cells_);
  // After the swap this holds the older frame, whose sums must not leak into the next one.
  std::ranges::fill(cells_, 0);
  return areas;
}

SDL_Rect ChangedCells::AreaOf(int left, int top, int right, int bottom) const {
  const int x = left * CellWidth;
  const int y = top * CellHeight;
  // Cells at the right and bottom may reach beyond the picture and are cut: with a width of 100
  // the last one is 4 pixels wide.
  return {x, y, std::min(right * CellWidth, width_) - x, std::min(bottom * CellHeight, height_) - y};
}

}  // namespace Lumen
