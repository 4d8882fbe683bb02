/*
 * Records the payment before announcing it, so that listeners to CollectionComplete find
 * IsCollected true; a failure completes the popup only after its error is dismissed.
 */
#include "app/economy/bonuses/CoinsRewardPresenter.h"

#include "base/Classes.h"
#include "framework/errors/Error.h"

namespace Veltro {

DESCRIBE(CoinsRewardPresenter, (PresenterBehaviour), (Completed))

void CoinsRewardPresenter::OnCollectionSuccess() {
  isCollected_ = true;
  CollectionComplete.Raise();
}

void CoinsRewardPresenter::OnCollectionFailed(const Failure&) {
  ThrowError(Error::InvalidBonus, {this, &CoinsRewardPresenter::TriggerCompleted});
}

}  // namespace Veltro
