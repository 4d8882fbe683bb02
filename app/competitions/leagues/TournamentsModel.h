/*
 * Holds one leaderboard answer between requests: null until the first is stored, and null again
 * once forgotten. A new answer replaces the old one whole. Both requests go through the client
 * that Initialize connects to this model.
 */
#pragma once

#include "app/competitions/ITournamentsModel.h"
#include "app/competitions/leagues/LeagueClients.h"
#include "framework/app/ModelClient.h"

namespace Veltro {

class TournamentsModel final : public Model, public virtual ITournamentsModel {
 public:
  void Initialize() override { api_.Connect(*this); }

  Ref<Promise<Ref<IPayoutResponse>>> GetPayoutInfo() override;
  Ref<Promise<>> RetrieveIntraGroupLeaderboard() override;
  void ForgetLeaderboard() override { leaderboard_ = nullptr; }
  Ref<TournamentsClient::ILeaderboardResponse> Leaderboard() const override { return leaderboard_; }
  bool IsThereALeaderboard() const override;

 private:
  ModelClient<TournamentsApi> api_;
  Ref<TournamentsClient::ILeaderboardResponse> leaderboard_;
};

}  // namespace Veltro
