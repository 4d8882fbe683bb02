#pragma once

#include <map>

#include "app/liveops/models/AbstractCrmModel.h"

namespace Veltro {

// Keeps the campaigns that lie on the lobby's tiles, as many for each as the catalogue allows.
class CrmTileModel final : public AbstractCrmModel, public virtual ICrmTileModel {
 public:
  CrmTileModel();

  std::vector<Ref<ICrmTile>> TryGetCrmsForTile(const Text& tileId) const override;

 private:
  using Slot = std::vector<Ref<CrmTile>>;  // the oldest first

  void OnCrmHandler(const Ref<ICrmItem>& item) override;
  void OnCrmRemovedHandler(const Ref<ICrmItem>& item) override;
  void Clear() override;
  Text TileIdOf(const Ref<ICrmItem>& item) const;
  void Remove(const Text& tileId, Slot::const_iterator tile);

  std::map<Text, Slot> crmStore_;
};

}  // namespace Veltro
