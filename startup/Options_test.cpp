/*
 * Gives Options::Read lists of words as a command line would, and checks the fields that it fills
 * or the text of the error that it throws. ProblemOf turns an error into its text, so that tests
 * can compare it.
 */
#include "startup/Options.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

Options Started(std::vector<const char*> words) { return Options::Read(words); }

// Returns an empty text if nothing was thrown, so a wrong input that is accepted fails the
// comparison. Exceptions of another type pass through and fail the test themselves.
template <class Call>
std::string ProblemOf(const Call& call) {
  try {
    call();
  } catch (const Options::Error& error) {
    return error.what();
  }
  return "";
}

TEST(OptionsTest, CommandsHaveTheirTime) {
  const Options options = Started({"--do", "12 UnlockGame 110", "--headless", "--do", "0.5 PrintGames"});
  ASSERT_EQ(options.Commands.size(), 2);
  EXPECT_EQ(options.Commands[0].Seconds, 12);
  EXPECT_EQ(options.Commands[0].Line, "UnlockGame 110");
  EXPECT_EQ(options.Commands[1].Seconds, .5);
  EXPECT_TRUE(options.Headless);
}

TEST(OptionsTest, WhatCannotBeReadIsNamed) {
  for (const auto& [words, option] : std::initializer_list<std::pair<std::vector<const char*>, const char*>>{
           {{"--do", "PrintGames"}, "--do"},
           {{"--do", "12"}, "--do"},
           {{"--do", "-1 Quit"}, "--do"},
           {{"--scene"}, "--scene"},
           {{"--size", "1280"}, "--size"},
           {{"--outage", "9-3"}, "--outage"},
           {{"--dance"}, "--dance"}}) {
    // It is enough that the text contains the option, so the wording may change. Each row breaks a
    // rule of its own, such as "12" without a command or "9-3" with its times reversed.
    const std::string problem = ProblemOf([&] { Started(words); });
    EXPECT_NE(problem.find(option), std::string::npos) << option << ": " << problem;
  }
}

TEST(OptionsTest, PlayersHaveNoTools) {
  for (const auto& [option, value] :
       {std::pair("--do", "1 PrintGames"), {"--fake", "wallet"}, {"--scene", "Playback"}}) {
    EXPECT_EQ(ProblemOf([&] {
                Started({option, value}).RefuseTools();
              }),
              std::string(option) + " needs debugConsoleEnabled in config.json");
  }
  EXPECT_EQ(ProblemOf([&] { Started({"--record"}).RefuseTools(); }),
            "--record needs debugConsoleEnabled in config.json");
  // Passes if nothing is thrown: these options are open to players.
  Started({"--headless", "--monitor", "--seconds", "3"}).RefuseTools();
}

}  // namespace
}  // namespace Veltro
