#pragma once

#include <boost/describe/enum.hpp>

#include "lumen/scene/BoundEvent.h"
#include "lumen/ui/Selectable.h"

namespace Lumen {

class RectTransform;

enum class BarDirection : std::int32_t { LeftToRight, BottomToTop };
BOOST_DESCRIBE_ENUM(BarDirection, LeftToRight, BottomToTop)

// A handle that slides along its object's rectangle. A scroll view that names the bar moves with it.
class Scrollbar : public Selectable, public IDragHandler {
 public:
  Lumen::Handle<RectTransform> Handle;

  // Raised when the value has really changed, also when code sets it.
  BoundEvent<float> Changed;

  BarDirection Direction() const { return direction_; }
  void SetDirection(BarDirection direction);
  float Value() const { return value_; }
  void SetValue(float value);  // held in 0..1
  float Size() const { return size_; }
  void SetSize(float size);  // the handle's share of the bar

  void WhenGripped(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;

 protected:
  void WhenEnabled() override;

 private:
  float ShareAt(const PointerEvent& event) const;
  void PlaceHandle();

  BarDirection direction_ = BarDirection::LeftToRight;
  float value_ = 0;
  float size_ = .2f;
  float grip_ = 0;  // where on the handle the finger is, as a share of the bar
};

}  // namespace Lumen
