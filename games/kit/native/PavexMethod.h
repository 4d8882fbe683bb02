/*
 * Fixes the spelling of each call that the lobby makes to a game, with a second type for those
 * that only tests make. PavexNative has an overload of Publish for each type and passes the name
 * to the engine unchanged. The first type can also tell whether a call is a touch, which decides
 * whether it is logged; test calls are logged without asking. A misspelt name would still compile
 * and be sent.
 */
#pragma once

#include <string_view>

namespace Veltro {

// What the lobby can ask of a game, by its name on the wire.
struct PavexMethod {
  // Doesn't own its text, so a method made elsewhere needs a name that outlives it.
  std::string_view Name;

  // PavexNative::Publish asks this form, as it has the whole method at hand.
  bool IsTouch() const { return IsTouch(Name); }
  // For callers that have only the name. It compares text, so a name that arrives as a plain
  // string counts as well: "moveTouch" gives true, "spin" false.
  static bool IsTouch(std::string_view name) {
    return name == StartTouch.Name || name == MoveTouch.Name || name == EndTouch.Name;
  }

  // Only declared, because a struct can't define constants of its own type before it is complete.
  // A new method needs a line here and a definition below.
  static const PavexMethod SetPaused, Spin, StartTouch, MoveTouch, EndTouch, StartGameCoordinateTouch,
      MoveGameCoordinateTouch, EndGameCoordinateTouch, SetBalance, SetMuted, SetVolume, Trigger, SetEnabled,
      JackpotWinAvailable, UpdateJackpotLevels, IncrementBet, DecrementBet, MaxBet,
      SetOptionalAssetsAvailable, NotifyAutoPlay, SetBet, DestroyGame, ClearRecoveryData, RecoverySaved,
      CreateGame, RestartGame, SetTimerModifier, UpdateMinBetLevel, UpdateMaxBetLevel, ReconnectSocket;
};

// Inline, so that each file including the header may carry the definition without a clash at link
// time.
inline constexpr PavexMethod PavexMethod::SetPaused{"setPaused"};
inline constexpr PavexMethod PavexMethod::Spin{"spin"};
inline constexpr PavexMethod PavexMethod::StartTouch{"startTouch"};
inline constexpr PavexMethod PavexMethod::MoveTouch{"moveTouch"};
inline constexpr PavexMethod PavexMethod::EndTouch{"endTouch"};
// The three calls in game coordinates are not among those that IsTouch knows, so it gives false
// for them and they are logged.
inline constexpr PavexMethod PavexMethod::StartGameCoordinateTouch{"startGameCoordinateTouch"};
inline constexpr PavexMethod PavexMethod::MoveGameCoordinateTouch{"moveGameCoordinateTouch"};
inline constexpr PavexMethod PavexMethod::EndGameCoordinateTouch{"endGameCoordinateTouch"};
inline constexpr PavexMethod PavexMethod::SetBalance{"setBalance"};
inline constexpr PavexMethod PavexMethod::SetMuted{"setMuted"};
inline constexpr PavexMethod PavexMethod::SetVolume{"setVolume"};
inline constexpr PavexMethod PavexMethod::Trigger{"trigger"};
inline constexpr PavexMethod PavexMethod::SetEnabled{"setEnabled"};
inline constexpr PavexMethod PavexMethod::JackpotWinAvailable{"jackpotWinAvailable"};
inline constexpr PavexMethod PavexMethod::UpdateJackpotLevels{"updateJackpotLevels"};
inline constexpr PavexMethod PavexMethod::IncrementBet{"incrementBet"};
inline constexpr PavexMethod PavexMethod::DecrementBet{"decrementBet"};
inline constexpr PavexMethod PavexMethod::MaxBet{"maxBet"};
inline constexpr PavexMethod PavexMethod::SetOptionalAssetsAvailable{"setOptionalAssetsAvailable"};
inline constexpr PavexMethod PavexMethod::NotifyAutoPlay{"notifyAutoPlay"};
inline constexpr PavexMethod PavexMethod::SetBet{"setBet"};
inline constexpr PavexMethod PavexMethod::DestroyGame{"destroyGame"};
inline constexpr PavexMethod PavexMethod::ClearRecoveryData{"clearRecoveryData"};
inline constexpr PavexMethod PavexMethod::RecoverySaved{"recoverySaved"};
inline constexpr PavexMethod PavexMethod::CreateGame{"createGame"};
inline constexpr PavexMethod PavexMethod::RestartGame{"restartGame"};
inline constexpr PavexMethod PavexMethod::SetTimerModifier{"setTimerModifier"};
inline constexpr PavexMethod PavexMethod::UpdateMinBetLevel{"updateMinBetLevel"};
inline constexpr PavexMethod PavexMethod::UpdateMaxBetLevel{"updateMaxBetLevel"};
inline constexpr PavexMethod PavexMethod::ReconnectSocket{"reconnectSocket"};

// What only tests ask.
struct PavexTestMethod {
  // The same single field as in PavexMethod, but a type of its own, so the compiler picks the
  // overload of Publish that always logs.
  std::string_view Name;

  static const PavexTestMethod PavexVersion, GetDeviceName, GetDevicePlatform, GetSystemInfo,
      SetRandomNumbers, SetSeed, GetBetIndex;
};

inline constexpr PavexTestMethod PavexTestMethod::PavexVersion{"pavexVersion"};
inline constexpr PavexTestMethod PavexTestMethod::GetDeviceName{"getDeviceName"};
inline constexpr PavexTestMethod PavexTestMethod::GetDevicePlatform{"getDevicePlatform"};
inline constexpr PavexTestMethod PavexTestMethod::GetSystemInfo{"getSystemInfo"};
inline constexpr PavexTestMethod PavexTestMethod::SetRandomNumbers{"setRandomNumbers"};
// The wire name is shorter than the constant's: the engine receives "seed".
inline constexpr PavexTestMethod PavexTestMethod::SetSeed{"seed"};
inline constexpr PavexTestMethod PavexTestMethod::GetBetIndex{"getBetIndex"};

}  // namespace Veltro
