#pragma once

#include "backend/routing/RouterCollection.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Brings the pushes of the club channels to whoever wants records of their type.
class IFayeDispatcherModel : public virtual IModel, public RecordSource {};

}  // namespace Veltro
