#pragma once

#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/render/RenderCommands.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// Draws texts by themselves, without the page that sends them.
class TextRenderTest final : public Lumen::Component {
 public:
  Lumen::Handle<MaterialsFactory> Materials;

  Lumen::Handle<Lumen::Object> GenerateTextObject(const Text2dCommand& command) const;
  // Does nothing unless the command is dirty.
  void UpdateTextMesh(Lumen::Object& object, const Text2dCommand& command) const;
};

}  // namespace Veltro
