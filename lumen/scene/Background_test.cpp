/*
 * Runs work that answers and work that throws, steps frames until both outcomes are there, and
 * then checks that a reset silences an answer.
 */
#include "lumen/scene/Background.h"

#include <SDL_error.h>
#include <gmock/gmock.h>

#include "base/Exception.h"
#include "base/ProcessState.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/TestFrames.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

TEST(BackgroundTest, AnswersOnTheMainThreadWhateverHappens) {
  const TestLog log;
  int answers = 0;
  const auto work = [&]() -> Background::Answer {
    EXPECT_FALSE(World::OnMainThread());
    return [&] {
      EXPECT_TRUE(World::OnMainThread());
      ++answers;
    };
  };
  Background::Run(work);
  Background::Run([]() -> Background::Answer {
    SDL_SetError("wrong checksum");  // which may not outlive the thread
    throw Veltro::Exception("The picture is broken");
  });
  StepUntil([&] { return answers == 1 && !log.empty(); });
  EXPECT_THAT(log, testing::ElementsAre(testing::HasSubstr("The picture is broken")));

  Background::Run(work);
  // Replacing the workers waits for the thread just started, so the count staying at 1 means that
  // its answer was dropped, not that it was late.
  Veltro::ResetForTests();
  World::Step(0);
  EXPECT_EQ(answers, 1);
}

}  // namespace
}  // namespace Lumen
