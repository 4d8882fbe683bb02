#pragma once

#include "app/liveops/campaigns/ICrmTileModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// No campaign brings messages yet.
class NoCrmTiles final : public Model, public virtual ICrmTileModel {
 public:
  std::vector<Ref<ICrmTile>> TryGetCrmsForTile(const Text&) const override { return {}; }
};
using CrmTileModel = NoCrmTiles;

}  // namespace Veltro
