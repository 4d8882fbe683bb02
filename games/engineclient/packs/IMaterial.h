#pragma once

namespace Veltro {

// What drawing commands and sounds name by a hash. Whoever uses one may hold on to it; once it is disposed,
// it is empty for all of them.
class IMaterial {
 public:
  virtual ~IMaterial() = default;
  virtual void Dispose() = 0;
};

}  // namespace Veltro
