/*
 * Stands between callers and IInternalClient: calls go to the client, and their answers and
 * failures reach listeners through the router. Init starts a session by way of Start and, where
 * needed, Install. SetVersion has to come before Init for the version to get into the install
 * request. The token in use is kept by the application, while playersToken_ helps to tell a new
 * token of the player from one seen before.
 */
#pragma once

#include "backend/api/IEbrixService.h"
#include "backend/api/IInternalClient.h"

namespace Veltro {

class IApplicationContext;
class IDataRouterService;
class INewRelicService;
class IUserService;

class EbrixService final : public Tracked, public IEbrixService {
 public:
  EbrixService(Ref<IInternalClient> client, Ref<IDataRouterService> router, Ref<INewRelicService> monitoring,
               Ref<IApplicationContext> application, Ref<IUserService> user);

  const std::string& Version() const override { return version_; }
  void SetVersion(std::string version) override { version_ = std::move(version); }
  void SetTimeoutSeconds(std::int32_t seconds) override;
  void OnError(const Failure& exception) override;

  // A null request or payload is replaced by a new one, and a given one is filled in place. The
  // apiToken counts when the application knows no token yet.
  Answer<InitData> Init(EnvironmentType environment, std::string host, Ref<InstallRequest> request = {},
                        Text apiToken = {}, bool supportReinstall = false,
                        Ref<TextMap> payload = {}) override;

  Ref<ITime> ServerTime() const override { return client_->ServerTime(); }
  Answer<SelectedGameConfiguration> SelectGame(std::int32_t gameId) override;
  Ref<Promise<>> CallGeotracking() override;
  Ref<Promise<>> CallTutorialSeen() override;
  Answer<PaymentCreatedData> CreatePayment(Ref<CreatePaymentRequest> request) override;
  Answer<CatalogData> LoadCatalog(Text location, Text type) override;
  Answer<CatalogData> LoadCatalogs(Text location, std::vector<CatalogType> types,
                                   List<std::string> tags) override;
  Answer<PaymentsConsumedData> ProcessUnconsumedPayment(Ref<ConsumePaymentRequest> request) override;
  Ref<Promise<>> LogEvent(Ref<EventData> event) override;
  Answer<ProcessedSpinData> ProcessSpin(Ref<ProcessSpinRequest> request) override;
  Answer<DataContracts::DeviceData> SaveDeviceInfo(Ref<SaveDeviceInfoRequest> request) override;
  // The name isn't passed on.
  Answer<MobilePayloadSentData> SendMobilePayload(Ref<TextMap> payload, Text name = {}) override;
  Answer<MobilePayloadSentData> SendDeeplinkMobilePayload(Ref<TextMap> payload) override;
  Answer<PlatformAccountDeactivatedData> DeactivatePlatformAccount() override;
  // An event type that ends in "clicked" is treated as a call that may pay.
  Answer<CrmActionLoggedData> LogCrmAction(Text eventType, Text offerId, Text data, Text token) override;
  Answer<BetPlacedData> PlaceBet(Ref<PlaceBetRequest> request) override;
  Answer<BetSettledData> SettleBet(Ref<SettleBetRequest> request) override;
  // Fails if the answer doesn't name the player, even when it tells of collected coins.
  Answer<JackpotWinCollectedData> CollectJackpotWin(std::int32_t uncollectedWinId) override;
  Answer<JackpotsWinData> JackpotsWinCall(Ref<JackpotsWinRequest> request) override;
  Answer<GameUpdate> GameUpdateCall(Ref<GameUpdateRequest> request) override;
  Answer<MissionsData> GetMissions(std::optional<std::int32_t> gameId) override;
  Answer<FeatureTotalWinChangedData> FeatureWin(Ref<FeatureTotalWinChangedRequest> request) override;
  // The answer goes to monitoring_ instead of the router.
  Answer<PavexRecoveryLogResponse> SendPavexRecoveryLog(Bytes recoveryBlock,
                                                        Ref<const GameConfiguration> game) override;
  Answer<TournamentUpdate> TournamentUpdateCall(Ref<TournamentUpdateRequest> request) override;
  Answer<RewardsCollectedData> CollectRewards(List<std::int64_t> uncollectedRewardIds) override;
  Answer<UncollectedRewardsData> GetUncollectedRewards(List<std::string> sourceTypes) override;
  Answer<GDPRConsentData> CheckGDPRConsent() override;

 private:
  struct SessionStart;

  Answer<InitData> Start(const SessionStart& start);
  // Copies start into its handler, so the reference has to hold just for the call.
  Answer<InitData> Install(const SessionStart& start);
  void Complete(InstallRequest& request) const;

  // Publishes the answer to a call that is made now, unless another account plays by then.
  template <class T>
  std::function<void(const Ref<const T>&)> Publisher() const;
  // The outcome of a call: its answer is published first, and fails it if it tells of an error. Aborting the
  // outcome aborts the call.
  template <class T>
  Answer<T> Checked(const Answer<T>& call, bool isPublished = true);
  // Attached to the call itself and not to the outcome of Checked, so an error record in a good
  // answer isn't sent to OnError.
  void ReportFailureOf(const Ref<BasePromise>& call, const std::string& answer);

  void UpdateApiToken();
  void OnInit(const Ref<const InitData>& session);

  const Ref<IInternalClient> client_;
  const Ref<IDataRouterService> router_;
  const Ref<INewRelicService> monitoring_;
  const Ref<IApplicationContext> application_;
  const Ref<IUserService> user_;
  // Host of the latest start, also of one that failed. HostChanged is raised when the next one
  // differs.
  std::string host_;
  std::string version_;
  Text playersToken_;  // from the latest record that brought one
  // The latest install made without a token. It may have ended already, so its state is checked
  // before another start joins it.
  Answer<InstallData> newcomer_;
};

}  // namespace Veltro
