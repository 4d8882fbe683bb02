#pragma once

#include "lumen/drawing/Mesh2D.h"
#include "lumen/scene/Component.h"

namespace Lumen {

// A component that changes what the graphic beside it draws, each time that has been built.
class MeshModifier : public Component {
 protected:
  friend class Graphic;

  // The area is the object's rectangle, around its pivot.
  virtual void Modify(Mesh2D& mesh, const Rect& area) = 0;

  // To be called when it would now do something else.
  void Rebuild();

  void WhenEnabled() override { Rebuild(); }
  void WhenDisabled() override { Rebuild(); }
};

}  // namespace Lumen
