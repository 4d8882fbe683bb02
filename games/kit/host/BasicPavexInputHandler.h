#pragma once

#include "framework/mvp/ModelLocatorBehaviour.h"

namespace Veltro {

class IPavexModel;

// Hands the first finger, or else the mouse, to the present game.
class BasicPavexInputHandler : public ModelLocatorBehaviour {
 public:
  bool IsHalden() const;

 private:
  void EachFrame() override { ProcessInput(); }
  void ProcessInput();

  Lumen::Handle<IPavexModel> pavexModel_;
};

}  // namespace Veltro
