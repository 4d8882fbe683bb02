#pragma once

#include "app/economy/IBonusModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class BonusModel final : public Model, public virtual IBonusModel {
 public:
  using IBonusModel::Collect;
  Ref<Promise<>> Collect(const std::vector<BonusType>& types) override;
  Ref<Promise<>> RefreshBonusStatus() override;

 private:
  Ref<const IBonusStoreReader> Held() const override;
  RecordSource& Arrivals() override;
};

}  // namespace Veltro
