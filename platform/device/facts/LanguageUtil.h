#pragma once

#include <string>

#include "base/Text.h"
#include "lumen/device/SystemLanguage.h"
#include "platform/device/facts/ILanguageUtils.h"

namespace Veltro {

// Between the system's languages and the codes that backend and text tables use. English is "en-us", and
// stands in for whatever has no code.
class LanguageUtil {
 public:
  static std::string GetIETFLangCode(Lumen::SystemLanguage language);
  static std::string GetIETFSystemLanguage();  // of this device
  static Lumen::SystemLanguage GetSystemLanguage(const Text& code);
};

class LanguageUtils final : public ILanguageUtils {
 public:
  std::string GetIETFSystemLanguage() const override { return LanguageUtil::GetIETFSystemLanguage(); }
};

}  // namespace Veltro
