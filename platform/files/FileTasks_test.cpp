/*
 * Tests reading, writing and unpacking through FileManager and the tasks behind it. One group
 * unpacks real zip bytes, built by hand, through the sandbox's Android host. The other puts a
 * recording host in its place and sends the reports itself, which shows how requests share an
 * outcome. Outcomes arrive on the main thread, so tests that wait for background work have to step
 * the world.
 */
#include "platform/files/FileTasks.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <boost/crc.hpp>

#include "base/Format.h"
#include "base/Json.h"
#include "lumen/device/Java.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "platform/files/FileManager.h"
#include "sandbox/device/AndroidHost.h"

namespace Veltro {
namespace {

using Lumen::Files;
using Lumen::Java;
using testing::ElementsAre;
using testing::HasSubstr;

struct Packed {
  std::string Name;
  std::string Contents;
  unsigned Type = S_IFREG;
  // Added to the unpacked size that the headers state. With empty contents, -1 wraps to
  // 4,294,967,295 bytes.
  int MoreAnnounced = 0;  // than there are bytes
};

// A zip file, with all that honest programs wouldn't put into one.
std::string ZipOf(const std::vector<Packed>& entries) {
  constexpr unsigned Utf8 = 1 << 11;
  // The entries with their contents go here, and the central directory that lists them goes into
  // the other string. The list comes after all entries in the finished file.
  std::string files;
  std::string list;
  // Lowest byte first, as zip wants it: number(20, 2) gives the bytes 20 and 0.
  const auto number = [](unsigned value, int size) {
    std::string bytes;
    for (; size > 0; --size, value >>= 8) bytes += static_cast<char>(value);
    return bytes;
  };
  for (const Packed& entry : entries) {
    boost::crc_32_type crc;
    crc.process_bytes(entry.Contents.data(), entry.Contents.size());
    const auto size = static_cast<unsigned>(entry.Contents.size());
    // These fields stand in the same order in an entry's own header and in the list. The six zero
    // bytes include the method, where 0 means stored, so the contents follow unpacked and both
    // sizes would be equal but for MoreAnnounced.
    const std::string facts = number(20, 2) + number(Utf8, 2) + number(0, 6) + number(crc.checksum(), 4) +
                              number(size, 4) + number(size + static_cast<unsigned>(entry.MoreAnnounced), 4) +
                              number(static_cast<unsigned>(entry.Name.size()), 2) + number(0, 2);
    // The 3 in the high byte says the entry was made on Unix, so the upper 16 bits of the
    // attributes are read as a file mode. That is how a link or a device is marked. The offset is
    // the size of files before this entry is added, 0 for the first, so this line has to come
    // before the next.
    list += "PK\1\2" + number(3 << 8, 2) + facts + number(0, 6) + number((entry.Type | 0644) << 16, 4) +
            number(static_cast<unsigned>(files.size()), 4) + entry.Name;
    files += "PK\3\4" + facts + entry.Name + entry.Contents;
  }
  const auto count = number(static_cast<unsigned>(entries.size()), 2);
  // The count stands there twice, for this disk and for the whole archive. It has two bytes, so
  // 65,535 entries are the limit.
  return files + list + "PK\5\6" + number(0, 4) + count + count +
         number(static_cast<unsigned>(list.size()), 4) + number(static_cast<unsigned>(files.size()), 4) +
         number(0, 2);
}

class FileTasksTest : public testing::Test {
 protected:
  // The failure, or none.
  static Failure EndOf(const Ref<BasePromise>& task) {
    Failure failure;
    task->Fail([&](const Failure& why) {
      EXPECT_TRUE(Lumen::World::OnMainThread());
      failure = why;
    });
    // The promise is settled through the scheduler, so nothing would arrive if the test merely
    // blocked here.
    Lumen::StepUntil([&] { return task->State() != PromiseState::Pending; });
    return failure;
  }

  // Must stay above files, whose initializer already needs the root folder.
  const Lumen::TestFolders folders;
  FileManager files{folders.Root() / "base"};
};

TEST_F(FileTasksTest, ReadsAndWritesMeanwhile) {
  EXPECT_FALSE(EndOf(files.WriteAsync("games/one", "new", true)));
  std::string read;
  EXPECT_FALSE(EndOf(files.ReadAsync("games/one", true)->Then([&](const std::string& all) { read = all; })));
  EXPECT_EQ(read, "new");

  // The failure keeps the type of the exception that was thrown on the other thread.
  EXPECT_TRUE(dynamic_pointer_cast<const std::filesystem::filesystem_error>(
      EndOf(files.ReadAsync("games/two", true))));
  Lumen::TestFolders::FillDisk();
  EXPECT_TRUE(EndOf(files.WriteAsync("games/one", "newer", true)));
  Lumen::TestFolders::FreeDisk();
  // The write that failed on the full disk has left the earlier contents alone.
  EXPECT_EQ(files.Read("games/one", true), "new");

  EXPECT_TRUE(EndOf(IosUnzipTask("games.zip", files.BasePath() / "unpacked").Outcome()));
  EXPECT_TRUE(files.IsDirectory("unpacked", true));
}

class SandboxUnzipTest : public FileTasksTest {
 protected:
  SandboxUnzipTest() { Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log")); }

  Failure Unzip(const std::string& archive) {
    files.Write("games.zip", archive, true);
    return EndOf(files.Extract("games.zip", "games", true));
  }
};

TEST_F(SandboxUnzipTest, UnpacksFilesAndFolders) {
  const std::string large(1'000'000, 'x');
  files.Write("games/Früchte/ß", "an older one", true);
  // "a/../..b" comes down to "..b", a plain name inside the folder, so it must be unpacked and not
  // refused. The large entry gives the progress something to count.
  files.Write("games.zip",
              ZipOf({{"Früchte/ß", "new"}, {"empty/", "", S_IFDIR}, {"a/../..b", large}, {"none", ""}}),
              true);
  std::vector<float> progress;
  EXPECT_FALSE(EndOf(
      files.Extract("games.zip", "games", true)->Progress([&](float now) { progress.push_back(now); })));
  EXPECT_EQ(files.Read("games/Früchte/ß", true), "new");
  EXPECT_EQ(files.Read("games/..b", true), large);
  EXPECT_EQ(files.Read("games/none", true), "");
  EXPECT_TRUE(files.IsDirectory("games/empty", true));

  // Progress never goes back, comes in more than 10 but at most 100 reports, and ends at 1.
  EXPECT_TRUE(std::ranges::is_sorted(progress));
  EXPECT_THAT(progress.size(), testing::AllOf(testing::Gt(10u), testing::Le(100u)));
  EXPECT_EQ(progress.back(), 1);
}

TEST_F(SandboxUnzipTest, RefusesABadArchiveBeforeItWritesAnything) {
  const std::string good = ZipOf({{"good", "good"}});
  // The entries with bad names or types follow a good one, so an empty folder afterwards shows
  // that the whole list is checked first. The 20,000 entries announce about 86 terabytes together.
  // The good archive has 110 bytes, and its half ends at byte 55, before the closing record that
  // leads to the list.
  const std::pair<const char*, std::string> archives[] = {
      {"a name above the folder", ZipOf({{"good", "good"}, {"../x", "bad"}})},
      {"a name that goes down first", ZipOf({{"good", "good"}, {"a/../../x", "bad"}})},
      {"an absolute name", ZipOf({{"good", "good"}, {files.BasePath() / "x", "bad"}})},
      {"a name that is no text", ZipOf({{"good", "good"}, {"\xff/../../x", "bad"}})},
      {"no name", ZipOf({{"good", "good"}, {"", "bad"}})},
      {"a link", ZipOf({{"good", "good"}, {"out", "..", S_IFLNK}, {"out/x", "bad"}})},
      {"a device", ZipOf({{"good", "good"}, {"x", "", S_IFCHR}})},
      {"more than any disk holds", ZipOf(std::vector<Packed>(20'000, {"x", "", S_IFREG, -1}))},
      {"the half of one", good.substr(0, good.size() / 2)},
      {"no archive", "<html>Not found</html>"}};
  for (const auto& [what, archive] : archives) {
    const Failure failure = Unzip(archive);
    EXPECT_TRUE(dynamic_pointer_cast<const UnzipException>(failure)) << what;
    // From "games", the name "../x" would land here, right beside the folder.
    EXPECT_FALSE(files.Exists("x", true)) << what;
    EXPECT_TRUE(!files.Exists("games", true) || is_empty(files.BasePath() / "games")) << what;
  }
  EXPECT_FALSE(Unzip(good));
}

TEST_F(SandboxUnzipTest, TellsWhenContentsAreBrokenOrDontFit) {
  std::string changed = ZipOf({{"good", "good"}});
  // The first "good" is the name in the entry's header, and the contents follow it directly. Four
  // bytes on, they become "food", which no longer matches the checksum.
  changed[changed.find("good") + 4] = 'f';
  EXPECT_TRUE(Unzip(changed));

  // The headers announce 1,000,000 - 999,999 = 1 byte, so no more than one may reach the disk.
  EXPECT_TRUE(Unzip(ZipOf({{"good", std::string(1'000'000, 'x'), S_IFREG, -999'999}})));
  EXPECT_LE(FileManager::GetDirectorySize(files.BasePath() / "games"), 1);

  // Written while there is still room, so that it is the unpacking that fails and not the writing
  // of the archive.
  Files::Write(files.BasePath() / "games.zip", ZipOf({{"good", "good"}}));
  Lumen::TestFolders::FillDisk();
  EXPECT_TRUE(EndOf(files.Extract("games.zip", "games", true)));
  Lumen::TestFolders::FreeDisk();
  EXPECT_FALSE(EndOf(files.Extract("games.zip", "games", true)));
}

// Notes what it is asked for, and leaves the reports to the test.
class Unzipper final : public Java::Host {
 public:
  std::vector<std::string> Calls;
  bool Refuses = false;

  Java::Value CallStatic(std::string_view type, std::string_view method,
                         std::span<const Java::Value> arguments) override {
    std::string call = Format("{0}.{1}", type, method);
    // Expects texts only: another kind of argument, or a null text, throws here.
    for (const Java::Value& argument : arguments) call += " " + std::get<Text>(argument).value();
    // Noted before the refusal, so refused calls count too.
    Calls.push_back(call);
    if (Refuses) throw Lumen::JavaException("Refused");
    return {};
  }
  Java::Value GetStatic(std::string_view, std::string_view) override { return {}; }
  Ref<Java::Object> Activity() override { return {}; }
  void OnUiThread(std::function<void()>) override {}
};

class UnzipTaskTest : public testing::Test {
 protected:
  UnzipTaskTest() { Java::SetHost(plugin); }

  static void Report(const char* report) {
    // Reaches AndroidUnzipCallback by the method's name, as text, so the tests decide when each
    // report comes.
    Lumen::World::Send("VeltroInternal", "UnzipCallback", report);
    Lumen::World::Step(0.02);
  }

  const Ref<Unzipper> plugin = MakeRef<Unzipper>();
  FileManager files{"/f"};
};

TEST_F(UnzipTaskTest, WhoeverAsksMeanwhileSharesTheOutcome) {
  std::vector<std::string> heard;
  const auto ask = [&](const char* who, const char* folder) {
    return files.Extract("a.zip", folder, true)
        ->Progress([&heard, who](float now) { heard.push_back(Format("{0} {1}", who, now)); })
        ->Finally([&heard, who] { heard.push_back(who); });
  };
  ask("first", "games");
  // The slash makes no difference: both requests have one id, and the plug-in is called once.
  const auto second = ask("second", "games/");
  EXPECT_THAT(plugin->Calls, ElementsAre("com.kelvane.android.Decompress.Unzip /f/a.zip*/f/games/ "
                                         "/f/a.zip /f/games/"));
  // Nobody waits for this id, so the report must change nothing.
  Report(R"({"id": "another", "pending": 0, "progress": 1, "exception": ""})");
  Report(R"({"id": "/f/a.zip*/f/games/", "pending": 1, "progress": 0.5, "exception": ""})");
  EXPECT_THAT(heard, ElementsAre("first 0.5", "second 0.5"));
  Report(R"({"id": "/f/a.zip*/f/games/", "pending": 0, "progress": 1, "exception": ""})");
  EXPECT_THAT(heard, ElementsAre("first 0.5", "second 0.5", "first", "second"));
  EXPECT_EQ(second->State(), PromiseState::Fulfilled);

  // One that was aborted isn't handed out again, but its archive is still being unpacked.
  ask("third", "games")->Abort();
  const auto fourth = ask("fourth", "games");
  // The first call was for the first two requests, the second for the third. The fourth adds none:
  // it gets a new promise under the same id, which the next report settles.
  EXPECT_EQ(plugin->Calls.size(), 2u);
  Report(R"({"id": "/f/a.zip*/f/games/", "pending": 0, "progress": 1, "exception": ""})");
  EXPECT_EQ(fourth->State(), PromiseState::Fulfilled);
}

TEST_F(UnzipTaskTest, FailsWithWhatThePluginSays) {
  Failure failure;
  const auto ask = [&] {
    files.Extract("a.zip", "games", true)->Fail([&](const Failure& why) { failure = why; });
  };
  ask();
  Report(R"({"id": "/f/a.zip*/f/games/", "pending": 0, "progress": 0, "exception": "Bad magic"})");
  const auto unzip = dynamic_pointer_cast<const UnzipException>(failure);
  EXPECT_STREQ(unzip->what(), "Unable to unzip /f/a.zip*/f/games/. Device could be out of storage space.");
  EXPECT_STREQ(unzip->Inner()->what(), "Bad magic");

  // A refusal comes as an exception from the call itself and reaches the promise as it is, without
  // an UnzipException around it.
  plugin->Refuses = true;
  ask();
  EXPECT_STREQ(failure->what(), "Refused");
  plugin->Refuses = false;
  ask();
  // One call failed by report, one was refused, and the third shows that neither left an entry
  // behind that would keep a new request from the plug-in.
  EXPECT_EQ(plugin->Calls.size(), 3u);
}

}  // namespace
}  // namespace Veltro
