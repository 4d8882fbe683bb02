/*
 * Mixes a sound from sine waves and filtered noise, and writes it as a WAV file. Perform reads the
 * description and calls Play for each note, then for each drop; Play adds every partial and the
 * noise to the same samples, and ToWav turns the sum into 16-bit numbers at the end. Noise and
 * drops draw from one random generator, so the order of the calls is part of the result: a further
 * hissing note changes all drops after it.
 */
#include "sandbox/content/engine/Sounds.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <numbers>
#include <random>
#include <vector>

namespace Veltro {
namespace {

constexpr int Rate = 44'100;

class Recording {
 public:
  Recording(double seconds, bool loops) : samples_(static_cast<std::size_t>(seconds * Rate)), loops_(loops) {}

  void Play(JsonValue instrument, double start, double pitch, double strength) {
    const auto first = static_cast<std::size_t>(start * Rate);
    const auto attack = instrument.Has("attack") ? instrument["attack"].AsDouble() : .002;
    const auto glide = instrument.Has("glide") ? instrument["glide"].AsDouble() : 0;
    // Note 69 is 440 hertz, and 12 more double it: 72 gives about 523.
    const double hertz = 440 * std::exp2((pitch - 69) / 12);
    if (const auto partials = instrument.Find("partials")) {
      for (const JsonValue partial : partials->EachItem()) {
        double phase = 0;
        const double step = 2 * std::numbers::pi * hertz * partial[0].AsDouble() / Rate;
        Add(first, attack, partial[2].AsDouble(), strength * partial[1].AsDouble(), [&](double time) {
          // The phase is summed up sample by sample, since the pitch may glide; a glide of 1
          // doubles it each second. This relies on Add calling the wave once for each sample, in
          // order.
          phase += step * std::exp2(glide * time);
          return std::sin(phase);
        });
      }
    }
    if (const auto noise = instrument.Find("noise")) {
      double low = 0;
      // The share of the way to each new random value that the noise moves: about .12 for 900
      // hertz. The smaller it is, the duller the hiss.
      const double softness = 1 - std::exp(-2 * std::numbers::pi * (*noise)[2].AsDouble() / Rate);
      Add(first, attack, (*noise)[1].AsDouble(), strength * (*noise)[0].AsDouble(), [&](double) {
        low += (Chance() * 2 - 1 - low) * softness;
        return low;
      });
    }
  }

  // The same in each build, unlike the distributions of the library.
  double Chance() { return random_() / 4294967296.; }
  double Length() const { return static_cast<double>(samples_.size()) / Rate; }

  std::string ToWav() const {
    const auto size = static_cast<std::uint32_t>(samples_.size() * sizeof(std::int16_t));
    std::string wav = "RIFF";
    const auto append = [&wav](auto number) {
      // The type of the number decides how many bytes are written, hence the casts below. They go
      // out in the machine's order, and WAV wants the lowest first.
      char bytes[sizeof(number)];
      std::memcpy(bytes, &number, sizeof(number));
      wav.append(bytes, sizeof(number));
    };
    // The size of all that follows this number: 36 more bytes of header and the samples.
    append(size + 36);
    wav += "WAVEfmt ";
    append(std::uint32_t{16});
    for (const int number : {1, 1}) append(static_cast<std::uint16_t>(number));  // plain numbers, one channel
    append(std::uint32_t{Rate});
    append(std::uint32_t{Rate * sizeof(std::int16_t)});
    for (const int number : {2, 16}) append(static_cast<std::uint16_t>(number));
    wav += "data";
    append(size);
    // However many notes sound together, tanh keeps the sum between -1 and 1, so it can't overflow
    // 16 bits. A sample of 1 becomes 19339.
    for (const double sample : samples_) append(static_cast<std::int16_t>(std::tanh(sample * .7) * 32'000));
    return wav;
  }

 private:
  // Adds a wave that rises evenly during the attack and then fades to a third, about, in each span
  // of "fading".
  template <class Wave>
  void Add(std::size_t first, double attack, double fading, double strength, Wave wave) {
    constexpr double Inaudible = 7;  // times the fading
    constexpr double Release = .01;  // at the end of what doesn't loop, or it would click
    // After seven such spans less than a thousandth is left. An attack of .002 and a fading of .01
    // seconds make 3175 samples.
    const auto length = static_cast<std::size_t>((attack + fading * Inaudible) * Rate);
    for (std::size_t i = 0; i < length; ++i) {
      const std::size_t at = first + i;
      if (at >= samples_.size() && !loops_) return;
      const double time = static_cast<double>(i) / Rate;
      double loudness =
          strength * std::min(time / attack, 1.) * std::exp(-std::max(time - attack, 0.) / fading);
      // Over the last 441 samples the loudness falls evenly to almost nothing. The return above
      // makes sure that "at" is below the size, or the unsigned difference would wrap around.
      if (!loops_) loudness *= std::min(static_cast<double>(samples_.size() - at) / (Release * Rate), 1.);
      // In a loop, what passes the end goes on at the start, more than once if it is long enough.
      samples_[at % samples_.size()] += loudness * wave(time);
    }
  }

  std::vector<double> samples_;
  const bool loops_;
  // Each recording starts from the same seed, so a sound doesn't depend on those made before it.
  std::mt19937 random_{7};
};

}  // namespace

std::string Perform(JsonValue sound, JsonValue instruments) {
  Recording recording(sound["length"].AsDouble(), sound.Has("loops") && sound["loops"].AsBool());
  if (const auto notes = sound.Find("notes")) {
    for (const JsonValue note : notes->EachItem()) {
      recording.Play(instruments[note[0].StringView()], note[1].AsDouble(), note[2].AsDouble(),
                     note[3].AsDouble());
    }
  }
  if (const auto drops = sound.Find("drops")) {
    for (const JsonValue drop : drops->EachItem()) {
      // Rounded down: 2.5 a second over 1.5 seconds are three drops.
      const int count = static_cast<int>(drop[1].AsDouble() * recording.Length());
      const double lowest = drop[2].AsDouble();
      for (int i = 0; i < count; ++i) {
        // Start and pitch are drawn in statements of their own, since C++ leaves the order of a
        // call's arguments open and the numbers could change places.
        const double start = recording.Chance() * recording.Length();
        const double pitch = lowest + recording.Chance() * (drop[3].AsDouble() - lowest);
        // The strength varies between .3 and 1 times the given one.
        recording.Play(instruments[drop[0].StringView()], start, pitch,
                       drop[4].AsDouble() * (.3 + .7 * recording.Chance()));
      }
    }
  }
  return recording.ToWav();
}

}  // namespace Veltro
