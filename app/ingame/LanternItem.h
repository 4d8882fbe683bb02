#pragma once

#include "contracts/pushes/Updates.h"
#include "core/promises/Promise.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/effects/LanternMovement.h"
#include "framework/ui/widgets/LanternActions.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

class LanternItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Points;
  Lumen::Handle<Lumen::Button> PopButton;
  Lumen::Handle<LanternMovement> LanternMovementScript;
  Lumen::Handle<LanternActions> LanternActionsScript;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// The prize in a lantern.
struct LanternItemDecorator {
  explicit LanternItemDecorator(const IThermometerPrizeUpdate& prize)
      : CollectId(prize.CollectId), ExpirationTime(prize.ExpirationTime) {}

  std::int64_t CollectId;
  std::int64_t ExpirationTime;
};
using ILanternItemDecorator = const LanternItemDecorator;

class LanternItemPresenter final : public PresenterBehaviour {
 public:
  // Gives the amount that was won. Coins are added to the shown balance.
  Ref<Promise<std::int64_t>> CollectPrize(std::int64_t collectId);
  DateTime CurrentServerTime();
};

// A lantern that rises over the game. A tap collects its prize and burns it. Whoever has made it removes it
// when its LanternActions have finished.
class LanternItemView final
    : public ViewBehaviour<LanternItemPresenter, Prefabs::Views::LanternItemProperties> {
 public:
  using Base::Initialize;
  void Initialize(const Ref<ILanternItemDecorator>& decorator,
                  const Lumen::Handle<Lumen::RectTransform>& endParent, Lumen::Color colour);

  Ref<ILanternItemDecorator> Decorator() const { return decorator_; }

 private:
  void PopLantern();
  void OnCollected(std::int64_t amount);
  void OnCollectionFailed(const Failure&);
  void Burn();

  Ref<ILanternItemDecorator> decorator_;
};

}  // namespace Veltro
