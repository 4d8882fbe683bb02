#pragma once

#include "lumen/scene/Component.h"
#include "lumen/scene/Handle.h"

namespace Lumen {
class Transform;
}

namespace Veltro {

// Behind the scene that there is to see until the app has screens of its own.
class Welcome : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Transform> Coin;  // turns about its upright axis
  float SecondsPerTurn = 6;

  void Quit();

 private:
  void EachFrame() override;
};

}  // namespace Veltro
