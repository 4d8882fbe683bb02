#pragma once

namespace Veltro {

// What lies over a game only to take its touches. A component that stands for that implements it.
class IGameTouchArea {
 public:
  virtual ~IGameTouchArea() = default;
};

}  // namespace Veltro
