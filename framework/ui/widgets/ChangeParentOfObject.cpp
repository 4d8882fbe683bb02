/*
 * Finds an object by its path, fixes its size, hangs it under a new parent and, if asked to, sorts
 * its canvas anew.
 */
#include "framework/ui/widgets/ChangeParentOfObject.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(ChangeParentOfObject, (Lumen::Component),
         (_mainParentTransform, _objectName, _newParentTransform, _changeSortingLayer, _newSortingLayer,
          _newSortingOrder, ChangeParent))

void ChangeParentOfObject::ChangeParent() {
  const auto object = _mainParentTransform->Owner().Find(_objectName);
  Lumen::RectTransform& rectangle = object->Rectangle();
  // Read before the anchors move, as their change may alter the rectangle. Once both anchors meet
  // in one point, the size no longer depends on the parent.
  const Lumen::Vector2 size = rectangle.Rect().Size();
  rectangle.SetAnchorMin({.5f, .5f});
  rectangle.SetAnchorMax({.5f, .5f});
  rectangle.SetSizeDelta(size);
  object->SetParent(&_newParentTransform->Owner());
  // An object without a canvas can be moved too, as long as no sorting is wanted.
  if (!_changeSortingLayer) return;
  const auto canvas = object->Get<Lumen::Canvas>();
  canvas->SortingLayer = _newSortingLayer;
  canvas->Order = _newSortingOrder;
}

}  // namespace Veltro
