/*
 * Describes how a call to the backend becomes an HTTP request object: one method for each kind of
 * call, or a few overloads where the same call can be described in several ways. Small calls take
 * their values as arguments, larger ones take a record that the caller has filled. The methods
 * only hand back the request, and sending it is no part of this interface. It holds no state and
 * asks for no order between the calls.
 */
#pragma once

#include <optional>

#include "base/Bytes.h"
#include "base/TextMap.h"

namespace Veltro {

// Declarations are enough because these types appear only behind Ref or as elements of a
// container. Code that fills a record or uses the returned request needs the full definition.
class HttpRequest;
class ITime;
// The underlying type has to be the same as in the definition. Because it is fixed here, the enum
// is already complete and can be an element of a vector.
enum class CatalogType : std::int32_t;
struct ConnectFacebookRequest;
struct ConsumePaymentRequest;
struct CreatePaymentRequest;
struct EventData;
struct FeatureTotalWinChangedRequest;
struct GameUpdateRequest;
struct IOptInObjective;
struct InstallRequest;
struct JackpotsWinRequest;
struct PlaceBetRequest;
struct ProcessSpinRequest;
struct SaveDeviceInfoRequest;
struct SettleBetRequest;
struct TournamentUpdateRequest;

// Makes the request of each call, with what all of them share: who the player is, and which app asks.
class IRequestFactory {
 public:
  using Request = Ref<HttpRequest>;

  // Virtual, so that an implementation can be destroyed through a pointer to the interface.
  virtual ~IRequestFactory() = default;

  virtual Request CreateMobilePayloadRequest(Ref<TextMap> payload, Text name, Ref<ITime> clock) = 0;
  // The two overloads differ only in the type of the recovery data, raw bytes or text, so the type
  // of the second argument decides which one runs.
  virtual Request CreatePavexRecoveryLogRequest(Text internalName, Bytes recoveryData) = 0;
  virtual Request CreatePavexRecoveryLogRequest(Text internalName, Text recoveryData) = 0;
  virtual Request CreateInstallRequest(Ref<TextMap> optional, Text language) = 0;
  virtual Request CreateInstallRequest(Ref<InstallRequest> request) = 0;
  // Seven texts in a row: the compiler can't notice two that are swapped, so the order needs care
  // at each call.
  virtual Request CreateContactUsRequest(Text userId, Text sessionId, Text email, Text name, Text subject,
                                         Text message, Text location) = 0;
  // The default argument belongs to the interface, not to the override: a call through another
  // static type uses what that type declares.
  virtual Request CreateDefaultRequest(Ref<TextMap> optional = {}) = 0;
  virtual Request CreateSelectGameRequest(std::int32_t gameId) = 0;
  virtual Request CreateGeotrackingRequest() = 0;
  // The record needs its namespace here, because inside the class the plain name means this
  // method.
  virtual Request CreatePaymentRequest(Ref<Veltro::CreatePaymentRequest> request) = 0;
  virtual Request CreateLoadCatalogRequest(Text location, Text type) = 0;
  virtual Request CreateLoadCatalogRequest(Text location, std::vector<CatalogType> types,
                                           List<std::string> tags) = 0;
  virtual Request CreateConsumePaymentRequest(Ref<ConsumePaymentRequest> request) = 0;
  virtual Request CreateLogEventsRequest(Ref<EventData> event) = 0;
  virtual Request CreateCollectBonusesRequest(List<std::string> types) = 0;
  virtual Request CreateLoadBonusesStatus(List<std::string> types) = 0;
  virtual Request CreateLoadLeaderboardRequest(List<std::string> ids) = 0;
  virtual Request CreateProcessSpinRequest(Ref<ProcessSpinRequest> request) = 0;
  virtual Request CreateConnectFacebookRequest(Ref<ConnectFacebookRequest> request) = 0;
  virtual Request CreateSaveDeviceInfoRequest(Ref<SaveDeviceInfoRequest> request) = 0;
  virtual Request CreateAddFavouriteGameRequest(Text gameConfigurationId) = 0;
  virtual Request CreateRemoveFavouriteGameRequest(Text gameConfigurationId) = 0;
  virtual Request CreateLogCrmActionRequest(Text eventType, Text offerId, Text data, Text token) = 0;
  virtual Request CreateTriggerPromotionRequest(Text promotionCode) = 0;
  virtual Request CreatePlaceBetRequest(Ref<PlaceBetRequest> request) = 0;
  virtual Request CreateSettleBetRequest(Ref<SettleBetRequest> request) = 0;
  // An absent game differs from game 0, so a caller without a game passes nothing instead of a
  // number.
  virtual Request CreateLoadJackpotsRequest(std::optional<std::int32_t> gameId) = 0;
  virtual Request CreateCollectJackpotWinRequest(std::int32_t uncollectedWinId) = 0;
  virtual Request CreateJackpotsWinRequest(Ref<JackpotsWinRequest> request) = 0;
  virtual Request CreateCollectTournamentWinRequest(std::int32_t uncollectedWinId) = 0;
  virtual Request CreateGameUpdateRequest(Ref<GameUpdateRequest> request) = 0;
  // Three flags of the same type, where a swap compiles as well. The overload below takes a single
  // name instead.
  virtual Request CreatePlayerProfileRequest(bool badges, bool stats, bool name) = 0;
  virtual Request CreatePlayerProfileRequest(Text name) = 0;
  virtual Request CreateGetMissionsRequest(std::optional<std::int32_t> gameId) = 0;
  virtual Request CreateObjectivesOptInHttpRequest(Text missionInstanceId, std::int32_t templateId,
                                                   List<Ref<IOptInObjective>> objectives) = 0;
  virtual Request CreateFeatureTotalWinChangedRequest(Ref<FeatureTotalWinChangedRequest> request) = 0;
  virtual Request CreateCollectProgressionMeterRequest(std::int32_t uncollectedRewardId) = 0;
  virtual Request CreateSetSeasonInfoPopUpSeenRequest(bool seen) = 0;
  virtual Request CreateTournamentUpdateRequest(Ref<TournamentUpdateRequest> request) = 0;
  // These ids have 64 bits, unlike the 32 bits of the other ids for collecting, so they mustn't be
  // narrowed on the way.
  virtual Request CreateCollectRewardsRequest(List<std::int64_t> uncollectedRewardIds) = 0;
  virtual Request CreateUpdatePermissionsRequest(Text permissions) = 0;
  virtual Request CreateLogErrorRequest(Text type, Text message, Ref<TextMap> customParameters) = 0;
  virtual Request CreateGetUncollectedRewardsRequest(List<std::string> sourceTypes) = 0;
  virtual Request CreateValidateAgeRequest(std::int32_t age) = 0;
  virtual Request CreateRecurringRewardsUpdatesRequest(Text option, bool includeRewards) = 0;
  virtual Request CreatePreviousTournamentRequest(std::int32_t instanceId) = 0;
};

}  // namespace Veltro
