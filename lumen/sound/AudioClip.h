#pragma once

#include <string_view>
#include <vector>

#include "lumen/assets/Asset.h"

namespace Lumen {

// A sound in memory.
class AudioClip final : public Asset {
 public:
  static constexpr int MostChannels = 8;
  static constexpr int HighestRate = 192'000;
  static constexpr int LongestSeconds = 600;

  // From a WAV or OGG file; none when the bytes are no such sound, or beyond the limits above.
  static Veltro::Ref<AudioClip> FromBytes(std::string_view sound);
  AudioClip(std::vector<float> samples, int channels, int rate);

  int Channels() const { return channels_; }
  int Rate() const { return rate_; }                              // samples a second, for each channel
  double Length() const;                                          // in seconds
  const std::vector<float>& Samples() const { return samples_; }  // those of all channels in turn

 private:
  std::vector<float> samples_;
  int channels_;
  int rate_;
};

}  // namespace Lumen
