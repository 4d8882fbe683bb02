/*
 * Builds small WAV files byte by byte and checks which of them become clips, both through a bundle
 * and directly from bytes.
 */
#include "lumen/sound/AudioClip.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdint>
#include <string>

#include "lumen/assets/Bundle.h"
#include "lumen/device/Files.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::FloatEq;

void Append(std::string& bytes, std::uint32_t number, int size) {
  // Lowest byte first, as WAV wants it: 300 in two bytes becomes 0x2C, 0x01.
  for (int i = 0; i < size; ++i) bytes += static_cast<char>(number >> 8 * i);
}

std::string Wav(const std::vector<std::int16_t>& samples, int channels, int rate) {
  const auto size = static_cast<std::uint32_t>(samples.size() * 2);
  std::string bytes = "RIFF";
  // Counts what follows this field: the header of 44 bytes without its first 8, and the samples.
  Append(bytes, 36 + size, 4);
  bytes += "WAVEfmt ";
  Append(bytes, 16, 4);
  Append(bytes, 1, 2);
  Append(bytes, channels, 2);
  Append(bytes, rate, 4);
  Append(bytes, rate * channels * 2, 4);
  Append(bytes, channels * 2, 2);
  Append(bytes, 16, 2);
  bytes += "data";
  Append(bytes, size, 4);
  for (const std::int16_t sample : samples) Append(bytes, static_cast<std::uint16_t>(sample), 2);
  return bytes;
}

TEST(AudioClipTest, FilesOfABundleBecomeClips) {
  const std::string music = Files::Read("sandbox/content/Assets/AppAssets/Audio/LobbyMusic.ogg");
  const auto bundle = Bundle::FromBytes(Bundle::Pack(
      {{"Audio/Ping.wav", Wav({0, 16384, -32768, 0}, 2, 8000)}, {"Audio/LobbyMusic.ogg", music}}));
  // Four samples in two channels are two frames, hence 2 / 8000 seconds. Samples are scaled by
  // 32768, so 16384 becomes .5 and -32768 becomes -1.
  const auto ping = bundle->Load<AudioClip>("Audio/Ping.wav");
  EXPECT_EQ(ping->Name(), "Ping");
  EXPECT_EQ(ping->Channels(), 2);
  EXPECT_EQ(ping->Length(), 2 / 8000.0);
  EXPECT_THAT(ping->Samples(), ElementsAre(0, FloatEq(.5), FloatEq(-1), 0));
  EXPECT_GT(bundle->Load<AudioClip>("Audio/LobbyMusic.ogg")->Length(), 5);
}

TEST(AudioClipTest, RefusesWhatIsNoSoundOrTooMuchOfOne) {
  // Eight samples at 8 Hz last one second, which keeps the files for long sounds tiny. Eleven
  // minutes are 5280 samples, above the 4800 that ten minutes allow.
  const std::vector<std::int16_t> second(8, 1);
  const std::string whole = Wav(second, 1, 8);
  const std::pair<const char*, std::string> cases[] = {
      {"nothing", ""},
      {"text", "This is no sound, but long enough to hold a header of one."},
      {"only a header", whole.substr(0, 44)},
      {"nine channels", Wav(std::vector<std::int16_t>(9), 9, 8000)},
      {"an absurd rate", Wav(second, 1, 2'000'000)},
      {"eleven minutes", Wav(std::vector<std::int16_t>(660 * 8), 1, 8)},
  };
  // The whole file is accepted, so its header alone is refused for the lack of samples and not for
  // a faulty header.
  EXPECT_TRUE(AudioClip::FromBytes(whole));
  for (const auto& [what, bytes] : cases) EXPECT_FALSE(AudioClip::FromBytes(bytes)) << what;
}

}  // namespace
}  // namespace Lumen
