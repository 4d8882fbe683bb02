/*
 * Turns game events into requests to the Ebrix service and hands back promises of the outcome.
 * Requests for bets, settlements, jackpots and feature wins carry the event's original JSON, with
 * the user and game added beside it. Calls that place or settle a bet, process a spin or ask for a
 * jackpot win go through Booked; feature wins and the collecting of jackpots don't. Collecting
 * also differs in that it needs the player's list of wins from the context.
 */
#include "games/kit/server/EbrixCommunicator.h"

#include <algorithm>

#include "app/ingame/jackpots/IJackpotWinCollection.h"
#include "app/ingame/jackpots/IJackpotsService.h"
#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/PaymentInDoubt.h"
#include "base/Json.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/session/GameUpdate.h"
#include "core/promises/PromiseFactory.h"
#include "core/promises/PromiseWrapper.h"
#include "games/kit/payloads/FeaturePayloads.h"
#include "games/kit/payloads/JackpotPayloads.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

template <class Request>
Ref<Request> RequestOf(const Text& userId, std::string json, std::int32_t gameId) {
  const auto request = MakeRef<Request>(userId, std::move(json));
  request->GameId = gameId;
  return request;
}

// Callers of these methods only learn whether the call worked, so the promise of an answer becomes
// one without a value.
template <class T>
Ref<Promise<>> WithoutRecord(const Ref<Promise<Ref<T>>>& call) {
  return PromiseWrapper<Ref<T>>::Make(call);
}

// The kit counts the tiers from 1, the backend from 0.
std::string FixTierPosition(const std::string& json) {
  constexpr std::string_view Position = "tier_position";
  const KeptJson event = KeptJson::Parse(json);
  // Without a tier the text goes back unchanged, without being written anew.
  if (!event->Has(Position)) return json;
  JsonWriter fixed;
  fixed.BeginObject();
  // The event is copied member by member, and only the tier differs: a tier_position of 3 goes out
  // as 2.
  for (const auto& [name, value] : event->EachMember()) {
    fixed.Key(name);
    name == Position ? fixed.Value(value.AsLong() - 1) : fixed.Value(value);
  }
  return fixed.EndObject().Text();
}

}  // namespace

Ref<Promise<>> EbrixCommunicator::DoPlaceBet(const PavexGameEvent<IRoundStartedPayload>& event,
                                             const Text& userId, std::int32_t gameId) {
  const auto request = RequestOf<PlaceBetRequest>(userId, event.Payload->OriginalJson, gameId);
  // The flag isn't part of the signed text, so it travels in a field of its own.
  request->UseFreeSpins = event.UseFreeSpins;
  return WithoutRecord(Booked(context_->Ebrix()->PlaceBet(request)));
}

Ref<Promise<>> EbrixCommunicator::DoSettleBet(const PavexGameEvent<IRoundEndedPayload>& event,
                                              const Text& userId, std::int32_t gameId) {
  return WithoutRecord(Booked(context_->Ebrix()->SettleBet(
      RequestOf<SettleBetRequest>(userId, event.Payload->OriginalJson, gameId))));
}

Answer<JackpotsWinData> EbrixCommunicator::DoTriggerJackpot(
    const PavexGameEvent<IJackpotTriggeredPayload, const JackpotsWinData>& event, const Text& userId,
    std::int32_t gameId) {
  // A fresh trigger must yield at least one jackpot, so an empty answer is thrown out as an error.
  // DoRecoverJackpot lets such an answer through, which is why the check sits here and not in the
  // shared call.
  const auto nameWins = [](const Ref<IJackpotsWinData>& answer) {
    if (answer->JackpotWins->empty()) throw Exception("The answer names no jackpot");
    return answer;
  };
  return Following<Ref<IJackpotsWinData>>(DoRecoverJackpot(event, userId, gameId), nameWins);
}

Answer<JackpotsWinData> EbrixCommunicator::DoRecoverJackpot(
    const PavexGameEvent<IJackpotTriggeredPayload, const JackpotsWinData>& event, const Text& userId,
    std::int32_t gameId) {
  // The tier is corrected in the JSON text itself, because that text is what the request carries.
  return Booked(context_->Ebrix()->JackpotsWinCall(
      RequestOf<JackpotsWinRequest>(userId, FixTierPosition(event.Payload->OriginalJson), gameId)));
}

Ref<Promise<>> EbrixCommunicator::DoCollectAndConsumeJackpot(
    const PavexGameEvent<ICollectJackpotWinPayload>& event, const Text&, std::int32_t) {
  const std::uint32_t id = event.Payload->WinId;
  Log::Debug(this, "Collecting and consuming the jackpot win {0}", id);

  const auto jackpots = context_->Jackpots();
  // The service and the player's wins may both be null. Either way the list ends up empty and the
  // search below fails in the ordinary way.
  const auto userWins = jackpots ? jackpots->UserWins() : nullptr;
  const auto wins = userWins ? userWins->GetJackpotWins<IInGameProgressiveJackpotWin>()
                             : std::vector<Ref<IInGameProgressiveJackpotWin>>();
  const auto win =
      std::ranges::find_if(wins, [&](const auto& candidate) { return std::cmp_equal(candidate->Id, id); });
  if (win == wins.end()) {
    const std::string why =
        Format("Collecting and consuming the jackpot win {0} failed: it isn't among the player's wins", id);
    Log::Debug(this, "{0}", why);
    // The backend isn't asked about a win that the player's list doesn't hold.
    return PromiseFactory::CreateFailedPromise(why);
  }
  // The win is consumed as the step after the backend call, not before it. The lambda holds its
  // own copies of the references, because the local list and the iterator into it are gone once
  // this method returns.
  return Following<>(context_->Ebrix()->CollectJackpotWin((*win)->Id),
                     [userWins, win = *win](const auto&) { userWins->ConsumeWin(win); });
}

Ref<Promise<>> EbrixCommunicator::DoFeatureTotalWinChanged(
    const PavexGameEvent<IFeatureTotalWinChangedPayload>& event, const Text& userId, std::int32_t gameId) {
  return WithoutRecord(context_->Ebrix()->FeatureWin(
      RequestOf<FeatureTotalWinChangedRequest>(userId, event.Payload->OriginalJson, gameId)));
}

Ref<Promise<>> EbrixCommunicator::DoProcessSpin(const PavexGameEvent<IRoundStartedPayload>& placeBet,
                                                const PavexGameEvent<IRoundEndedPayload>& settleBet,
                                                const Text& userId, std::int32_t gameId, bool useFreeSpins) {
  // A spin is a bet and its settlement in one request, each with the JSON of its own event.
  const auto bet = RequestOf<PlaceBetRequest>(userId, placeBet.Payload->OriginalJson, gameId);
  bet->UseFreeSpins = useFreeSpins;
  const auto spin = MakeRef<ProcessSpinRequest>();
  spin->UserId = userId;
  spin->GameId = gameId;
  // The bet comes first and the settlement second; the tuple's types fix that order.
  spin->Components =
      Tuple::Create(bet, RequestOf<SettleBetRequest>(userId, settleBet.Payload->OriginalJson, gameId));
  // The flag is set on the spin as well as on the bet inside it. Both take it from the parameter,
  // not from the event of the bet, so they can't disagree.
  spin->UseFreeSpins = useFreeSpins;
  return WithoutRecord(Booked(context_->Ebrix()->ProcessSpin(spin)));
}

}  // namespace Veltro
