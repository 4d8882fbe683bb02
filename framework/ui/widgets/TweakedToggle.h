#pragma once

#include "lumen/ui/Toggle.h"

namespace Veltro {

// A toggle that the player can switch on but not off, like a tab.
class TweakedToggle : public Lumen::Toggle {
 protected:
  void WhenCreated() override;
  void WhenDestroyed() override { Changed.RemoveAll(); }

 private:
  void Follow(bool on);
};

}  // namespace Veltro
