/*
 * Checks the decoded values at many positions, the silence of a sound that can't be decoded, and
 * disposal while another thread reads. Open builds each clip from a pack that PackWriter makes,
 * and Read fetches a range through decodeSampleRange.
 */
#include "games/engineclient/packs/AudioClipMaterial.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>
#include <vector>

#include "core/log/LogTargets.h"
#include "games/engineclient/packs/TestMedia.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::Each;
using testing::HasSubstr;

class AudioClipMaterialTest : public testing::Test {
 protected:
  // Half a second, in which each sample is its own number, on the right below zero.
  Ref<AudioClipMaterial> Open(const std::string& sound = TestMedia::Read("numbers.ogg")) const {
    PackWriter writer;
    writer.AddAudioClip("numbers", sound);
    return MakeRef<AudioClipMaterial>(*media.Pack(writer).AudioClipNodes.at(0));
  }

  static std::vector<float> Read(AudioClipMaterial& clip, int position, int count) {
    // Starts out as 1, so that a value left unwritten shows up where silence is due.
    std::vector<float> samples(count, 1.f);
    clip.decodeSampleRange(position, samples);
    return samples;
  }

  const TestMedia media;
  const Lumen::TestLog log;
};

TEST_F(AudioClipMaterialTest, GivesTheSamplesOfAnyPlace) {
  const auto clip = Open();
  EXPECT_EQ(clip->SampleRate(), 48'000);
  EXPECT_EQ(clip->Channels(), 2);
  ASSERT_EQ(clip->Cells(), 24'000);

  // All are read from one clip in this order, so it also has to go backwards, and past its end at
  // 48,000.
  const std::pair<int, int> reads[] = {{0, 4096},   {1000, 1024}, {4096, 2048},   {20'000, 3},   {5, 30'000},
                                       {47'999, 1}, {0, 48'000},  {47'000, 5000}, {48'000, 100}, {2047, 2}};
  for (const auto& [position, count] : reads) {
    const auto samples = Read(*clip, position, count);
    for (int i = 0; i < count; ++i) {
      const int at = position + i;
      // Two values make a pair: position 5 is the right one of pair 2, so -2 / 32,768 is due.
      const float number = at < 48'000 ? static_cast<float>(at / 2) / 32'768 : 0;
      ASSERT_EQ(samples[i], at % 2 ? -number : number) << position << '+' << i;
    }
  }
}

TEST_F(AudioClipMaterialTest, IsSilentWhenItCannotBeDecoded) {
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const auto clip = Open("no sound");
  EXPECT_EQ(clip->SampleRate() + clip->Channels() + clip->Cells(), 0);
  EXPECT_THAT(Read(*clip, 0, 10), Each(0));
  EXPECT_THAT(log, Contains(HasSubstr("Could not decode sound")));
}

TEST_F(AudioClipMaterialTest, FallsSilentWhenDisposedWhileItPlays) {
  const auto clip = Open();
  std::atomic<bool> plays = false;
  // Both positions hold values other than 0, which position 0 would not, so the loop ends only
  // once a read falls silent.
  std::thread player([&] {
    // Far enough apart that each is decoded anew.
    while (Read(*clip, 40'000, 1)[0] != 0 && Read(*clip, 2, 1)[0] != 0) plays = true;
  });
  while (!plays) std::this_thread::yield();
  // The player has read real samples by now, and goes on until this silences it and lets join
  // return.
  clip->Dispose();
  player.join();
  EXPECT_THAT(Read(*clip, 2, 10), Each(0));
}

}  // namespace
}  // namespace Veltro
