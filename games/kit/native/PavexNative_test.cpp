/*
 * Tests the channel against a test engine: what reaches the engine and the log, who hears an
 * event, what a failure costs and when drawing happens. Channels share one current place in the
 * process, so each new one takes the events over from the one before. The last test puts a page's
 * connection in the engine's place. Events are heard here directly, without a scheduler or a frame
 * between.
 */
#include "games/kit/native/PavexNative.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Exception.h"
#include "games/engineclient/IHaldenConnection.h"
#include "games/kit/native/HaldenPlatform.h"
#include "games/kit/native/PavexLogger.h"
#include "games/kit/native/PavexPlatformAndroid.h"
#include "games/kit/native/PavexRenderer.h"
#include "games/kit/native/TestPlatform.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class PavexNativeTest : public testing::Test {
 protected:
  std::unique_ptr<PavexNative> Channel() {
    // Each call makes a new channel over the same engine, and that one becomes current.
    return std::make_unique<PavexNative>(platform_, MakeRef<PavexRenderer>(), logger_);
  }
  Listener<KeptJson> Note(std::string who) {
    // Notes who heard and what in one text, such as a{"n":1}, so a single list shows both order
    // and content.
    return [this, who](const KeptJson& json) { seen_.push_back(who + json->Compact()); };
  }

  const Lumen::TestLog log_;
  // Set to Debug, since the default of Info would drop the Publish and ignored lines that the
  // tests look for.
  const Ref<PavexLogger> logger_ = MakeRef<PavexLogger>(Enums::LogLevel::Debug);
  const Ref<TestPlatform> platform_ = MakeRef<TestPlatform>();
  std::vector<std::string> seen_;
};

TEST_F(PavexNativeTest, CallsReachTheEngineAndAllButTouchesTheLog) {
  const auto channel = Channel();
  EXPECT_EQ(channel->Publish(PavexMethod::Spin, {}), R"({"r": true})");
  platform_->Answer = {};
  // A missing answer comes back as missing, not as empty text.
  EXPECT_EQ(channel->Publish(PavexMethod::MoveTouch, R"({"id":1})"), Text());
  channel->Publish(PavexTestMethod::SetSeed, "[1,2,3]");
  // The engine gets all three calls, and "spin " ends in a space because its parameters were
  // absent. The log below has only two, without the touch.
  EXPECT_THAT(platform_->Calls, ElementsAre("spin ", R"(moveTouch {"id":1})", "seed [1,2,3]"));
  EXPECT_THAT(log_, ElementsAre("PavexNative::PavexInfo: Publish: spin, ",
                                "PavexNative::PavexInfo: Publish: seed, [1,2,3]"));
}

TEST_F(PavexNativeTest, AnEventReachesItsHandlersInOrderAndAFaultCostsThatEventAlone) {
  const auto channel = Channel();
  channel->Subscribe(PavexEvent::Loaded, Note("a"));
  channel->Subscribe(PavexEvent::Loaded, Note("b"));
  channel->Subscribe(PavexEvent::Error, [](const KeptJson&) { throw Exception("Broken"); });
  // An array, a cut-off object and empty text fail before any handler is called; only the fourth
  // is heard, by a and then b.
  for (const char* values : {"[1]", "{", "", R"({"n":1})"}) platform_->Tell("loaded", values);
  platform_->Tell("error", "{}");
  platform_->Tell("loaded", R"({"n":2})");
  EXPECT_THAT(seen_, ElementsAre(R"(a{"n":1})", R"(b{"n":1})", R"(a{"n":2})", R"(b{"n":2})"));
  // Three for the unreadable values and one for the handler that throws.
  EXPECT_EQ(
      std::ranges::count_if(log_, [](const auto& line) { return line.find("Exception:") != line.npos; }), 4);

  channel->Unsubscribe(PavexEvent::Loaded);
  platform_->Tell("loaded", "{}");
  // Still the four notes from before, as both handlers went with one Unsubscribe.
  EXPECT_EQ(seen_.size(), 4u);
  EXPECT_THAT(log_.back(), HasSubstr("loaded ignored."));
}

TEST_F(PavexNativeTest, OnlyTheNewestChannelHearsEventsUntilItEnds) {
  const auto first = Channel();
  first->Subscribe(PavexEvent::Loaded, Note("first"));
  auto second = Channel();
  second->Subscribe(PavexEvent::Loaded, Note("second"));
  // The first channel is no longer current, so its end must not silence the second.
  first->Dispose();  // late: the next game runs already
  platform_->Tell("loaded", "{}");
  EXPECT_THAT(seen_, ElementsAre("second{}"));

  // Destroyed without Dispose, which has to be enough to leave the current place empty.
  second = nullptr;
  const std::size_t lines = log_.size();
  platform_->Tell("loaded", "{}");
  // Not even an ignored line is written, since there are no subscriptions left to write it.
  EXPECT_EQ(log_.size(), lines);
}

TEST_F(PavexNativeTest, AnEngineThatIsMissingLeavesTheLastChannelInPlace) {
  const Lumen::TestFolders folders;
  const auto channel = Channel();
  channel->Subscribe(PavexEvent::Loaded, Note("still "));
  auto paths = Lumen::App::Paths();
  // Points the libraries to the test's own folder, where the engine isn't found.
  paths.Libraries = folders.Root();
  Lumen::App::SetPaths(paths);
  // The constructor throws before it makes itself current, so the channel above keeps hearing.
  EXPECT_THROW(PavexNative(MakeRef<PavexPlatformAndroid>(), MakeRef<PavexRenderer>(), nullptr),
               InvalidOperationException);
  platform_->Tell("loaded", "{}");
  EXPECT_THAT(seen_, ElementsAre("still {}"));
}

TEST_F(PavexNativeTest, ItsEngineIsAskedToDrawEachFrame) {
  // Static, because a plain function pointer can't carry captures. Cleared in case the test runs
  // more than once in a process.
  static std::vector<std::int32_t> events;
  events.clear();
  const auto channel = Channel();
  // The engine offers no function yet, so nothing is drawn.
  channel->Render();
  platform_->RenderFunction = [](std::int32_t event) { events.push_back(event); };
  channel->Render();  // there is no screen
  Lumen::Screen::Open(4, 4, false);
  channel->Render();
  // Of three calls only the last had both a function and a screen.
  EXPECT_THAT(events, ElementsAre(1));
}

TEST(HaldenPlatformTest, ThePageHearsAllButTouches) {
  struct Connection final : IHaldenConnection {
    // Answers with command and payload joined, so an answer shows whether the call got here.
    std::string MessageFromLobby(const std::string& command, const std::string& payload) override {
      return command + payload;
    }
    void SetCallbackHandler(std::function<void(const char*, const char*)> callback) override {
      Callback = std::move(callback);
    }
    std::function<void(const char*, const char*)> Callback;
  };
  const auto connection = MakeRef<Connection>();
  const auto platform = MakeRef<HaldenPlatform>(connection);
  PavexNative channel(platform, MakeRef<PavexRenderer>(), nullptr);
  // Had the touch reached the connection, the answer would be endTouch{}.
  EXPECT_EQ(channel.Publish(PavexMethod::EndTouch, "{}"), R"({"r": true})");
  EXPECT_EQ(channel.Publish(PavexMethod::SetMuted, "[true]"), "setMuted[true]");
  int heard = 0;
  channel.Subscribe(PavexEvent::Loaded, [&](const KeptJson&) { ++heard; });
  // Speaks as the page would. The event passes through the platform to the channel and is heard
  // once.
  connection->Callback("loaded", "{}");
  EXPECT_EQ(heard, 1);
}

}  // namespace
}  // namespace Veltro
