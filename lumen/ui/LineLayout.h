#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <limits>
#include <vector>

#include "lumen/ui/Alignment.h"
#include "lumen/ui/Layout.h"

namespace Lumen {

struct Insets {
  float Left = 0;
  float Right = 0;
  float Top = 0;
  float Bottom = 0;

  constexpr bool operator==(const Insets&) const = default;
};
BOOST_DESCRIBE_STRUCT(Insets, (), (Left, Right, Top, Bottom))

enum class ChildSize : std::int32_t {
  Own,        // as it is: the layout only moves it
  Preferred,  // as it would like to be, and down to its minimum where room is short
  Stretched   // also takes its share of the room that is left
};
BOOST_DESCRIBE_ENUM(ChildSize, Own, Preferred, Stretched)

// Children one after the other: the common part of rows and columns.
class LineLayout : public Layout {
 public:
  const Lumen::Insets& Insets() const { return insets_; }
  void SetInsets(const Lumen::Insets& insets) { Set(insets_, insets); }
  float Spacing() const { return spacing_; }
  void SetSpacing(float spacing) { Set(spacing_, spacing); }
  // Where the children lie when they don't fill the room.
  Lumen::Alignment Alignment() const { return alignment_; }
  void SetAlignment(Lumen::Alignment alignment) { Set(alignment_, alignment); }
  ChildSize ChildWidth() const { return childWidth_; }
  void SetChildWidth(ChildSize size) { Set(childWidth_, size); }
  ChildSize ChildHeight() const { return childHeight_; }
  void SetChildHeight(ChildSize size) { Set(childHeight_, size); }

 protected:
  LineLayout(Axis along, ChildSize width, ChildSize height)
      : along_(along), childWidth_(width), childHeight_(height) {}

  Wish Measure(Axis axis, float width) const override;
  void Arrange(Vector2 size) override;
  void Forget() override;
  void ForgetOrder() override;
  void ForgetChild(RectTransform& child) override;

 private:
  static constexpr float Unknown = std::numeric_limits<float>::quiet_NaN();  // equals nothing

  // What is known of a child, side by side, so that the others needn't be touched when one changes.
  struct Item {
    RectTransform* Child;
    Wish Width{};
    Wish Height{};
    bool Asked = false;
    float HeightFor = Unknown;  // the width that its height belongs to
    Vector2 Distance{};
    Vector2 Size{Unknown, Unknown};
  };
  // Of all children along the line. Doubles, since single ones are taken out and put in again for long.
  struct Total {
    double Minimum = 0;
    double Preferred = 0;
    double Flexible = 0;
  };
  // As long as these stay the same, a change of one child concerns only it and those behind it.
  struct Frame {
    float Across = Unknown;
    float Start = 0;      // of the first child
    bool Shared = false;  // some are longer or shorter than they would like, so all hang together

    bool operator==(const Frame&) const = default;
  };

  void List() const;
  Wish Ask(const RectTransform& child, Axis axis, float width) const;
  void AskWidths() const;
  void AskHeights(float width) const;
  void Keep(Axis axis, Wish& known, const Wish& now) const;
  float Room(Axis axis, float length) const;
  bool IsShared(float room) const;
  float Share(Axis axis, const Wish& wish, float room) const;

  Axis along_;
  ChildSize childWidth_;
  ChildSize childHeight_;
  Lumen::Insets insets_;
  float spacing_ = 0;
  Lumen::Alignment alignment_ = Lumen::Alignment::UpperLeft;

  // Found out when somebody asks.
  mutable bool listed_ = false;
  mutable std::vector<Item> items_;
  mutable std::vector<std::size_t> changed_;  // those to be placed anew
  mutable Total total_;
  mutable Frame asked_;  // when the heights were
  Frame arranged_;
};

// Side by side, from the left. Children are as wide as they like and as high as the row.
class RowLayout : public LineLayout {
 public:
  RowLayout() : LineLayout(Axis::Horizontal, ChildSize::Preferred, ChildSize::Stretched) {}
};

// One below the other, from the top. Children are as high as they like and as wide as the column.
class ColumnLayout : public LineLayout {
 public:
  ColumnLayout() : LineLayout(Axis::Vertical, ChildSize::Stretched, ChildSize::Preferred) {}
};

}  // namespace Lumen
