#pragma once

#include "framework/mvp/ModelLocator.h"

namespace Veltro {

// Has only the models that texts and the tutorial need. Both take their assets from an IAssetsModel, which a
// component below it can be, and the second one subscribes at the service context.
class MockModelLocator final : public ModelLocator {
 protected:
  void CreateModels() override;
};

}  // namespace Veltro
