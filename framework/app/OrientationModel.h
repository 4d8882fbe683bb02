/*
 * Offers the choice between portrait and landscape as a model without state.
 */
#pragma once

#include "framework/app/IOrientationModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class OrientationModel : public Model, public virtual IOrientationModel {
 public:
  void SetOrientationPortrait(bool isPortrait) override;
};

}  // namespace Veltro
