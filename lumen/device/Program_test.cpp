/*
 * Runs one real program, whose success and output must arrive in a later frame, and tries a
 * missing one, whose start fails and whose listener must stay silent.
 */
#include "lumen/device/Program.h"

#include <gtest/gtest.h>

#include "lumen/scene/TestFrames.h"

namespace Lumen {
namespace {

TEST(ProgramTest, TellsWhatItHasWritten) {
  const std::string text = "$(id) 'and' \"more\"";
  std::string written;
  // No shell is involved, so $(id) and the quotes arrive unchanged; the empty last argument leaves
  // nothing after the bar.
  const Program program{.Words = {"printf", "%s|%s", text, ""},
                        .KeepsOutput = true,
                        .Ended = [&](bool worked, const auto& output) {
                          EXPECT_TRUE(worked);
                          written = output;
                        }};
  EXPECT_FALSE(program.Start());
  EXPECT_EQ(written, "") << "It ends between frames";
  StepUntil([&] { return !written.empty(); });
  EXPECT_EQ(written, text + "|");
}

TEST(ProgramTest, OneThatIsMissingNeverEnds) {
  const Program missing{.Words = {"/nowhere/program"}, .Ended = [](bool, const auto&) { FAIL(); }};
  EXPECT_EQ(missing.Start(), std::errc::no_such_file_or_directory);
  World::Step(0.02);
}

}  // namespace
}  // namespace Lumen
