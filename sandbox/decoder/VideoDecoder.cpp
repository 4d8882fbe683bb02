/*
 * Plain C functions through which a caller opens, reads and destroys videos and sounds by their
 * pointers. Both opening functions go through one template, which turns a constructor's exception
 * into a null handle. The video functions accept that null, while the sound functions that ask or
 * decode follow the pointer at once, so a caller has to check a sound before using it.
 */
#include <algorithm>
#include <array>
#include <exception>

#include "sandbox/decoder/Sound.h"
#include "sandbox/decoder/Video.h"

namespace VideoDecoder {
namespace {

// No exception may leave the library. What can't be decoded has no handle.
template <class Decoder>
Decoder* Open(const std::uint8_t* bytes, std::int32_t count) {
  try {
    // A negative count becomes an empty span. Cast without the max, -1 would turn into a huge
    // size.
    return new Decoder({bytes, static_cast<std::size_t>(std::max(count, 0))});
  } catch (const std::exception&) {
    return nullptr;
  }
}

// The library keeps its position in place, which has to start as null, and ends its list with a
// null pointer.
std::int32_t Count(const auto* (*next)(void**)) {
  std::int32_t count = 0;
  for (void* place = nullptr; next(&place);) ++count;
  return count;
}

}  // namespace
}  // namespace VideoDecoder

using VideoDecoder::Sound;
using VideoDecoder::Video;

extern "C" {

// Versions of the decoders, and how many kinds of streams and files they know.
const std::int32_t* VD_initFFMPEG() {
  // Static, because the caller gets a pointer that must outlive this call. The lists are counted
  // at the first call only.
  static const std::array<std::int32_t, 4> facts{LIBAVCODEC_VERSION_MAJOR, LIBAVCODEC_VERSION_MINOR,
                                                 VideoDecoder::Count(av_codec_iterate),
                                                 VideoDecoder::Count(av_demuxer_iterate)};
  return facts.data();
}

Video* VD_createDecoder(const std::uint8_t* bytes, std::int32_t count) {
  return VideoDecoder::Open<Video>(bytes, count);
}

const Video::Facts* VD_getDecoderParams(const Video* video) {
  // A null video reports zeros, so a loop over its frames does nothing.
  static constexpr Video::Facts None;
  return video ? &video->About() : &None;
}

const std::uint8_t* VD_decodeToFrame(Video* video, std::int32_t frame) {
  return video ? video->Decode(frame) : nullptr;
}

void VD_destroyDecoder(Video* video) { delete video; }

Sound* audio_openDecoder(const std::uint8_t* bytes, std::int32_t count) {
  return VideoDecoder::Open<Sound>(bytes, count);
}

std::int32_t audio_sampleRate(const Sound* sound) { return sound->Rate(); }
std::int32_t audio_channels(const Sound* sound) { return sound->Channels(); }
std::int32_t audio_cells(const Sound* sound) { return sound->Cells(); }
std::int32_t audio_bitDepth(const Sound* sound) { return sound->BitDepth(); }
std::int32_t audio_decodeNextFrame(Sound* sound) { return sound->Next(); }
const float* audio_getDecodedSamples(const Sound* sound, std::int32_t) { return sound->Values(); }
void audio_seekStart(Sound* sound) { sound->Restart(); }
void audio_closeDecoder(Sound* sound) { delete sound; }

}  // extern "C"
