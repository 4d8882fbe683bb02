/*
 * Declares what the app can ask of the backend. Apart from the server's clock, each method takes
 * plain values or a request record and returns a promise, which later gives the answer's record or
 * a failure. Calls that promise no record only tell that they are through. IEbrixService adds the
 * start of sessions and the reporting of errors to this.
 */
#pragma once

#include <optional>

#include "base/Bytes.h"
#include "base/TextMap.h"
#include "core/promises/Promise.h"

namespace Veltro {

class ITime;
// The underlying type makes this a complete type without its enumerators, so it can be used in a
// vector below.
enum class CatalogType : std::int32_t;
// The records are only declared, which is enough for passing them in a Ref. Whoever builds a
// request or reads an answer has to include the header that defines it.
struct BetPlacedData;
struct BetSettledData;
struct CatalogData;
struct ConsumePaymentRequest;
struct CreatePaymentRequest;
struct CrmActionLoggedData;
struct EventData;
struct FeatureTotalWinChangedData;
struct FeatureTotalWinChangedRequest;
struct GDPRConsentData;
struct GameConfiguration;
struct GameUpdate;
struct GameUpdateRequest;
struct JackpotWinCollectedData;
struct JackpotsWinData;
struct JackpotsWinRequest;
struct MissionsData;
struct MobilePayloadSentData;
struct PavexRecoveryLogResponse;
struct PaymentCreatedData;
struct PaymentsConsumedData;
struct PlaceBetRequest;
struct PlatformAccountDeactivatedData;
struct ProcessSpinRequest;
struct ProcessedSpinData;
struct RewardsCollectedData;
struct SaveDeviceInfoRequest;
struct SelectedGameConfiguration;
struct SettleBetRequest;
struct TournamentUpdate;
struct TournamentUpdateRequest;
struct UncollectedRewardsData;
namespace DataContracts {
struct DeviceData;
}

// What a call to the backend gives: its record, later.
template <class T>
using Answer = Ref<Promise<Ref<const T>>>;

// The calls to the backend. They fail until a session has started.
class IEbrix {
 public:
  // Virtual, so that an implementation can be deleted through this interface.
  virtual ~IEbrix() = default;

  virtual Ref<ITime> ServerTime() const = 0;

  virtual Answer<SelectedGameConfiguration> SelectGame(std::int32_t gameId) = 0;
  virtual Ref<Promise<>> CallGeotracking() = 0;
  virtual Ref<Promise<>> CallTutorialSeen() = 0;
  virtual Answer<PaymentCreatedData> CreatePayment(Ref<CreatePaymentRequest> request) = 0;
  virtual Answer<CatalogData> LoadCatalog(Text location, Text type) = 0;
  virtual Answer<CatalogData> LoadCatalogs(Text location, std::vector<CatalogType> types,
                                           List<std::string> tags) = 0;
  virtual Answer<PaymentsConsumedData> ProcessUnconsumedPayment(Ref<ConsumePaymentRequest> request) = 0;
  virtual Ref<Promise<>> LogEvent(Ref<EventData> event) = 0;
  virtual Answer<ProcessedSpinData> ProcessSpin(Ref<ProcessSpinRequest> request) = 0;
  virtual Answer<DataContracts::DeviceData> SaveDeviceInfo(Ref<SaveDeviceInfoRequest> request) = 0;
  // What is missing of it is added to the payload itself.
  virtual Answer<MobilePayloadSentData> SendMobilePayload(Ref<TextMap> payload, Text name = {}) = 0;
  virtual Answer<PlatformAccountDeactivatedData> DeactivatePlatformAccount() = 0;
  // Takes data as text, whereas the call of the same name in IAnalyticsEventService takes a map.
  virtual Answer<CrmActionLoggedData> LogCrmAction(Text eventType, Text offerId, Text data, Text token) = 0;
  virtual Answer<BetPlacedData> PlaceBet(Ref<PlaceBetRequest> request) = 0;
  virtual Answer<BetSettledData> SettleBet(Ref<SettleBetRequest> request) = 0;
  virtual Answer<JackpotWinCollectedData> CollectJackpotWin(std::int32_t uncollectedWinId) = 0;
  virtual Answer<JackpotsWinData> JackpotsWinCall(Ref<JackpotsWinRequest> request) = 0;
  // The record may be a GameUpdateResponse, which a dynamic cast reveals and which also tells what
  // was asked for.
  virtual Answer<GameUpdate> GameUpdateCall(Ref<GameUpdateRequest> request) = 0;
  // The game may be left out by passing an empty optional.
  virtual Answer<MissionsData> GetMissions(std::optional<std::int32_t> gameId) = 0;
  virtual Answer<FeatureTotalWinChangedData> FeatureWin(Ref<FeatureTotalWinChangedRequest> request) = 0;
  // The game is passed as const, so the call can read its configuration but not change it through
  // this reference.
  virtual Answer<PavexRecoveryLogResponse> SendPavexRecoveryLog(Bytes recoveryBlock,
                                                                Ref<const GameConfiguration> game) = 0;
  virtual Answer<TournamentUpdate> TournamentUpdateCall(Ref<TournamentUpdateRequest> request) = 0;
  virtual Answer<RewardsCollectedData> CollectRewards(List<std::int64_t> uncollectedRewardIds) = 0;
  virtual Answer<UncollectedRewardsData> GetUncollectedRewards(List<std::string> sourceTypes) = 0;
  virtual Answer<GDPRConsentData> CheckGDPRConsent() = 0;
};

}  // namespace Veltro
