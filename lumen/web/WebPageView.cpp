/*
 * Each frame the view hands the input to its page, and after the updates it takes the page's
 * picture as its own texture. Fingers pass through Take, which drops those that don't belong here
 * and moves the rest into the page's coordinates. Keys come by way of keys_ and go on unchanged.
 * The page is shown or hidden as the view is enabled or disabled.
 */
#include "lumen/web/WebPageView.h"

#include <cmath>
#include <utility>

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(WebPageView, (RawImage), ())

void WebPageView::SetPage(Veltro::Ref<WebPage> page) {
  if (page == page_) return;
  if (page_) page_->SetShown(false);
  page_ = std::move(page);
  fingers_.clear();
  // The old page's picture must not stand for the new one. Build draws nothing until AfterUpdates
  // has fetched another.
  SetTexture(nullptr);
  if (page_) page_->SetShown(Running());
}

void WebPageView::WhenEnabled() {
  RawImage::WhenEnabled();
  keys_ = Input::TakeKeys();
  Input::SetTyping(true);
  if (page_) page_->SetShown(true);
}

void WebPageView::WhenDisabled() {
  RawImage::WhenDisabled();
  keys_ = nullptr;
  Input::SetTyping(false);
  fingers_.clear();
  if (page_) page_->SetShown(false);
}

void WebPageView::EachFrame() {
  if (!page_) return;
  const auto events = EventSystem::Current();
  if (events && events->Running()) {
    for (const Input::Happening& happening : Input::Frame()) Take(happening);
  }
  for (const Input::Happening& key : Input::KeysOf(keys_)) page_->Feed(key);
}

void WebPageView::Take(const Input::Happening& happening) {
  using Kind = Input::Happening::Kind;
  if (happening.What == Kind::Key || happening.What == Kind::Text) return;
  if (!fingers_.contains(happening.Finger)) {
    // A finger that went down elsewhere never belongs to the page. The mouse may also hover.
    const bool mayBegin = happening.What == Kind::Down || happening.Finger == Input::Mouse;
    // A finger that is already in fingers_ skips this test, so a drag that leaves the object still
    // reaches the page, and so does its Up.
    if (!mayBegin || EventSystem::HitAt(happening.Position) != &Owner()) return;
  }
  if (happening.What == Kind::Down) fingers_.insert(happening.Finger);
  if (happening.What == Kind::Up) fingers_.erase(happening.Finger);
  const RectTransform& rectangle = Owner().Rectangle();
  Input::Happening placed = happening;
  // The page counts from the rectangle's minimum corner: with Min at (-320, -180), the local point
  // (0, 0) becomes (320, 180).
  placed.Position = rectangle.ToLocal(happening.Position).Flat() - rectangle.Rect().Min();
  page_->Feed(placed);
}

void WebPageView::AfterUpdates() {
  if (!page_) return;
  const Rect area = Owner().Rectangle().Rect();
  const auto whole = [](float side) { return static_cast<int>(std::lround(side)); };
  page_->SetSize(whole(area.Width), whole(area.Height));
  SetTexture(page_->Picture());
}

// Until the first picture has come, what lies below is seen, and no white area.
void WebPageView::Build(Mesh2D& mesh, const Place& place) {
  if (Texture()) RawImage::Build(mesh, place);
}

}  // namespace Lumen
