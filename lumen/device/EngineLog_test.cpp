#include "lumen/device/EngineLog.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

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
  std::thread([&] { EngineLog::Information("GET /start?api_token=secret", object.Get()); }).join();
  EXPECT_THAT(main_, ElementsAre("No picture (Shop)"));
  EXPECT_THAT(all_, ElementsAre(std::pair(LogKind::Warning, "No picture (Shop)"),
                                std::pair(LogKind::Log, "GET /start?api_token=***")));
}

struct Talkative : Component {
  Talkative() { EngineLog::Information("made", this); }
};

TEST_F(EngineLogTest, AComponentMayLogBeforeAndAfterItsObject) {
  const auto object = Object::Make("Shop");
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
  EXPECT_EQ(all_.front().first, LogKind::Exception);
}

TEST_F(EngineLogTest, AListenerMayLogAndMayFail) {
  EngineLog::Received.Add([](const std::string& text, const std::string&, LogKind) {
    if (text == "first") EngineLog::Information("second");
    if (text == "third") throw Veltro::Exception("Full");
  });
  EngineLog::Information("first");
  EngineLog::Information("third");
  EXPECT_THAT(main_, ElementsAre("first", "second", "third"));
  EXPECT_EQ(all_.size(), 3u);
}

}  // namespace
}  // namespace Lumen
