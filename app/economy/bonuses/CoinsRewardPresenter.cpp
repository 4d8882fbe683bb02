#include "app/economy/bonuses/CoinsRewardPresenter.h"

#include "base/Classes.h"
#include "framework/app/Error.h"
#include "framework/app/IApplicationModel.h"

namespace Veltro {

DESCRIBE(CoinsRewardPresenter, (PresenterBehaviour), (Completed))

void CoinsRewardPresenter::OnCollectionSuccess() {
  isCollected_ = true;
  CollectionComplete.Raise();
}

void CoinsRewardPresenter::OnCollectionFailed(const Failure&) { ThrowErrorAndRestart(Error::InvalidBonus); }

void CoinsRewardPresenter::ThrowErrorAndRestart(const Ref<const Error>& error) {
  ThrowError(error, [application = Get<IApplicationModel>()] { application->RestartApplication(); });
}

}  // namespace Veltro
