/*
 * Keeps the list of loaded packs and works out, when one goes, which material hashes no other
 * needs.
 */
#include "games/engineclient/packs/AssetGarbageCollect.h"

#include <algorithm>
#include <utility>

namespace Veltro {

// The pointer goes into packs_, so use it only until the next Add, Remove or Clear.
TovianFileContents* AssetGarbageCollect::Find(std::string_view file) {
  const auto found = std::ranges::find(packs_, file, &TovianFileContents::File);
  return found == packs_.end() ? nullptr : &*found;
}

void AssetGarbageCollect::Add(TovianFileContents pack) { packs_.push_back(std::move(pack)); }

std::vector<std::uint32_t> AssetGarbageCollect::Remove(std::string_view file) {
  const auto found = std::ranges::find(packs_, file, &TovianFileContents::File);
  if (found == packs_.end()) return {};
  std::vector<std::uint32_t> unused = std::move(found->Hashes);
  packs_.erase(found);
  // The pack itself is already erased, so it doesn't count as a holder: of {1, 2} and {2, 3},
  // removing the first gives {1}.
  std::erase_if(unused, [this](std::uint32_t hash) {
    return std::ranges::any_of(packs_, [hash](const TovianFileContents& pack) {
      return std::ranges::find(pack.Hashes, hash) != pack.Hashes.end();
    });
  });
  return unused;
}

void AssetGarbageCollect::ResetLoadCounts() {
  for (TovianFileContents& pack : packs_) pack.FileLoadCount = 0;
}

}  // namespace Veltro
