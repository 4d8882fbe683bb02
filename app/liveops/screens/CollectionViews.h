/*
 * Pairs each screen's properties, which hold handles to the parts of its prefab, with a view that
 * reaches them through Prefab(). The buttons are used unchecked in OnEnterState, so their handles
 * have to be filled before the state is entered.
 */
#pragma once

#include "app/economy/topbar/CollectionPresenters.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"

namespace Veltro::Prefabs::Views {

class CollectionLockerProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> BackButton, LobbyButton, ClubSettingsButton;
};

class CollectionsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CharmsTabButton, AvatarsTabButton;
  Lumen::Handle<Lumen::Image> CharmsTabActiveImage, AvatarsTabActiveImage;
  Lumen::Handle<ActiveViewSelector> CollectionActiveViewSelector;
  Lumen::Handle<Lumen::Object> CharmsParent, AvatarsParent;
};

}  // namespace Veltro::Prefabs::Views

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
  // Sets both tabs, not just the pressed one, so it needn't know which was open before.
  void ShowCharms();
  void ShowAvatars();
};

}  // namespace Veltro
