#pragma once

#include <string>

namespace Veltro {

class ILanguageUtils {
 public:
  virtual ~ILanguageUtils() = default;
  virtual std::string GetIETFSystemLanguage() const = 0;  // of this device
};

}  // namespace Veltro
