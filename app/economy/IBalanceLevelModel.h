#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// In which band the player's balance lies. Each band has a badge of its own.
class IBalanceLevelModel : public virtual IModel {
 public:
  virtual IBindableProperty<std::int32_t>& BalanceLevelIconId() = 0;  // -1: none
  virtual Ref<Promise<>> UpdateBalanceLevelList() = 0;  // the badge follows with the next balance
  virtual void InitializeBalanceLevels() = 0;           // or when this is called, if need be with the list
};

}  // namespace Veltro
