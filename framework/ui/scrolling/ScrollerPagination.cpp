/*
 * Keeps a row of dots in step with the number of pages and the present one. With a scroll view,
 * its changes reach WhenScrolled, which recounts the pages if a width is new and then finds the
 * page from the position. Without one, callers use SetPageCount and SetCurrentPage.
 */
#include "framework/ui/scrolling/ScrollerPagination.h"

#include <algorithm>
#include <cmath>

#include "base/Classes.h"
#include "framework/ui/scrolling/PaginationIndicator.h"
#include "lumen/assets/Template.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro {

DESCRIBE(ScrollerPagination, (Lumen::Component), (IndicatorPrefab, Scroller, Content, Viewport))
DESCRIBE(ScrollerPaginationExtention, (ScrollerPagination), ())

namespace {

// Content of 2500 in a viewport of 1000 gives ceil(2.499) = 3 pages, 1000.4 gives ceil(.9994) = 1.
// A viewport without width would divide by zero, so it counts as one page.
std::int32_t PagesOf(float content, float viewport) {
  if (viewport < 1) return 1;
  constexpr float Rounding = .001f;  // of the layout; it makes no page
  return std::max(1, static_cast<std::int32_t>(std::ceil(content / viewport - Rounding)));
}

}  // namespace

void ScrollerPagination::WhenCreated() {
  if (!Scroller || !Content || !Viewport) return;
  Scroller->Changed.Add(this, &ScrollerPagination::WhenScrolled);
  WhenScrolled(Scroller->Position());
}

void ScrollerPagination::SetPageCount(std::int32_t totalPages, std::int32_t defaultPage) {
  const auto before = std::ssize(indicators_);
  while (std::ssize(indicators_) < totalPages) {
    const auto indicator = Lumen::Instantiate(IndicatorPrefab, &Owner())->Get<PaginationIndicator>();
    if (!indicator) throw Exception("IndicatorPrefab must have a PaginationIndicator component attached!");
    indicators_.push_back(indicator);
  }
  while (std::ssize(indicators_) > std::max(totalPages, 0)) {
    indicators_.back()->Owner().Destroy();
    indicators_.pop_back();
  }
  if (totalPages == 1) indicators_.front()->Owner().SetActive(false);
  // A lone dot was switched off, so it must come back before it can be one of several.
  if (totalPages > 1 && before == 1) {
    indicators_.front()->Owner().SetActive(true);
    indicators_.front()->Hide();
  }
  if (!indicators_.empty()) SetCurrentPage(defaultPage);
}

void ScrollerPagination::SetCurrentPage(std::int32_t index) {
  currentPage_ = std::min(index, static_cast<std::int32_t>(indicators_.size()) - 1);
  for (std::int32_t i = 0; i < std::ssize(indicators_); ++i) {
    if (i == currentPage_) {
      indicators_[i]->Show();
    } else {
      indicators_[i]->Hide();
    }
  }
}

void ScrollerPagination::WhenScrolled(Lumen::Vector2 position) {
  const Lumen::Vector2 widths{Content->Rect().Width, Viewport->Rect().Width};
  if (std::exchange(widths_, widths) != widths) SetPageCount(PagesOf(widths.X, widths.Y), currentPage_);
  const float last = static_cast<float>(indicators_.size()) - 1;
  // Scrolling beyond the ends is clamped. Four dots at .5 give 1.5, and nearbyint takes a half to
  // the even number, page 2.
  const auto page = static_cast<std::int32_t>(std::nearbyint(std::clamp(position.X, 0.f, 1.f) * last));
  if (page != currentPage_) SetCurrentPage(page);
}

// Hiding all dots first makes Show follow a Hide; otherwise the present dot would get Show while
// it is shown already.
void ScrollerPaginationExtention::WhenEnabled() {
  const std::int32_t page = CurrentPage();
  SetCurrentPage(-1);
  SetCurrentPage(page);
}

}  // namespace Veltro
