#pragma once

#include "app/holders/Popups.h"
#include "app/liveops/screens/DisplayPresenters.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Button.h"

namespace Veltro {

// Shapes the popup after the item's picture.
void ShowLiveOpsPicture(Prefabs::Popups::LiveOpsDisplayProperties& popup,
                        ILiveOpsImageDisplayAction& displayAction);

// The view of a picture that can be closed.
template <class TPresenterBehaviour,
          std::derived_from<Prefabs::Popups::LiveOpsDisplayProperties> TPrefabBehaviour>
class LiveOpsViewOf : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = LiveOpsViewOf;

  void Initialize() override { ShowLiveOpsPicture(*this->Prefab(), *this->Presenter()->DisplayAction()); }
  void OnEnterState() override {
    this->Prefab()->CloseButton->Clicked.Add(this->Entered(), [this] { this->Presenter()->Close(); });
  }

 private:
  BOOST_DESCRIBE_CLASS(LiveOpsViewOf, (Bound), (), (), ())
};

class LiveOpsView final : public LiveOpsViewOf<PallowLiveOpsImageDisplayActionPresenter,
                                               Prefabs::Popups::LiveOpsDisplayProperties> {
 public:
  void OnEnterState() override;
};

// With a button for each product.
class LiveOpsCatalogDisplayView final
    : public LiveOpsViewOf<PallowLiveOpsCatalogDisplayActionPresenter,
                           Prefabs::Popups::LiveOpsCatalogDisplayProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  std::vector<std::pair<Lumen::Handle<Lumen::Button>, Ref<IProduct>>> buttons_;
};

// Asks the player for an address or the like.
class LiveOpsFormDisplayView final : public LiveOpsViewOf<PallowLiveOpsFormDisplayActionPresenter,
                                                          Prefabs::Popups::LiveOpsFormDisplayProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void Submit();
};

class LiveOpsAllocatedItemDisplayView final
    : public ViewBehaviour<LiveOpsAllocatedItemDisplayActionPresenter,
                           Prefabs::Popups::LiveOpsAllocatedItemDisplayProperties> {
 public:
  void OnEnterState() override;
};

class LiveOpsCoinsDisplayView final : public ViewBehaviour<LiveOpsCoinsDisplayActionPresenter,
                                                           Prefabs::Popups::LiveOpsCoinsDisplayProperties> {
 public:
  void OnEnterState() override;
};

}  // namespace Veltro
