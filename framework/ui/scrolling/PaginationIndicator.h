#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class Animator;
}

namespace Veltro {

// A dot that stands for a page. Its animator's flag "IsShowing" tells whether that is the present one.
class PaginationIndicator : public Lumen::Component {
 public:
  static constexpr int CreationOrder = 1;  // behind the animator, which forgets its flags while it rests

  Lumen::Handle<Lumen::Animator> Animator;

  void Show() { Set(true); }
  void Hide() { Set(false); }

 protected:
  void WhenEnabled() override;

 private:
  void Set(bool showing);

  bool isShowing_ = false;
};

}  // namespace Veltro
