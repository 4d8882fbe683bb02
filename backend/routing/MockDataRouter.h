#pragma once

#include "backend/routing/DataRouterService.h"

namespace Veltro {

// Brings nothing to anybody.
class MockDataRouter final : public IDataRouterService {
 protected:
  RouterCollection& Routers() override { return routers_ = {}; }

 private:
  RouterCollection routers_;
};

}  // namespace Veltro
