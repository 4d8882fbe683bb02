#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "lumen/assets/Asset.h"

namespace Lumen {

// Gives the samples of a sound while it plays. Both are called on the sound thread, and the first call moves
// to the start.
class SampleSource {
 public:
  virtual ~SampleSource() = default;
  virtual void Fill(std::span<float> samples) = 0;  // the next ones, those of all channels in turn
  virtual void MoveTo(std::size_t position) = 0;    // counts them from the clip's start
};

// A sound in memory, or one that is made while it plays.
class AudioClip final : public Asset {
 public:
  static constexpr int MostChannels = 8;
  static constexpr int HighestRate = 192'000;
  static constexpr int LongestSeconds = 600;

  // From a WAV or OGG file; none when the bytes are no such sound, or beyond the limits above.
  static Veltro::Ref<AudioClip> FromBytes(std::string_view sound);
  AudioClip(std::vector<float> samples, int channels, int rate);
  // So many samples for each channel. Such a clip plays once at a time.
  AudioClip(std::shared_ptr<SampleSource> source, std::size_t length, int channels, int rate);

  int Channels() const { return channels_; }
  int Rate() const { return rate_; }                              // samples a second, for each channel
  std::size_t Count() const { return count_; }                    // samples for each channel
  double Length() const;                                          // in seconds
  const std::vector<float>& Samples() const { return samples_; }  // those of all channels in turn
  // None where the samples are in memory.
  const std::shared_ptr<SampleSource>& Source() const { return source_; }

 private:
  std::vector<float> samples_;
  std::shared_ptr<SampleSource> source_;
  std::size_t count_;
  int channels_;
  int rate_;
};

}  // namespace Lumen
