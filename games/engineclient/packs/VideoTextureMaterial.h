#pragma once

#include <cstdint>
#include <vector>

#include "games/engineclient/packs/IMaterial.h"
#include "games/engineclient/packs/TovianDeserializer.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {

class VideoTextureMaterialImpl;

// A video that shows whichever frame is asked for. Decoding goes forward, so it has a second decoder for
// those who are elsewhere in it.
class VideoTextureMaterial final : public IMaterial {
 public:
  static constexpr std::size_t maxInstances = 2;

  VideoTextureMaterial(const DeserializerNode& node, BufferedFileStream& stream);
  ~VideoTextureMaterial() override;

  std::uint32_t Hash() const;
  std::uint32_t Width() const;
  std::uint32_t Height() const;
  std::uint32_t FrameRateScale() const;  // frames of the engine for one of the video; 0 when it is faster
  std::int32_t NumFrames() const;

  // Afterwards the material is the texture that shows it, maybe another one than before.
  void SetFrame(std::int32_t frame);
  const Ref<Lumen::Texture>& MyMaterial() const;

  // A user begins or ceases to show it. Without one it needs no decoder.
  void IncrementRefs();
  void DecementRefs();
  void Unlock();  // all that is drawn at once has asked for its frames
  void Dispose() override;

 private:
  Ref<VideoTextureMaterialImpl> Choose(std::int32_t frame);

  std::vector<Ref<VideoTextureMaterialImpl>> implementations_;
  Ref<VideoTextureMaterialImpl> active_;  // the one that has served last
  std::int32_t refCount_ = 0;
};

}  // namespace Veltro
