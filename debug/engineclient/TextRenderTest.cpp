#include "debug/engineclient/TextRenderTest.h"

#include "base/Classes.h"
#include "base/Format.h"
#include "games/engineclient/render/Text2d.h"
#include "lumen/drawing/MeshRenderer.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"

namespace Veltro {

DESCRIBE(TextRenderTest, (Lumen::Component), (Materials))

Lumen::Handle<Lumen::Object> TextRenderTest::GenerateTextObject(const Text2dCommand& command) const {
  const auto object = Lumen::Object::Make(Format("TestTextSurface{0}", command.ElementId));
  object->Add<Lumen::MeshRenderer>();
  UpdateTextMesh(*object, command);
  return object;
}

void TextRenderTest::UpdateTextMesh(Lumen::Object& object, const Text2dCommand& command) const {
  if (!command.Dirty) return;
  Text2d::UpdateMeshes(command, *Materials, object.Get<Lumen::MeshRenderer>()->Meshes);
  object.Transform().SetLocalPosition({command.Position.X, -command.Position.Y, command.Position.Z});
  object.Transform().SetLocalScale(command.Scale);
}

}  // namespace Veltro
