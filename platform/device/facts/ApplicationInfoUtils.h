#pragma once

#include "base/Ref.h"
#include "platform/device/facts/IApplicationInfoUtils.h"

namespace Veltro {

class ApplicationInfoUtilsAndroid final : public IApplicationInfoUtils {
 public:
  std::string AppDataPath() const override;
  std::int32_t ProcessCountWithSameUID() const override;
};

class ApplicationInfoUtilsIos final : public IApplicationInfoUtils {
 public:
  std::string AppDataPath() const override { return "ios"; }
  std::int32_t ProcessCountWithSameUID() const override { return 1; }
};

class ApplicationInfoUtilsLumenEditor final : public IApplicationInfoUtils {
 public:
  std::string AppDataPath() const override { return "lumen-editor"; }
  std::int32_t ProcessCountWithSameUID() const override { return 1; }
};

class ApplicationInfoUtilsFactory {
 public:
  static Ref<IApplicationInfoUtils> Create() { return MakeRef<ApplicationInfoUtilsAndroid>(); }
};

}  // namespace Veltro
