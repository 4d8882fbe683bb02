/*
 * Makes the mixer manager's interface available as a model, adding nothing of its own.
 */
#pragma once

#include "framework/app/IMixerManager.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IMixerModel : public virtual IModel, public virtual IMixerManager {};

}  // namespace Veltro
