/*
 * Places children along a line and, after a change, redoes only what hangs on it. List numbers the
 * children, AskWidths and AskHeights gather their wishes, Share turns these into lengths and
 * Arrange sets the places. Widths come before heights, since a height belongs to the width given.
 * Once List has run, total_ is the sum of the wishes along the line, so a wish is changed through
 * Keep. changed_ collects the numbers of items to look at until Arrange takes it.
 */
#include "lumen/ui/LineLayout.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(LineLayout, (Layout),
         (Insets, SetInsets, Spacing, SetSpacing, Alignment, SetAlignment, ChildWidth, SetChildWidth,
          ChildHeight, SetChildHeight))
DESCRIBE(RowLayout, (LineLayout), ())
DESCRIBE(ColumnLayout, (LineLayout), ())

void LineLayout::Forget() {
  // With no items left, List finds nothing to carry over and every child is asked again.
  items_.clear();
  ForgetOrder();
}

void LineLayout::ForgetOrder() {
  listed_ = false;
  // A new Frame has an Across that equals nothing, so the next comparison fails and all children
  // are looked at, not only those in changed_.
  asked_ = arranged_ = {};
}

void LineLayout::ForgetChild(RectTransform& child) {
  const auto number = static_cast<std::size_t>(Number(child));
  // The number may come from an earlier list. A negative one turns huge in the cast and fails the
  // first test. An item not yet asked again is in changed_ already.
  if (number >= items_.size() || items_[number].Child != &child || !items_[number].Asked) return;
  items_[number].Asked = false;
  changed_.push_back(number);
}

// Keeps what is known of those that were there before.
void LineLayout::List() const {
  if (std::exchange(listed_, true)) return;
  const std::vector<Item> before = std::exchange(items_, {});
  changed_.clear();
  total_ = {};
  for (const auto& object : Owner().Children()) {
    RectTransform& child = object->Rectangle();
    if (!Places(child)) continue;
    Item item{.Child = &child};
    const auto number = static_cast<std::size_t>(Number(child));
    if (number < before.size() && before[number].Child == &child) {
      const Item& known = before[number];
      item = known;
      // total_ starts from zero here, so the wishes must too: Keep adds only the difference, and
      // would add nothing if the known wish were already in place.
      item.Width = item.Height = {};
      Keep(Axis::Horizontal, item.Width, known.Width);
      Keep(Axis::Vertical, item.Height, known.Height);
    }
    if (!item.Asked) changed_.push_back(items_.size());
    Number(child) = static_cast<std::int32_t>(items_.size());
    items_.push_back(item);
  }
}

Wish LineLayout::Ask(const RectTransform& child, Axis axis, float width) const {
  const ChildSize size = axis == Axis::Horizontal ? childWidth_ : childHeight_;
  if (size == ChildSize::Own) {
    const float own = Own(child, axis, width);
    // Minimum and preferred are the same and there is no flexible share, so Share can neither
    // shrink nor stretch it.
    return {own, own, 0};
  }
  Wish wish = Wished(child, axis, width);
  if (size == ChildSize::Stretched) wish.Flexible = std::max(wish.Flexible, 1.f);
  return wish;
}

void LineLayout::Keep(Axis axis, Wish& known, const Wish& now) const {
  if (axis == along_) {
    // Only the difference goes in: a wish that grows from 100 to 150 adds 50, and the other items
    // needn't be read.
    total_.Minimum += double{now.Minimum} - known.Minimum;
    total_.Preferred += double{now.Preferred} - known.Preferred;
    total_.Flexible += double{now.Flexible} - known.Flexible;
  }
  known = now;
}

void LineLayout::AskWidths() const {
  List();
  for (const std::size_t number : changed_) {
    Item& item = items_[number];
    // A number can be in changed_ twice, or still be there from an earlier question that no
    // Arrange followed.
    if (std::exchange(item.Asked, true)) continue;
    Keep(Axis::Horizontal, item.Width, Ask(*item.Child, Axis::Horizontal, 0));
    // Unknown equals nothing, so the height is asked for again even at the same width, and Arrange
    // places the child even if it ends up where it was.
    item.HeightFor = Unknown;
    item.Size = {Unknown, Unknown};
  }
}

void LineLayout::AskHeights(float width) const {
  AskWidths();
  const float room = Room(Axis::Horizontal, width);
  const auto ask = [&](Item& item) {
    const float length = Share(Axis::Horizontal, item.Width, room);
    if (item.HeightFor == length) return;
    Keep(Axis::Vertical, item.Height, Ask(*item.Child, Axis::Vertical, length));
    item.HeightFor = length;
  };
  // In a row short of room, or with some to give away, one child's wish alters the width of the
  // others, so all are checked. In a column, widths depend only on the room.
  const Frame frame{width, 0, along_ == Axis::Horizontal && IsShared(room)};
  if (std::exchange(asked_, frame) == frame && !frame.Shared) {
    for (const std::size_t number : changed_) ask(items_[number]);
  } else {
    for (Item& item : items_) ask(item);
  }
}

// What insets and spacing leave of a length.
float LineLayout::Room(Axis axis, float length) const {
  length -= axis == Axis::Horizontal ? insets_.Left + insets_.Right : insets_.Top + insets_.Bottom;
  return axis == along_ && !items_.empty() ? length - spacing_ * static_cast<float>(items_.size() - 1)
                                           : length;
}

// Whether there is less room along the line than the children would like, or more and somebody who takes it.
bool LineLayout::IsShared(float room) const {
  constexpr double Tolerance = 0.01;  // the total is only as exact as its parts
  return room < total_.Preferred - Tolerance ||
         (total_.Flexible > Tolerance && room > total_.Preferred + Tolerance);
}

float LineLayout::Share(Axis axis, const Wish& wish, float room) const {
  if (axis != along_)
    return std::max(wish.Minimum, wish.Flexible > 0 ? room : std::min(wish.Preferred, room));
  if (!IsShared(room)) return wish.Preferred;
  if (room > total_.Preferred) {
    // With 260 of room, 150 preferred and one of two flexible shares, a wish of 100 becomes 100 +
    // 110 / 2 = 155.
    return wish.Preferred + static_cast<float>((room - total_.Preferred) * wish.Flexible / total_.Flexible);
  }
  // The line then runs over its room. Past this point the divisor below is above zero, as the room
  // lies between both totals.
  if (room <= total_.Minimum) return wish.Minimum;
  const double part = (room - total_.Minimum) / (total_.Preferred - total_.Minimum);
  return Blend(wish.Minimum, wish.Preferred, static_cast<float>(part));
}

Wish LineLayout::Measure(Axis axis, float width) const {
  axis == Axis::Horizontal ? AskWidths() : AskHeights(width);
  Wish wish{static_cast<float>(total_.Minimum), static_cast<float>(total_.Preferred), 0};
  if (axis != along_) {
    wish = {};
    for (const Item& item : items_) {
      const Wish& one = axis == Axis::Horizontal ? item.Width : item.Height;
      wish.Minimum = std::max(wish.Minimum, one.Minimum);
      wish.Preferred = std::max(wish.Preferred, one.Preferred);
    }
  }
  // For a length of 0, Room gives minus the insets and gaps: insets of 20 and 10 with one gap of
  // 10 make -40, so 40 are added.
  const float around = -Room(axis, 0);
  return {wish.Minimum + around, wish.Preferred + around, 0};
}

void LineLayout::Arrange(Vector2 size) {
  // Must come first: it brings total_ and each HeightFor up to date, and everything below builds
  // on them.
  AskHeights(size.X);
  const bool row = along_ == Axis::Horizontal;
  const Vector2 room{Room(Axis::Horizontal, size.X), Room(Axis::Vertical, size.Y)};
  const Vector2 side = SideOf(alignment_);

  // What the children leave free along the line lies on both sides of them all.
  const float length = row ? room.X : room.Y;
  const bool shared = IsShared(length);
  // Shared lengths fill the room exactly, unless the minimums need more. Then the free length is
  // negative and the alignment decides on which side the line sticks out.
  const double used = shared ? std::max<double>(length, total_.Minimum) : total_.Preferred;
  const Frame frame{
      row ? size.Y : size.X,
      (row ? insets_.Left : insets_.Top) + static_cast<float>(length - used) * (row ? side.X : side.Y),
      shared};

  const bool all = std::exchange(arranged_, frame) != frame || shared;
  const std::vector<std::size_t> changed = std::exchange(changed_, {});
  if (items_.empty() || (!all && changed.empty())) return;
  const std::size_t first = all ? 0 : std::ranges::min(changed);
  const std::size_t last = all ? items_.size() : std::ranges::max(changed);

  const auto along = [row](Vector2 v) { return row ? v.X : v.Y; };
  float next = frame.Start;
  // Those before the first change keep their places, so the line goes on from the end of the last
  // of them.
  if (first > 0) next = along(items_[first - 1].Distance) + along(items_[first - 1].Size) + spacing_;
  for (std::size_t i = first; i < items_.size(); ++i) {
    Item& item = items_[i];
    // HeightFor is the width that AskHeights has just given the child.
    const Vector2 own{item.HeightFor, Share(Axis::Vertical, item.Height, room.Y)};
    const Vector2 distance{row ? next : insets_.Left + (room.X - own.X) * side.X,
                           row ? insets_.Top + (room.Y - own.Y) * side.Y : next};
    next = along(distance) + along(own) + spacing_;
    if (item.Distance != distance || item.Size != own) {
      item.Distance = distance;
      item.Size = own;
      Place(*item.Child, distance, own);
    } else if (i >= last) {
      return;  // nor do those behind it move
    }
  }
}

}  // namespace Lumen
