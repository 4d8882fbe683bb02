/*
 * Loads the built library at run time and tests it through its C functions alone, as a foreign
 * caller would. Video and Sound each own one handle and close it in their destructors. The tests
 * compare pixels and samples with the values expected of the media files, move back and forth in
 * them, and feed in torn and altered bytes.
 */
#include <dlfcn.h>
#include <gmock/gmock.h>

#include <array>
#include <cstdint>
#include <fstream>
#include <iterator>
#include <span>
#include <string>
#include <vector>

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::Ge;
using testing::Le;

using Bytes = std::vector<std::uint8_t>;

template <class Function>
Function* Find(const char* name) {
  // There is one such variable for each function type, but dlopen gives the same handle for a
  // library that is already loaded. RTLD_NOW resolves all functions here, so a missing one shows
  // at once and not in the middle of a test.
  static void* const library = dlopen(VELTRO_BUILD "/libraries/libVideoDecoder.so", RTLD_NOW | RTLD_LOCAL);
  void* const found = library ? dlsym(library, name) : nullptr;
  // Describes the latest failure, be it of dlopen or of dlsym, so no other such call may come in
  // between.
  if (!found) throw std::runtime_error(dlerror());
  return reinterpret_cast<Function*>(found);
}

// A file that can't be opened gives no bytes instead of an error.
Bytes Read(const std::string& name) {
  std::ifstream file(VELTRO_BUILD "/media/" + name, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

class Video {
 public:
  explicit Video(const Bytes& bytes)
      : handle_(Find<void*(const std::uint8_t*, std::int32_t)>("VD_createDecoder")(
            bytes.data(), static_cast<std::int32_t>(bytes.size()))) {}
  // A copy would destroy the same handle twice.
  Video(const Video&) = delete;
  ~Video() { Find<void(void*)>("VD_destroyDecoder")(handle_); }

  std::array<std::int32_t, 3> Facts() const {
    // Reads the library's structure as three numbers: width, height and frames. Its fields must
    // keep that order and stay 32 bits wide.
    return *Find<const std::array<std::int32_t, 3>*(void*)>("VD_getDecoderParams")(handle_);
  }
  std::span<const std::uint8_t> Frame(std::int32_t number) const {
    const std::uint8_t* pixels =
        Find<const std::uint8_t*(void*, std::int32_t)>("VD_decodeToFrame")(handle_, number);
    // The size_t comes first so that the whole product is computed in that type. A 64 by 32
    // picture has 8192 bytes. A null pointer gives an empty span, by which the tests recognise a
    // frame that doesn't exist.
    return {pixels, pixels ? std::size_t{4} * Facts()[0] * Facts()[1] : 0};
  }

 private:
  void* const handle_;
};

class Sound {
 public:
  explicit Sound(const Bytes& bytes)
      : handle_(Find<void*(const std::uint8_t*, std::int32_t)>("audio_openDecoder")(
            bytes.data(), static_cast<std::int32_t>(bytes.size()))) {}
  Sound(const Sound&) = delete;
  ~Sound() { Find<void(void*)>("audio_closeDecoder")(handle_); }

  explicit operator bool() const { return handle_; }
  // The name must be that of a function which takes just the handle and returns a 32-bit number.
  // Nothing checks this.
  std::int32_t Number(const char* what) const { return Find<std::int32_t(void*)>(what)(handle_); }
  void Restart() const { Find<void(void*)>("audio_seekStart")(handle_); }
  std::vector<float> Next() const {
    // This call decodes the next piece and tells its number of values over all channels, so it has
    // to come before the samples are fetched.
    const std::int32_t count = Number("audio_decodeNextFrame");
    const float* values = Find<const float*(void*, std::int32_t)>("audio_getDecodedSamples")(handle_, count);
    return {values, values + count};
  }
  std::vector<float> Rest() const {
    std::vector<float> all;
    // An empty piece marks the end of the sound.
    for (auto piece = Next(); !piece.empty(); piece = Next()) {
      EXPECT_LE(piece.size(), 2048u);
      all.insert(all.end(), piece.begin(), piece.end());
    }
    return all;
  }

 private:
  void* const handle_;
};

TEST(VideoDecoderTest, ShowsFramesInAnyOrder) {
  const Video video(Read("numbers.webm"));
  EXPECT_EQ(video.Facts(), (std::array{64, 32, 60}));
  // The order has steps forward, jumps back from 59 to 0 and from 32 to 15, and the same frame
  // twice in a row.
  for (const int number : {0, 1, 2, 59, 0, 31, 32, 15, 15, 58, 3}) {
    const auto pixels = video.Frame(number);
    // Four bytes for each pixel, row by row: (5, 5) begins at byte 4 * (5 * 64 + 5) = 1300.
    const auto at = [&](int x, int y) { return pixels.subspan(4 * (y * 64 + x), 4); };
    const auto isNear = [](int value) { return AllOf(Ge(value - 2), Le(value + 2)); };
    // The red of this corner is four times the frame's number, so frame 59 has 236 and still fits
    // a byte. A neighbouring frame would be off by 4, more than the tolerance of 2.
    EXPECT_THAT(at(5, 5), ElementsAre(isNear(4 * number), isNear(0), isNear(0), 255)) << number;
    EXPECT_THAT(at(60, 28), ElementsAre(isNear(0), isNear(0), isNear(0), isNear(128))) << number;
  }
  EXPECT_TRUE(video.Frame(60).empty());
  EXPECT_TRUE(video.Frame(-1).empty());
}

// One video has pictures that are never shown, the other one alphas with key frames of their own.
TEST(VideoDecoderTest, FramesLookTheSameFromBothSides) {
  for (const char* name : {"hidden.webm", "cut.webm"}) {
    const Video video(Read(name));
    ASSERT_EQ(video.Facts()[2], 60) << name;
    std::vector<Bytes> forward;
    // The pixels stay only until the next call, hence the copies.
    for (int i = 0; i < 60; ++i) forward.emplace_back(video.Frame(i).begin(), video.Frame(i).end());
    // Goes through 59, 52 and so on down to 3, so each frame lies before the one just decoded.
    for (int i = 59; i >= 0; i -= 7) EXPECT_TRUE(std::ranges::equal(video.Frame(i), forward[i])) << name << i;
  }
}

TEST(VideoDecoderTest, KnowsExactlyHowLongSoundsAre) {
  const struct {
    const char* Name;
    int Rate;
    int Channels;
    // Counted for one channel: 24'000 at a rate of 48'000 are half a second, and with two channels
    // 48'000 values.
    int Cells;
  } cases[] = {{"numbers.ogg", 48'000, 2, 24'000},
               {"vorbis.ogg", 44'100, 2, 88'200},
               {"short.ogg", 44'100, 1, 22'050},
               {"opus.ogg", 48'000, 1, 96'000}};
  for (const auto& [name, rate, channels, cells] : cases) {
    const Sound sound(Read(name));
    ASSERT_TRUE(sound) << name;
    EXPECT_EQ(sound.Number("audio_sampleRate"), rate) << name;
    EXPECT_EQ(sound.Number("audio_channels"), channels) << name;
    EXPECT_EQ(sound.Number("audio_cells"), cells) << name;
    const auto all = sound.Rest();
    EXPECT_EQ(all.size(), static_cast<std::size_t>(cells) * channels) << name;
    // The first restart comes at the end of the sound, the second after one piece. Both must lead
    // back to the same first sample.
    sound.Restart();
    sound.Next();
    sound.Restart();
    EXPECT_EQ(sound.Rest(), all) << name;
  }
}

TEST(VideoDecoderTest, SoundsBeginWithTheirFirstSampleAndMissNone) {
  const auto all = Sound(Read("numbers.ogg")).Rest();
  for (std::size_t i = 0; i < all.size(); ++i) {
    // The two channels alternate: value 5 belongs to cell 2 and is -2/32768. Dividing by a power
    // of two is exact in a float, so no tolerance is needed.
    const float number = static_cast<float>(i / 2) / 32768;
    ASSERT_EQ(all[i], i % 2 ? -number : number) << i;
  }
}

// Streams come from outside. Whatever they are, they end well, and what can be decoded is.
TEST(VideoDecoderTest, SurvivesDamage) {
  const Bytes nothing;
  EXPECT_EQ(Video(nothing).Facts()[2], 0);
  EXPECT_EQ(Video(Read("numbers.ogg")).Facts()[2], 0);
  EXPECT_FALSE(Sound(nothing));
  EXPECT_FALSE(Sound(Read("numbers.webm")));
  EXPECT_FALSE(Sound(Read("silence.ogg"))) << "few bytes would keep the app busy for long";

  for (const char* name : {"numbers.webm", "cut.webm", "numbers.ogg", "vorbis.ogg", "opus.ogg"}) {
    const Bytes whole = Read(name);
    // A fixed start value gives each file the same damage in each run, so a failure can be
    // repeated.
    std::uint32_t random = 1;
    for (int i = 0; i < 10; ++i) {
      // Keeps i tenths of the file, from nothing at all up to nine tenths.
      Bytes torn(whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(whole.size() * i / 10));
      Bytes wrong = whole;
      for (int changes = 0; changes <= i % 8; ++changes) {
        // The unsigned product wraps around by definition. The upper bits choose the place and the
        // new byte. One to eight bytes are changed: eight when i is 7, and one again when it is 8.
        random = random * 1'664'525 + 1'013'904'223;
        wrong[(random >> 8) % wrong.size()] = static_cast<std::uint8_t>(random >> 24);
      }
      for (const Bytes& bytes : {torn, wrong}) {
        if (std::string(name).ends_with(".webm")) {
          const Video video(bytes);
          // A video that opens must have a picture for each frame tried here, however damaged it
          // is.
          for (std::int32_t frame = 0; frame < video.Facts()[2]; frame += 9)
            EXPECT_FALSE(video.Frame(frame).empty());
        } else if (const Sound sound(bytes); sound) {
          // Damage may change the sound, but not make it shorter or longer than it says it is.
          EXPECT_EQ(sound.Rest().size(),
                    static_cast<std::size_t>(sound.Number("audio_cells")) * sound.Number("audio_channels"));
        }
      }
    }
  }
}

}  // namespace
