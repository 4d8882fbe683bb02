/*
 * Sizes and places children in equal cells. Measure() and Arrange() both count through Placed()
 * and hold the rows to at least one, so that the size asked for and the cells filled agree. No
 * result is kept between calls.
 */
#include "lumen/ui/GridLayout.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(GridLayout, (Layout), (Rows, SetRows, CellSize, SetCellSize, Spacing, SetSpacing, Insets, SetInsets))

std::vector<RectTransform*> GridLayout::Placed() const {
  std::vector<RectTransform*> placed;
  for (const auto& object : Owner().Children()) {
    if (Places(object->Rectangle())) placed.push_back(&object->Rectangle());
  }
  return placed;
}

Wish GridLayout::Measure(Axis axis, float) const {
  const auto length = [](std::size_t cells, float cell, float spacing) {
    // Spacing lies only between cells: 3 of 100 with 10 between them need 3 * 110 - 10 = 320.
    return cells == 0 ? 0 : static_cast<float>(cells) * (cell + spacing) - spacing;
  };
  const auto rows = static_cast<std::size_t>(std::max(rows_, 1));
  const std::size_t children = Placed().size();
  const float needed =
      axis == Axis::Horizontal
          ? insets_.Left + insets_.Right + length((children + rows - 1) / rows, cell_.X, spacing_.X)
          : insets_.Top + insets_.Bottom + length(std::min(children, rows), cell_.Y, spacing_.Y);
  return {needed, needed, 0};
}

void GridLayout::Arrange(Vector2) {
  const auto rows = static_cast<std::size_t>(std::max(rows_, 1));
  std::size_t number = 0;
  for (RectTransform* child : Placed()) {
    // With 3 rows, child number 4 gets column 1 and row 1.
    const Vector2 cell{static_cast<float>(number / rows), static_cast<float>(number % rows)};
    Place(*child, Vector2{insets_.Left, insets_.Top} + cell * (cell_ + spacing_), cell_);
    ++number;
  }
}

}  // namespace Lumen
