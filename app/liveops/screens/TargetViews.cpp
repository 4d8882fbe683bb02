/*
 * Fills the popups for coins and forms with translated texts and connects them to their
 * presenters. For coins, the presenter's Success starts a particle flight, and the view completes
 * the state when that has ended. The popup for a sent form completes through its button, while the
 * one for sending sets its heading and leaves the rest to the presenter.
 */
#include "app/liveops/screens/TargetViews.h"

#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::LiveOpsCoinsTargetProperties, (PrefabBehaviour), (Heading, CoinsParticleAttractor))
DESCRIBE(Prefabs::Popups::LiveOpsFormTargetProperties, (PrefabBehaviour), (Heading))
DESCRIBE(Prefabs::Popups::LiveOpsFormSentTargetProperties, (PrefabBehaviour),
         (Heading, Subheading, Message, ButtonText, Button))
DESCRIBE(Prefabs::Popups::LiveOpsLoyaltyPointsTargetProperties, (PrefabBehaviour), (Heading))
DESCRIBE(LiveOpsCoinsTargetView, (LiveOpsCoinsTargetView::Base), ())
DESCRIBE(LiveOpsFormTargetView, (LiveOpsFormTargetView::Base), ())
DESCRIBE(LiveOpsFormSentTargetView, (LiveOpsFormSentTargetView::Base), ())
DESCRIBE(LiveOpsLoyaltyPointsTargetView, (LiveOpsLoyaltyPointsTargetView::Base), ())

// ---- Coins

void LiveOpsCoinsTargetView::Initialize() {
  Presenter()->Success.Add(this, &LiveOpsCoinsTargetView::OnSuccess);
  Prefab()->Heading->SetText(Translate(TranslationKeys::POPUP_CRM_AWARDING_COINS));
}

void LiveOpsCoinsTargetView::OnSuccess() {
  const auto coins = Prefab()->CoinsParticleAttractor;
  // With no attractor, or when Play reports that nothing flies, no end would ever be announced, so
  // the state completes here.
  if (!coins || !coins->Play()) return Presenter()->TriggerCompleted();
  coins->AttractionCompleted.Add(this, &LiveOpsCoinsTargetView::OnAttractionCompleted);
}

void LiveOpsCoinsTargetView::OnAttractionCompleted() {
  // Added anew for each flight, so it is removed after each; left in place, a later flight would
  // complete more than once.
  Prefab()->CoinsParticleAttractor->AttractionCompleted.Remove(
      this, &LiveOpsCoinsTargetView::OnAttractionCompleted);
  Presenter()->TriggerCompleted();
}

// ---- Forms

void LiveOpsFormTargetView::Initialize() {
  Prefab()->Heading->SetText(Translate(TranslationKeys::POPUP_CRM_FORM_SENDING_HEADING));
}

void LiveOpsFormSentTargetView::Initialize() {
  Prefab()->Heading->SetText(Translate(TranslationKeys::POPUP_CRM_FORM_SENT_HEADING));
  Prefab()->Subheading->SetText(Translate(TranslationKeys::POPUP_CRM_FORM_SENT_SUBHEADING));
  Prefab()->Message->SetText(Translate(TranslationKeys::POPUP_CRM_FORM_SENT_MESSAGE));
  Prefab()->ButtonText->SetText(Translate(TranslationKeys::POPUP_CRM_FORM_SENT_BUTTON));
}
void LiveOpsFormSentTargetView::OnEnterState() {
  // Tied to Entered(), so that the button stops working once the state is left, and a late click
  // can't complete it again.
  Prefab()->Button->Clicked.Add(Entered(), Presenter().Get(),
                                &LiveOpsTargetActionPresenter::TriggerCompleted);
}

}  // namespace Veltro
