/*
 * Holds one table of plain function pointers per engine version, so that code dealing with events
 * and calls needn't branch on the version itself. PayloadTranslatorFactory hands out the table for
 * a PavexVersion; the caller picks the field for its event or call. Readers take parsed JSON and
 * return a new record, and writers take a record and return the text of the parameters. The tables
 * are const and carry no state of their own, so a translator can depend only on what it is given.
 */
#pragma once

#include "base/Json.h"
#include "games/kit/native/PavexTouch.h"
#include "games/kit/native/PavexVersion.h"
#include "games/kit/payloads/FeaturePayloads.h"
#include "games/kit/payloads/GameLifePayloads.h"
#include "games/kit/payloads/JackpotPayloads.h"
#include "games/kit/payloads/PavexConfiguration.h"
#include "games/kit/payloads/RoundPayloads.h"

namespace Veltro {

// Makes a record of what an event carries. Throws a JsonException when something is missing or wrong.
template <class T>
using IPayloadReader = Ref<T> (*)(const JsonValue& json);

// Makes the parameters of a call.
template <class T>
using IPayloadWriter = std::string (*)(T& payload);

// How one version of the engine spells events and calls. A reader is null where it doesn't know the event.
struct PayloadTranslators {
  // The readers from here down to the one for stakes have no default, as every table is meant to
  // name them. A table that is default-initialised without braces would hold indeterminate
  // pointers here, not null ones.
  IPayloadReader<IAutoPlayToggledPayload> AutoPlayToggledPayloadTranslator;
  IPayloadReader<IBalanceInsufficientPayload> BalanceInsufficientPayloadTranslator;
  IPayloadReader<IBeginUserInputStatePayload> BeginUserInputStatePayloadTranslator;
  IPayloadReader<ICollectJackpotWinPayload> CollectJackpotWinPayloadTranslator;
  IPayloadReader<IDestroyedPayload> DestroyedPayloadTranslator;
  IPayloadReader<IEndUserInputStatePayload> EndUserInputStatePayloadTranslator;
  IPayloadReader<IErrorPayload> ErrorPayloadTranslator;
  IPayloadReader<IFeatureEndedPayload> FeatureEndedPayloadTranslator;
  IPayloadReader<IFeatureStartedPayload> FeatureStartedPayloadTranslator;
  IPayloadReader<IInformBigWinPayload> InformBigWinPayloadTranslator;
  IPayloadReader<IInvokeServicePayload> InvokeServicePayloadTranslator;
  IPayloadReader<IJackpotTriggeredPayload> JackpotTriggeredPayloadTranslator;
  // This and the next field are writers among readers: they take a record and return text, so they
  // can't be called with JSON.
  IPayloadWriter<IJackpotWinPayload> JackpotWinPayloadTranslator;
  IPayloadWriter<IJackpotUpdatePayload> JackpotUpdateTranslator;
  IPayloadReader<ILoadedPayload> LoadedPayloadTranslator;
  IPayloadReader<ILoadingProgressPayload> LoadingProgressPayloadTranslator;
  IPayloadReader<INotifyGameRulesActivePayload> NotifyGameRulesActivePayloadTranslator;
  IPayloadReader<INotifyWinSnapAvailablePayload> NotifyWinSnapAvailablePayloadTranslator;
  IPayloadReader<IPlayEndedPayload> PlayEndedPayloadTranslator;
  IPayloadReader<IPlayStartedPayload> PlayStartedPayloadTranslator;
  IPayloadReader<IRecoveryStatusPayload> RecoveryStatusPayloadTranslator;
  IPayloadReader<IRoundEndedPayload> RoundEndedPayloadTranslator;
  IPayloadReader<IRoundPresentedPayload> RoundPresentedPayloadTranslator;
  IPayloadReader<IRoundStartedPayload> RoundStartedPayloadTranslator;
  IPayloadReader<IStakeChangedPayload> StakeChangedPayloadTranslator;
  // The readers from here to the one for server responses start as null, so a table for a version
  // without these events can leave them out. Compare with null before calling. A new event that
  // only some versions know belongs in this group.
  IPayloadReader<IFeatureTotalWinChangedPayload> FeatureTotalWinPayloadTranslator = nullptr;
  IPayloadReader<IRequestExitGamePayload> RequestExitGamePayloadTranslator = nullptr;
  IPayloadReader<IJackpotOnDemandPayload> JackpotOnDemandPayloadTranslator = nullptr;
  IPayloadReader<IConnectionDroppedPayload> ConnectionDroppedPayloadTranslator = nullptr;
  IPayloadReader<IConnectionRecoveredPayload> ConnectionRecoveredPayloadTranslator = nullptr;
  IPayloadReader<IRecoveryStartedPayload> RecoveryStartedPayloadTranslator = nullptr;
  IPayloadReader<IRecoveryEndedPayload> RecoveryEndedPayloadTranslator = nullptr;
  IPayloadReader<IServerResponsePayload> ServerResponsePayloadTranslator = nullptr;
  // The writers have no default either, so a table must name them explicitly.
  IPayloadWriter<Configuration::IPavexConfiguration> PavexConfigurationTranslator;
  IPayloadWriter<IPavexAssetConfiguration> PavexAssetConfigurationTranslator;
  IPayloadWriter<IPavexBetConfiguration> PavexBetConfigurationTranslator;
  IPayloadWriter<IPavexJackpotConfiguration> PavexJackpotConfigurationTranslator;
  IPayloadWriter<IPavexSessionConfiguration> PavexSessionConfigurationTranslator;
  IPayloadWriter<IPavexSoundConfiguration> PavexSoundConfigurationTranslator;
  IPayloadWriter<IPavexTouch> PavexTouchTranslator;
};
using IPayloadTranslators = const PayloadTranslators;

// Get throws an ArgumentException for a number that is no known version, so its reference needs no
// null check.
class PayloadTranslatorFactory {
 public:
  // Lives as long as the process.
  static IPayloadTranslators& Get(PavexVersion pavexVersion);
};

}  // namespace Veltro
