#pragma once

#include "framework/mvp/ModelLocator.h"

namespace Veltro {

// Makes the app's models as soon as the main scene wakes. Each subsystem brings its rows of the table.
class ApplicationModelLocator : public ModelLocator {
 protected:
  void WhenCreated() override;
  void CreateModels() override;
};

}  // namespace Veltro
