#pragma once

#include <vector>

#include "lumen/scene/Object.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class RectTransform;
class ScrollView;
}  // namespace Lumen

namespace Veltro {

class PaginationIndicator;

// A row of dots, one for each page. Where it knows a scroll view with its content and viewport, it follows
// them by itself; else a view says how many pages there are and which is the present one.
class ScrollerPagination : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Object> IndicatorPrefab;  // with a PaginationIndicator
  Lumen::ExplicitHandle<Lumen::ScrollView> Scroller;
  Lumen::ExplicitHandle<Lumen::RectTransform> Content;
  Lumen::ExplicitHandle<Lumen::RectTransform> Viewport;

  // A single page has no dot.
  void SetPageCount(std::int32_t totalPages, std::int32_t defaultPage);
  std::int32_t CurrentPage() const { return currentPage_; }
  void SetCurrentPage(std::int32_t index);  // held within the pages; a negative one hides all dots

 protected:
  void WhenCreated() override;

 private:
  void WhenScrolled(Lumen::Vector2 position);

  std::vector<Lumen::Handle<PaginationIndicator>> indicators_;
  std::int32_t currentPage_ = 0;
  Lumen::Vector2 widths_{-1, -1};  // of content and viewport, when the pages were counted; at first none
};

// The same, but the present dot appears anew each time that the row does.
class ScrollerPaginationExtention : public ScrollerPagination {
 protected:
  void WhenEnabled() override;
};

}  // namespace Veltro
