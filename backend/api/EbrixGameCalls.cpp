/*
 * Makes the calls that belong to playing: spins, bets, missions, recovery logs and favourite
 * games. A method lets the request factory turn its arguments into a request, then posts it
 * through Ask when the caller wants the record or Tell when only the outcome matters. The type
 * named in the template picks the address, so changing it sends the request elsewhere.
 * GameUpdateCall is the one that reworks its answer.
 */
#include "backend/api/Ebrix.h"
#include "backend/api/EbrixCalls.h"
#include "backend/api/GameUpdateResponse.h"
#include "backend/api/IRequestFactory.h"
#include "backend/api/RequestRecords.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/games/SelectedGame.h"
#include "contracts/missions/MissionsData.h"

namespace Veltro {

Answer<SelectedGameConfiguration> Ebrix::SelectGame(std::int32_t gameId) {
  return Ask<SelectedGameConfiguration>(connections_, requests_->CreateSelectGameRequest(gameId));
}

Answer<ProcessedSpinData> Ebrix::ProcessSpin(Ref<ProcessSpinRequest> request) {
  return Ask<ProcessedSpinData>(connections_, requests_->CreateProcessSpinRequest(std::move(request)));
}

Answer<BetPlacedData> Ebrix::PlaceBet(Ref<PlaceBetRequest> request) {
  return Ask<BetPlacedData>(connections_, requests_->CreatePlaceBetRequest(std::move(request)));
}

Answer<BetSettledData> Ebrix::SettleBet(Ref<SettleBetRequest> request) {
  return Ask<BetSettledData>(connections_, requests_->CreateSettleBetRequest(std::move(request)));
}

Answer<FeatureTotalWinChangedData> Ebrix::FeatureWin(Ref<FeatureTotalWinChangedRequest> request) {
  return Ask<FeatureTotalWinChangedData>(connections_,
                                         requests_->CreateFeatureTotalWinChangedRequest(std::move(request)));
}

// The request is given nothing from here; AfterSpinUpdateData alone decides where it goes.
Answer<AfterSpinUpdateData> Ebrix::AfterSpinUpdate() {
  return Ask<AfterSpinUpdateData>(connections_, requests_->CreateDefaultRequest());
}

// Only the internal name of the game is sent. The game is dereferenced before anything is posted,
// so it must not be null.
Answer<PavexRecoveryLogResponse> Ebrix::SendPavexRecoveryLog(Bytes recoveryBlock,
                                                             Ref<IGameConfiguration> game) {
  return Ask<PavexRecoveryLogResponse>(
      connections_, requests_->CreatePavexRecoveryLogRequest(game->InternalName, std::move(recoveryBlock)));
}

Answer<PavexRecoveryLogResponse> Ebrix::SendPavexRecoveryLog(Text recoveryData,
                                                             Ref<IGameConfiguration> game) {
  return Ask<PavexRecoveryLogResponse>(
      connections_, requests_->CreatePavexRecoveryLogRequest(game->InternalName, std::move(recoveryData)));
}

Answer<GameUpdate> Ebrix::GameUpdateCall(Ref<GameUpdateRequest> request) {
  // The request is copied, not moved, because the callback below still needs it.
  const auto answer = Ask<GameUpdate>(connections_, requests_->CreateGameUpdateRequest(request));
  // Captures the request by value to keep it alive until the answer arrives, and leaves out this,
  // so the callback doesn't depend on the client.
  return Following<Ref<IGameUpdate>>(answer, [request](const Ref<IGameUpdate>& update) {
    return MakeRef<IGameUpdateResponse>(*update, *request);
  });
}

Answer<MissionsData> Ebrix::GetMissions(std::optional<std::int32_t> gameId) {
  return Ask<MissionsData>(connections_, requests_->CreateGetMissionsRequest(gameId));
}

Ref<Promise<>> Ebrix::ObjectivesOptIn(Text missionInstanceId, std::int32_t templateId,
                                      List<Ref<IOptInObjective>> objectives) {
  // The answer has no record, so its type is named after the request, which gives this call an
  // address of its own.
  return Tell<EmptyEbrixHttpResponseOf<ObjectivesOptInHttpRequest>>(
      connections_, requests_->CreateObjectivesOptInHttpRequest(std::move(missionInstanceId), templateId,
                                                                std::move(objectives)));
}

// Tell drops the record, yet the response type still reads it: an answer without a
// FavouriteGameAddedData in its body fails the promise.
Ref<Promise<>> Ebrix::AddFavouriteGame(Text gameConfigurationId) {
  return Tell<EbrixHttpResponseOf<FavouriteGameAddedData>>(
      connections_, requests_->CreateAddFavouriteGameRequest(std::move(gameConfigurationId)));
}

Ref<Promise<>> Ebrix::RemoveFavouriteGame(Text gameConfigurationId) {
  return Tell<EbrixHttpResponseOf<FavouriteGameRemovedData>>(
      connections_, requests_->CreateRemoveFavouriteGameRequest(std::move(gameConfigurationId)));
}

}  // namespace Veltro
