#pragma once

#include "games/engineclient/render/BasePoolable.h"
#include "games/engineclient/render/RenderCommands.h"

namespace Veltro {

class MaterialsFactory;

// A text. Its glyphs are parts of textures.
class Text2d final : public BasePoolable {
 public:
  Text2d(std::uint32_t id, const Lumen::Handle<Lumen::Object>& root);

  void Update(Text2dCommand& command, const MaterialsFactory& catalogue);

 private:
  // Where a texture is missing, it keeps the glyphs that it has.
  void UpdateMesh(Text2dCommand& command, const MaterialsFactory& catalogue);
};

}  // namespace Veltro
