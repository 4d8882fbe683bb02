/*
 * Fills the popup's texts with translations and joins its two buttons to the presenter. Initialize
 * sets the labels, while OnEnterState adds the click listeners. A click does no more than fire one
 * of the presenter's triggers, so whoever listens to Closed or OpenShop decides where the player
 * goes next.
 */
#include "app/ingame/LowOnCoinsScreen.h"

#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::LowOnCoinsProperties, (Prefabs::Popups::GenericProperties),
         (Title, SubTitle, Header, Message, ConfirmationButtonText, ConfirmationButton))
DESCRIBE(LowOnCoinsPresenter, (PresenterBehaviour), (Closed, OpenShop, TriggerClosed, TriggerOpenShop))
DESCRIBE(LowOnCoinsView, (LowOnCoinsView::Base), ())

void LowOnCoinsView::Initialize() {
  Prefab()->Title->SetText(Translate(TranslationKeys::POPUP_LOW_ON_COINS_TITLE));
  Prefab()->SubTitle->SetText(Translate(TranslationKeys::POPUP_LOW_ON_COINS_SUBTITLE));
  Prefab()->Header->SetText(Translate(TranslationKeys::POPUP_LOW_ON_COINS_HEADER));
  Prefab()->Message->SetText(Translate(TranslationKeys::POPUP_LOW_ON_COINS_MESSAGE));
  Prefab()->ConfirmationButtonText->SetText(Translate(TranslationKeys::POPUP_LOW_ON_COINS_CONFIRM_BUTTON));
}

void LowOnCoinsView::OnEnterState() {
  // The listener is bound to Entered() as well as to the presenter.
  Prefab()->CloseButton->Clicked.Add(Entered(), Presenter().Get(), &LowOnCoinsPresenter::TriggerClosed);
  Prefab()->ConfirmationButton->Clicked.Add(Entered(), Presenter().Get(),
                                            &LowOnCoinsPresenter::TriggerOpenShop);
}

}  // namespace Veltro
