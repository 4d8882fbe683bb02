#pragma once

#include "games/kit/native/IPavexPlatform.h"

namespace Veltro {

// The kit's own engine, a native library.
class PavexPlatformAndroid final : public IPavexPlatform {
 public:
  PavexPlatformAndroid();

  Text LumenHandleCall(const std::string& method, const std::string& parameters) override;
  void LumenSetEventCallbackFunction(PavexEventCallback callback) override;
  PavexRenderFunction LumenGetRenderEventFunc() override;
};

}  // namespace Veltro
