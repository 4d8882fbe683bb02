/*
 * Checks the bookkeeping of sources by stepping the world, and the mixing of voices by calling Mix
 * directly into arrays. The source tests use clips of silence, since just their lengths matter.
 * The voice tests compare single samples, whose expected values follow from the rates and the
 * fading.
 */
#include "lumen/sound/AudioSource.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <array>
#include <cmath>

#include "lumen/assets/Bundle.h"
#include "lumen/device/App.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"
#include "lumen/sound/Speaker.h"

namespace Lumen {
namespace {

using testing::Each;
using testing::ElementsAre;

// One channel at 1000 Hz, so 2 seconds are 2000 samples of silence.
Veltro::Ref<AudioClip> Sound(double seconds) {
  return Veltro::MakeRef<AudioClip>(std::vector<float>(static_cast<std::size_t>(seconds * 1000)), 1, 1000);
}

void Pass(double seconds) {
  // Fifty steps of 0.02 make a second. The product is rounded, as it may come out slightly below a
  // whole number and a step would be lost.
  for (int i = 0; i < std::lround(seconds * 50); ++i) World::Step(0.02);
}

class AudioSourceTest : public testing::Test {
 protected:
  AudioSourceTest() { source->Clip = Sound(2); }

  // Must stay before source, which is made from it.
  const Handle<Object> object = Object::Make("Radio");
  const Handle<AudioSource> source = object->Add<AudioSource>();
};

TEST_F(AudioSourceTest, PlaysForAsLongAsItsClip) {
  source->Play();
  Pass(1.5);
  source->Pause();
  EXPECT_FALSE(source->Playing());
  Pass(3);
  EXPECT_DOUBLE_EQ(source->Position(), 1.5);
  source->Unpause();
  // 1.5 and 0.48 seconds are 1.98, just short of the clip's 2. One more step ends it.
  Pass(0.48);
  EXPECT_TRUE(source->Playing());
  Pass(0.02);
  EXPECT_FALSE(source->Playing());
  EXPECT_EQ(source->Position(), 0);
  // The sound is gone and not merely paused, so there is nothing to take up again.
  source->Unpause();
  EXPECT_FALSE(source->Playing());
}

TEST_F(AudioSourceTest, ALoopGoesOnUntilItIsSwitchedOff) {
  source->Loop = true;
  source->Play();
  // Two whole rounds of 2 seconds and 1 second of the third.
  Pass(5);
  EXPECT_DOUBLE_EQ(source->Position(), 1);
  // Lets the current round finish: from 1 it plays on to 2 and ends there.
  source->Loop = false;
  Pass(0.98);
  EXPECT_TRUE(source->Playing());
  Pass(0.02);
  EXPECT_FALSE(source->Playing());
}

TEST_F(AudioSourceTest, ASoundOverAnotherOutlastsIt) {
  source->Play();
  source->PlayOnce(Sound(3));
  // The source's own clip ended at 2 seconds, and Position tells of that one alone. The other
  // still sounds until 3.
  Pass(2.5);
  EXPECT_EQ(source->Position(), 0);
  EXPECT_TRUE(source->Playing());
  Pass(0.5);
  EXPECT_FALSE(source->Playing());
}

TEST_F(AudioSourceTest, IsSilentWhileNobodyShouldHearIt) {
  source->Play();
  App::SetPaused(true);
  Pass(5);
  EXPECT_EQ(source->Position(), 0);
  App::SetPaused(false);
  Pass(1);
  EXPECT_DOUBLE_EQ(source->Position(), 1);

  object->SetActive(false);
  EXPECT_FALSE(source->Playing());
  // On an inactive object this starts nothing, and nothing is caught up on when it becomes active:
  // PlaysAtOnce is what starts the sound below.
  source->Play();
  EXPECT_FALSE(source->Playing());
  source->PlaysAtOnce = true;
  object->SetActive(true);
  EXPECT_TRUE(source->Playing());
}

TEST(VoiceTest, IsStretchedToTheSpeakersRateAndLoopsWithoutASeam) {
  // At half the speaker's rate each sample spans two frames, which gives 0, .5, 1, .5, 0. The
  // second .5 lies between the last sample and the first, across the seam. Half the loudness
  // halves them all, and each stands twice for left and right.
  Voice voice(Veltro::MakeRef<AudioClip>(std::vector<float>{0, 1}, 1, 24'000));
  voice.Loudness = .5;
  voice.Loops = true;
  std::array<float, 10> heard{};
  EXPECT_TRUE(voice.Mix(heard, 48'000));
  EXPECT_THAT(heard, ElementsAre(0, 0, .25, .25, .5, .5, .25, .25, 0, 0));
}

TEST(VoiceTest, StopsWithoutAClick) {
  Voice voice(Veltro::MakeRef<AudioClip>(std::vector<float>(100, 1), 1, 48'000));
  voice.Loudness = 1;
  std::array<float, 8> heard{};
  EXPECT_TRUE(voice.Mix(heard, 48'000));
  EXPECT_THAT(heard, Each(1));
  // Fades over one call: four frames go down from 1 in steps of .25. Mix returns false, so the
  // voice isn't asked again.
  voice.Ended = true;
  heard = {};
  EXPECT_FALSE(voice.Mix(heard, 48'000));
  EXPECT_THAT(heard, ElementsAre(.75, .75, .5, .5, .25, .25, 0, 0));
}

// Gives the samples of another clip, piece by piece.
class Pieces : public SampleSource {
 public:
  explicit Pieces(std::vector<float> samples) : samples_(std::move(samples)) {}

  void Fill(std::span<float> samples) override {
    // Fails where the voice asks for more than the clip holds.
    ASSERT_LE(next_ + samples.size(), samples_.size());
    std::copy_n(samples_.begin() + static_cast<std::ptrdiff_t>(next_), samples.size(), samples.begin());
    next_ += samples.size();
  }
  void MoveTo(std::size_t position) override { next_ = position; }

 private:
  const std::vector<float> samples_;
  std::size_t next_ = SIZE_MAX;
};

TEST(VoiceTest, AStreamSoundsLikeTheSameSamplesInMemory) {
  std::vector<float> samples;
  // Scatters the values (0, .919, .838 and so on), so that a sample taken from the wrong place
  // shows.
  for (int i = 0; i < 6000; ++i) samples.push_back(static_cast<float>(i * 7919 % 1000) / 1000);
  const auto hear = [](Voice& voice) {
    voice.Loudness = 1;
    voice.Loops = true;
    std::vector<float> heard(30'000);
    // 15,000 frames in 15 calls. At 48,000 Hz in one channel that is two and a half rounds of the
    // clip, so streams are also sent back to their start.
    for (std::size_t at = 0; at < heard.size(); at += 2000) {
      EXPECT_TRUE(voice.Mix(std::span(heard).subspan(at, 2000), 48'000));
    }
    // Plays on to the end, which leaves the source there for the next voice. This last part is
    // mixed onto the first 2000 values, so the comparison covers it too.
    voice.Loops = false;
    while (voice.Mix(std::span(heard).first(2000), 48'000)) continue;
    return heard;
  };
  for (const int rate : {11'025, 48'000, 192'000}) {
    for (const int channels : {1, 2, 3}) {
      const auto clip =
          Veltro::MakeRef<AudioClip>(std::make_shared<Pieces>(samples), 6000 / channels, channels, rate);
      EXPECT_DOUBLE_EQ(clip->Length(), 6000. / channels / rate);
      Voice inMemory(Veltro::MakeRef<AudioClip>(samples, channels, rate));
      const auto expected = hear(inMemory);
      Voice streamed(clip);
      EXPECT_EQ(hear(streamed), expected) << rate << " Hz, " << channels << " channels";
      Voice again(clip);
      EXPECT_EQ(hear(again), expected) << "from the start, wherever the last one ended";
    }
  }
}

TEST(AudioMixerTest, TellsHowLoudItIs) {
  // Without a value named "Volume" it counts as 0 decibels, which is a factor of 1. Setting it
  // doesn't create it.
  EXPECT_EQ(AudioMixer().Loudness(), 1);
  EXPECT_FALSE(AudioMixer().SetValue("Volume", 0));

  const auto bundle = Bundle::FromBytes(Bundle::Pack(
      {{"Main.asset", R"({"class": "Lumen.AudioMixer", "Values": [{"Name": "Volume", "Decibels": -20}]})"}}));
  const auto mixer = bundle->Load<AudioMixer>("Main");
  EXPECT_FLOAT_EQ(mixer->Loudness(), .1);
  EXPECT_TRUE(mixer->SetValue("Volume", AudioMixer::Silence));
  EXPECT_EQ(mixer->Loudness(), 0);
}

}  // namespace
}  // namespace Lumen
