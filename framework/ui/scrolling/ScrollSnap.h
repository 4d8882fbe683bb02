#pragma once

#include <algorithm>
#include <boost/describe/enum.hpp>
#include <optional>

#include "lumen/scene/BoundEvent.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"
#include "lumen/ui/PointerEvent.h"

namespace Lumen {
class Button;
class RectTransform;
class ScrollView;
}  // namespace Lumen

namespace Veltro {

enum class ScrollDirection : std::int32_t { Horizontal, Vertical };
BOOST_DESCRIBE_ENUM(ScrollDirection, Horizontal, Vertical)

// Lets the scroll view beside it come to rest on whole pages only. A page is as large as the view, and each
// item begins one.
class ScrollSnap : public Lumen::Component, public Lumen::IDragHandler {
 public:
  ScrollDirection direction = ScrollDirection::Horizontal;
  std::int32_t itemsVisibleAtOnce = 1;
  bool autoLayoutItems = true;                  // items get the size that fills a page
  bool linkScrolrectScrollSensitivity = false;  // a notch of the wheel moves the list by an item
  bool useFastSwipe = true;                     // a quick drag turns the page, however short it is
  std::int32_t fastSwipeThreshold = 100;        // but longer than these pixels
  std::int32_t fastSwipeTarget = 10;            // and within these frames
  float AnimationSpeed = 10;
  float AnimationTime = 1;  // nothing uses it, but templates store it
  Lumen::Handle<Lumen::Button> nextButton;
  Lumen::Handle<Lumen::Button> prevButton;
  bool DragEnabled = true;

  Lumen::BoundEvent<> OnScrollStarted;  // by a button
  Lumen::BoundEvent<> OnScrollEnded;    // the list rests on a page
  // 1 or -1 when a page is turned; how far the finger has gone to the left while it drags.
  Lumen::BoundEvent<float> OnInteractionStarted;

  std::int32_t StartingPage = 1;  // shown whenever the items have got new places

  std::int32_t Pages() const { return pages_; }
  std::int32_t CurrentPage() const;
  void NextScreen() { Turn(1); }
  void PreviousScreen() { Turn(-1); }
  void ChangePage(std::int32_t page);  // one that doesn't exist changes nothing

  // Each frame does both.
  void UpdateListItemsSize();
  void UpdateListItemPositions();

  void WhenDragged(const Lumen::PointerEvent& event) override;
  void WhenDragEnds(const Lumen::PointerEvent& event) override;

 protected:
  void WhenCreated() override;
  void WhenEnabled() override;
  void AfterUpdates() override;

 private:
  struct Drag {
    int Finger;
    Lumen::Vector2 Start;
    std::int32_t Page;
    std::int32_t Frames = 0;
  };
  // On what the places of the pages hang.
  struct Extent {
    Lumen::Vector2 List;
    float Item = 0;

    bool operator==(const Extent&) const = default;
  };

  bool IsHorizontal() const { return direction == ScrollDirection::Horizontal; }
  std::int32_t ItemsOnPage() const { return std::max(itemsVisibleAtOnce, 1); }
  Lumen::Vector3 PlaceOf(std::int32_t page) const;
  bool Turn(std::int32_t way);
  void SnapTo(std::int32_t page);
  void AllowScrolling(bool allowed);
  void AllowButtons(bool allowed);

  Lumen::Handle<Lumen::ScrollView> scroll_;
  Lumen::Handle<Lumen::RectTransform> list_;
  float itemSize_ = 0;
  std::int32_t pages_ = 1;
  Lumen::Vector3 first_;  // where the list is on page 0
  Extent laidOut_;
  std::optional<Drag> drag_;
  std::optional<std::int32_t> target_;  // the page to which it moves
};

}  // namespace Veltro
