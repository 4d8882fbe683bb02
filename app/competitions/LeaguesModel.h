/*
 * Answers for a league that has nothing in it: both loads are fulfilled at once without a request,
 * there is no leaderboard, and both reward getters give null. Nothing in the class sets the
 * points, but callers get a property they can bind to.
 */
#pragma once

#include "app/competitions/ILeaguesModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// There is no league yet.
class LeaguesModel final : public Model, public virtual ILeaguesModel {
 public:
  Ref<Promise<>> InitLeagues() override { return PromiseFactory::CreateFulfilledPromise(); }
  Ref<Promise<>> UpdateLeaderboard() override { return PromiseFactory::CreateFulfilledPromise(); }

  Ref<LeaguesClient::ILeaderboard> Leaderboard() const override { return nullptr; }
  IBindableProperty<std::int64_t>& CurrentLeaguePoints() override { return points_; }

  Rewards TryGetLeagueUncollectedRewards() const override { return nullptr; }
  Rewards TryGetIntraTournamentUncollectedRewards() const override { return nullptr; }

 private:
  MutableBindableProperty<std::int64_t> points_;
};

}  // namespace Veltro
