/*
 * Answers a request to update the list of balance levels with a promise already fulfilled, and
 * loads nothing.
 */
#pragma once

#include "app/economy/IBalanceLevelModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class BalanceLevelModel final : public Model, public virtual IBalanceLevelModel {
 public:
  Ref<Promise<>> UpdateBalanceLevelList() override { return PromiseFactory::CreateFulfilledPromise(); }
};

}  // namespace Veltro
