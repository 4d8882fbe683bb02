#pragma once

#include <memory>
#include <set>

#include "lumen/ui/RawImage.h"
#include "lumen/web/WebPage.h"

namespace Lumen {

// Shows a page while it is enabled, and gives it the fingers, the wheel and the keys that it gets. The page
// is as large as the object's rectangle in the units of its canvas.
class WebPageView : public RawImage {
 public:
  const Veltro::Ref<WebPage>& Page() const { return page_; }
  void SetPage(Veltro::Ref<WebPage> page);

 protected:
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachFrame() override;
  void AfterUpdates() override;
  void Build(Mesh2D& mesh, const Place& place) override;

 private:
  void Take(const Input::Happening& happening);

  Veltro::Ref<WebPage> page_;
  std::set<int> fingers_;  // that went down here
  std::shared_ptr<void> keys_;
};

}  // namespace Lumen
