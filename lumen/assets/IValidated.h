#pragma once

namespace Lumen {

// An asset whose fields depend on each other. It puts them right before it is packed.
class IValidated {
 public:
  virtual ~IValidated() = default;
  virtual void Validate() = 0;
};

}  // namespace Lumen
