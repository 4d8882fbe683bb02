#pragma once

#include "base/Ref.h"
#include "base/Text.h"
#include "core/utilities/Environment.h"

namespace Veltro {

class IDeviceDataProvider;
class IPersistentStore;

// Who the running app is to the backend.
class IApplicationContext {
 public:
  virtual ~IApplicationContext() = default;

  virtual Veltro::Platform Platform() = 0;
  virtual EnvironmentType Environment() const = 0;  // throws until it has been set
  virtual void SetEnvironment(EnvironmentType environment) = 0;
  virtual Text ApiToken() = 0;
  virtual void SetApiToken(Text token) = 0;
  virtual bool HasInstallCookie() = 0;  // the backend knows this installation
  virtual Ref<IDeviceDataProvider> Device() const = 0;
  virtual bool IsFacebookLogoutRequired() = 0;  // the next session start has to report it
  virtual void SetFacebookLogoutRequired(bool required) = 0;
  virtual Ref<IPersistentStore> PersistentStore() = 0;
};

}  // namespace Veltro
