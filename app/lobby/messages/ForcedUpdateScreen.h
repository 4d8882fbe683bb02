#pragma once

#include "app/holders/Popups.h"
#include "contracts/configuration/VersionControl.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

// The backend has no more to say to this version. There is no way on but the store.
class ForcedUpdatePresenter : public PresenterBehaviour,
                              public IStateComponentWithPayload<Ref<IVersionControl>> {
 public:
  const Ref<IVersionControl>& Version() const { return version_; }

  void SetPayload(const Ref<IVersionControl>& version) override { version_ = version; }
  void GoToUpgradeUrlLink();

 private:
  Ref<IVersionControl> version_;
};

class ForcedUpdateView : public ViewBehaviour<ForcedUpdatePresenter, Prefabs::Popups::ForceUpdateProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

}  // namespace Veltro
