#pragma once

#include "games/engineclient/render/BasePoolable.h"
#include "games/engineclient/render/RenderCommands.h"

namespace Veltro {

class MaterialsFactory;

// A text. Its glyphs are parts of textures.
class Text2d final : public BasePoolable {
 public:
  Text2d(std::uint32_t id, const Lumen::Handle<Lumen::Object>& root);

  // Where a texture is missing, it keeps the glyphs that it has.
  void Update(Text2dCommand& command, const MaterialsFactory& catalogue);

  // Shows the glyphs that the command has read, with a mesh for each texture. If one of those is missing,
  // nothing changes.
  static void UpdateMeshes(const Text2dCommand& command, const MaterialsFactory& catalogue,
                           std::vector<Lumen::Mesh2D>& meshes);
};

}  // namespace Veltro
