#pragma once

#include "app/accounts/notices/IPlayerNoticesModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class PlayerNoticesModel final : public Model, public virtual IPlayerNoticesModel {
 public:
  Ref<Promise<>> GetPendingNotices() override { return PromiseFactory::CreateFulfilledPromise(); }
};

}  // namespace Veltro
