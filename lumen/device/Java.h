#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Exception.h"
#include "base/Ref.h"

namespace Lumen {

class JavaException : public Veltro::Exception {
 public:
  using Exception::Exception;
};

// Calls to Android classes. A host answers them, where there is one.
class Java {
 public:
  class Host {
   public:
    virtual ~Host() = default;
    // On any thread. Throws a JavaException when there is no such class or method.
    virtual std::int32_t CallStatic(std::string_view type, std::string_view method,
                                    std::span<const std::string> texts) = 0;
  };
  static void SetHost(Veltro::Ref<Host> host);

  // Throws a JavaException when the call can't be made, also when there is no host.
  template <class... Texts>
  static std::int32_t CallStatic(std::string_view type, std::string_view method, const Texts&... texts) {
    return Call(type, method, std::vector<std::string>{std::string(texts)...});
  }

 private:
  static std::int32_t Call(std::string_view type, std::string_view method,
                           std::span<const std::string> texts);
};

}  // namespace Lumen
