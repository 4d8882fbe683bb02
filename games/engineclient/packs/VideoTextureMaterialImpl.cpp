/*
 * Decodes one video into one texture. Create reads the encoded video from the pack and opens it
 * once to learn its size and number of frames; the decoder that plays is opened later, by
 * Initialize or by SetFrame, and dropped by Uninitialize. Clones share the encoded video, but have
 * their own decoder and texture.
 */
#include "games/engineclient/packs/VideoTextureMaterialImpl.h"

#include <algorithm>

#include "base/Exception.h"
#include "base/Format.h"
#include "core/log/Log.h"
#include "games/engineclient/packs/FFMPEGLib.h"
#include "games/engineclient/packs/StringHash.h"

namespace Veltro {
namespace {

constexpr std::uint32_t NominalFramerate = 30;

NativeVideo Open(const std::string& stream) {
  return NativeVideo(
      NativeEntryPoints::VD_createDecoder(stream.data(), static_cast<std::int32_t>(stream.size())));
}

}  // namespace

Ref<VideoTextureMaterialImpl> VideoTextureMaterialImpl::Create(const DeserializerNode& node,
                                                               BufferedFileStream& stream) {
  FFMPEGLib::initialize();
  const auto number = [&node](std::uint32_t name) { return node.Need(name).AsUint32(); };
  const DeserializerAttribute& file = node.Need(StringHash::File);
  const auto video = MakeRef<const Video>(Video{
      .Hash = number(StringHash::Hash),
      .Width = number(StringHash::ScaledWidth),
      .Height = number(StringHash::ScaledHeight),
      .ScaledFrameRate = number(StringHash::ScaledFramerate),
      .EncodedStream = stream.ReadBytes(file.AsFileSize, file.AsFileOffset),
  });

  const NativeVideo opened = Open(video->EncodedStream);
  // Copied, since the decoder that tells them is let go when Create returns.
  const FFMPEGDecoderParams params = *NativeEntryPoints::VD_getDecoderParams(opened.get());
  // Having no frames is no error here, and an empty stream doesn't even bring a warning. The sizes
  // are signed on one side and unsigned on the other, hence cmp_not_equal.
  if (params.Frames == 0) {
    if (!video->EncodedStream.empty()) Log::Warn("VideoTextureMaterialImpl", "Could not decode video");
  } else if (std::cmp_not_equal(params.Width, video->Width) ||
             std::cmp_not_equal(params.Height, video->Height)) {
    throw FormatException(Format("A video of {0}x{1} pixels is declared with {2}x{3}", params.Width,
                                 params.Height, video->Width, video->Height));
  }
  return MakeRef<VideoTextureMaterialImpl>(video, params);
}

// Without a frame there is nothing but a transparent pixel to show.
VideoTextureMaterialImpl::VideoTextureMaterialImpl(Ref<const Video> video, const FFMPEGDecoderParams& params)
    : video_(std::move(video)),
      params_(params),
      texture_(MakeRef<Lumen::Texture>(std::max(params.Width, 1), std::max(params.Height, 1))) {}

Ref<VideoTextureMaterialImpl> VideoTextureMaterialImpl::Clone() const {
  return MakeRef<VideoTextureMaterialImpl>(video_, params_);
}

std::uint32_t VideoTextureMaterialImpl::FrameRateScale() const {
  // Whole division: a rate of 15 gives 2, 25 gives 1, 60 gives 0, and 0 counts as 30 and gives 1.
  return NominalFramerate / (video_->ScaledFrameRate ? video_->ScaledFrameRate : NominalFramerate);
}

void VideoTextureMaterialImpl::Initialize() {
  if (decoder_ || params_.Frames == 0) return;
  decoder_ = Open(video_->EncodedStream);
  // frame_ still tells what the texture holds, but no longer where the decoder stands.
  HasEverPlayed = false;
}

void VideoTextureMaterialImpl::SetFrame(std::int32_t frame) {
  Initialize();
  // Comes before the early return, so that showing the same frame again reserves the texture too.
  Locked = true;
  HasEverPlayed = true;
  if (frame == frame_) return;
  frame_ = frame;
  const std::uint8_t* pixels = NativeEntryPoints::VD_decodeToFrame(decoder_.get(), frame);
  const std::size_t size = std::size_t{Lumen::Texture::BytesPerPixel} * params_.Width * params_.Height;
  // Without pixels the texture keeps the picture it had.
  if (pixels) texture_->SetPixels({pixels, size});
}

void VideoTextureMaterialImpl::Dispose() {
  texture_->Destroy();
  Uninitialize();
}

}  // namespace Veltro
