#pragma once

#include "app/economy/loyalty/ILoyaltyService.h"

namespace Veltro {

// What the app knows of the loyalty programme.
class LoyaltyManager final : public ILoyaltyStoreReader {
 public:
  bool IsEnabled() const override { return isEnabled_; }
  Ref<ILoyaltyProgress> UserLevel() const override { return userLevel_; }
  List<Ref<ILoyaltyLevel>> Levels() const override { return levels_; }
  List<Ref<ILoyaltyBonus>> BonusTable() const override { return bonusTable_; }

  // Ignored when one of them is negative: that is how the player's record says that it doesn't know.
  void UpdateLoyaltyLevel(std::int32_t position, std::int64_t points);
  // The next level is compared with nothing, so it is no step up.
  void ForgetUserLevel() { userLevel_ = nullptr; }
  // The old table stays when the new one has no levels, or two with one id.
  void UpdateLoyaltyMetaData(bool isEnabled, const List<Ref<ILoyaltyLevel>>& levels,
                             const List<Ref<ILoyaltyBonus>>& bonusTable);

 private:
  // With what the table says of that position.
  Ref<ILoyaltyProgress> Placed(LoyaltyProgress progress) const;

  bool isEnabled_ = false;
  Ref<ILoyaltyProgress> userLevel_;
  List<Ref<ILoyaltyLevel>> levels_;
  List<Ref<ILoyaltyBonus>> bonusTable_;
};

}  // namespace Veltro
