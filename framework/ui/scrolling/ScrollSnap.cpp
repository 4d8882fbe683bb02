/*
 * Makes a scroll view come to rest on whole pages, where each page starts one item further than
 * the last. Buttons, swipes and ChangePage lead to SnapTo, which stores a target and blocks input.
 * AfterUpdates then moves the list there frame by frame, unblocks input and tells its listeners.
 * Sizes and positions are brought up to date before each move, since every page's place is
 * reckoned from the first place and the item size.
 */
#include "framework/ui/scrolling/ScrollSnap.h"

#include <algorithm>
#include <cmath>

#include "base/Classes.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro {

DESCRIBE(ScrollSnap, (Lumen::Component),
         (direction, itemsVisibleAtOnce, autoLayoutItems, linkScrolrectScrollSensitivity, useFastSwipe,
          fastSwipeThreshold, fastSwipeTarget, AnimationSpeed, AnimationTime, nextButton, prevButton,
          DragEnabled, OnScrollStarted, OnScrollEnded, OnInteractionStarted, NextScreen, PreviousScreen,
          ChangePage))

namespace {

constexpr float Near = 2;  // units from its page, where the list jumps to it

// Inactive children are left out, so they neither count towards the pages nor get a size.
std::vector<Lumen::Handle<Lumen::Object>> ItemsOf(const Lumen::RectTransform& list) {
  auto items = list.Owner().Children();
  std::erase_if(items, [](const auto& item) { return !item->Active(); });
  return items;
}

}  // namespace

void ScrollSnap::WhenCreated() {
  scroll_ = Owner().Get<Lumen::ScrollView>();
  list_ = scroll_->Content;
  AllowScrolling(true);
  // The size comes first, because the positions are reckoned with it.
  UpdateListItemsSize();
  UpdateListItemPositions();
  Owner().Transform().SetLocalPosition({});
  const auto turnWith = [this](const Lumen::Handle<Lumen::Button>& button, std::int32_t way) {
    if (!button) return;
    button->Clicked.Add(this, [this, way] {
      // At either end Turn refuses, and no scroll is announced.
      if (Turn(way)) OnScrollStarted.Raise();
    });
  };
  turnWith(nextButton, 1);
  turnWith(prevButton, -1);
}

// The end of a drag doesn't reach who is disabled.
void ScrollSnap::WhenEnabled() {
  // A drag still noted here has lost its end, so the list settles on the nearest page.
  if (drag_) SnapTo(CurrentPage());
}

void ScrollSnap::AfterUpdates() {
  if (!list_) return;
  UpdateListItemsSize();
  UpdateListItemPositions();
  if (drag_) ++drag_->Frames;
  if (!target_) return;
  // Worked out anew in each frame, so a change of size on the way still leads to the right place.
  const Lumen::Vector3 target = PlaceOf(*target_);
  const float part = AnimationSpeed * static_cast<float>(Lumen::FrameTime::Delta());
  // Covers a share of the remaining way: with a speed of 10 and a frame of .02 seconds that is a
  // fifth, so 100 units become 80, then 64. The steps keep shrinking, which is why the last bit is
  // a jump.
  const Lumen::Vector3 now = Lumen::Blend(list_->LocalPosition(), target, part);
  const bool arrives = (target - now).Length() < Near;
  list_->SetLocalPosition(arrives ? target : now);
  if (!arrives) return;
  // Cleared before the event, so a listener can already ask for another page without losing it
  // here.
  target_.reset();
  AllowScrolling(true);
  OnScrollEnded.Raise();
  if (Running()) StartingPage = CurrentPage();  // whoever listens may have moved the items
}

// ---- Items and pages

void ScrollSnap::UpdateListItemsSize() {
  const Lumen::Vector2 view = Owner().Rectangle().Rect().Size();
  // A view 900 wide with 3 items at once gives items of 300.
  itemSize_ = (IsHorizontal() ? view.X : view.Y) / static_cast<float>(ItemsOnPage());
  if (linkScrolrectScrollSensitivity) scroll_->Sensitivity = itemSize_;
  if (!autoLayoutItems) return;
  for (const auto& item : ItemsOf(*list_)) {
    auto element = item->Get<Lumen::LayoutElement>();
    if (!element) element = item->Add<Lumen::LayoutElement>();
    // Its pictures and texts may prefer more than that.
    if (IsHorizontal()) {
      element->SetMinimumWidth(itemSize_);
      element->SetPreferredWidth(itemSize_);
    } else {
      element->SetMinimumHeight(itemSize_);
      element->SetPreferredHeight(itemSize_);
    }
  }
}

void ScrollSnap::UpdateListItemPositions() {
  const Extent now{list_->Rect().Size(), itemSize_};
  // Goes on only when the list's or the items' size has changed; otherwise the list would be
  // thrown back to StartingPage in every frame.
  if (std::exchange(laidOut_, now) == now) return;
  const auto items = static_cast<std::int32_t>(ItemsOf(*list_).size());
  // 5 items with 3 visible make 3 pages, starting at items 0, 1 and 2. Fewer items than fit still
  // make one page, which keeps the clamps below valid.
  pages_ = std::max(items + 1 - ItemsOnPage(), 1);
  const auto show = [this](float part) {
    // Vertically 1 is the top, so the part is turned round.
    scroll_->SetPosition(IsHorizontal() ? Lumen::Vector2{part, 1} : Lumen::Vector2{0, 1 - part});
  };
  // The list has to be at its beginning when first_ is read, as all places are measured from
  // there.
  show(0);
  first_ = list_->LocalPosition();
  const std::int32_t page = std::clamp(StartingPage, 0, pages_ - 1);
  // A page above 0 means at least two pages, so this never divides by zero. Page 1 of 3 is shown
  // at .5.
  if (page > 0) show(static_cast<float>(page) / static_cast<float>(pages_ - 1));
}

// Later pages move the list left or up. The other axis keeps its present value.
Lumen::Vector3 ScrollSnap::PlaceOf(std::int32_t page) const {
  const float way = itemSize_ * static_cast<float>(page);
  Lumen::Vector3 place = list_->LocalPosition();
  if (IsHorizontal()) {
    place.X = first_.X - way;
  } else {
    place.Y = first_.Y + way;
  }
  return place;
}

std::int32_t ScrollSnap::CurrentPage() const {
  if (itemSize_ <= 0) return 0;
  const Lumen::Vector3 place = list_->LocalPosition();
  const float way = IsHorizontal() ? first_.X - place.X : place.Y - first_.Y;
  // Rounds to the nearest page: 620 units at an item size of 300 give page 2. A list pulled beyond
  // its ends counts as the first or last page.
  return std::clamp(static_cast<std::int32_t>(std::nearbyint(way / itemSize_)), 0, pages_ - 1);
}

// ---- Turning pages

bool ScrollSnap::Turn(std::int32_t way) {
  // The number of pages may have changed since the last frame.
  UpdateListItemPositions();
  const std::int32_t page = CurrentPage() + way;
  if (page < 0 || page >= pages_) return false;
  ChangePage(page);
  OnInteractionStarted.Raise(static_cast<float>(way));
  return true;
}

void ScrollSnap::ChangePage(std::int32_t page) {
  if (page < 0 || page >= pages_) return;
  // Kept so that a new layout comes back to this page.
  StartingPage = page;
  SnapTo(page);
}

// Ends a drag in progress and keeps the scroll view and the buttons off until AfterUpdates has
// arrived.
void ScrollSnap::SnapTo(std::int32_t page) {
  target_ = page;
  drag_.reset();
  AllowScrolling(false);
}

void ScrollSnap::AllowScrolling(bool allowed) {
  // With DragEnabled off the scroll view stays disabled, but the buttons still turn pages.
  scroll_->SetEnabled(allowed && DragEnabled);
  AllowButtons(allowed);
}

void ScrollSnap::AllowButtons(bool allowed) {
  for (const auto& button : {nextButton, prevButton}) {
    if (button) button->SetInteractable(allowed);
  }
}

// ---- Dragging

void ScrollSnap::WhenDragged(const Lumen::PointerEvent& event) {
  // While the list is moving to a page, drags are ignored.
  if (!DragEnabled || target_) return;
  if (!drag_) {
    // The first finger owns the drag until it ends, and others are passed over. The page is noted
    // now because a swipe is reckoned from where it began.
    drag_ = {event.Id, event.Position, CurrentPage()};
    AllowButtons(false);
  } else if (drag_->Finger == event.Id) {
    OnInteractionStarted.Raise(drag_->Start.X - event.Position.X);
  }
}

void ScrollSnap::WhenDragEnds(const Lumen::PointerEvent& event) {
  if (!drag_ || drag_->Finger != event.Id) return;
  const Drag drag = *drag_;
  const Lumen::Vector2 moved = event.Position - drag.Start;
  // Positive towards later pages: a pull to the left, or upwards in a vertical list.
  const float way = IsHorizontal() ? -moved.X : moved.Y;
  const bool fast = useFastSwipe && drag.Frames <= fastSwipeTarget &&
                    std::abs(way) > static_cast<float>(fastSwipeThreshold);
  const std::int32_t turn = way > 0 ? 1 : -1;
  // A swipe turns by a whole view: with 3 items visible and 6 pages, page 1 leads to 4, and 4 to
  // the last, 5.
  const std::int32_t page = std::clamp(drag.Page + turn * ItemsOnPage(), 0, pages_ - 1);
  // A slow drag, or a swipe at the end of the list, settles on the page nearest to where it was
  // let go.
  if (!fast || page == drag.Page) return SnapTo(CurrentPage());
  ChangePage(page);
  OnInteractionStarted.Raise(static_cast<float>(turn));
}

}  // namespace Veltro
