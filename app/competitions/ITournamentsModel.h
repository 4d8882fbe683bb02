#pragma once

#include "contracts/leagues/ClubTournament.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The tournament of the members of the player's club.
class ITournamentsModel : public virtual IModel {
 public:
  virtual Ref<Promise<Ref<IPayoutResponse>>> GetPayoutInfo() = 0;
  virtual Ref<Promise<>> RetrieveIntraGroupLeaderboard() = 0;
  virtual void ForgetLeaderboard() = 0;  // of a club that is no longer the player's

  virtual Ref<TournamentsClient::ILeaderboardResponse> Leaderboard() const = 0;  // none until it is loaded
  virtual bool IsThereALeaderboard() const = 0;                                  // with somebody on it
};

}  // namespace Veltro
