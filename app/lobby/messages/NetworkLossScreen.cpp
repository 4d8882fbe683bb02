/*
 * Puts the translated text for a lost connection into the popup's label when the view initializes,
 * and describes the screen's three classes.
 */
#include "app/lobby/messages/NetworkLossScreen.h"

#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::NetworkLossProperties, (PrefabBehaviour), (MessageText, Animator))
DESCRIBE(NetworkLossPresenter, (PresenterBehaviour), ())
DESCRIBE(NetworkLossView, (NetworkLossView::Base), ())

void NetworkLossView::Initialize() {
  Prefab()->MessageText->SetText(Translate(TranslationKeys::NETWORK_CONNECTION_LOST));
}

}  // namespace Veltro
