#include "debug/engineclient/TLXPlayback.h"

#include <gmock/gmock.h>

#include "core/log/LogTargets.h"
#include "core/log/Logger.h"
#include "games/engineclient/render/RenderStage.h"
#include "games/engineclient/tools/TLXRecorder.h"
#include "lumen/device/TestLog.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/TestFrames.h"
#include "lumen/ui/TestFinger.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// A recorded game whose message N moves a coin to the Nth place, on a screen of the page's own size.
class PlaybackTest : public testing::Test {
 protected:
  using State = TLXPlayback::PlaybackState;

  PlaybackTest() {
    Lumen::Screen::Open(1680, 1050, false);
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    PackWriter pack;
    pack.AddTexture("coin", {.Width = 1, .Height = 1, .Pixels = std::string(4, '\xff')});
    Serve("tovian_manifest.json", R"({"manifest": {"name": "canyon", "version": "3.1", "platforms": [
        {"platform": "android", "files": [{"file": "main.tovian", "size": 1}]}]}})");
    Serve("android/main.tovian", pack.Bytes());
  }
  void Serve(const std::string& file, const std::string& body) {
    server.Serve("/resources/" + file, [body](const ServerRequest&) { return ServerAnswer{.Body = body}; });
  }

  // Each place is 5 units wide. The first message loads the pack.
  static std::string MessageAt(int place) {
    if (place == 0) {
      return R"(sendMessage,0,0,{"command":"assetUpdate","payload":{"load":true,"asset":"main.tovian"}})";
    }
    TestMessage message;
    message.Sprite(1, "coin", {static_cast<float>(5 * place), 500, 5, 100});
    return message.Text();
  }
  static int ShownPlace() {
    const auto screen = Lumen::Screen::Capture();
    for (int x = 0; x < screen->Width(); ++x) {
      if (screen->PixelAt(x, 500) == Lumen::White) return x / 5;
    }
    return 0;
  }

  // The same, much faster.
  static int CoinPlace() {
    const auto root = Lumen::World::FindRoot("Halden");
    const auto coin = root ? root->Find("HaldenCamera/DestructionRoot/SpriteRoot/Sprite2d_1") : nullptr;
    return coin ? static_cast<int>(coin->Transform().LocalPosition().X) / 5 : 0;
  }

  // As a process leaves it that is killed after so many messages, or after all of them.
  fs::path Record(int messages, bool killed = false) {
    TovianNativeFactory::Setup(Lumen::RuntimePlatform::Android, false);
    TovianCamera::Instance()->SetGameViewRectangle(0, 0, 1680, 1050);
    TLXRecorder recorder;
    recorder.Initialize(server.Url(), "canyon");
    for (int i = 0; i < messages; ++i) recorder.SaveFrame(MessageAt(i));
    const fs::path folder = recorder.WorkingFolder();
    if (killed) {
      Lumen::StepUntil([&] { return exists(folder / "stream_0.json.gz"); });
      copy(folder, folders.Root() / "left", fs::copy_options::recursive);
    }
    recorder.Finish();
    TovianNativeFactory::Destroy();
    if (killed) {
      remove_all(folder);
      rename(folders.Root() / "left", folder);
    }
    return folder;
  }

  // Pixels count from the top left.
  void Press(float x, float y) { finger.Tap({x, 1050 - y}); }
  void PressStep(bool forward) { Press(forward ? 1500 : 1610, 180); }
  void PressPlay() { Press(1390, 180); }
  // The first recording, until its first frame can be played.
  void Load() {
    Lumen::World::Step(.02);
    Press(400, 50);
    WaitFor(State::eIdle);
  }
  void WaitFor(State state) {
    Lumen::StepUntil([&] { return playback->State() == state; });
  }

  const Lumen::TestFolders folders;
  Server server;
  const Lumen::Handle<TLXPlayback> playback = Lumen::Object::Make("Playback")->Add<TLXPlayback>();
  Lumen::TestLog log;
  Lumen::TestFinger finger;
};

TEST_F(PlaybackTest, ARecordingThatBrokeOffPlaysItsWholeFilesAndBeginsAnew) {
  Record(300, true);
  Load();
  EXPECT_EQ(playback->FrameCount, 240);
  PressPlay();
  const auto host = [] { return Lumen::World::FindRoot("Halden"); };
  const auto first = host();
  std::vector<int> places;
  Lumen::StepUntil([&] {
    const int place = CoinPlace();
    if (place > 0 && (places.empty() || places.back() != place)) places.push_back(place);
    return places.size() == 241;
  });
  std::vector<int> expected;
  for (int i = 1; i < 240; ++i) expected.push_back(i);
  expected.insert(expected.end(), {1, 2});
  EXPECT_EQ(places, expected);
  EXPECT_FALSE(first);
  EXPECT_TRUE(host());
}

TEST_F(PlaybackTest, EachFrameCanBeLookedAt) {
  Record(250);
  Load();
  const auto expectFrame = [&](int frame) {
    Lumen::World::Step(.02);
    EXPECT_EQ(playback->CurrentFrame, frame);
    EXPECT_EQ(ShownPlace(), frame);
  };
  PressStep(true);
  expectFrame(1);
  playback->SetupFastSeek(245);
  WaitFor(State::eIdle);
  expectFrame(244);
  for (int i = 0; i < 5; ++i) PressStep(true);
  expectFrame(249);
  PressStep(false);
  expectFrame(248);
  playback->PrevFrame(true);
  WaitFor(State::eIdle);
  expectFrame(246);
}

TEST_F(PlaybackTest, NothingIsLeftOutWhileThePacksAreOnTheirWay) {
  Record(10);
  server.Hold("/resources/android/main.tovian");
  Lumen::World::Step(.02);
  Press(400, 50);
  Lumen::StepUntil([&] { return !server.Requests("/resources/android/main.tovian").empty(); });
  PressStep(true);
  server.Release("/resources/android/main.tovian");
  WaitFor(State::eIdle);
  EXPECT_EQ(playback->CurrentFrame, 0);
  PressStep(true);
  Lumen::World::Step(.02);
  EXPECT_EQ(ShownPlace(), 1);
}

TEST_F(PlaybackTest, WhatCantBeReadStopsThePlaying) {
  const fs::path folder = Record(250);
  Lumen::Files::Write(folder / "stream_1.json.gz", "torn");
  Load();
  log.clear();
  PressPlay();
  Lumen::StepUntil([&] { return testing::Value(log, Contains(HasSubstr("stops"))); });
  for (int i = 0; i < 10; ++i) Lumen::World::Step(.02);
  EXPECT_EQ(playback->CurrentFrame, 240);
  EXPECT_EQ(ShownPlace(), 239);
  EXPECT_THAT(log, Contains(HasSubstr("stops")).Times(1));

  Lumen::Files::Write(folder / "outstream.tlx.json",
                      Replace(Lumen::Files::Read(folder / "outstream.tlx.json"), "240", "0"));
  Press(1500, 290);
  WaitFor(State::eSelectRecording);
  Load();
  PressPlay();
  PressStep(true);
  EXPECT_EQ(playback->FrameCount, 0);
}

TEST_F(PlaybackTest, RecordingsAreDeletedByName) {
  const fs::path folder = Record(1);
  remove(folder / "outstream.tlx.json");
  Lumen::World::Step(.02);
  Press(400, 50);
  EXPECT_EQ(playback->State(), State::eSelectRecording) << "it has no manifest";
  EXPECT_THAT(playback->AvailableRecordings(), SizeIs(1));
  Press(1600, 50);
  EXPECT_THAT(playback->AvailableRecordings(), IsEmpty());
  EXPECT_FALSE(exists(folder));
}

}  // namespace
}  // namespace Veltro
