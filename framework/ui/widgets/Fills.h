#pragma once

#include <vector>

#include "lumen/scene/Component.h"

namespace Lumen {
class Image;
class Object;
}  // namespace Lumen

namespace Veltro {

// A bar of several images that fill one after the other. What is full glows.
class UIMultiFill : public Lumen::Component {
 public:
  std::vector<Lumen::Handle<Lumen::Image>> Fills;
  std::vector<Lumen::Handle<Lumen::Object>> Glows;

  void Fill(float amount);
};

// The same without a glow. Clips may change its amount.
class MultiUIImageFillController : public Lumen::Component {
 public:
  std::vector<Lumen::Handle<Lumen::Image>> _imageFills;
  float _totalFillAmount = 0;

  void UpdateTotalFill(float total);
  float GetTotalFill() const { return _totalFillAmount; }

 protected:
  void EachFrame() override;
};

// A bar that is as long as it is full.
class RectTransformFill : public Lumen::Component {
 public:
  float _fill = 0;
  float MinFill = 0;  // so much of it always shows

  float Fill() const { return _fill; }
  void SetFill(float fill);

 protected:
  void WhenEnabled() override { SetFill(_fill); }
};

}  // namespace Veltro
