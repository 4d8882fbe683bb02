/*
 * Declares the editor's variant of the application info, which needs no state or setup.
 */
#pragma once

#include "platform/device/IApplicationInfoUtils.h"

namespace Veltro {

class ApplicationInfoUtilsLumenEditor final : public IApplicationInfoUtils {
 public:
  std::string AppDataPath() const override;
  std::int32_t ProcessCountWithSameUID() const override;
};

}  // namespace Veltro
