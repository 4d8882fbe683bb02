/*
 * Checks the game state by itself, without a game or an engine. One test follows automatic play
 * through its event, the other reads the log to see the flags and the play state change.
 */
#include "games/kit/game/PavexGameState.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "games/kit/native/PavexLogger.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(PavexGameStateTest, OnlyALoadedGamePlaysByItselfAndSaysSoOnce) {
  PavexGameState state(nullptr);
  std::vector<bool> changes;
  state.OnAutoPlayingChanged.Add([&](bool autoPlaying) { changes.push_back(autoPlaying); });
  // The game isn't loaded yet, so this is dropped and not remembered for later: the list of
  // changes stays empty.
  state.SetIsAutoPlaying(true);
  EXPECT_FALSE(state.IsAutoPlaying());

  // The weaker of the two loaded states is enough for automatic play.
  state.SetPavexGameRunningState(PavexGameLoadedState::LoadedButUiDisabled);
  // Automatic play is off at first, so the first false changes nothing, true is told, the second
  // true isn't, false is told and the last false isn't. That leaves true, false.
  for (const bool autoPlaying : {false, true, true, false, false}) state.SetIsAutoPlaying(autoPlaying);
  EXPECT_THAT(changes, ElementsAre(true, false));
}

TEST(PavexGameStateTest, FlagsStandBesideEachOtherAndEachSettingIsLogged) {
  const Lumen::TestLog log;
  PavexGameState state(MakeRef<PavexLogger>(Enums::LogLevel::Debug));
  state.SetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags::Muted);
  state.SetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags::OptionalAssetsAvailable);
  // Takes away one bit and must leave the other, which was set after it.
  state.UnsetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags::Muted);
  EXPECT_FALSE(state.IsMuted());
  EXPECT_TRUE(state.AreOptionalAssetsAvailable());

  state.SetPavexGamePlayingState(PavexGamePlayState::GameRulesActive);
  // Nothing changes here, yet the log gets a second line, from GameRulesActive to GameRulesActive.
  state.SetPavexGamePlayingState(PavexGamePlayState::GameRulesActive);
  EXPECT_THAT(log,
              ElementsAre("PavexGameState::Setting Miscellaneous Flag: Muted",
                          "PavexGameState::Setting Miscellaneous Flag: OptionalAssetsAvailable",
                          "PavexGameState::Unsetting Miscellaneous Flag: Muted",
                          "PavexGameState::Pavex Play State Changed: Idle -> GameRulesActive",
                          "PavexGameState::Pavex Play State Changed: GameRulesActive -> GameRulesActive"));
}

}  // namespace
}  // namespace Veltro
