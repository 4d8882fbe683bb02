/*
 * Answers as a store without bonuses: lookups give null, and collecting gives a promise that is
 * already fulfilled.
 */
#pragma once

#include "app/economy/IBonusModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// The player has no bonuses yet.
class BonusModel final : public Model, public virtual IBonusModel {
 public:
  using IBonusModel::TryGetBonus;
  Ref<IBonus> TryGetBonus(BonusType) const override { return nullptr; }
  Ref<Promise<>> Collect(BonusType) override { return PromiseFactory::CreateFulfilledPromise(); }

 private:
  Ref<IBonus> FindBonus(const std::type_info&) const override { return nullptr; }
  // Refers to a member, so what is returned mustn't be used after the model is gone.
  RecordSource& Arrivals() override { return arrivals_; }

  struct final : RecordSource {
    RouterCollection& Routers() override { return All; }
    RouterCollection All;
  } arrivals_;
};

}  // namespace Veltro
