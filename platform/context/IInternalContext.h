#pragma once

#include <filesystem>
#include <string>
#include <typeindex>

#include "core/utilities/Environment.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

// The context as the service factories see it.
class IInternalContext : public IVeltroContext {
 public:
  template <class T>
  Ref<T> Get(bool optional = false) const {
    return std::static_pointer_cast<T>(Find(typeid(T*), optional));
  }
  template <class T>
  bool Has() const {
    return Find(typeid(T*), true) != nullptr;
  }

  virtual const std::filesystem::path& RootPath() const = 0;
  virtual void SetRootPath(std::filesystem::path path) = 0;
  virtual const std::string& AppVersion() const = 0;
  virtual const std::string& EbrixVersion() const = 0;
  virtual const std::string& ProductName() const = 0;
  virtual const std::string& HostUrl() const = 0;
  virtual Veltro::EnvironmentType EnvironmentType() const = 0;

 protected:
  // Services are known by the type of a pointer to them, which needs no definition.
  virtual std::shared_ptr<void> Find(const std::type_info& pointer, bool optional) const = 0;
};

}  // namespace Veltro
