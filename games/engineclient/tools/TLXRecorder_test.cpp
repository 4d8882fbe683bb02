#include "games/engineclient/tools/TLXRecorder.h"

#include <gmock/gmock.h>

#include "base/Clock.h"
#include "base/Json.h"
#include "core/log/LogTargets.h"
#include "core/log/Logger.h"
#include "games/engineclient/tools/GzipFile.h"
#include "games/engineclient/tools/OnScreenDebug.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

using testing::HasSubstr;
using testing::UnorderedElementsAre;

class TLXRecorderTest : public testing::Test {
 protected:
  TLXRecorderTest() { Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>()); }

  // Returns its folder.
  static fs::path Record(int messages, const std::string& game = "canyon") {
    TLXRecorder recorder;
    recorder.Initialize("http://server/e", game);
    for (int i = 0; i < messages; ++i) recorder.SaveFrame(Format("render,\"{0}\"", i));
    recorder.Finish();
    recorder.SaveFrame("too late");
    return recorder.WorkingFolder();
  }
  static KeptJson Samples(const fs::path& folder, int file) {
    return KeptJson::Parse(GzipFile::Read(folder / Format("stream_{0}.json.gz", file)));
  }
  static std::vector<std::string> Files(const fs::path& folder) {
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(folder)) names.push_back(entry.path().filename());
    return names;
  }

  const Lumen::TestFolders folders;
  TestClock clock;
};

TEST_F(TLXRecorderTest, WritesEachMessageOnce) {
  const fs::path folder = Record(500);
  EXPECT_EQ(folder, Lumen::App::Paths().Persistent / "Recordings/canyon_Android_20200101_00_00_00");
  EXPECT_THAT(Files(folder), UnorderedElementsAre("outstream.tlx.json", "stream_0.json.gz",
                                                  "stream_1.json.gz", "stream_2.json.gz", "outro.tlx.json"));
  EXPECT_EQ(KeptJson::Parse(Lumen::Files::Read(folder / "outro.tlx.json"))->Compact(),
            R"({"message_count":500})");
  EXPECT_EQ(
      KeptJson::Parse(Lumen::Files::Read(folder / "outstream.tlx.json"))->Compact(),
      R"({"streaming_frequency":240,"server_url":"http://server/e","platform":"Android","game_width":0,)"
      R"("game_height":0,"game_x_offset":0,"game_y_offset":0,"target_frame_rate":-1,"compressed_stream":true})");
  int expected = 0;
  for (const int size : {240, 240, 20}) {
    const KeptJson stream = Samples(folder, expected / 240);
    EXPECT_EQ((*stream)["samples"].Size(), size);
    for (const JsonValue sample : (*stream)["samples"].EachItem()) {
      EXPECT_EQ(
          sample.Compact(),
          Format(R"({{"ts":"00:00:00.0000","fps":0,"m_id":{0},"message":"render,\"{0}\""}})", expected++));
    }
  }
}

TEST_F(TLXRecorderTest, AFullLastFileIsFollowedByAnEmptyOne) {
  EXPECT_EQ((*Samples(Record(240), 1))["samples"].Size(), 0);
  clock.Advance(TimeSpan::FromSeconds(1));
  EXPECT_EQ((*Samples(Record(0), 0))["samples"].Size(), 0);
}

TEST_F(TLXRecorderTest, StaysInItsFolderWhichIsNobodyElses) {
  EXPECT_EQ(Record(1, "../x").parent_path(), Lumen::App::Paths().Persistent / "Recordings");
  EXPECT_EQ(status(Lumen::App::Paths().Persistent / "Recordings").permissions(), fs::perms::owner_all);
}

TEST_F(TLXRecorderTest, TellsTheWindowAndKeepsWhatThatShows) {
  const auto window = Lumen::Object::Make("Window")->Add<OnScreenDebug>();
  Lumen::World::Step(.02);
  const fs::path folder = Record(250);
  EXPECT_GT(window->GetDebugValue("Recording"), 0);
  EXPECT_EQ((*Samples(folder, 0))["samples"][0]["fps"].AsFloat(), 50);
  const KeptJson outro = KeptJson::Parse(Lumen::Files::Read(folder / "outro.tlx.json"));
  EXPECT_EQ((*outro)["debug_timings"][0].Compact(),
            R"({"name":"fps","value":50,"ts":"00:00:00.0000","count":1,"avg":50,"max":50})");
}

TEST_F(TLXRecorderTest, AFullDiskEndsItWithOneWarning) {
  std::atomic<int> warnings = 0;
  Lumen::EngineLog::ReceivedThreaded.Add([&](const auto&, const auto&, Lumen::LogKind) { ++warnings; });
  TLXRecorder recorder;
  recorder.Initialize("http://server/e", "canyon");
  const auto fill = [&] {
    for (int i = 0; i < 240; ++i) recorder.SaveFrame("render");
  };
  fill();
  Lumen::StepUntil([&] { return exists(recorder.WorkingFolder() / "stream_0.json.gz"); });
  Lumen::TestFolders::FillDisk();
  fill();
  fill();
  Lumen::StepUntil([&] { return warnings > 0; });
  Lumen::TestFolders::FreeDisk();
  fill();
  recorder.Finish();
  Lumen::EngineLog::ReceivedThreaded.RemoveAll();
  EXPECT_EQ(warnings, 1);
  EXPECT_THAT(Files(recorder.WorkingFolder()),
              UnorderedElementsAre("outstream.tlx.json", "stream_0.json.gz", "outro.tlx.json"));
  EXPECT_THAT(Lumen::Files::Read(recorder.WorkingFolder() / "outro.tlx.json"), HasSubstr("240"));
}

}  // namespace
}  // namespace Veltro
