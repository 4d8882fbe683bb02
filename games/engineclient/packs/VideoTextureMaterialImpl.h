#pragma once

#include <cstdint>
#include <string>

#include "games/engineclient/packs/IMaterial.h"
#include "games/engineclient/packs/NativeEntryPoints.h"
#include "games/engineclient/packs/TovianDeserializer.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {

// One decoder of a video, and a texture with the frame that it decoded last.
class VideoTextureMaterialImpl final : public IMaterial {
 public:
  // A video as its pack has it.
  struct Video {
    std::uint32_t Hash = 0;
    std::uint32_t Width = 0;
    std::uint32_t Height = 0;
    std::uint32_t ScaledFrameRate = 0;  // frames a second; 0 is the engine's own rate
    std::string EncodedStream;
  };

  // Throws when the frames have another size than the pack says.
  static Ref<VideoTextureMaterialImpl> Create(const DeserializerNode& node, BufferedFileStream& stream);
  VideoTextureMaterialImpl(Ref<const Video> video, const FFMPEGDecoderParams& params);
  Ref<VideoTextureMaterialImpl> Clone() const;

  const Video& Source() const { return *video_; }
  std::uint32_t FrameRateScale() const;
  std::int32_t NumFrames() const { return params_.Frames; }  // 0: it can't be decoded
  const Ref<Lumen::Texture>& MyMaterial() const { return texture_; }

  void Initialize();  // gives it its decoder
  void Uninitialize() { decoder_.reset(); }
  std::int32_t Frame() const { return frame_; }  // -1 before the first
  void SetFrame(std::int32_t frame);             // below the number of frames
  void Dispose() override;

  bool Locked = false;         // it has served a sprite of the message that is being drawn
  bool HasEverPlayed = false;  // since it got its decoder

 private:
  const Ref<const Video> video_;
  const FFMPEGDecoderParams params_;
  const Ref<Lumen::Texture> texture_;
  NativeVideo decoder_;
  std::int32_t frame_ = -1;
};

}  // namespace Veltro
