#pragma once

#include <atomic>
#include <cstdint>
#include <memory>

#include "lumen/device/NativeLibrary.h"

namespace Veltro {

struct FFMPEGParams {
  std::int32_t MajorVersion = 0;
  std::int32_t MinorVersion = 0;
  std::int32_t NumDecoders = 0;
  std::int32_t NumFormats = 0;
};

struct FFMPEGDecoderParams {
  std::int32_t Width = 0;
  std::int32_t Height = 0;
  std::int32_t Frames = 0;  // 0: it can't be decoded
};

// A function of the media decoder. Calling it throws where that didn't come with the app.
template <class Function>
class EntryPoint;

template <class Result, class... Arguments>
class EntryPoint<Result(Arguments...)> {
 public:
  constexpr explicit EntryPoint(const char* name) : name_(name) {}

  Result operator()(Arguments... arguments) const {
    auto function = function_.load();
    if (!function) {
      function_ = function = Lumen::NativeLibrary::Find<Result(Arguments...)>("VideoDecoder", name_);
    }
    return function(arguments...);
  }

 private:
  const char* name_;
  mutable std::atomic<Result (*)(Arguments...)> function_ = nullptr;
};

// The decoder of videos and sounds, a native library. The bytes that it opens have to stay until it has
// closed them, and what it gives is valid until the next call for the same video or sound.
struct NativeEntryPoints {
  struct Video;
  struct Audio;

  static inline const EntryPoint<const FFMPEGParams*()> VD_initFFMPEG{"VD_initFFMPEG"};
  static inline const EntryPoint<Video*(const char*, std::int32_t)> VD_createDecoder{"VD_createDecoder"};
  static inline const EntryPoint<const FFMPEGDecoderParams*(Video*)> VD_getDecoderParams{
      "VD_getDecoderParams"};
  // Red, green, blue and alpha of each pixel.
  static inline const EntryPoint<const std::uint8_t*(Video*, std::int32_t)> VD_decodeToFrame{
      "VD_decodeToFrame"};
  static inline const EntryPoint<void(Video*)> VD_destroyDecoder{"VD_destroyDecoder"};

  static inline const EntryPoint<Audio*(const char*, std::int32_t)> audio_openDecoder{"audio_openDecoder"};
  static inline const EntryPoint<std::int32_t(Audio*)> audio_sampleRate{"audio_sampleRate"};
  static inline const EntryPoint<std::int32_t(Audio*)> audio_channels{"audio_channels"};
  static inline const EntryPoint<std::int32_t(Audio*)> audio_cells{"audio_cells"};
  static inline const EntryPoint<std::int32_t(Audio*)> audio_bitDepth{"audio_bitDepth"};
  static inline const EntryPoint<std::int32_t(Audio*)> audio_decodeNextFrame{"audio_decodeNextFrame"};
  static inline const EntryPoint<const float*(Audio*, std::int32_t)> audio_getDecodedSamples{
      "audio_getDecodedSamples"};
  static inline const EntryPoint<void(Audio*)> audio_seekStart{"audio_seekStart"};
  static inline const EntryPoint<void(Audio*)> audio_closeDecoder{"audio_closeDecoder"};

  struct Close {
    void operator()(Video* video) const { VD_destroyDecoder(video); }
    void operator()(Audio* audio) const { audio_closeDecoder(audio); }
  };
};

using NativeVideo = std::unique_ptr<NativeEntryPoints::Video, NativeEntryPoints::Close>;
using NativeAudio = std::unique_ptr<NativeEntryPoints::Audio, NativeEntryPoints::Close>;

}  // namespace Veltro
