#pragma once

#include "games/kit/native/IPavexPlatform.h"

namespace Veltro {

// Lets an engine draw on the screen.
class PavexRenderer final : public IPavexRenderer {
 public:
  void Render(PavexRenderFunction function, std::int32_t event) override;
};

}  // namespace Veltro
