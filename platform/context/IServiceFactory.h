#pragma once

#include <cstdint>

#include "base/Ref.h"

namespace Veltro {

// Whom a service is for. It is looked up among the public ones first, then the internal ones.
enum class ServiceType : std::int32_t { Internal, Infrastructure, Public };

// Knows whether a service is wanted, and how it is made out of those before it.
template <class T>
class IServiceFactory {
 public:
  virtual ~IServiceFactory() = default;

  virtual Ref<T> Create() = 0;
  virtual bool ShouldRegister() const = 0;
  virtual Veltro::ServiceType ServiceType() const = 0;
};

}  // namespace Veltro
