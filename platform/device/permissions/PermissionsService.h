#pragma once

#include "platform/device/permissions/AndroidPermissions.h"
#include "platform/device/permissions/IPermissionsService.h"

namespace Veltro {

// Brings the one who asks the player together with the one who asks the device.
class PermissionsService final : public IPermissionsService {
 public:
  PermissionsService(Ref<IPermissionsProvider> provider,
                     const Lumen::Handle<IAndroidPermissions>& permissions)
      : provider_(std::move(provider)) {
    permissions->SetPermissionsProvider(provider_);
  }

  bool IsGranted(const std::string& permission) override { return provider_->HasPermission(permission); }

 private:
  Ref<IPermissionsProvider> provider_;
};

}  // namespace Veltro
