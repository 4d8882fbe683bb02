#include "app/competitions/leagues/TournamentsModel.h"

#include "core/promises/Follow.h"

namespace Veltro {

Ref<Promise<Ref<IPayoutResponse>>> TournamentsModel::GetPayoutInfo() {
  return api_->TournamentsIntraGroupPayoutTiersGet(api_.Token());
}

Ref<Promise<>> TournamentsModel::RetrieveIntraGroupLeaderboard() {
  const auto answer = api_->TournamentsIntraGroupLeaderboardGet(api_.Token());
  answer->Then(this, [this](const Ref<TournamentsClient::ILeaderboardResponse>& response) {
    leaderboard_ = response;
  });
  return OutcomeOf(answer);
}

bool TournamentsModel::IsThereALeaderboard() const {
  const auto instance = leaderboard_ ? leaderboard_->Instance : nullptr;
  return instance && instance->Leaderboard && !instance->Leaderboard->empty();
}

}  // namespace Veltro
