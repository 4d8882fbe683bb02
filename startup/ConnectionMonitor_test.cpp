#include "startup/ConnectionMonitor.h"

#include <gmock/gmock.h>

#include "startup/AppTest.h"

namespace Veltro {
namespace {

// The test says what time it is before the app starts, and the panel is there from the first scene on.
struct MonitoredTime {
  MonitoredTime() {
    clock.SetUtcNow(*DateTime::Parse("2027-01-01T18:00:00Z"));
    ConnectionMonitor::Show([] { return std::vector<std::string>(); });
  }
  TestClock clock;
};
class ConnectionMonitorTest : public MonitoredTime, public AppTest {};

TEST_F(ConnectionMonitorTest, TheLogTellsHowTournamentsBeginAndEnd) {
  const auto waitFor = [&](const std::string& state) {
    const auto line = testing::HasSubstr("Tournament 4 changed state to " + state);
    Lumen::StepInTime(clock, [&] { return testing::Value(log, testing::Contains(line)); });
    log.clear();
  };
  waitFor("Running");
  clock.Advance(TimeSpan::FromSeconds(150));
  waitFor("Grace");
  clock.Advance(TimeSpan::FromSeconds(300));
  waitFor("Running");  // the next one, which the app has asked for by itself
  Wait(1);             // what the answer has set going leaves the scheduler
}

}  // namespace
}  // namespace Veltro
