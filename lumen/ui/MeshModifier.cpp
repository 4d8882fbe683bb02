/*
 * Graphics beside a modifier are built anew when it is switched on or off, and Shadow adds to
 * their mesh, behind what they drew.
 */
#include "lumen/ui/MeshModifier.h"

#include "base/Classes.h"
#include "lumen/drawing/Effects.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Graphic.h"
#include "lumen/ui/Shadow.h"

namespace Lumen {

DESCRIBE(MeshModifier, (Component), ())
DESCRIBE(Shadow, (MeshModifier), (Color, Distance))

void MeshModifier::Rebuild() {
  for (const auto& graphic : Owner().GetAll<Graphic>()) {
    if (graphic) graphic->Rebuild();  // it may have ended already
  }
}

void Shadow::Modify(Mesh2D& mesh, const Rect&) { AddBehind(mesh, {Distance}, Color); }

}  // namespace Lumen
