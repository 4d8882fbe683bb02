#pragma once

#include "app/holders/Components.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

// Popups with a win have room for sharing it, which the app doesn't offer.
class SharePresenter final : public PresenterBehaviour {
 public:
  bool IsSharingVisible() const { return false; }
};

class ShareView final : public ViewBehaviour<SharePresenter, Prefabs::Components::ShareProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
