#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The wheel of the jackpots with several tiers.
class IMtjModel : public virtual IModel {
 public:
  // A wheel has ended, and the displayed balance lacks its wins.
  virtual bool PendingBalanceUpdate() const = 0;
  virtual void SaveCurrentGameSession() = 0;
  virtual void PendingBalanceUpdated() = 0;
};

}  // namespace Veltro
