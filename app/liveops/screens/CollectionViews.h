#pragma once

#include "app/economy/topbar/CollectionPresenters.h"
#include "app/holders/Views.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

class CollectionLockerView final
    : public ViewBehaviour<CollectionLockerPresenter, Prefabs::Views::CollectionLockerProperties> {
 public:
  void OnEnterState() override;
};

// Charms on one tab, avatars on the other.
class CollectionsView final
    : public ViewBehaviour<CollectionsPresenter, Prefabs::Views::CollectionsProperties> {
 public:
  void OnEnterState() override;

 private:
  void ShowCharms();
  void ShowAvatars();
};

}  // namespace Veltro
