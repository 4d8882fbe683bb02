/*
 * Builds the popup, tile or banner of a campaign by running the item through three factories and
 * handing their results to the constructor of the wanted type.
 */
#pragma once

#include "app/liveops/models/CrmBanner.h"
#include "app/liveops/models/CrmFactories.h"
#include "app/liveops/models/CrmTile.h"

namespace Veltro {

// Makes of a campaign what the screens show.
class CrmBuilder {
 public:
  explicit CrmBuilder(const GameById& getGameById)
      : targetActions_(getGameById), endLocations_(getGameById) {}

  Ref<Crm> BuildCrm(const Ref<ICrmItem>& item) { return Build<Crm>(item); }
  Ref<CrmTile> BuildCrmTile(const Ref<ICrmItem>& item) { return Build<CrmTile>(item); }
  Ref<CrmBanner> BuildCrmBanner(const Ref<ICrmItem>& item) { return Build<CrmBanner>(item); }

 private:
  // Both lists follow the order of the item's targets, so an index means the same target in each.
  // What a factory throws goes on to the caller.
  template <class T>
  Ref<T> Build(const Ref<ICrmItem>& item) {
    const auto displayAction = displayActions_.Create(*item);
    const auto targetActions = targetActions_.CreateMany(*item);
    return MakeRef<T>(item, displayAction, targetActions, endLocations_.CreateMany(*item));
  }

  CrmDisplayActionFactory displayActions_;
  CrmTargetActionFactory targetActions_;
  CrmEndLocationFactory endLocations_;
};

}  // namespace Veltro
