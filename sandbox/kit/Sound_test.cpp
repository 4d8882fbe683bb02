/*
 * Checks what a machine sounds like by listening to its output. SDL's "disk" driver writes the
 * samples to a file, which the Recorder reads back block by block. The game's sounds are replaced
 * by sines of different pitches, so that each block shows which of them are in it. The tests act
 * through a TestHost, and DrawUntil keeps drawing frames until the Recorder has heard what they
 * wait for.
 */
#include <SDL.h>
#include <gmock/gmock.h>
#include <sndfile.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <complex>
#include <fstream>
#include <iterator>
#include <numbers>
#include <thread>

#include "sandbox/kit/TestHost.h"

namespace {

using testing::IsEmpty;

const std::string Packages = VELTRO_BUILD "/sandbox/content/packages/";

constexpr int Rate = 22'050;
constexpr int Block = 256;  // as the machine gives them to the device
// One voice of each of the 13 tones together reach .78 at most. Beyond 1 the mixer would cut the
// waves, and that would add pitches of its own.
constexpr double Strength = .06;

// The length is in blocks: 400 of them are 400 * 256 / 22,050, or some 4.6 seconds.
struct Tone {
  const char* Name;
  int Blocks;
};
constexpr Tone Tones[] = {{"music", 40},      {"click", 200},   {"reels", 10},    {"stop", 4},
                          {"stopHigh", 4},    {"count", 400},   {"counted", 4},   {"fanfare", 200},
                          {"freeSpins", 400}, {"jackpot1", 40}, {"jackpot2", 40}, {"jackpot3", 40},
                          {"jackpot4", 400}};

// Each has a pitch of its own, of which whole waves fit into a block, so that they can be told from each
// other.
double PitchOf(const Tone& tone) {
  // The place in the array gives the pitch: "music" has 4 waves in a block, "click" 8 and
  // "jackpot4" 52. The argument therefore has to be an element of Tones itself, not a copy.
  return 2 * std::numbers::pi * 4 * static_cast<double>(&tone - Tones + 1) / Block;
}

void Write(const Tone& tone, const std::filesystem::path& folder) {
  std::vector<double> samples(static_cast<std::size_t>(tone.Blocks) * Block);
  for (std::size_t i = 0; i < samples.size(); ++i) {
    samples[i] = Strength * std::sin(PitchOf(tone) * static_cast<double>(i));
  }
  SF_INFO info{0, Rate, 1, SF_FORMAT_WAV | SF_FORMAT_FLOAT, 0, 0};
  SNDFILE* file = sf_open((folder / tone.Name).replace_extension(".wav").c_str(), SFM_WRITE, &info);
  sf_write_double(file, samples.data(), std::ssize(samples));
  sf_close(file);
}

// One term of a Fourier transform. Over a block the other pitches cancel out, and the tone adds up
// to its strength times half the block, wherever in its wave the block begins. At full loudness
// that is .06 * 128 = 7.68, which the factors behind it turn into 1.
double LoudnessOf(const Tone& tone, const std::vector<float>& block) {
  const std::complex<double> step = std::polar(1., PitchOf(tone));
  std::complex<double> turn = 1;
  std::complex<double> sum = 0;
  for (const float sample : block) sum += static_cast<double>(sample) * (turn *= step);
  return std::abs(sum) * 2 / Block / Strength;
}

// While it lives, the process plays into a file, and it listens to that.
class Recorder {
 public:
  explicit Recorder(const std::string& test) : path_(TestHost::FolderOf(test).native() + ".raw") {
    create_directories(path_.parent_path());
    // The file must exist before it can be opened for reading, and the device comes only later.
    std::ofstream(path_).flush();
    file_.open(path_, std::ios::binary);
    // SDL chooses its driver when audio is initialised, so both variables have to be set before.
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    SDL_setenv("SDL_DISKAUDIOFILE", path_.c_str(), 1);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) throw std::runtime_error(SDL_GetError());
  }
  ~Recorder() {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    remove(path_);
  }

  // What has begun until now, in its order.
  const std::vector<std::string>& Heard() {
    Listen();
    return heard_;
  }
  // So many samples without any sound were the last ones until now.
  int Silence() {
    Listen();
    return silence_;
  }
  // How loud the music is now, up to 1.
  double Music() {
    Listen();
    return music_;
  }
  // For how many blocks the fanfare has been heard.
  int Fanfare() {
    Listen();
    return fanfare_;
  }
  std::uintmax_t Size() const { return file_size(path_); }

 private:
  void Listen() {
    const std::streamoff size = Block * sizeof(float);
    // Only whole blocks of 1024 bytes are read. Of 2500 bytes two blocks are taken and the rest
    // waits, so the stream never runs into its end, after which it would refuse to read on.
    while ((blocks_ + 1) * size <= static_cast<std::streamoff>(Size())) {
      std::vector<float> block(Block);
      file_.read(reinterpret_cast<char*>(block.data()), size);
      ++blocks_;
      for (const float sample : block) silence_ = sample == 0 ? silence_ + 1 : 0;
      music_ = LoudnessOf(Tones[0], block);
      // Tones that begin in the same block are listed in the order of the array, whichever was
      // played first.
      for (const Tone& tone : Tones) {
        bool& sounds = sounds_[&tone - Tones];
        // A tone begins where it rises above .2 after a block below that. Music that steps back to
        // .3 for a win stays above it, and so it isn't listed again when it returns.
        const bool sounded = std::exchange(sounds, LoudnessOf(tone, block) > .2);
        if (sounds && !sounded) heard_.push_back(tone.Name);
        if (sounds && tone.Name == std::string_view("fanfare")) ++fanfare_;
      }
    }
  }

  const std::filesystem::path path_;
  std::ifstream file_;
  std::streamoff blocks_ = 0;
  int silence_ = 0;
  double music_ = 0;
  int fanfare_ = 0;
  bool sounds_[std::size(Tones)] = {};
  std::vector<std::string> heard_;
};

class SoundTest : public testing::Test {
 protected:
  // Slowly, so that nothing is over before it was heard, however busy the computer is.
  void Start(const std::string& game, TestHost::Json changes = {}, const char* speed = "[0.25]") {
    const std::filesystem::path folder = host.SavedRound(game).replace_extension("");
    remove_all(folder);
    create_directories(folder);
    for (const auto& file : std::filesystem::directory_iterator(Packages + game)) {
      // All but the .ogg files are linked, and the tones are put beside them. The mixer prefers
      // this folder to the last one in "paths", so the tones are heard instead of sounds with the
      // same names there.
      if (file.path().extension() != ".ogg") create_symlink(file, folder / file.path().filename());
    }
    for (const Tone& tone : Tones) Write(tone, folder);
    changes["paths"] = {folder.native(), "", Packages + "pavex"};
    host.Start(game, changes);
    // Replaces the speed of 50 that the host sets when it is made.
    host.Call("setTimerModifier", speed);
  }

  // Presses the reels, which hurries.
  void Press() { host.Touch(640, 300); }

  template <class Condition>
  void DrawUntil(const Condition& isMet) {
    // Running out of time is no failure here, so a test has to check afterwards what it relies on.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!isMet() && std::chrono::steady_clock::now() < end) {
      host.Render();
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
  }
  // These are the next ones, and no others.
  void Expect(const std::vector<std::string>& next) {
    // The list grows over the whole test, as the Recorder's does. After "music", expecting "click"
    // and "reels" means that exactly these three have begun, in this order.
    expected.insert(expected.end(), next.begin(), next.end());
    DrawUntil([this] { return recorder.Heard() == expected; });
    ASSERT_EQ(recorder.Heard(), expected);
  }

  static constexpr const char* ByPresses = "[0.001]";  // nothing else leads on within a test

  const std::string name = testing::UnitTest::GetInstance()->current_test_info()->name();
  // Stands before the host, so that the driver is chosen before a game opens its device, and is
  // still there while the host ends the game.
  Recorder recorder{name};
  TestHost host{name};
  std::vector<std::string> expected;
};

TEST_F(SoundTest, TellsARoundToClosedEyes) {
  Start("harbour_lights");
  Expect({"music"});
  host.Call("setRandomNumbers", "[true,[9,13,11]]");
  host.TouchKnob(1040, 632);
  Expect({"click", "reels"});
  // The music fades in from silence, and it has to be up before it can be seen to step back.
  DrawUntil([this] { return recorder.Music() > .9; });
  Press();
  Expect({"stop", "count", "fanfare"});
  DrawUntil([this] { return recorder.Music() < .5; });
  EXPECT_LT(recorder.Music(), .5) << "it steps back for wins";
  Press();
  Expect({"counted"});
}

TEST_F(SoundTest, AFanfareOutlastsItsRound) {
  Start("harbour_lights", {}, "[1]");
  Expect({"music"});
  host.Call("setRandomNumbers", "[true,[9,13,11]]");
  host.Call("spin");
  DrawUntil([this] { return recorder.Fanfare() > 0; });
  Press();  // it counts no longer, and so the round is over
  host.Await("roundPresented");
  // The fanfare has 200 blocks. Had it been switched off with the round, it would have faded
  // within .1 seconds, some 9 blocks.
  DrawUntil([this] { return recorder.Fanfare() > 190; });
  EXPECT_GT(recorder.Fanfare(), 190);
}

TEST_F(SoundTest, TellsOfFreeSpins) {
  Start("paper_lanterns", {}, ByPresses);
  Expect({"music"});
  host.Call("setRandomNumbers", "[true,[16,6,10,18,5]]");
  host.Call("spin");
  Expect({"reels"});
  // Each press leads one step further: to the stop, to the announcement and to the next spin.
  Press();
  Expect({"stopHigh"});
  Press();
  Expect({"freeSpins"});
  Press();
  Expect({"reels"});
}

TEST_F(SoundTest, TellsWhichJackpotIsWon) {
  Start("clockwork_crown", {{"betIndex", 2}}, ByPresses);
  Expect({"music"});
  host.Call("setRandomNumbers", "[true,[1,8,0,0,0]]");
  host.Call("spin");
  // The tune waits for an amount, not just for a jackpot in the round.
  host.Call("jackpotWinAvailable", "[12,4,2140]");
  Expect({"reels"});
  Press();
  Expect({"stop"});
  Press();
  Expect({"jackpot4"});
}

TEST_F(SoundTest, EachReelStopsWithAThud) {
  Start("harbour_lights", {}, "[0.5]");
  Expect({"music"});
  const auto count = [this] { return std::ranges::count(recorder.Heard(), "stop"); };
  std::ptrdiff_t thuds = 0;
  for (int round = 0; round < 9 && thuds != 3; ++round) {  // a busy computer may draw two stops at once
    // The Recorder's list is never emptied, so what was there before is subtracted: 4 stops before
    // and 7 after make 3.
    thuds = -count();
    host.Call("spin");
    DrawUntil([this] { return std::ranges::count(host.Heard(), "roundPresented") > 0; });
    // Heard only empties the queue of events. Unlike Await, it doesn't enable the game again.
    host.Call("setEnabled", "[true]");
    thuds += count();
  }
  EXPECT_EQ(thuds, 3);
}

TEST_F(SoundTest, IsAsLoudAsThePlayerWants) {
  Start("harbour_lights", {{"muted", true}}, ByPresses);
  host.Call("spin");
  DrawUntil([this] { return recorder.Silence() > Rate / 4; });
  EXPECT_THAT(recorder.Heard(), IsEmpty());
  host.Call("setMuted", "[false]");
  Expect({"music", "reels"});
  host.Call("setVolume", "[0]");
  DrawUntil([this] { return recorder.Silence() > Block; });
  host.Call("setVolume", "[0.5]");
  Expect({"music", "reels"});
}

TEST_F(SoundTest, GoesOnWhereItWasPaused) {
  Start("harbour_lights");
  Expect({"music"});
  host.TouchKnob(560, 646);
  Expect({"click"});
  host.Call("setPaused", "[true]");
  DrawUntil([this] { return recorder.Silence() > 200 * Block; });  // the click would be over by now
  host.Call("setPaused", "[false]");
  Expect({"music", "click"});
}

TEST_F(SoundTest, EndsWithTheGame) {
  Start("harbour_lights", {}, ByPresses);
  host.Call("spin");
  Expect({"music", "reels"});
  host.Call("destroyGame");
  host.Await("destroyed");
  const std::uintmax_t size = recorder.Size();
  // A fade from full loudness takes some 662 samples and so ends within the third buffer, whose
  // last 106 are silent.
  EXPECT_GT(recorder.Silence(), 20) << "it was cut off, which clicks";
  // The Recorder has initialised audio too, and the game may only give back its own share of it.
  EXPECT_TRUE(SDL_WasInit(SDL_INIT_AUDIO));
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  // A device that was still open would go on writing, even silence.
  EXPECT_EQ(recorder.Size(), size);
}

}  // namespace
