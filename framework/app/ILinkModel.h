#pragma once

#include "contracts/games/GameTypes.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Which families of linked jackpots this build has pictures for.
class ILinkModel : public virtual IModel {
 public:
  virtual bool IsLinkTypeSupported(LinkType type) const = 0;
};

}  // namespace Veltro
