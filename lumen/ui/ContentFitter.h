#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {

// Gives its object the size that its components would like, so that a title is as wide as its text and the
// content of a scroll view as high as its rows. A layout that sizes the object has the last word.
class ContentFitter : public Component {
 public:
  bool Width() const { return width_; }
  void SetWidth(bool fits) { Set(width_, fits); }
  bool Height() const { return height_; }
  void SetHeight(bool fits) { Set(height_, fits); }

 protected:
  void WhenEnabled() override;
  void WhenDisabled() override;

 private:
  void Set(bool& fits, bool to);

  bool width_ = true;
  bool height_ = true;
};

}  // namespace Lumen
