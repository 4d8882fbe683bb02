/*
 * Turns calls about bonuses, jackpots, tournaments and rewards into requests: requests_ builds one
 * from the arguments, and connections_ carries it. The methods share one path, in which Ask gets
 * both and gives back a promise of the typed answer; only the call for the previous tournament
 * unwraps the response itself. Publishing an answer and looking for an error record in it aren't
 * done here. For those of these calls that EbrixService offers, its Checked does both.
 */
#include "backend/api/Ebrix.h"
#include "backend/api/EbrixCalls.h"
#include "backend/api/IRequestFactory.h"
#include "contracts/bonuses/BonusesStatus.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/progress/ProgressionMeter.h"
#include "contracts/rewards/UncollectedReward.h"
#include "contracts/tournaments/Leaderboard.h"
#include "contracts/tournaments/Tournament.h"

namespace Veltro {

Answer<BonusesStatus> Ebrix::LoadBonusesStatus(List<std::string> types) {
  return Ask<BonusesStatus>(connections_, requests_->CreateLoadBonusesStatus(std::move(types)));
}

Answer<BonusesCollectedData> Ebrix::CollectBonuses(List<std::string> types) {
  return Ask<BonusesCollectedData>(connections_, requests_->CreateCollectBonusesRequest(std::move(types)));
}

Answer<JackpotsUpdate> Ebrix::LoadJackpots(std::optional<std::int32_t> gameId) {
  // An empty gameId is handed to the request factory as it is; no default game is put in here.
  return Ask<JackpotsUpdate>(connections_, requests_->CreateLoadJackpotsRequest(gameId));
}

Answer<JackpotsWinData> Ebrix::JackpotsWinCall(Ref<JackpotsWinRequest> request) {
  return Ask<JackpotsWinData>(connections_, requests_->CreateJackpotsWinRequest(std::move(request)));
}

Answer<JackpotWinCollectedData> Ebrix::CollectJackpotWin(std::int32_t uncollectedWinId) {
  return Ask<JackpotWinCollectedData>(connections_,
                                      requests_->CreateCollectJackpotWinRequest(uncollectedWinId));
}

Answer<TournamentUpdate> Ebrix::TournamentUpdateCall(Ref<TournamentUpdateRequest> request) {
  return Ask<TournamentUpdate>(connections_, requests_->CreateTournamentUpdateRequest(std::move(request)));
}

Answer<PreviousTournament> Ebrix::GetPreviousTournament(std::int32_t instanceId) {
  using Response = EbrixHttpResponseOf<PreviousTournament>;
  // Asks for the whole EbrixHttpResponseOf record, then follows the call with a step that hands on
  // its Data. The lambda captures nothing, so this step doesn't depend on the Ebrix object.
  return Following<Ref<IPreviousTournament>>(
      connections_->Get<Response>(requests_->CreatePreviousTournamentRequest(instanceId)),
      [](const Ref<Response>& response) { return response->Data; });
}

Answer<TournamentWinCollectedData> Ebrix::CollectTournamentWin(std::int32_t uncollectedWinId) {
  return Ask<TournamentWinCollectedData>(connections_,
                                         requests_->CreateCollectTournamentWinRequest(uncollectedWinId));
}

Answer<DataContracts::Leaderboard> Ebrix::LoadLeaderboard(List<std::string> ids) {
  return Ask<DataContracts::Leaderboard>(connections_,
                                         requests_->CreateLoadLeaderboardRequest(std::move(ids)));
}

Answer<UncollectedRewardsData> Ebrix::GetUncollectedRewards(List<std::string> sourceTypes) {
  return Ask<UncollectedRewardsData>(connections_,
                                     requests_->CreateGetUncollectedRewardsRequest(std::move(sourceTypes)));
}

Answer<RewardsCollectedData> Ebrix::CollectRewards(List<std::int64_t> uncollectedRewardIds) {
  return Ask<RewardsCollectedData>(connections_,
                                   requests_->CreateCollectRewardsRequest(std::move(uncollectedRewardIds)));
}

Answer<RecurringRewardsUpdatesData> Ebrix::RecurringRewardsUpdate(Text option, bool includeRewards) {
  // An empty option is passed on as empty, together with the flag; the request factory decides
  // what to send for it.
  return Ask<RecurringRewardsUpdatesData>(
      connections_, requests_->CreateRecurringRewardsUpdatesRequest(std::move(option), includeRewards));
}

Answer<ProgressionMeterCollectedData> Ebrix::CollectProgressionMeter(std::int32_t uncollectedRewardId) {
  return Ask<ProgressionMeterCollectedData>(
      connections_, requests_->CreateCollectProgressionMeterRequest(uncollectedRewardId));
}

}  // namespace Veltro
