#pragma once

#include <string>
#include <vector>

#include "lumen/assets/Asset.h"

namespace Lumen {

// Which bundles belong together.
class BundleManifest final : public Asset {
 public:
  struct Entry {
    std::string Name;
    std::string Hash;                       // as Bundle::Hash tells it
    std::vector<std::string> Dependencies;  // the direct ones
  };

  std::vector<Entry> Bundles;
};

}  // namespace Lumen
