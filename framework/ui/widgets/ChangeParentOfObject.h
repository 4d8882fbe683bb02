#pragma once

#include <string>

#include "lumen/scene/Component.h"

namespace Lumen {
class RectTransform;
}

namespace Veltro {

// Moves an object to another place of the tree, for instance out of a panel that goes, or in front of it.
class ChangeParentOfObject : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::RectTransform> _mainParentTransform;
  std::string _objectName;  // its path below the main parent
  Lumen::Handle<Lumen::RectTransform> _newParentTransform;
  bool _changeSortingLayer = false;  // of the object's canvas
  std::string _newSortingLayer;
  std::int32_t _newSortingOrder = 0;

  void ChangeParent();
};

}  // namespace Veltro
