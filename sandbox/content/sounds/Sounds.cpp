/*
 * Turns the JSON description of a sound into samples, from sine waves and filtered noise, and
 * packs them as a 16-bit WAV of one channel. Perform merges the instruments and picks the sound; a
 * Performance walks through its parts, turns beats into seconds and hands each tone to its
 * Recording, which adds it to one buffer. The hall follows after all notes, since it is computed
 * from the full buffer, and volume and limiting come last. Noise and drops draw from the same
 * random numbers, so the order in which parts are played is part of the result.
 */
#include "sandbox/content/sounds/Sounds.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <numbers>
#include <random>
#include <vector>

namespace Veltro {
namespace {

constexpr int Rate = 22'050;  // samples a second

double NumberOf(JsonValue object, std::string_view member, double otherwise) {
  const auto number = object.Find(member);
  return number ? number->AsDouble() : otherwise;
}

struct Note {
  double Start;  // in seconds, as its length
  double Length;
  double Pitch;
  double Strength;
};

class Recording {
 public:
  Recording(double seconds, bool loops)
      : samples_(static_cast<std::size_t>(std::lround(seconds * Rate))), loops_(loops) {}

  void Play(JsonValue instrument, const Note& note) {
    const auto first = static_cast<std::size_t>(std::lround(note.Start * Rate));
    const double attack = NumberOf(instrument, "attack", .002);
    // Never shorter than the attack, or the fading would set in before the full strength is
    // reached. Without "holds" the note's length has no effect.
    const double held = instrument.Has("holds") ? std::max(note.Length, attack) : attack;
    // The factor for each sample: with a glide of 1 the step has doubled after 22050 of them,
    // which is one second.
    const double bend = std::exp2(NumberOf(instrument, "glide", 0) / Rate);
    // Note 69 is 440 hertz and twelve semitones double it, so 81 gives 880.
    const double hertz = 440 * std::exp2((note.Pitch - 69) / 12);
    if (const auto partials = instrument.Find("partials")) {
      for (const JsonValue partial : partials->EachItem()) {
        double phase = 0;
        double step = 2 * std::numbers::pi * hertz * partial[0].AsDouble() / Rate;
        // Above pi a wave has fewer than two samples, here from 11025 hertz on. For note 69 a
        // partial of 26 would have 11440 hertz and is left out.
        if (step > std::numbers::pi) continue;  // it would come back as a low one
        Add(first, attack, held, partial[2].AsDouble(), note.Strength * partial[1].AsDouble(), [&] {
          // The phase is summed up instead of computed from the time, so that a bent step changes
          // the pitch without a jump in the wave.
          phase += step;
          step *= bend;
          return std::sin(phase);
        });
      }
    }
    if (const auto noise = instrument.Find("noise")) {
      double low = 0;
      // The share of the way that the filter goes towards each new random value: about 0.23 for
      // 900 hertz, and nearer to 1, so brighter, for higher ones.
      const double softness = 1 - std::exp(-2 * std::numbers::pi * (*noise)[2].AsDouble() / Rate);
      Add(first, attack, held, (*noise)[1].AsDouble(), note.Strength * (*noise)[0].AsDouble(), [&] {
        low += (Chance() * 2 - 1 - low) * softness;
        return low;
      });
    }
  }

  // Echoes that feed themselves, each duller than the last.
  void AddHall(double strength) {
    constexpr double Delays[] = {.0323, .0353, .0384, .0423, .0453, .0499};
    constexpr double Feedback = .82;
    constexpr double Softness = .45;
    std::vector<double> hall(samples_.size());
    for (const double delay : Delays) {
      std::vector<double> echo(static_cast<std::size_t>(delay * Rate));
      // Neither this nor the two beside it are reset between the passes of a loop, so that the
      // second pass begins amid the echoes of the end.
      std::size_t at = 0;
      double low = 0;
      // What loops has been heard before.
      for (bool isHeard : loops_ ? std::vector{false, true} : std::vector{true}) {
        for (std::size_t i = 0; i < samples_.size(); ++i) {
          // The ring is as long as the delay, so this place still holds what was written one delay
          // ago. It must be read before it is overwritten below.
          double& answer = echo[at++ % echo.size()];
          low += (answer - low) * Softness;
          if (isHeard) hall[i] += answer;
          answer = samples_[i] + low * Feedback;
        }
      }
    }
    // Added only now, so that each delay is fed with the dry samples and not with the echoes of
    // the others.
    for (std::size_t i = 0; i < samples_.size(); ++i) samples_[i] += hall[i] * strength / std::size(Delays);
  }

  // The same in each build, unlike the distributions of the library.
  double Chance() { return random_() / 4294967296.; }
  double Length() const { return static_cast<double>(samples_.size()) / Rate; }

  std::string ToWav(double volume) const {
    constexpr double Release = .01;  // at the end of what doesn't loop, or it would click
    const auto size = static_cast<std::uint32_t>(samples_.size() * sizeof(std::int16_t));
    std::string wav = "RIFF";
    // The type of the number decides how many bytes are written, hence the casts below. They are
    // copied as they lie in memory, and WAV wants the lowest first, which takes a little-endian
    // machine.
    const auto append = [&wav](auto number) {
      char bytes[sizeof(number)];
      std::memcpy(bytes, &number, sizeof(number));
      wav.append(bytes, sizeof(number));
    };
    // Counts what follows it: 36 more bytes of header, and the samples. One second of sound has
    // 44100 bytes, so 44136 is written.
    append(size + 36);
    wav += "WAVEfmt ";
    append(std::uint32_t{16});
    for (const int number : {1, 1}) append(static_cast<std::uint16_t>(number));  // plain numbers, one channel
    append(std::uint32_t{Rate});
    append(std::uint32_t{Rate * sizeof(std::int16_t)});
    // Two bytes for each moment, and 16 bits for each sample.
    for (const int number : {2, 16}) append(static_cast<std::uint16_t>(number));
    wav += "data";
    append(size);
    for (std::size_t i = 0; i < samples_.size(); ++i) {
      // Falls below 1 for the last 220 samples; the very last is scaled by 1 / 220.5.
      const double rest = static_cast<double>(samples_.size() - i) / (Release * Rate);
      const double sample = samples_[i] * volume * (loops_ ? 1 : std::min(rest, 1.));
      // Loud sums are bent, not cut off: 1 becomes about 19340, and as tanh stays within 1,
      // nothing leaves the range of 16 bits.
      append(static_cast<std::int16_t>(std::tanh(sample * .7) * 32'000));
    }
    return wav;
  }

 private:
  // Adds a wave under an envelope: a straight rise during the attack, full strength until held is
  // over, then an exponential fall. The wave is called once for each sample and in order, since it
  // keeps its own phase or filter.
  template <class Wave>
  void Add(std::size_t first, double attack, double held, double fading, double strength, Wave wave) {
    constexpr double Inaudible = 7;  // times the fading
    const auto length = static_cast<std::size_t>((held + fading * Inaudible) * Rate);
    // With a fading of 0.01 seconds, 220.5 such steps bring the strength to 1/e, about 0.37. After
    // seven times the fading less than a thousandth is left.
    const double fade = std::exp(-1 / (fading * Rate));
    for (std::size_t i = 0, at = first; i < length; ++i, ++at) {
      if (at >= samples_.size()) {
        if (!loops_) return;
        // The tail goes on at the start, more than once if it is longer than the loop. The
        // envelope follows i, which isn't wrapped.
        at %= samples_.size();
      }
      const double time = static_cast<double>(i) / Rate;
      if (time > held) strength *= fade;
      samples_[at] += strength * std::min(time / attack, 1.) * wave();
    }
  }

  std::vector<double> samples_;
  const bool loops_;
  // A fixed seed for each recording, so that a sound doesn't depend on what was rendered before
  // it.
  std::mt19937 random_{7};
};

class Performance {
 public:
  Performance(JsonValue sound, JsonValue instruments, double key)
      : sound_(sound),
        instruments_(instruments),
        key_(key),
        beat_(NumberOf(sound, "beat", 1)),
        recording_(sound["length"].AsDouble() * beat_, sound.Has("loops") && sound["loops"].AsBool()) {}

  std::string Play() {
    for (const JsonValue note : All("notes"))
      PlayNote(note, 0, [](JsonValue pitch) { return pitch.AsDouble(); });
    for (const JsonValue voice : All("voices")) PlayVoice(voice);
    for (const JsonValue figure : All("figures")) PlayFigure(figure);
    for (const JsonValue drops : All("drops")) PlayDrops(drops);
    if (const auto hall = sound_.Find("hall")) recording_.AddHall(hall->AsDouble());
    return recording_.ToWav(NumberOf(sound_, "volume", 1));
  }

 private:
  std::vector<JsonValue> All(std::string_view member) const {
    const auto items = sound_.Find(member);
    if (!items) return {};
    const auto each = items->EachItem();
    return {each.begin(), each.end()};
  }

  // Here beats become seconds and the key is added, so callers pass beats and pitches as written.
  void Play(std::string_view instrument, double start, double length, double pitch, double strength) {
    recording_.Play(instruments_[instrument], {start * beat_, length * beat_, pitch + key_, strength});
  }

  // The third item of a note is a pitch in "notes" but a place in a chord in "figures"; pitchOf
  // makes a pitch of either.
  template <class PitchOf>
  void PlayNote(JsonValue note, double start, PitchOf pitchOf) {
    const double length = note.Size() > 4 ? note[4].AsDouble() : 0;
    const auto play = [&](JsonValue tone) {
      Play(note[0].StringView(), start + note[1].AsDouble(), length, pitchOf(tone), note[3].AsDouble());
    };
    if (!note[2].IsArray()) return play(note[2]);
    for (const JsonValue tone : note[2].EachItem()) play(tone);
  }

  static std::vector<double> StartsOf(JsonValue part) {
    const auto starts = part.Find("starts");
    if (!starts) return {0};
    std::vector<double> all;
    for (const JsonValue start : starts->EachItem()) all.push_back(start.AsDouble());
    return all;
  }

  void PlayVoice(JsonValue voice) {
    for (double start : StartsOf(voice)) {
      for (const JsonValue note : voice["notes"].EachItem()) {
        const double length = note[1].AsDouble();
        if (!note[0].IsNull()) {
          Play(voice["instrument"].StringView(), start, length, note[0].AsDouble(),
               voice["strength"].AsDouble());
        }
        // A rest moves on too: from beat 1, the notes [81, 1], [null, 1], [86, 1] sound at beats 1
        // and 3.
        start += length;
      }
    }
  }

  void PlayFigure(JsonValue figure) {
    for (double start : StartsOf(figure)) {
      for (const JsonValue chord : figure["chords"].EachItem()) {
        if (!chord.IsNull()) {
          const JsonValue tones = sound_["harmony"][chord.StringView()];
          // With a chord of [57, 60, 64], the places [1, 2] sound as 60 and 64.
          const auto pitchOf = [&](JsonValue tone) { return tones[tone.AsUnsigned()].AsDouble(); };
          for (const JsonValue note : figure["notes"].EachItem()) PlayNote(note, start, pitchOf);
        }
        start += figure["every"].AsDouble();
      }
    }
  }

  void PlayDrops(JsonValue drops) {
    const int count = static_cast<int>(drops[1].AsDouble() * recording_.Length());
    const double lowest = drops[2].AsDouble();
    for (int i = 0; i < count; ++i) {
      // Divided by the beat because Play multiplies by it again. Each draw has its own statement,
      // since the order in which arguments are evaluated is left open and could change the result
      // between builds.
      const double start = recording_.Chance() * recording_.Length() / beat_;
      const double pitch = lowest + recording_.Chance() * (drops[3].AsDouble() - lowest);
      Play(drops[0].StringView(), start, 0, pitch, drops[4].AsDouble() * (.3 + .7 * recording_.Chance()));
    }
  }

  const JsonValue sound_;
  const JsonValue instruments_;
  const double key_;
  // Must stand before the recording, whose length is computed from it: members are made in this
  // order.
  const double beat_;
  Recording recording_;
};

}  // namespace

std::string Perform(JsonValue machine, JsonValue house, std::string_view name) {
  JsonWriter json;  // in which the last one of a name counts
  json.BeginObject().Members(house["instruments"]).Members(machine["instruments"]).EndObject();
  const KeptJson instruments = KeptJson::Parse(json.Text());
  // Sounds keep their written pitch, whoever they come from, and the machine's go first. Only a
  // name that neither has is sought among the tunes, which get the machine's key.
  for (const JsonValue from : {machine, house}) {
    if (const auto sound = from["sounds"].Find(name)) return Performance(*sound, *instruments, 0).Play();
  }
  return Performance(house["tunes"][name], *instruments, machine["key"].AsDouble()).Play();
}

}  // namespace Veltro
