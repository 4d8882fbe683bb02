/*
 * Checks how the toolkit's promise and log differ from the app's own: the order of notices on an
 * abort, where listener exceptions go, and which messages reach a target. The tests work on
 * process-wide objects, namely the loggers and the exception events. Handlers that must stay
 * silent call ADD_FAILURE, so a stray call fails the test by itself.
 */
#include <gmock/gmock.h>

#include "core/log/Logger.h"
#include "core/promises/ToolkitLog.h"
#include "core/promises/ToolkitPromise.h"

namespace Veltro::Oxbel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Types::Promises::Promise;

TEST(ToolkitPromise, AbortsInItsOwnWay) {
  struct Lines : Veltro::ILogTarget {
    void Log(const std::string& line, LogLevel, const Lumen::Handle<const Tracked>&, DateTime) override {
      ADD_FAILURE() << line;
    }
  };
  // Listens to the app's log, so a line written there about the late abort would fail the test.
  Veltro::Logger::Instance().AddLogTarget(MakeRef<Lines>());

  std::vector<std::string> seen;
  const auto promise = MakeRef<Promise<int>>([&] { seen.push_back("action"); });
  promise->Fail([&](const Failure& why) {
    EXPECT_TRUE(dynamic_pointer_cast<const Types::Exceptions::OperationAbortedException>(why));
    seen.push_back(why->what());
  });
  promise->Abort("closed");
  // The promise has ended by now. AbortedTooLate does nothing in the toolkit's promise, so this
  // adds neither a notice nor a log line.
  promise->Abort("again");
  EXPECT_THAT(seen, ElementsAre("closed", "action"));
  EXPECT_TRUE(promise->CanBeAborted());
  EXPECT_FALSE(MakeRef<Promise<>>()->CanBeAborted());
}

TEST(ToolkitPromise, KeepsWhatItsListenersThrowFromTheCore) {
  BasePromise::OnCallbackException.Add([](const Failure&) { ADD_FAILURE(); });
  std::vector<std::string> seen;
  Promise<>::OnCallbackException.Add([&](const Failure& exception) { seen.push_back(exception->what()); });
  // Registered before the Then listener, yet expected to run after it, and to run although that
  // listener throws.
  const Ref<Promise<int>> promise = MakeRef<Promise<int>>()->Finally([&] { seen.push_back("finally"); });
  promise->Then([](int) { throw Exception("listener"); });
  promise->Dispatch(1);
  EXPECT_THAT(seen, ElementsAre("listener", "finally"));
}

TEST(ToolkitLog, PassesMessagesThroughFiltersAndEnrichers) {
  struct Lines : Logging::ILogTarget {
    void Log(LogLevel, const std::string& message) override { All.push_back(message); }
    std::vector<std::string> All;
  };
  struct NoPings : Logging::ILogFilter {
    bool ShouldLog(const std::string& message) override { return message != "ping 1"; }
  };
  struct Prefix : Logging::ILogEnricher {
    std::string Enrich(LogLevel, const std::string& message) override { return "toolkit: " + message; }
  };
  const auto lines = MakeRef<Lines>();
  Logging::Logger& logger = Logging::Log::LoggerInstance();
  logger.Filters.push_back(MakeRef<NoPings>());
  logger.Enrichers.push_back(MakeRef<Prefix>());
  // No target exists yet, so the text is refused before formatting and the lack of a value for {1}
  // does not matter.
  Logging::Log::Info("nobody {0} {1}", "reads this");

  logger.Targets.push_back(lines);
  // The filter compares the formatted text before the prefix is added, so "ping 1" matches and is
  // dropped.
  Logging::Log::Debug("ping {0}", 1);
  Logging::Log::Debug("ping {0}", 2);
  logger.LogLevel = LogLevel::Info;
  Logging::Log::Debug("ping {0}", 3);
  EXPECT_THAT(lines->All, ElementsAre("toolkit: ping 2"));
}

}  // namespace
}  // namespace Veltro::Oxbel
