/*
 * Fixes the spelling of each event as the engine tells it, so that the rest of the kit names
 * events by constant. PavexEvents subscribes with these constants, and PavexNative looks an
 * arriving name up among the subscribed ones. The match is exact, case included: "Loaded" would
 * find no handler for "loaded" and be ignored with a Debug line.
 */
#pragma once

#include <string_view>

namespace Veltro {

// What a game tells the lobby, by its name on the wire.
struct PavexEvent {
  // Only a view, so it must point to text that outlives it, as the literals below do.
  std::string_view Name;

  // Declared here and defined below, since the struct is not complete until its closing brace and
  // can't yet hold constants of its own type.
  static const PavexEvent AutoPlayToggled, BalanceInsufficient, BeginUserInputState, CollectJackpotWin,
      Destroyed, EndUserInputState, Error, FeatureEnded, FeatureStarted, InformBigWin, InvokeService, Loaded,
      Loading, NotifyGameRulesActive, NotifyWinSnapAvailable, PlayEnded, PlayStarted, RecoveryStatus,
      RoundEnded, RoundPresented, RoundStarted, StakeChanged, TriggerJackpotWin, FeatureTotalWinChanged,
      RequestExitGame, IncrementJackpot, ConnectionDropped, ConnectionRecovered, RecoveryStarted,
      RecoveryEnded, ServerResponse;
};

// Inline lets many files include the definition, and constexpr has it ready before any code runs.
inline constexpr PavexEvent PavexEvent::AutoPlayToggled{"autoPlayToggled"};
inline constexpr PavexEvent PavexEvent::BalanceInsufficient{"balanceInsufficient"};
inline constexpr PavexEvent PavexEvent::BeginUserInputState{"beginUserInputState"};
inline constexpr PavexEvent PavexEvent::CollectJackpotWin{"collectJackpotWin"};
inline constexpr PavexEvent PavexEvent::Destroyed{"destroyed"};
inline constexpr PavexEvent PavexEvent::EndUserInputState{"endUserInputState"};
// Reaches listeners as Error or as Warning, by the payload's fatal flag.
inline constexpr PavexEvent PavexEvent::Error{"error"};
inline constexpr PavexEvent PavexEvent::FeatureEnded{"featureEnded"};
inline constexpr PavexEvent PavexEvent::FeatureStarted{"featureStarted"};
inline constexpr PavexEvent PavexEvent::InformBigWin{"informBigWin"};
inline constexpr PavexEvent PavexEvent::InvokeService{"invokeService"};
inline constexpr PavexEvent PavexEvent::Loaded{"loaded"};
// PavexEvents raises this one as LoadingProgress.
inline constexpr PavexEvent PavexEvent::Loading{"loading"};
inline constexpr PavexEvent PavexEvent::NotifyGameRulesActive{"notifyGameRulesActive"};
inline constexpr PavexEvent PavexEvent::NotifyWinSnapAvailable{"notifyWinSnapAvailable"};
inline constexpr PavexEvent PavexEvent::PlayEnded{"playEnded"};
inline constexpr PavexEvent PavexEvent::PlayStarted{"playStarted"};
inline constexpr PavexEvent PavexEvent::RecoveryStatus{"recoveryStatus"};
inline constexpr PavexEvent PavexEvent::RoundEnded{"roundEnded"};
inline constexpr PavexEvent PavexEvent::RoundPresented{"roundPresented"};
inline constexpr PavexEvent PavexEvent::RoundStarted{"roundStarted"};
inline constexpr PavexEvent PavexEvent::StakeChanged{"stakeChanged"};
inline constexpr PavexEvent PavexEvent::TriggerJackpotWin{"triggerJackpotWin"};
inline constexpr PavexEvent PavexEvent::FeatureTotalWinChanged{"featureTotalWinChanged"};
inline constexpr PavexEvent PavexEvent::RequestExitGame{"requestExitGame"};
// Raised under another name too, JackpotOnDemandIncremented.
inline constexpr PavexEvent PavexEvent::IncrementJackpot{"incrementJackpot"};
inline constexpr PavexEvent PavexEvent::ConnectionDropped{"connectionDropped"};
inline constexpr PavexEvent PavexEvent::ConnectionRecovered{"connectionRecovered"};
inline constexpr PavexEvent PavexEvent::RecoveryStarted{"recoveryStarted"};
inline constexpr PavexEvent PavexEvent::RecoveryEnded{"recoveryEnded"};
inline constexpr PavexEvent PavexEvent::ServerResponse{"serverResponse"};

}  // namespace Veltro
