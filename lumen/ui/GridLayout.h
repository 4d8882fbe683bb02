#pragma once

#include <vector>

#include "lumen/ui/LineLayout.h"

namespace Lumen {

// Children in cells of one size: column by column, each of so many rows, from the upper left.
class GridLayout : public Layout {
 public:
  int Rows() const { return rows_; }
  void SetRows(int rows) { Set(rows_, rows); }  // one at least
  Vector2 CellSize() const { return cell_; }
  void SetCellSize(Vector2 size) { Set(cell_, size); }
  Vector2 Spacing() const { return spacing_; }
  void SetSpacing(Vector2 spacing) { Set(spacing_, spacing); }
  const Lumen::Insets& Insets() const { return insets_; }
  void SetInsets(const Lumen::Insets& insets) { Set(insets_, insets); }

 protected:
  Wish Measure(Axis axis, float width) const override;
  void Arrange(Vector2 size) override;
  void Forget() override {}
  void ForgetOrder() override {}
  void ForgetChild(RectTransform&) override {}

 private:
  std::vector<RectTransform*> Placed() const;

  int rows_ = 1;
  Vector2 cell_{100, 100};
  Vector2 spacing_;
  Lumen::Insets insets_;
};

}  // namespace Lumen
