/*
 * Checks how LumenHelper turns engine callbacks into events and how VeltroSingleton keeps its
 * objects. The helper tests record what arrives in vectors and compare the whole sequence, so a
 * missing, extra or misplaced event fails them.
 */
#include "core/threads/LumenHelper.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "core/threads/VeltroSingleton.h"
#include "lumen/device/App.h"
#include "lumen/device/Input.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(LumenHelperTest, RelaysTheLifeOfTheApp) {
  const auto helper = VeltroSingleton::GetMonoBehaviourSingletonObject<LumenHelper>(false);
  std::vector<std::string> seen;
  const auto note = [&seen](std::string what) { return [&seen, what] { seen.push_back(what); }; };
  helper->OnUpdate.Add(note("update"));
  helper->OnLateUpdate.Add(note("late"));
  helper->OnBackButtonPressed.Add(note("back"));
  helper->Destroyed.Add(note("destroyed"));
  helper->ApplicationPaused.Add([&](bool paused) { seen.push_back(paused ? "paused" : "resumed"); });

  // Escape stands for the back button. It is fed before the step, so that the frame finds it
  // pressed between the update and the late update.
  Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Key, .Key = Lumen::Key::Escape});
  Lumen::World::Step(0.02);
  Lumen::App::SetPaused(true);
  Lumen::App::SetPaused(false);
  helper->Owner().Destroy();
  EXPECT_THAT(seen, ElementsAre("update", "back", "late", "paused", "resumed", "destroyed"));
}

TEST(LumenHelperTest, TellsWhichThreadAnEngineLineCameFrom) {
  const auto helper = VeltroSingleton::GetMonoBehaviourSingletonObject<LumenHelper>(false);
  std::vector<std::string> main, any;
  helper->LogMessageReceived.Add(
      [&](const std::string& text, const std::string&, LogLevel) { main.push_back(text); });
  helper->LogMessageReceivedThreaded.Add([&](const std::string& text, const std::string&, LogLevel level) {
    any.push_back(text + std::to_string(int(level)));
  });
  Lumen::EngineLog::Warning("here");
  // Joined before the vectors are read. This line reaches only the threaded event, while the one
  // from the main thread reaches both.
  std::thread([] { Lumen::EngineLog::Error("there"); }).join();
  EXPECT_THAT(main, ElementsAre("here"));
  // The digit is the numeric level added by the listener: 2 for the warning, 3 for the error.
  EXPECT_THAT(any, ElementsAre("here2", "there3"));
}

struct Widget : Lumen::Component {};

TEST(VeltroSingletonTest, KeepsOneOfAKindAsLongAsTheSharedObjectLives) {
  const auto own = VeltroSingleton::GetMonoBehaviourSingletonObject<Widget>(true);
  EXPECT_EQ(own->Owner().Name(), "Widget");
  // The flag differs from the first request, yet the existing widget is returned instead of a
  // second one.
  EXPECT_EQ(VeltroSingleton::GetMonoBehaviourSingletonObject<Widget>(false), own);

  // With no factory and nothing stored, the result is empty and nothing is kept, so the next line
  // can still store its 5.
  EXPECT_FALSE(VeltroSingleton::GetOrAddSingletonObject<int>(nullptr));
  EXPECT_EQ(*VeltroSingleton::GetOrAddSingletonObject<int>([] { return MakeRef<int>(5); }), 5);
  EXPECT_EQ(*VeltroSingleton::GetSingletonObject<int>(), 5);

  VeltroSingleton::SingletonGameObject()->Destroy();
  // The stored 5 went with the shared object; a new int starts at 0.
  EXPECT_EQ(*VeltroSingleton::GetSingletonObject<int>(), 0);
}

}  // namespace
}  // namespace Veltro
