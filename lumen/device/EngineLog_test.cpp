/*
 * Checks which listeners hear a line, what it then says, and how it reaches the standard streams.
 * The fixture listens to both events: main_ collects what the main thread logged, all_ the lines
 * of any thread with their kind. Comparing the two shows where a line was told.
 */
#include "lumen/device/EngineLog.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <thread>

#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

class EngineLogTest : public testing::Test {
 protected:
  EngineLogTest() {
    EngineLog::Received.Add(
        [this](const std::string& text, const std::string&, LogKind) { main_.push_back(text); });
    EngineLog::ReceivedThreaded.Add(
        [this](const std::string& text, const std::string&, LogKind kind) { all_.emplace_back(kind, text); });
  }

  std::vector<std::string> main_;
  std::vector<std::pair<LogKind, std::string>> all_;
};

TEST_F(EngineLogTest, TellsItsListenersWhatWasLoggedWhere) {
  const auto object = Object::Make("Shop");
  EngineLog::Warning("No picture", object.Get());
  // Joined before the checks, so nobody writes to all_ while it is read. Away from the main thread
  // the line bears no object name.
  std::thread([&] { EngineLog::Information("GET /start?api_token=secret", object.Get()); }).join();
  EXPECT_THAT(main_, ElementsAre("No picture (Shop)"));
  EXPECT_THAT(all_, ElementsAre(std::pair(LogKind::Warning, "No picture (Shop)"),
                                std::pair(LogKind::Log, "GET /start?api_token=***")));
}

struct Talkative : Component {
  // The owner isn't known yet in a constructor, so this line must come without a name.
  Talkative() { EngineLog::Information("made", this); }
};

TEST_F(EngineLogTest, AComponentMayLogBeforeAndAfterItsObject) {
  const auto object = Object::Make("Shop");
  // Shared ownership keeps the component alive after its object, for the last line to use it as
  // context.
  const auto component = object->Add<Talkative>()->Shared<Talkative>();
  EngineLog::Information("at work", component.get());
  object->Destroy();
  World::Step(0);
  EngineLog::Information("left over", component.get());
  EXPECT_THAT(main_, ElementsAre("made", "at work (Shop)", "left over"));
}

TEST_F(EngineLogTest, OnlyFaultsAreToldWhilePlainLinesAreOff) {
  EngineLog::SetPlainLines(false);
  EngineLog::Error("Not told");
  EngineLog::Fault(Veltro::MakeFailure<Veltro::FormatException>("Bad date"));
  EngineLog::SetPlainLines(true);
  EngineLog::Error("Told");
  EXPECT_THAT(main_, ElementsAre(StartsWith("FormatException: Bad date"), "Told"));
  // Being the first entry shows that the error before it was withheld from this event, too.
  EXPECT_EQ(all_.front().first, LogKind::Exception);
}

TEST_F(EngineLogTest, BothStreamsCanShareAFile) {
  const TestFolders folders;
  const auto path = folders.Root() / "log.txt";
  // Sends what stdout still holds to its old target, or it could turn up in the file.
  std::fflush(stdout);
  const int file = open(path.c_str(), O_CREAT | O_WRONLY, 0600);
  const int streams[] = {dup(STDOUT_FILENO), dup(STDERR_FILENO)};
  // Both streams now share one open file and thus one position, so their lines follow each other
  // and don't overwrite.
  for (const int stream : {STDOUT_FILENO, STDERR_FILENO}) dup2(file, stream);
  const std::string tale(10'000, 'a');
  EngineLog::Information(tale);
  EngineLog::Warning("second");
  EngineLog::Information("third");
  const std::string written = Files::Read(path);  // as it would stay if the process ended here
  // Put back before the check, so that a failure is reported on the real output. Standard output
  // is 0 and the error stream 1 in the array.
  for (const int stream : {STDOUT_FILENO, STDERR_FILENO}) dup2(streams[stream - STDOUT_FILENO], stream);
  for (const int one : {file, streams[0], streams[1]}) close(one);
  EXPECT_EQ(written, tale + "\nsecond\nthird\n");
}

TEST_F(EngineLogTest, AListenerMayLogAndMayFail) {
  // Added after the fixture's listener, so "first" is in main_ before the nested "second".
  EngineLog::Received.Add([](const std::string& text, const std::string&, LogKind) {
    if (text == "first") EngineLog::Information("second");
    if (text == "third") throw Veltro::Exception("Full");
  });
  EngineLog::Information("first");
  EngineLog::Information("third");
  EXPECT_THAT(main_, ElementsAre("first", "second", "third"));
  // The failing listener doesn't keep "third" from the other event, and the notice about it is
  // printed without being raised as a fourth line.
  EXPECT_EQ(all_.size(), 3u);
}

}  // namespace
}  // namespace Lumen
