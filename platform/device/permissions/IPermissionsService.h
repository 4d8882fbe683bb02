#pragma once

#include <string>

namespace Veltro {

class IPermissionsService {
 public:
  virtual ~IPermissionsService() = default;
  // By its Android name, such as "android.permission.CAMERA". Asks nobody but the device.
  virtual bool IsGranted(const std::string& permission) = 0;
};

}  // namespace Veltro
