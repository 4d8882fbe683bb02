/*
 * Decodes WAV and OGG files from memory into samples and registers the reader of both kinds of
 * asset. libsndfile pulls the bytes through the callbacks of Bytes, and FromBytes collects the
 * decoded blocks until the sound ends or gets too long. It answers bad input with null, which Read
 * turns into an exception for the asset loader. Both constructors end in the same check, so no
 * clip exists without samples or with channels or a rate out of range.
 */
#include "lumen/sound/AudioClip.h"

#include <sndfile.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <memory>

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/assets/AssetKind.h"

namespace Lumen {

DESCRIBE(AudioClip, (Asset), ())

namespace {

Veltro::Ref<Asset> Read(const AssetFile& file) {
  auto clip = AudioClip::FromBytes(file.Bytes);
  if (!clip) throw Veltro::FormatException("this is no WAV or OGG sound, or too long a one");
  return clip;
}

const AssetKind wav("wav", typeid(AudioClip), Read);
const AssetKind ogg("ogg", typeid(AudioClip), Read);

constexpr std::size_t MostSamples = 100'000'000;  // a small file can hold very much silence

constexpr bool IsPlayable(int channels, int rate) {
  return channels >= 1 && channels <= AudioClip::MostChannels && rate >= 1 && rate <= AudioClip::HighestRate;
}

// 0 where there are too many for one channel, or too few for another.
std::size_t CountOf(const std::vector<float>& samples, int channels) {
  // Looks at the channels first, as zero would be divided by. Seven samples in two channels give
  // 0, which the constructor then refuses.
  return channels > 0 && samples.size() % channels == 0 ? samples.size() / channels : 0;
}

// A file in memory, as the decoder reads it.
struct Bytes {
  // Doesn't own the bytes: they have to outlive the decoding.
  std::string_view All;
  sf_count_t At = 0;

  static Bytes& Of(void* self) { return *static_cast<Bytes*>(self); }
  static sf_count_t Size(void* self) { return static_cast<sf_count_t>(Of(self).All.size()); }
  static sf_count_t Tell(void* self) { return Of(self).At; }
  static sf_count_t Seek(sf_count_t offset, int whence, void* self) {
    const sf_count_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? Tell(self) : Size(self);
    return Of(self).At = std::clamp<sf_count_t>(from + offset, 0, Size(self));
  }
  static sf_count_t Read(void* to, sf_count_t count, void* self) {
    // Cuts the count at the end of the bytes; a short or zero count is how the decoder learns that
    // nothing is left.
    count = std::clamp<sf_count_t>(count, 0, Size(self) - Tell(self));
    std::memcpy(to, Of(self).All.data() + Tell(self), static_cast<std::size_t>(count));
    Of(self).At += count;
    return count;
  }
};

bool IsKnown(int format) {
  const int kind = format & SF_FORMAT_TYPEMASK;
  return kind == SF_FORMAT_WAV || kind == SF_FORMAT_WAVEX || kind == SF_FORMAT_OGG;
}

}  // namespace

// Counts the samples in the delegated call, before they are moved away below. The source stays
// null, which marks a clip in memory.
AudioClip::AudioClip(std::vector<float> samples, int channels, int rate)
    : AudioClip(nullptr, CountOf(samples, channels), channels, rate) {
  samples_ = std::move(samples);
}

AudioClip::AudioClip(std::shared_ptr<SampleSource> source, std::size_t length, int channels, int rate)
    : source_(std::move(source)), count_(length), channels_(channels), rate_(rate) {
  if (!IsPlayable(channels, rate) || length == 0) {
    throw Veltro::ArgumentException(
        Veltro::Format("{0} samples are no sound of {1} channels at {2} Hz", length, channels, rate));
  }
}

double AudioClip::Length() const { return static_cast<double>(count_) / rate_; }

Veltro::Ref<AudioClip> AudioClip::FromBytes(std::string_view sound) {
  // Declared before the file, so that it and the callbacks are still there when the file is closed
  // on the way out.
  Bytes bytes{sound};
  SF_VIRTUAL_IO access{&Bytes::Size, &Bytes::Seek, &Bytes::Read, nullptr, &Bytes::Tell};
  SF_INFO info{};
  const std::unique_ptr<SNDFILE, decltype(&sf_close)> file(sf_open_virtual(&access, SFM_READ, &info, &bytes),
                                                           &sf_close);
  if (!file || !IsKnown(info.format) || !IsPlayable(info.channels, info.samplerate)) return nullptr;

  // The length that the file states may be wrong, so only what is really there takes memory.
  const std::size_t most =
      std::min(std::size_t{LongestSeconds} * info.samplerate * info.channels, MostSamples);
  std::vector<float> samples;
  std::array<float, 8192> block;
  // Whole frames only: with 3 channels 2730 fit, using 8190 of the 8192 floats. The channels were
  // checked above, so there is no division by zero.
  const sf_count_t frames = static_cast<sf_count_t>(block.size()) / info.channels;
  while (const sf_count_t read = sf_readf_float(file.get(), block.data(), frames)) {
    samples.insert(samples.end(), block.begin(), block.begin() + read * info.channels);
    // Checked after each block, so at most one block too many is held. For stereo at 48,000 Hz the
    // limit is 600 * 48,000 * 2 = 57,600,000 samples; 8 channels at 192,000 Hz would give
    // 921,600,000 and are cut to MostSamples.
    if (samples.size() > most) return nullptr;
  }
  if (samples.empty()) return nullptr;
  return Veltro::MakeRef<AudioClip>(std::move(samples), info.channels, info.samplerate);
}

}  // namespace Lumen
