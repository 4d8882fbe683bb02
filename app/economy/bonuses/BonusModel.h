/*
 * Gives screens their access to bonuses and remembers the last collection of each type, while the
 * bonuses themselves stay with the service.
 */
#pragma once

#include <map>

#include "app/economy/IBonusModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class BonusModel final : public Model, public virtual IBonusModel {
 public:
  // Without this a refusal from the last session would still be reported in the next.
  void Reset() override { collections_.clear(); }

  using IBonusModel::Collect;
  Ref<Promise<>> Collect(const std::vector<BonusType>& types) override;
  bool IsRefused(BonusType type) const override;
  Ref<Promise<>> RefreshBonusStatus() override;

 private:
  Ref<const IBonusStoreReader> Held() const override;
  RecordSource& Arrivals() override;

  std::map<BonusType, Ref<Promise<>>> collections_;  // the last ones of this session
};

}  // namespace Veltro
