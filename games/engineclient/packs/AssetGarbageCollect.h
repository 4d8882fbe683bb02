#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "games/engineclient/packs/TovianFileContents.h"

namespace Veltro {

// Remembers which packs are loaded, and which materials they hold.
class AssetGarbageCollect {
 public:
  TovianFileContents* Find(std::string_view file);  // none when it isn't loaded
  void Add(TovianFileContents pack);
  // Forgets a pack. Gives those of its materials that no other one holds.
  std::vector<std::uint32_t> Remove(std::string_view file);
  void ResetLoadCounts();
  void Clear() { packs_.clear(); }

 private:
  std::vector<TovianFileContents> packs_;
};

}  // namespace Veltro
