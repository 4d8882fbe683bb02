#pragma once

#include "contracts/configuration/VersionControl.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class ForceUpdateProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> HeaderText, MainText, UpdateButtonText;
  Lumen::Handle<Lumen::Button> UpdateButton;
};

}  // namespace Veltro::Prefabs::Popups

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
