#pragma once

#include "backend/api/IRequestFactory.h"
#include "backend/transport/UrlVariables.h"
#include "core/utilities/Environment.h"

namespace Veltro {

class EbrixRequestFactory : public IRequestFactory {
 public:
  // Without a device id it makes one up and keeps it. A platform without a text is refused.
  EbrixRequestFactory(Veltro::Platform platform, std::string version, Text apiToken = {}, Text deviceId = {});

  Request CreateMobilePayloadRequest(Ref<TextMap> payload, Text name, Ref<ITime> clock) override;
  Request CreatePavexRecoveryLogRequest(Text internalName, Bytes recoveryData) override;
  Request CreatePavexRecoveryLogRequest(Text internalName, Text recoveryData) override;
  Request CreateInstallRequest(Ref<TextMap> optional, Text language) override;
  Request CreateInstallRequest(Ref<InstallRequest> request) override;
  Request CreateContactUsRequest(Text userId, Text sessionId, Text email, Text name, Text subject,
                                 Text message, Text location) override;
  Request CreateDefaultRequest(Ref<TextMap> optional) override;
  Request CreateSelectGameRequest(std::int32_t gameId) override;
  Request CreateGeotrackingRequest() override;
  Request CreatePaymentRequest(Ref<Veltro::CreatePaymentRequest> request) override;
  Request CreateLoadCatalogRequest(Text location, Text type) override;
  Request CreateLoadCatalogRequest(Text location, std::vector<CatalogType> types,
                                   List<std::string> tags) override;
  Request CreateConsumePaymentRequest(Ref<ConsumePaymentRequest> request) override;
  Request CreateLogEventsRequest(Ref<EventData> event) override;
  Request CreateCollectBonusesRequest(List<std::string> types) override;
  Request CreateLoadBonusesStatus(List<std::string> types) override;
  Request CreateLoadLeaderboardRequest(List<std::string> ids) override;
  Request CreateProcessSpinRequest(Ref<ProcessSpinRequest> request) override;
  Request CreateConnectFacebookRequest(Ref<ConnectFacebookRequest> request) override;
  Request CreateSaveDeviceInfoRequest(Ref<SaveDeviceInfoRequest> request) override;
  Request CreateAddFavouriteGameRequest(Text gameConfigurationId) override;
  Request CreateRemoveFavouriteGameRequest(Text gameConfigurationId) override;
  Request CreateLogCrmActionRequest(Text eventType, Text offerId, Text data, Text token) override;
  Request CreateTriggerPromotionRequest(Text promotionCode) override;
  Request CreatePlaceBetRequest(Ref<PlaceBetRequest> request) override;
  Request CreateSettleBetRequest(Ref<SettleBetRequest> request) override;
  Request CreateLoadJackpotsRequest(std::optional<std::int32_t> gameId) override;
  Request CreateCollectJackpotWinRequest(std::int32_t uncollectedWinId) override;
  Request CreateJackpotsWinRequest(Ref<JackpotsWinRequest> request) override;
  Request CreateCollectTournamentWinRequest(std::int32_t uncollectedWinId) override;
  Request CreateGameUpdateRequest(Ref<GameUpdateRequest> request) override;
  Request CreatePlayerProfileRequest(bool badges, bool stats, bool name) override;
  Request CreatePlayerProfileRequest(Text name) override;
  Request CreateGetMissionsRequest(std::optional<std::int32_t> gameId) override;
  Request CreateObjectivesOptInHttpRequest(Text missionInstanceId, std::int32_t templateId,
                                           List<Ref<IOptInObjective>> objectives) override;
  Request CreateFeatureTotalWinChangedRequest(Ref<FeatureTotalWinChangedRequest> request) override;
  Request CreateCollectProgressionMeterRequest(std::int32_t uncollectedRewardId) override;
  Request CreateSetSeasonInfoPopUpSeenRequest(bool seen) override;
  Request CreateTournamentUpdateRequest(Ref<TournamentUpdateRequest> request) override;
  Request CreateCollectRewardsRequest(List<std::int64_t> uncollectedRewardIds) override;
  Request CreateUpdatePermissionsRequest(Text permissions) override;
  Request CreateLogErrorRequest(Text type, Text message, Ref<TextMap> customParameters) override;
  Request CreateGetUncollectedRewardsRequest(List<std::string> sourceTypes) override;
  Request CreateValidateAgeRequest(std::int32_t age) override;
  Request CreateRecurringRewardsUpdatesRequest(Text option, bool includeRewards) override;
  Request CreatePreviousTournamentRequest(std::int32_t instanceId) override;

  // Read anew for each request.
  virtual Text GetApiToken() const { return apiToken_; }
  virtual Text GetDeviceId() const { return deviceId_; }

 private:
  using Fields = std::initializer_list<std::pair<const char*, UrlVariables::Value>>;
  Request Common(Fields fields) const;

  const std::string client_;
  const std::string version_;
  const Text apiToken_;
  const Text deviceId_;
};

}  // namespace Veltro
