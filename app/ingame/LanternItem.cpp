/*
 * Collects the prize of a lantern when it is tapped and then burns it. PopLantern asks the
 * presenter, whose promise leads to OnCollected or OnCollectionFailed, and both end in Burn.
 * Initialize has to come first, since it stores the decorator whose id is collected.
 */
#include "app/ingame/LanternItem.h"

#include "app/economy/IThermometerModel.h"
#include "app/economy/IWalletModel.h"
#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "base/Classes.h"
#include "contracts/rewards/AwardExtensions.h"
#include "core/promises/Follow.h"
#include "core/utilities/Time.h"
#include "lumen/scene/Random.h"
#include "lumen/ui/RectTransform.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::LanternItemProperties, (PrefabBehaviour),
         (Points, PopButton, LanternMovementScript, LanternActionsScript))
DESCRIBE(LanternItemPresenter, (PresenterBehaviour), ())
DESCRIBE(LanternItemView, (LanternItemView::Base), ())

// The wallet gets its coins although the lantern may have gone.
Ref<Promise<std::int64_t>> LanternItemPresenter::CollectPrize(std::int64_t collectId) {
  return Following<std::int64_t>(
      Get<IThermometerModel>()->Collect(collectId),
      [wallet = Get<IWalletModel>(),
       ebrix = GetVeltroContext()->Ebrix()](const Ref<IPrizeCollectResponse>& collected) {
        const auto& award = collected->Award;
        // Makes the promise fail, so the view shows its failed state.
        if (!award) throw Exception("collected.Award == null");
        // Points return early with their amount and leave the wallet alone, as do other awards
        // that aren't coins.
        if (const auto points = dynamic_pointer_cast<IAwardOf<Ref<IAwardPoints>>>(award)) {
          return std::int64_t{points->AwardData->Amount};
        }
        const std::int64_t amount = AwardExtensions::GetAmount(award);
        if (award->Type != AwardType::Coins) return amount;
        wallet->IncrementDisplayBalance(amount);
        const auto update = MakeRef<GameUpdateRequest>();
        update->User = true;  // a round ends with the server's balance, which the answer doesn't tell
        // The amount is returned without waiting for this call.
        ebrix->GameUpdateCall(update)->Then([wallet](const auto&) { wallet->ShowNewCoins(); });
        return amount;
      });
}

DateTime LanternItemPresenter::CurrentServerTime() {
  return GetVeltroContext()->Ebrix()->ServerTime()->Now();
}

void LanternItemView::Initialize(const Ref<ILanternItemDecorator>& decorator,
                                 const Lumen::Handle<Lumen::RectTransform>& endParent, Lumen::Color colour) {
  decorator_ = decorator;
  Prefab()->PopButton->Clicked.Add(this, &LanternItemView::PopLantern);
  Prefab()->LanternActionsScript->SetLanternColor(colour);
  // The upper bound is left out: 7 to 14 whole seconds.
  const int seconds = Lumen::Random::Between(7, 15);
  Prefab()->LanternMovementScript->StartLantern(endParent, static_cast<float>(seconds));
}

void LanternItemView::PopLantern() {
  // The lantern stands still until the answer is there. IsPopping follows only in Burn.
  Prefab()->LanternMovementScript->IsMoving = false;
  Prefab()->PopButton->SetInteractable(false);  // collected once
  Presenter()
      ->CollectPrize(decorator_->CollectId)
      ->Then(this, &LanternItemView::OnCollected)
      ->Fail(this, &LanternItemView::OnCollectionFailed);
}

void LanternItemView::OnCollected(std::int64_t amount) {
  Prefab()->LanternActionsScript->SetAwardValue(amount);
  Burn();
}

void LanternItemView::OnCollectionFailed(const Failure&) {
  Prefab()->LanternActionsScript->SetupFailedState();
  Burn();
}

void LanternItemView::Burn() {
  Prefab()->LanternMovementScript->IsPopping = true;
  Prefab()->LanternActionsScript->BurnLantern();
}

}  // namespace Veltro
