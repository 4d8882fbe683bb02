#pragma once

#include <cstdint>

#include "games/engineclient/packs/DeserializerNode.h"
#include "games/engineclient/packs/IMaterial.h"

namespace Veltro {

// Pictures that follow each other, each a part of a texture.
class ImageSequence final : public IMaterial {
 public:
  static Ref<ImageSequence> Create(const DeserializerNode& node);

  std::uint32_t Hash = 0;
  std::uint32_t Frames = 0;
  List<std::uint32_t> Sequence;     // for each frame its texture
  List<Lumen::Rect> SequenceRects;  // and the part of it

  void Dispose() override {}
};

}  // namespace Veltro
