/*
 * Checks the synthesis by measuring what comes out of it. The first three tests play small pieces
 * of JSON through Perform, load the WAV as an AudioClip and look at the strength of single tones
 * or at the samples themselves. The last one reads finished Ogg files below build/test and the
 * lobby's music, by paths relative to the working directory, so these must have been made before
 * it runs.
 */
#include "sandbox/content/sounds/Sounds.h"

#include <gmock/gmock.h>

#include <cmath>
#include <complex>
#include <numbers>

#include "lumen/device/Files.h"
#include "lumen/sound/AudioClip.h"

namespace Veltro {
namespace {

using Lumen::AudioClip;

// Pure tones, which are held as long as their notes.
constexpr const char* House = R"({
  "instruments": {"flute": {"partials": [[1, 1, 0.01]], "holds": true}},
  "sounds": {"click": {"length": 0.1, "notes": [["flute", 0, 69, 0.5, 0.1]]}},
  "tunes": {"win": {"length": 0.1, "notes": [["flute", 0, 69, 0.5, 0.1]]}}})";

Ref<AudioClip> Play(const std::string& machine, std::string_view name = "song") {
  return AudioClip::FromBytes(Perform(*KeptJson::Parse(machine), *KeptJson::Parse(House), name));
}
Ref<AudioClip> PlaySong(const std::string& song) {
  return Play(R"({"instruments": {}, "sounds": {"song": )" + song + "}}");
}

// Of one tone in a tenth of a second.
double StrengthOf(const AudioClip& clip, double pitch, double start) {
  const double step = 2 * std::numbers::pi * 440 * std::exp2((pitch - 69) / 12) / clip.Rate();
  const auto first = static_cast<std::size_t>(start * clip.Rate());
  const auto count = static_cast<std::size_t>(clip.Rate() / 10);
  std::complex<double> sum;
  for (std::size_t i = 0; i < count; ++i) {
    // Turning each sample by the tone's own angle lets that tone add up, while others largely
    // cancel out.
    sum += std::polar<double>(clip.Samples().at(first + i), step * static_cast<double>(i));
  }
  // A sine of strength s adds up to s * count / 2, so this gives s again.
  return std::abs(sum) * 2 / static_cast<double>(count);
}

// The root of the mean square, so that clips of different lengths can be compared.
double LoudnessOf(const AudioClip& clip) {
  double sum = 0;
  for (const float sample : clip.Samples()) sum += sample * sample;
  return std::sqrt(sum / static_cast<double>(clip.Count()));
}

TEST(SoundsTest, AMelodyIsAccompaniedByChords) {
  const auto clip = PlaySong(R"({
    "beat": 0.1, "length": 4,
    "voices": [{"instrument": "flute", "strength": 0.3, "starts": [1], "notes": [[81, 1], [null, 1], [86, 1]]}],
    "harmony": {"Am": [57, 60, 64], "Dm": [57, 62, 65]},
    "figures": [{"every": 2, "chords": ["Am", "Dm"], "notes": [["flute", 0, [1, 2], 0.2, 2]]}]})");
  // One row for each beat of 0.1 seconds. The chords change every two beats, and the melody begins
  // at beat 1, rests at 2 and ends with 86 at 3. The 57 is in both chords, but at place 0, which
  // the figure doesn't play.
  const std::vector<std::vector<double>> heard{{60, 64}, {60, 64, 81}, {62, 65}, {62, 65, 86}};
  for (std::size_t beat = 0; beat < heard.size(); ++beat) {
    for (const double pitch : {57, 60, 62, 64, 65, 81, 86}) {
      const bool isHeard = std::ranges::find(heard[beat], pitch) != heard[beat].end();
      // The factor 0.7 in ToWav leaves at most 0.14 of a strength of 0.2, so the limit lies
      // between a played tone and what leaks from its neighbours.
      EXPECT_EQ(StrengthOf(*clip, pitch, static_cast<double>(beat) / 10) > .08, isHeard)
          << beat << ": " << pitch;
    }
  }
}

TEST(SoundsTest, TheHousesTunesAreInTheMachinesKey) {
  const std::string machine = R"({"key": 3, "instruments": {}, "sounds": {}})";
  // The tune's 69 is moved up by the key of 3, while the house's click stays where it is.
  EXPECT_GT(StrengthOf(*Play(machine, "win"), 72, 0), .2);
  EXPECT_GT(StrengthOf(*Play(machine, "click"), 69, 0), .2);

  const std::string octaves = R"({
    "key": 3, "instruments": {"flute": {"partials": [[2, 1, 0.01]], "holds": true}},
    "sounds": {"click": {"length": 0.1, "notes": [["flute", 0, 60, 0.5, 0.1]]}}})";
  // The machine's flute replaces the house's, and its only partial is an octave higher: 69 + 3 +
  // 12 is 84. The machine's own click has no key added: 60 + 12 is 72.
  EXPECT_GT(StrengthOf(*Play(octaves, "win"), 84, 0), .2);
  EXPECT_GT(StrengthOf(*Play(octaves, "click"), 72, 0), .2);
  EXPECT_THROW(Play(machine, "thunder"), JsonException);
}

// The note goes on at the start, where it would have been without an end, and so does what the hall answers.
TEST(SoundsTest, WhatLoopsHasNoSeam) {
  const auto play = [](const std::string& ending) {
    return PlaySong(R"({"hall": 0.5, "notes": [["flute", 0.9, 69, 0.3, 0.4]], )" + ending);
  };
  const auto loop = play(R"("length": 1, "loops": true})");
  const auto whole = play(R"("length": 2})");
  const auto cut = play(R"("length": 1})");
  // The note lasts from 0.9 to 1.3 seconds, so the first tenth of the loop must be like the tenth
  // after the first second of the longer piece.
  for (std::size_t i = 0; i < loop->Count() / 10; ++i) {
    ASSERT_NEAR(loop->Samples()[i], whole->Samples()[loop->Count() + i], .02) << i;
  }
  // What doesn't loop is faded out by ToWav, even in the middle of a note.
  EXPECT_NEAR(cut->Samples().back(), 0, .001);
}

// Players come from the lobby, and stay for half an hour.
TEST(SoundsTest, NoMachineIsLouderThanTheLobby) {
  const auto read = [](const std::filesystem::path& file) {
    return AudioClip::FromBytes(Lumen::Files::Read(file));
  };
  const double lobby = LoudnessOf(*read("sandbox/content/Assets/AppAssets/Audio/LobbyMusic.ogg"));
  int machines = 0;
  for (const auto& folder : std::filesystem::directory_iterator("sandbox/content/packages")) {
    if (!exists(folder.path() / "sounds.json")) continue;
    const auto played = "build/test" / folder.path();
    for (const auto& file : std::filesystem::directory_iterator(played)) {
      if (file.path().extension() != ".ogg") continue;
      EXPECT_LT(LoudnessOf(*read(file)), lobby) << file;
    }
    if (folder.path().filename() == "pavex") continue;
    const double length = read(played / "music.ogg")->Length();
    EXPECT_TRUE(length >= 30 && length <= 60) << folder << ": " << length;
    ++machines;
  }
  // Without this the test would also pass if no folder had been looked at.
  EXPECT_GT(machines, 0);
}

}  // namespace
}  // namespace Veltro
