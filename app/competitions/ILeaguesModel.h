#pragma once

#include "contracts/rewards/UncollectedReward.h"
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

  // None where there is nothing to collect.
  virtual Rewards TryGetLeagueUncollectedRewards() const = 0;
  virtual Rewards TryGetIntraTournamentUncollectedRewards() const = 0;
};

}  // namespace Veltro
