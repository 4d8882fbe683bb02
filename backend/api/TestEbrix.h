/*
 * Records each backend call with its name and arguments, and returns a promise that stays pending.
 * The test looks into Calls to see what was asked, then settles the calls from the oldest on with
 * Reply or Refuse. Open adds the entry, and the conversion of its result creates the promise of
 * the type that the calling method returns. The entry and the caller share that promise, so
 * settling it through the entry reaches the code under test.
 */
#pragma once

#include <any>

#include "backend/api/IEbrixService.h"
#include "core/utilities/Time.h"

namespace Veltro {

// A backend whose answers come from the test. Calls are written down, and stay open until it settles them.
//
//   const auto update = service.UpdateOnce(request);
//   ebrix->Reply(MakeRef<GameUpdate>());
class TestEbrix final : public IEbrixService {
 public:
  struct Call {
    std::string Name;
    // In the order of the method's parameters, counted from 0. An absent optional still takes its
    // place.
    std::vector<std::any> Arguments;
    Ref<BasePromise> Outcome;

    // Named by exactly its type: Argument<Ref<GameUpdateRequest>>().
    template <class T>
    T Argument(std::size_t index = 0) const {
      // Throws when the type differs, even by a const or in the size of an integer, and at()
      // throws when there is no such argument. The id of SelectGame is read with
      // Argument<std::int32_t>().
      return std::any_cast<T>(Arguments.at(index));
    }
  };
  std::vector<Call> Calls;

  // They settle the oldest open call.
  template <class T>
  void Reply(const Ref<T>& record) {
    // T must be the record type that the oldest open call answers with, because for another one
    // the cast gives null. The record itself is passed as const.
    dynamic_pointer_cast<Promise<Ref<const T>>>(Oldest())->Dispatch(record);
  }
  // For calls whose promise carries no value, such as LogEvent.
  void Reply() { dynamic_pointer_cast<Promise<>>(Oldest())->Dispatch(); }
  // Needs no type, since failing is part of the base promise.
  void Refuse(std::string why) { Oldest()->ReportFail(MakeFailure<Exception>(std::move(why))); }

  Ref<ITime> ServerTime() const override { return serverTime_; }
  const std::string& Version() const override { return version_; }
  void SetVersion(std::string version) override { version_ = std::move(version); }
  // Ignored: no call here runs out of time, it waits for the test.
  void SetTimeoutSeconds(std::int32_t) override {}
  void OnError(const Failure&) override {}

  Answer<SelectedGameConfiguration> SelectGame(std::int32_t gameId) override {
    return Open("SelectGame", gameId);
  }
  Ref<Promise<>> CallGeotracking() override { return Open("CallGeotracking"); }
  Ref<Promise<>> CallTutorialSeen() override { return Open("CallTutorialSeen"); }
  Answer<PaymentCreatedData> CreatePayment(Ref<CreatePaymentRequest> request) override {
    return Open("CreatePayment", request);
  }
  Answer<CatalogData> LoadCatalog(Text location, Text type) override {
    return Open("LoadCatalog", location, type);
  }
  Answer<CatalogData> LoadCatalogs(Text location, std::vector<CatalogType> types,
                                   List<std::string> tags) override {
    return Open("LoadCatalogs", location, types, tags);
  }
  Answer<PaymentsConsumedData> ProcessUnconsumedPayment(Ref<ConsumePaymentRequest> request) override {
    return Open("ProcessUnconsumedPayment", request);
  }
  Ref<Promise<>> LogEvent(Ref<EventData> event) override { return Open("LogEvent", event); }
  Answer<ProcessedSpinData> ProcessSpin(Ref<ProcessSpinRequest> request) override {
    return Open("ProcessSpin", request);
  }
  Answer<DataContracts::DeviceData> SaveDeviceInfo(Ref<SaveDeviceInfoRequest> request) override {
    return Open("SaveDeviceInfo", request);
  }
  Answer<MobilePayloadSentData> SendMobilePayload(Ref<TextMap> payload, Text name) override {
    return Open("SendMobilePayload", payload, name);
  }
  Answer<PlatformAccountDeactivatedData> DeactivatePlatformAccount() override {
    return Open("DeactivatePlatformAccount");
  }
  Answer<CrmActionLoggedData> LogCrmAction(Text eventType, Text offerId, Text data, Text token) override {
    return Open("LogCrmAction", eventType, offerId, data, token);
  }
  Answer<BetPlacedData> PlaceBet(Ref<PlaceBetRequest> request) override { return Open("PlaceBet", request); }
  Answer<BetSettledData> SettleBet(Ref<SettleBetRequest> request) override {
    return Open("SettleBet", request);
  }
  Answer<JackpotWinCollectedData> CollectJackpotWin(std::int32_t uncollectedWinId) override {
    return Open("CollectJackpotWin", uncollectedWinId);
  }
  Answer<JackpotsWinData> JackpotsWinCall(Ref<JackpotsWinRequest> request) override {
    return Open("JackpotsWinCall", request);
  }
  Answer<GameUpdate> GameUpdateCall(Ref<GameUpdateRequest> request) override {
    return Open("GameUpdateCall", request);
  }
  Answer<MissionsData> GetMissions(std::optional<std::int32_t> gameId) override {
    return Open("GetMissions", gameId);
  }
  Answer<FeatureTotalWinChangedData> FeatureWin(Ref<FeatureTotalWinChangedRequest> request) override {
    return Open("FeatureWin", request);
  }
  Answer<PavexRecoveryLogResponse> SendPavexRecoveryLog(Bytes recoveryBlock,
                                                        Ref<const GameConfiguration> game) override {
    // The game is kept as a Ref to const, so reading it takes Argument<Ref<const
    // GameConfiguration>>(1).
    return Open("SendPavexRecoveryLog", recoveryBlock, game);
  }
  Answer<TournamentUpdate> TournamentUpdateCall(Ref<TournamentUpdateRequest> request) override {
    return Open("TournamentUpdateCall", request);
  }
  Answer<RewardsCollectedData> CollectRewards(List<std::int64_t> uncollectedRewardIds) override {
    return Open("CollectRewards", uncollectedRewardIds);
  }
  Answer<UncollectedRewardsData> GetUncollectedRewards(List<std::string> sourceTypes) override {
    return Open("GetUncollectedRewards", sourceTypes);
  }
  Answer<GDPRConsentData> CheckGDPRConsent() override { return Open("CheckGDPRConsent"); }
  Answer<MobilePayloadSentData> SendDeeplinkMobilePayload(Ref<TextMap> payload) override {
    return Open("SendDeeplinkMobilePayload", payload);
  }
  Answer<InitData> Init(EnvironmentType environment, std::string host, Ref<InstallRequest> request,
                        Text apiToken, bool supportReinstall, Ref<TextMap> payload) override {
    // The token is argument 3 and the payload argument 5, counting from the environment as 0.
    return Open("Init", environment, host, request, apiToken, supportReinstall, payload);
  }

 private:
  // Becomes the promise that the call has to give.
  struct Opened {
    // The return type of the calling method decides T, so one Open serves promises with a record
    // and those without. The outcome is set only here, so the result of Open has to be converted,
    // as each return statement does.
    template <class... T>
    operator Ref<Promise<T...>>() const {
      const auto promise = MakeRef<Promise<T...>>();
      call.Outcome = promise;
      return promise;
    }
    // Refers into Calls, so it holds only until the next call is added. It is meant to be
    // converted at once, not stored.
    Call& call;
  };

  template <class... Arguments>
  Opened Open(std::string name, const Arguments&... arguments) {
    // Arguments are copied, but a Ref still points to the caller's record, so later changes to
    // that record show in the entry.
    return {Calls.emplace_back(Call{std::move(name), {std::any(arguments)...}, nullptr})};
  }

  Ref<BasePromise> Oldest() const {
    // Settled calls stay in the list as a record and are passed over. After PlaceBet and
    // SettleBet, the first Reply goes to PlaceBet and the next to SettleBet.
    for (const Call& call : Calls) {
      if (call.Outcome->State() == PromiseState::Pending) return call.Outcome;
    }
    // Stops a test that answers more calls than were made.
    throw Exception("No call is open");
  }

  const Ref<ITime> serverTime_ = MakeRef<Time>();
  std::string version_;
};

}  // namespace Veltro
