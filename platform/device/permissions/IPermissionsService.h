#pragma once

namespace Veltro {

class IPermissionsService {
 public:
  virtual ~IPermissionsService() = default;
};

}  // namespace Veltro
