#pragma once

#include "lumen/scene/Component.h"
#include "lumen/ui/Layout.h"

namespace Lumen {

// What its object wants from the layout that places it. Each value that isn't None counts instead of what the
// object's other components would like.
class LayoutElement : public Component {
 public:
  static constexpr float None = LayoutSource::None;

  // The layout above leaves the object alone.
  bool Ignored() const { return ignored_; }
  void SetIgnored(bool ignored);

  float MinimumWidth() const { return width_.Minimum; }
  void SetMinimumWidth(float width) { Set(width_.Minimum, width); }
  float MinimumHeight() const { return height_.Minimum; }
  void SetMinimumHeight(float height) { Set(height_.Minimum, height); }
  float PreferredWidth() const { return width_.Preferred; }
  void SetPreferredWidth(float width) { Set(width_.Preferred, width); }
  float PreferredHeight() const { return height_.Preferred; }
  void SetPreferredHeight(float height) { Set(height_.Preferred, height); }
  // Its share of the room that is left.
  float FlexibleWidth() const { return width_.Flexible; }
  void SetFlexibleWidth(float share) { Set(width_.Flexible, share); }
  float FlexibleHeight() const { return height_.Flexible; }
  void SetFlexibleHeight(float share) { Set(height_.Flexible, share); }

 protected:
  void WhenEnabled() override;
  void WhenDisabled() override;

 private:
  friend class RectTransform;

  void Set(float& value, float to);
  void Changed();

  Wish width_{None, None, None};
  Wish height_{None, None, None};
  bool ignored_ = false;
};

}  // namespace Lumen
