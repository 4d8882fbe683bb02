#pragma once

#include <string>
#include <vector>

#include "lumen/assets/Asset.h"

namespace Lumen {

// The packaged resource "SortingLayers": the layers that canvases name, the lowest first.
class SortingLayers : public Asset {
 public:
  std::vector<std::string> Layers;
};

}  // namespace Lumen
