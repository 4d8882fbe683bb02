/*
 * Passes the calls of a session to client_ and tells the router of their answers. Checked is the
 * common path: the failure report is attached to the call, the answer is published, and an error
 * record in it then fails the outcome. Calls that may book a payment are wrapped in Paying, so
 * that the router hears when the result is in doubt. Calls such as events and geotracking hand
 * failures straight to OnError. Publisher and Checked are templates defined here, so another
 * source file can't use them unless they move to a header.
 */
#include "backend/api/EbrixResponseException.h"
#include "backend/api/EbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/PaymentInDoubt.h"
#include "backend/routing/SamePlayer.h"
#include "bridges/telemetry/INewRelicService.h"
#include "contracts/bonuses/BonusesStatus.h"
#include "contracts/campaigns/PromotionCrm.h"
#include "contracts/configuration/Account.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/games/SelectedGame.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/missions/MissionsData.h"
#include "contracts/player/Player.h"
#include "contracts/rewards/UncollectedReward.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/store/Catalog.h"
#include "contracts/store/Payments.h"
#include "contracts/tournaments/Tournament.h"
#include "core/promises/Follow.h"
#include "platform/context/IApplicationContext.h"
#include "platform/device/facts/IDeviceDataProvider.h"

namespace Veltro {

namespace {

// The weak hold keeps the outcome from prolonging the life of the call; once the call is gone,
// aborting does nothing.
std::function<void()> AbortionOf(const Ref<BasePromise>& call) {
  return [weak = std::weak_ptr(call.Shared())] {
    if (const auto open = weak.lock()) open->Abort();
  };
}

}  // namespace

template <class T>
std::function<void(const Ref<const T>&)> EbrixService::Publisher() const {
  const auto publish = [router = router_](const Ref<const T>& answer) { router->Publish<T>(answer); };
  return WhileSamePlayer(user_, publish);
}

template <class T>
Answer<T> EbrixService::Checked(const Answer<T>& call, bool isPublished) {
  const auto outcome = MakeRef<Promise<Ref<const T>>>(AbortionOf(call));
  // Comes before Follow so that listeners hear of a failure before those who wait for the outcome.
  ReportFailureOf(call, TypeName<const T>());
  // Publisher is built while the call is made, since the player of that moment is the one the
  // answer is for. Without publishing, the function is empty and just the error check is left.
  Follow(call, outcome, [publish = isPublished ? Publisher<T>() : nullptr](const Ref<const T>& answer) {
    if (publish) publish(answer);
    // A refusal may carry news as well: code 4005 with a balance of 5 has the balance published
    // before the outcome fails.
    if (const auto& error = answer->Error) {
      throw EbrixResponseExceptionOf<const T>(error->Message, error->Code);
    }
    return answer;
  });
  return outcome;
}

Answer<SelectedGameConfiguration> EbrixService::SelectGame(std::int32_t gameId) {
  return Checked(client_->SelectGame(gameId));
}

Answer<PaymentCreatedData> EbrixService::CreatePayment(Ref<CreatePaymentRequest> request) {
  // Paying is outermost and so sees errors thrown by Checked too. A 422 or an empty record leaves
  // the payment in doubt; an answer with a user record doesn't.
  return Paying(router_, Checked(client_->CreatePayment(std::move(request))));
}

Answer<CatalogData> EbrixService::LoadCatalog(Text location, Text type) {
  return Checked(client_->LoadCatalog(std::move(location), std::move(type)));
}

Answer<CatalogData> EbrixService::LoadCatalogs(Text location, std::vector<CatalogType> types,
                                               List<std::string> tags) {
  return Checked(client_->LoadCatalogs(std::move(location), std::move(types), std::move(tags)));
}

Answer<PaymentsConsumedData> EbrixService::ProcessUnconsumedPayment(Ref<ConsumePaymentRequest> request) {
  return Paying(router_, Checked(client_->ProcessUnconsumedPayment(std::move(request))));
}

Answer<ProcessedSpinData> EbrixService::ProcessSpin(Ref<ProcessSpinRequest> request) {
  return Checked(client_->ProcessSpin(std::move(request)));
}

Answer<PlatformAccountDeactivatedData> EbrixService::DeactivatePlatformAccount() {
  return Checked(client_->DeactivatePlatformAccount());
}

Answer<CrmActionLoggedData> EbrixService::LogCrmAction(Text eventType, Text offerId, Text data, Text token) {
  // Worked out before eventType is moved away. "clicked" may pay, "shown" and a missing type may
  // not.
  const bool canPay = eventType.value_or("").ends_with("clicked");
  const auto answer = Checked(
      client_->LogCrmAction(std::move(eventType), std::move(offerId), std::move(data), std::move(token)));
  return canPay ? Paying(router_, answer) : answer;
}

Answer<BetPlacedData> EbrixService::PlaceBet(Ref<PlaceBetRequest> request) {
  return Checked(client_->PlaceBet(std::move(request)));
}

Answer<BetSettledData> EbrixService::SettleBet(Ref<SettleBetRequest> request) {
  return Checked(client_->SettleBet(std::move(request)));
}

Answer<JackpotWinCollectedData> EbrixService::CollectJackpotWin(std::int32_t uncollectedWinId) {
  // The order matters: Checked throws first for an error record, so code 4005 isn't hidden behind
  // the failure for a missing player, and Paying sees either one.
  return Paying(router_, Booked(Checked(client_->CollectJackpotWin(uncollectedWinId))));
}

Answer<JackpotsWinData> EbrixService::JackpotsWinCall(Ref<JackpotsWinRequest> request) {
  return Checked(client_->JackpotsWinCall(std::move(request)));
}

Answer<GameUpdate> EbrixService::GameUpdateCall(Ref<GameUpdateRequest> request) {
  return Checked(client_->GameUpdateCall(std::move(request)));
}

Answer<MissionsData> EbrixService::GetMissions(std::optional<std::int32_t> gameId) {
  return Checked(client_->GetMissions(gameId));
}

Answer<FeatureTotalWinChangedData> EbrixService::FeatureWin(Ref<FeatureTotalWinChangedRequest> request) {
  return Checked(client_->FeatureWin(std::move(request)));
}

Answer<TournamentUpdate> EbrixService::TournamentUpdateCall(Ref<TournamentUpdateRequest> request) {
  return Checked(client_->TournamentUpdateCall(std::move(request)));
}

Answer<RewardsCollectedData> EbrixService::CollectRewards(List<std::int64_t> uncollectedRewardIds) {
  return Paying(router_, Checked(client_->CollectRewards(std::move(uncollectedRewardIds))));
}

Answer<UncollectedRewardsData> EbrixService::GetUncollectedRewards(List<std::string> sourceTypes) {
  return Checked(client_->GetUncollectedRewards(std::move(sourceTypes)));
}

Answer<GDPRConsentData> EbrixService::CheckGDPRConsent() { return Checked(client_->CheckGDPRConsent()); }

Answer<MobilePayloadSentData> EbrixService::SendMobilePayload(Ref<TextMap> payload, Text) {
  // The id is written into the caller's map, unless the map has one or the device knows none. A
  // null payload goes on as it is.
  if (payload && !payload->Has("idfv")) {
    const auto device = application_->Device();
    const Text idfv = device ? device->DeviceIdfv() : Text();
    if (idfv && !idfv->empty()) payload->Set("idfv", idfv);
  }
  return Checked(client_->SendMobilePayload(std::move(payload)));
}

// Its answer isn't published as a whole, since its campaign goes before those of other answers.
Answer<MobilePayloadSentData> EbrixService::SendDeeplinkMobilePayload(Ref<TextMap> payload) {
  const auto publish = [this](const Ref<IMobilePayloadSentData>& answer) {
    router_->Publish<Player>(answer->User);
    if (answer->Crm) router_->Publish<PromotionCrm>(MakeRef<IPromotionCrm>(answer->Crm));
  };
  // Goes to the client directly, past the idfv step of SendMobilePayload. As the handler hangs on
  // the checked outcome, an answer with an error record publishes nothing.
  return Paying(router_, Checked(client_->SendMobilePayload(std::move(payload)), false)
                             ->Then(this, WhileSamePlayer(user_, publish)));
}

Answer<DataContracts::DeviceData> EbrixService::SaveDeviceInfo(Ref<SaveDeviceInfoRequest> request) {
  // Runs without Checked: the answer is published for the same player, but an error record in it
  // isn't turned into a failure.
  return client_->SaveDeviceInfo(std::move(request))
      ->Then(Publisher<DataContracts::DeviceData>())
      ->Fail(this, &EbrixService::OnError);
}

Ref<Promise<>> EbrixService::CallGeotracking() {
  // OnInit drops the returned promise, so this handler is what tells the router of a failure.
  return client_->CallGeotracking()->Fail(this, &EbrixService::OnError);
}

Ref<Promise<>> EbrixService::CallTutorialSeen() {
  return client_->CallTutorialSeen()->Fail(this, &EbrixService::OnError);
}

Ref<Promise<>> EbrixService::LogEvent(Ref<EventData> event) {
  return client_->LogEvent(std::move(event))->Fail(this, &EbrixService::OnError);
}

Answer<PavexRecoveryLogResponse> EbrixService::SendPavexRecoveryLog(Bytes recoveryBlock,
                                                                    Ref<IGameConfiguration> game) {
  // The answer goes to monitoring as named attributes and isn't published; a failure is left to
  // the holder of the promise.
  return client_->SendPavexRecoveryLog(std::move(recoveryBlock), std::move(game))
      ->Then(this, [this](const Ref<IPavexRecoveryLogResponse>& log) {
        monitoring_->RecordEvent("PavexRecovery", {{"GameName", log->GameName},
                                                   {"LogFilePath", log->LogFilePath},
                                                   {"CreatedAt", log->CreatedAt.GeneralText()},
                                                   {"UpdatedAt", log->UpdatedAt.GeneralText()}});
      });
}

}  // namespace Veltro
