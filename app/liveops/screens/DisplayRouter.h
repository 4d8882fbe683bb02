#pragma once

#include <typeindex>
#include <vector>

#include "app/liveops/ILiveOpsItem.h"
#include "app/liveops/LiveOpsDisplayActions.h"
#include "app/liveops/LiveOpsPresenter.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Leads an item from the queue to the screen that shows it. The first road that serves its display action
// counts. Many of these are pictures too, so the roads of special ones come first.
class LiveOpsDisplayRouterPresenter : public LiveOpsPresenter<ILiveOpsItem>,
                                      public IStateComponentWithStartState {
 public:
  Trigger<Ref<ILiveOpsItem>> MultipleChoiceTrigger;
  Trigger<Ref<ILiveOpsItem>> CatalogTrigger;
  Trigger<Ref<ILiveOpsItem>> FormTrigger;
  Trigger<Ref<ILiveOpsItem>> ImageTrigger;
  Trigger<Ref<ILiveOpsItem>> InterstitialTrigger;
  Trigger<Ref<ILiveOpsItem>> NoneTrigger;  // also, closed, what no screen can show

  // A second road for the same display action takes the place of the first.
  template <class TAction>
  void Subscribe(const Trigger<Ref<ILiveOpsItem>>& trigger) {
    Subscribe({typeid(TAction),
               [](const Ref<ILiveOpsDisplayAction>& action) {
                 return static_cast<bool>(dynamic_pointer_cast<TAction>(action));
               },
               &trigger});
  }
  void Publish(const Ref<ILiveOpsItem>& item);

  void OnStartState() override;
  void Dispose() override { roads_.clear(); }

 protected:
  virtual void AddSubscriptions();

 private:
  struct Road {
    std::type_index Type;
    bool (*Serves)(const Ref<ILiveOpsDisplayAction>& action);
    const Trigger<Ref<ILiveOpsItem>>* Callback;
  };
  void Subscribe(const Road& road);

  std::vector<Road> roads_;
};

// Knows the app's own gifts too.
class PlwLiveOpsDisplayRouterPresenter final : public LiveOpsDisplayRouterPresenter {
 public:
  Trigger<Ref<ILiveOpsItem>> AllocatedItemTrigger;
  Trigger<Ref<ILiveOpsItem>> CoinsTrigger;

 protected:
  void AddSubscriptions() override;
};

}  // namespace Veltro
