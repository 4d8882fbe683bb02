/*
 * Prepares the share toggle of a popup: it is switched on and labelled first, then its whole
 * object is shown or hidden as the presenter answers.
 */
#include "app/economy/bonuses/ShareOption.h"

#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::ShareProperties, (PrefabBehaviour), (Toggle, Label, Type, UserData))
DESCRIBE(SharePresenter, (PresenterBehaviour), ())
DESCRIBE(ShareView, (ShareView::Base), ())

void ShareView::Initialize() {
  Prefab()->Toggle->SetOn(true);
  Prefab()->Label->SetText(Translate(TranslationKeys::SHARE_DIALOG_MESSAGE));
  Owner().SetActive(Presenter()->IsSharingVisible());
}

}  // namespace Veltro
