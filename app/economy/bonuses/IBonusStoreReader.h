#pragma once

#include <vector>

#include "app/economy/bonuses/BonusExtensions.h"

namespace Veltro {

// The newest bonus of each type, in the order in which the types first came.
class IBonusStoreReader {
 public:
  virtual ~IBonusStoreReader() = default;

  // The first that is a T, or none.
  template <class T>
  Ref<const T> GetBonusWithType() const {
    for (const auto& bonus : Bonuses()) {
      if (auto found = dynamic_pointer_cast<const T>(bonus)) return found;
    }
    return nullptr;
  }
  Ref<IBonus> GetBonus(BonusType type) const {
    const auto found = std::ranges::find(Bonuses(), type, [](const auto& bonus) { return bonus->Type; });
    return found == Bonuses().end() ? nullptr : *found;
  }
  template <class T>
  std::vector<Ref<const T>> EnumerateBonusWithType() const {
    std::vector<Ref<const T>> all;
    for (const auto& bonus : Bonuses()) {
      if (auto found = dynamic_pointer_cast<const T>(bonus)) all.push_back(std::move(found));
    }
    return all;
  }
  template <std::derived_from<ScheduledBonus> T>
  bool IsBonusReady() const {
    const auto bonus = GetBonusWithType<T>();
    return bonus && ScheduledBonusExtensions::GetIsReady(*bonus);
  }

 protected:
  virtual const std::vector<Ref<IBonus>>& Bonuses() const = 0;
};

}  // namespace Veltro
