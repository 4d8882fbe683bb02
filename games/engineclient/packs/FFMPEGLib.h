#pragma once

#include "games/engineclient/packs/NativeEntryPoints.h"

namespace Veltro {

class FFMPEGLib {
 public:
  // What the decoder's library says of itself. It is asked once.
  static const FFMPEGParams& initialize();
};

}  // namespace Veltro
