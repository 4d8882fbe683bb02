#pragma once

#include <typeinfo>

#include "backend/routing/RouterCollection.h"
#include "contracts/bonuses/Bonus.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The bonuses of the daily wheel, for its screen.
struct DailyWheelBonuses {
  std::vector<Ref<IBonus>> Bonuses;
};
using IDailyWheelBonuses = const DailyWheelBonuses;

// The player's bonuses, for screens.
class IBonusModel : public virtual IModel {
 public:
  // The bonus of that class or type; none where the player has none.
  template <class T>
  Ref<const T> TryGetBonus() const {
    return dynamic_pointer_cast<const T>(FindBonus(typeid(T)));
  }
  virtual Ref<IBonus> TryGetBonus(BonusType type) const = 0;

  virtual Ref<Promise<>> Collect(BonusType type) = 0;

  // Single bonuses of a class, as they arrive.
  template <class T, class... Named>
  void SubscribeToBonus(Named&&... listener) {
    Arrivals().Subscribe<T>(std::forward<Named>(listener)...);
  }
  template <class T, class... Named>
  void UnsubscribeToBonus(Named&&... listener) {
    Arrivals().Unsubscribe<T>(std::forward<Named>(listener)...);
  }

 protected:
  virtual Ref<IBonus> FindBonus(const std::type_info& type) const = 0;
  virtual RecordSource& Arrivals() = 0;
};

}  // namespace Veltro
