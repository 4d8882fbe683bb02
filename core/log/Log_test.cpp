/*
 * Follows lines from Log to the targets and checks their text, the level filter, redaction,
 * failing targets and the thread that writes. The fixture supplies a clock moved by hand and a
 * target that collects lines; each test adds the targets it needs to the shared Logger. Tests of
 * deferred writes start the Scheduler and then step the World themselves, so they decide when the
 * main thread gets to its work.
 */
#include "core/log/Log.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "base/Clock.h"
#include "core/log/LogTargets.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/Java.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class FayeClient : public Tracked {};

class LogTest : public testing::Test {
 protected:
  // Implements ILogTarget directly and so collects on the calling thread, without waiting for a
  // frame. It has no lock; tests join their threads before they read it.
  struct Lines : ILogTarget {
    void Log(const std::string& line, LogLevel, const Lumen::Handle<const Tracked>& source,
             DateTime) override {
      lines.push_back(line);
      sources.push_back(source);
    }
    std::vector<std::string> lines;
    std::vector<Lumen::Handle<const Tracked>> sources;
  };

  // Empties the lines for the next check but leaves the sources, which keep counting from the
  // start of the test.
  std::vector<std::string> Take() { return std::exchange(lines->lines, {}); }

  TestClock clock;
  Ref<Lines> lines = MakeRef<Lines>();
};

TEST_F(LogTest, ALineTellsTimeLevelAndSource) {
  Logger::Instance().AddLogTarget(lines);
  const FayeClient client;
  // The first line sets the zero of the elapsed time. Without it the first case would read "00"
  // and not "09".
  Log::Info(nullptr, "Start");
  struct Case {
    double seconds;
    std::string time;
  };
  double now = 0;
  for (const auto& [seconds, time] :
       {Case{9, "09"}, {60, "01:00"}, {75, "01:15"}, {3723, "01:02:03"}, {90000, "01:00:00"}}) {
    // The cases give seconds since the start, so the clock moves by the difference: from 60 to 75
    // it advances 15.
    clock.Advance(TimeSpan::FromSeconds(seconds - now));
    now = seconds;
    // Drops the "Start" line in the first round, so that the check sees one line.
    Take();
    clock.SetUtcNow(DateTime::Of(2000, 1, 1));  // a changed wall clock doesn't matter
    Log::Warn(&client, "Connection lost");
    EXPECT_THAT(Take(), ElementsAre("[" + time + "][W][FayeClient] Connection lost"));
  }
}

TEST_F(LogTest, TheMessageNeverFailsAndKeepsSecrets) {
  Logger::Instance().AddLogTarget(lines);
  // One argument fills {0}; {1} has none and stays, the doubled braces become single ones, and the
  // open brace at the end does no harm.
  Log::Debug("Shop", "x={0} {1} {{0}} {", 5);
  Log::Debug(nullptr, "x={0} {{");
  // The key is in the message and the secret in the argument, so this passes only if the finished
  // text is redacted.
  Log::Error(nullptr, "GET /api?api_token={0}", "abc");
  EXPECT_THAT(Take(), ElementsAre("[00][D][Shop] x=5 {1} {0} {", "[00][D] x={0} {{",
                                  "[00][E] GET /api?api_token=***"));
  Logger::Instance().SetLogLevel(LogLevel::Warn);
  Log::Info(nullptr, "Unimportant");
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(LogTest, ATargetThatFailsStopsNeitherTheOthersNorWhoeverLogs) {
  struct Full : ILogTarget {
    void Log(const std::string&, LogLevel, const Lumen::Handle<const Tracked>&, DateTime) override {
      throw Exception("The disk is full");
    }
  };
  Logger::Instance().AddLogTarget(MakeRef<Full>());
  // Fails inside InternalLog, which may be deferred, whereas Full fails in Log itself, on the
  // thread that logs.
  Logger::Instance().AddLogTarget(MakeRef<NativeLogTarget>());  // this device has no Java
  Logger::Instance().AddLogTarget(lines);
  const Lumen::TestLog reported;
  Log::Info(nullptr, "Early");
  // "Early" was logged before there was a scheduler and had to be written at once. From here on,
  // lines of other threads wait for a frame.
  Scheduler::Instance();
  Log::Info(nullptr, "Now");
  std::thread([] { Log::Info(nullptr, "Later"), Log::Info(nullptr, "Last"); }).join();
  EXPECT_THAT(Take(), ElementsAre("[00][I] Early", "[00][I] Now", "[00][I] Later", "[00][I] Last"));
  // Runs the two deferred writes of the native target, for "Later" and "Last".
  Lumen::World::Step(0.02);
  const auto failed = [](const char* why) {
    return testing::AllOf(testing::HasSubstr("A target of the log failed"), testing::HasSubstr(why));
  };
  // "Early" and "Now" give two reports each, one per failing target. The last two come from the
  // deferred native writes; failures of Full on the other thread aren't expected in this list.
  EXPECT_THAT(reported, ElementsAre(failed("The disk is full"), failed("no Java"), failed("The disk is full"),
                                    failed("no Java"), failed("no Java"), failed("no Java")));
}

// Takes the place of Java and records each static call as type, method, channel and line. A
// missing or absent text would throw here and so show up as a missing line.
struct SystemLog : Lumen::Java::Host {
  using Value = Lumen::Java::Value;

  Value CallStatic(std::string_view type, std::string_view method, std::span<const Value> texts) override {
    const auto text = [&](std::size_t index) { return std::get<Text>(texts[index]).value(); };
    lines.push_back(std::string(type) + "." + std::string(method) + " " + text(0) + ": " + text(1));
    return {};
  }
  Value GetStatic(std::string_view, std::string_view) override { return {}; }
  Ref<Lumen::Java::Object> Activity() override { return {}; }
  void OnUiThread(std::function<void()>) override {}

  std::vector<std::string> lines;
};

TEST_F(LogTest, ALineOfAnotherThreadIsBufferedAtOnceAndWrittenOnTheMainThread) {
  const auto system = MakeRef<SystemLog>();
  Lumen::Java::SetHost(system);
  Scheduler::Instance();
  Logger::Instance().AddLogTarget(MakeRef<NativeLogTarget>());
  Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  Log::Info(nullptr, "Start");
  // "Start" was there to set the zero of the time; the checks below are to see the other thread's
  // line alone.
  system->lines.clear();

  clock.Advance(TimeSpan::FromSeconds(75));
  std::thread([] {
    // The client is gone before the main thread writes the line, so its name has to be in the text
    // by then and no handle to it may be passed on.
    const FayeClient client;
    Log::Warn(&client, "Connection lost");
  }).join();
  // Checked before the step: the buffer already has the line while the system's log is still
  // empty.
  EXPECT_EQ(BufferedLogTarget::Buffer().front(), "[01:15][W][FayeClient] Connection lost");
  EXPECT_THAT(system->lines, IsEmpty());
  Lumen::World::Step(0.02);
  EXPECT_THAT(system->lines,
              ElementsAre("android.util.Log.w Veltro: [01:15][W][FayeClient] Connection lost"));
}

TEST_F(LogTest, NobodyGetsToSeeWhatBelongsToAnotherThread) {
  Logger::Instance().AddLogTarget(lines);
  const FayeClient client;
  Log::Info(&client, "Here");
  // The same object is logged from both threads, so the thread alone makes the difference between
  // the two sources.
  std::thread([&client] { Log::Info(&client, "There"); }).join();
  EXPECT_THAT(Take(), ElementsAre("[00][I][FayeClient] Here", "[00][I][FayeClient] There"));
  EXPECT_EQ(lines->sources.at(0), &client);
  EXPECT_EQ(lines->sources.at(1), nullptr);
}

TEST_F(LogTest, TheBufferKeepsTheLastLinesNewestFirst) {
  Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  BufferedLogTarget::SetCapacity(3);  // too late
  for (int i = 1; i <= 30; ++i) Log::Info(nullptr, "{0}", i);
  const auto buffer = BufferedLogTarget::Buffer();
  ASSERT_EQ(buffer.size(), 25u);
  EXPECT_EQ(buffer.front(), "[00][I] 30");
  EXPECT_EQ(buffer.back(), "[00][I] 6");
}

}  // namespace
}  // namespace Veltro
