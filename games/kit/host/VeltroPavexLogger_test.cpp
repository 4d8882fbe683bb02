/*
 * Checks what the kit's logger leaves in the app's log: numbered pieces, silence until it is
 * enabled, and secrets that are gone before the text is cut. The fixture adds a log target, and
 * the tests read the written lines from its log.
 */
#include "games/kit/host/VeltroPavexLogger.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/log/LogTargets.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::EndsWith;

struct VeltroPavexLoggerTest : testing::Test {
  VeltroPavexLoggerTest() { Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>()); }

  const Lumen::TestLog log;
};

TEST_F(VeltroPavexLoggerTest, LongLinesComeInNumberedPieces) {
  VeltroPavexLogger logger(4);
  // Swallowed, as a new logger starts with logging off.
  logger.Log("Game", Enums::LogLevel::Error, "silence");
  logger.LoggingEnabled = true;
  logger.Log("Game", Enums::LogLevel::Warning, "reelsturn");
  // An empty message has no pieces and so leaves no line.
  logger.Log("Game", Enums::LogLevel::Warning, "");
  EXPECT_THAT(log, ElementsAre(EndsWith("[W][Game] (1 of 3): reel"), EndsWith("(2 of 3): stur"),
                               EndsWith("(3 of 3): n")));
  // No case matches level 9.
  EXPECT_THROW(logger.Log("Game", static_cast<Enums::LogLevel>(9), "reels"), ArgumentException);
}

// Uncut, the first 20 characters would end after "abcdef", and neither piece would hold the whole
// secret.
TEST_F(VeltroPavexLoggerTest, ASecretStaysSecretAcrossACut) {
  VeltroPavexLogger logger(20);
  logger.LoggingEnabled = true;
  logger.Log("Game", Enums::LogLevel::Warning, R"({"sessionId":"abcdefghijklmnopqrstuvwxyz","balance":5})");
  std::string all;
  for (const std::string& line : log) all += line.substr(line.find("): ") + 3);
  EXPECT_EQ(all.find("klmn"), all.npos) << all;
  EXPECT_THAT(all, EndsWith(R"("balance":5})"));
}

}  // namespace
}  // namespace Veltro
