#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class Object;
}

namespace Veltro {

// A row that is higher and shows other things while it is selected. It needs a layout element beside it.
class LayoutElementHeightToggle : public Lumen::Component {
 public:
  bool _isSelected = false;
  float _unselectedHeight = 0;
  float _selectedHeight = 0;
  Lumen::Handle<Lumen::Object> _selectedContainer;
  Lumen::Handle<Lumen::Object> _unselectedContainer;

  void SetSelected() { Select(true); }
  void SetUnselected() { Select(false); }

 protected:
  void WhenStarted() override { Select(_isSelected); }

 private:
  void Select(bool selected);
};

}  // namespace Veltro
