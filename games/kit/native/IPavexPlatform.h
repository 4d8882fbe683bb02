#pragma once

#include <cstdint>

#include "base/Text.h"

namespace Veltro {

// What an engine calls for each event, on whichever thread it likes. The values are JSON.
using PavexEventCallback = void (*)(const char* name, const char* values);

// What an engine wants to be called while the screen is drawn.
using PavexRenderFunction = void (*)(std::int32_t event);

// The engine that a game runs in.
class IPavexPlatform {
 public:
  virtual ~IPavexPlatform() = default;

  // Parameters and answer are JSON. There may be no answer.
  virtual Text LumenHandleCall(const std::string& method, const std::string& parameters) = 0;
  virtual void LumenSetEventCallbackFunction(PavexEventCallback callback) = 0;
  virtual PavexRenderFunction LumenGetRenderEventFunc() = 0;  // none where the game draws by other means
};

class IPavexRenderer {
 public:
  virtual ~IPavexRenderer() = default;

  virtual void Render(PavexRenderFunction function, std::int32_t event) = 0;
};

}  // namespace Veltro
