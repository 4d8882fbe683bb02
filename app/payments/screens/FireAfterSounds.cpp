/*
 * Fires a purchase trigger at once when all mixers are muted, or else from a routine two seconds
 * later.
 */
#include "app/payments/screens/FireAfterSounds.h"

#include "framework/sound/IMixerModel.h"

namespace Veltro {
namespace {

constexpr double SecondsOfSound = 2;

// The product is copied into the routine, but the trigger stays a reference and must outlive the
// wait.
Lumen::Routine FireLater(const Trigger<Ref<IStoreProduct>>& purchase, Ref<IStoreProduct> product) {
  co_yield Lumen::Seconds{SecondsOfSound};
  purchase.Fire(product);
}

}  // namespace

void FireAfterSounds(PresenterBehaviour& presenter, const Trigger<Ref<IStoreProduct>>& purchase,
                     const Ref<IStoreProduct>& product) {
  if (presenter.Get<IMixerModel>()->AreAllMixersMuted()) return purchase.Fire(product);
  presenter.StartRoutine(FireLater(purchase, product));
}

}  // namespace Veltro
