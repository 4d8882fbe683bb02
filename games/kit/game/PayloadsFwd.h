#pragma once

namespace Veltro {

// What a game tells, for interfaces that only pass it on.
struct BalanceInsufficientPayload;
struct BeginUserInputStatePayload;
struct CollectJackpotWinPayload;
struct ConnectionDroppedPayload;
struct ConnectionRecoveredPayload;
struct DestroyedPayload;
struct EndUserInputStatePayload;
// As an example of the aliases, Ref<IErrorPayload> and Ref<const ErrorPayload> are one and the
// same type, so no conversion is involved between them.
struct ErrorPayload;
struct FeatureEndedPayload;
struct FeatureStartedPayload;
struct FeatureTotalWinChangedPayload;
struct InformBigWinPayload;
struct InvokeServicePayload;
struct JackpotOnDemandPayload;
struct JackpotTriggeredPayload;
struct LoadedPayload;
struct LoadingProgressPayload;
struct NotifyGameRulesActivePayload;
struct NotifyWinSnapAvailablePayload;
struct PlayStartedPayload;
struct RecoveryEndedPayload;
struct RecoveryStartedPayload;
struct RecoveryStatusPayload;
struct RequestExitGamePayload;
// IPavexFrameworkBridge settles the bet with this one, while RoundStartedPayload is what it places
// the bet with.
struct RoundEndedPayload;
struct RoundPresentedPayload;
struct RoundStartedPayload;
struct ServerResponsePayload;
struct StakeChangedPayload;

using IBalanceInsufficientPayload = const BalanceInsufficientPayload;
using IBeginUserInputStatePayload = const BeginUserInputStatePayload;
using ICollectJackpotWinPayload = const CollectJackpotWinPayload;
using IConnectionDroppedPayload = const ConnectionDroppedPayload;
using IConnectionRecoveredPayload = const ConnectionRecoveredPayload;
using IDestroyedPayload = const DestroyedPayload;
using IEndUserInputStatePayload = const EndUserInputStatePayload;
using IErrorPayload = const ErrorPayload;
using IFeatureEndedPayload = const FeatureEndedPayload;
using IFeatureStartedPayload = const FeatureStartedPayload;
using IFeatureTotalWinChangedPayload = const FeatureTotalWinChangedPayload;
using IInformBigWinPayload = const InformBigWinPayload;
using IInvokeServicePayload = const InvokeServicePayload;
using IJackpotOnDemandPayload = const JackpotOnDemandPayload;
using IJackpotTriggeredPayload = const JackpotTriggeredPayload;
using ILoadedPayload = const LoadedPayload;
using ILoadingProgressPayload = const LoadingProgressPayload;
using INotifyGameRulesActivePayload = const NotifyGameRulesActivePayload;
using INotifyWinSnapAvailablePayload = const NotifyWinSnapAvailablePayload;
using IPlayStartedPayload = const PlayStartedPayload;
using IRecoveryEndedPayload = const RecoveryEndedPayload;
using IRecoveryStartedPayload = const RecoveryStartedPayload;
using IRecoveryStatusPayload = const RecoveryStatusPayload;
using IRequestExitGamePayload = const RequestExitGamePayload;
using IRoundEndedPayload = const RoundEndedPayload;
using IRoundPresentedPayload = const RoundPresentedPayload;
using IRoundStartedPayload = const RoundStartedPayload;
using IServerResponsePayload = const ServerResponsePayload;
using IStakeChangedPayload = const StakeChangedPayload;

}  // namespace Veltro
