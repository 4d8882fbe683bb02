/*
 * Adds the app's own settings to the service lookup, so that a factory holding one context reads
 * versions, host, root path and environment and also finds the services registered before its own.
 */
#pragma once

#include <filesystem>
#include <string>

#include "core/utilities/Environment.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

// The context as the service factories see it.
class IInternalContext : public IVeltroContext {
 public:
  virtual const std::filesystem::path& RootPath() const = 0;
  virtual void SetRootPath(std::filesystem::path path) = 0;
  virtual const std::string& AppVersion() const = 0;
  virtual const std::string& EbrixVersion() const = 0;
  virtual const std::string& ProductName() const = 0;
  virtual const std::string& HostUrl() const = 0;
  virtual Veltro::EnvironmentType EnvironmentType() const = 0;
};

}  // namespace Veltro
