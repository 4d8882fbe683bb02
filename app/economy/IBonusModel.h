#pragma once

#include "app/economy/bonuses/IBonusStoreReader.h"
#include "backend/routing/RouterCollection.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The bonuses of the daily wheel, for its screen.
struct DailyWheelBonuses {
  std::vector<Ref<IBonus>> Bonuses;

  // The first that is a T, or none.
  template <class T>
  Ref<T> Find() const {
    for (const auto& bonus : Bonuses) {
      if (auto found = dynamic_pointer_cast<T>(bonus)) return found;
    }
    return nullptr;
  }
};
using IDailyWheelBonuses = const DailyWheelBonuses;

// The player's bonuses, for screens.
class IBonusModel : public virtual IModel {
 public:
  template <class T>
  bool IsBonusReady() const {
    const auto held = Held();
    return held && held->IsBonusReady<T>();
  }
  // The bonus of that class or type; none where the player has none.
  template <class T>
  Ref<const T> TryGetBonus() const {
    const auto held = Held();
    return held ? held->GetBonusWithType<T>() : nullptr;
  }
  Ref<IBonus> TryGetBonus(BonusType type) const {
    const auto held = Held();
    return held ? held->GetBonus(type) : nullptr;
  }
  // By the time that its listeners are called, the wallet knows the coins.
  virtual Ref<Promise<>> Collect(const std::vector<BonusType>& types) = 0;
  Ref<Promise<>> Collect(BonusType type) { return Collect(std::vector{type}); }
  // The last collection has failed in this session. It waits for the next one, or would be offered for ever.
  virtual bool IsRefused(BonusType type) const = 0;

  // Single bonuses of a class, as they arrive.
  template <class T, class... Named>
  void SubscribeToBonus(Named&&... listener) {
    Arrivals().Subscribe<T>(std::forward<Named>(listener)...);
  }
  template <class T, class... Named>
  void UnsubscribeToBonus(Named&&... listener) {
    Arrivals().Unsubscribe<T>(std::forward<Named>(listener)...);
  }
  virtual Ref<Promise<>> RefreshBonusStatus() = 0;

 protected:
  virtual Ref<const IBonusStoreReader> Held() const = 0;  // none without the service
  virtual RecordSource& Arrivals() = 0;
};

}  // namespace Veltro
