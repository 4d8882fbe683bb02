/*
 * Feeds key presses into a stepped world and compares which handlers the watcher asked, and in
 * what order. Each KeyTaker writes its object's name and the key into a shared list, which
 * AskedAfter empties as it reads. The tests cover the asking order, the states in which keys are
 * ignored, and a missing root.
 */
#include "framework/app/watchers/HardwareButtonWatcher.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/app/KeyHandlers.h"
#include "framework/app/TestModels.h"
#include "lumen/device/Input.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Outlives the single test, so the fixture's destructor clears it for the next one.
std::vector<std::string> asked;

class KeyTaker : public Lumen::Component, public IBackKeyPressedHandler, public IMenuKeyPressedHandler {
 public:
  std::int32_t priority = 0;
  // False passes the key on to the next handler, true ends the round.
  bool handles = false;

  bool BackKeyPressed() override { return Note("back"); }
  bool MenuKeyPressed() override { return Note("menu"); }
  std::int32_t Priority() const override { return priority; }

 private:
  bool Note(const std::string& key) {
    asked.push_back(Owner().Name() + " " + key);
    return handles;
  }
};

class HardwareButtonWatcherTest : public testing::Test {
 protected:
  HardwareButtonWatcherTest() {
    Lumen::Making making;
    // Root has to be set before Initialize runs, since that throws on a null one.
    making.Add("Watcher").Add<HardwareButtonWatcher>()->Root = root;
  }
  ~HardwareButtonWatcherTest() override { asked.clear(); }

  Lumen::Handle<KeyTaker> Add(const std::string& name, std::int32_t priority) {
    const auto screen = Lumen::Object::Make(name, root)->Add<KeyTaker>();
    screen->priority = priority;
    return screen;
  }
  static std::vector<std::string> AskedAfter(Lumen::Key key) {
    Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Key, .Key = key});
    // The key is only noticed in EachFrame, so a frame has to pass before the list is read.
    Lumen::World::Step(0.02);
    return std::exchange(asked, {});
  }

  const Lumen::Handle<TestModels> models = Lumen::Object::Make("Models")->Add<TestModels>();
  const Lumen::Handle<Lumen::Object> root = Lumen::Object::Make("Canvas");
};

TEST_F(HardwareButtonWatcherTest, AsksTheLowestPriorityAndThenWhatLiesOnTopUntilSomebodyHandlesTheKey) {
  Add("Lobby", 5);
  const auto popup = Add("Popup", 1);
  Add("Shop", 5);
  // Popup leads with priority 1. Shop and Lobby share 5, and Shop was added later, so it lies on
  // top and goes first.
  EXPECT_THAT(AskedAfter(Lumen::Key::Escape), ElementsAre("Popup back", "Shop back", "Lobby back"));
  popup->handles = true;
  // Popup now returns true, so the other two never hear of the key.
  EXPECT_THAT(AskedAfter(Lumen::Key::Menu), ElementsAre("Popup menu"));
  popup->Owner().SetActive(false);
  // An inactive screen isn't asked, although Popup would still handle the key.
  EXPECT_THAT(AskedAfter(Lumen::Key::Escape), ElementsAre("Shop back", "Lobby back"));
  // KeyTaker doesn't implement the home key's handler, so there is nobody to ask.
  EXPECT_THAT(AskedAfter(Lumen::Key::Home), IsEmpty());
}

TEST_F(HardwareButtonWatcherTest, KeysRestWhileThePlayerCantUseTheScreens) {
  Add("Lobby", 0);
  const auto errors = models->Get<IErrorModel>();
  const auto application = models->Get<IApplicationModel>();
  // Each of the three conditions is set alone, with the one before it lifted, so that each has to
  // stop the key by itself.
  errors->NotifyErrorDisplayed();
  EXPECT_THAT(AskedAfter(Lumen::Key::Escape), IsEmpty());
  errors->NotifyErrorDismissed();
  errors->NotifyNetworkLossDisplayed();
  EXPECT_THAT(AskedAfter(Lumen::Key::Escape), IsEmpty());
  errors->NotifyNetworkLossDismissed();
  application->DisableInput();
  EXPECT_THAT(AskedAfter(Lumen::Key::Escape), IsEmpty());
  application->EnableInput();
  EXPECT_THAT(AskedAfter(Lumen::Key::Escape), ElementsAre("Lobby back"));
}

TEST_F(HardwareButtonWatcherTest, SaysThatItsRootIsMissing) {
  Lumen::TestLog log;
  Lumen::Object::Make("Rootless")->Add<HardwareButtonWatcher>();
  // The exception from Initialize ends up in the log and doesn't reach whoever adds the component.
  EXPECT_THAT(log, testing::Contains(HasSubstr("Root is null!")));
}

}  // namespace
}  // namespace Veltro
