#pragma once

#include "contracts/leagues/Leaderboard.h"
#include "contracts/rewards/UncollectedReward.h"
#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

namespace LeaguesClient {
struct League;
using ILeague = const League;
}  // namespace LeaguesClient

class ILeaguesModel : public virtual IModel {
 public:
  using Rewards = List<Ref<IUncollectedReward>>;

  Event<Ref<LeaguesClient::ILeague>> LeagueDataUpdated;

  virtual Ref<Promise<>> InitLeagues() = 0;
  virtual Ref<Promise<>> UpdateLeaderboard() = 0;

  virtual Ref<LeaguesClient::ILeaderboard> Leaderboard() const = 0;  // none until it is loaded
  virtual IBindableProperty<std::int64_t>& CurrentLeaguePoints() = 0;

  // None where there is nothing to collect.
  virtual Rewards TryGetLeagueUncollectedRewards() const = 0;
  virtual Rewards TryGetIntraTournamentUncollectedRewards() const = 0;
};

}  // namespace Veltro
