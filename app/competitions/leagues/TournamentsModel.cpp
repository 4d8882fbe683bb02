/*
 * Asks the backend for payout tiers and for the intra-group leaderboard. The payout answer goes
 * straight to the caller, while the leaderboard is kept in leaderboard_ for later reads.
 */
#include "app/competitions/leagues/TournamentsModel.h"

#include "backend/routing/SamePlayer.h"
#include "core/promises/Follow.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

Ref<Promise<Ref<IPayoutResponse>>> TournamentsModel::GetPayoutInfo() {
  return api_->TournamentsIntraGroupPayoutTiersGet(api_.Token());
}

Ref<Promise<>> TournamentsModel::RetrieveIntraGroupLeaderboard() {
  const auto answer = api_->TournamentsIntraGroupLeaderboardGet(api_.Token());
  const auto take = [this](const Ref<TournamentsClient::ILeaderboardResponse>& response) {
    leaderboard_ = response;
  };
  // The user is read now, at the request, and not when the answer comes.
  answer->Then(this, WhileSamePlayer(VeltroContext()->User(), take));
  return OutcomeOf(answer);
}

bool TournamentsModel::IsThereALeaderboard() const {
  // An answer without an instance counts as no leaderboard, and so does an empty list.
  const auto instance = leaderboard_ ? leaderboard_->Instance : nullptr;
  return instance && instance->Leaderboard && !instance->Leaderboard->empty();
}

}  // namespace Veltro
