#include "app/accounts/screens/ConsentScreen.h"

#include "bridges/consent/GDPRModel.h"
#include "framework/app/IApplicationModel.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {
namespace {

constexpr double MostSecondsToAnswer = 10;

}  // namespace

DESCRIBE(Prefabs::Popups::GDPRProperties, (PrefabBehaviour), (Title, Message, ButtonText, Button))
DESCRIBE(ConsentPresenter, (PresenterBehaviour), (Complete))
DESCRIBE(GDPRCheckPresenter, (ConsentPresenter), (ShowPopUp))
DESCRIBE(GDPRPresenter, (ConsentPresenter), ())
DESCRIBE(GDPRView, (GDPRView::Base), ())

void ConsentPresenter::Initialize() {
  const auto model = Get<GDPRModel>();
  model->ComplianceComplete.Add(this, [this] { LeaveAfter(Lumen::NextFrame{}); });
  model->ShowPopUp.Add(this, [this] { StopRoutines(); });  // now it is the player who is waited for
}

// Whoever isn't asked by then is asked at the next start.
void ConsentPresenter::WaitForAnswer() { LeaveAfter(Lumen::Seconds{MostSecondsToAnswer}); }

void ConsentPresenter::LeaveAfter(const Lumen::Wait& wait) {
  StopRoutines();
  StartRoutine(Leave(wait));
}

Lumen::Routine ConsentPresenter::Leave(Lumen::Wait wait) {
  co_yield wait;
  Get<IApplicationModel>()->EnableRestart(false);
  Complete.Fire();
}

void GDPRCheckPresenter::Initialize() {
  Get<IApplicationModel>()->DisableRestart();
  ConsentPresenter::Initialize();
  Get<GDPRModel>()->ShowPopUp.Add(this, [this] { ShowPopUp.Fire(); });
}

void GDPRCheckPresenter::OnStartState() {
  WaitForAnswer();
  Get<GDPRModel>()->CheckForGDPRCompliance();
}

std::string GDPRPresenter::GDPRMessage() { return Get<GDPRModel>()->Message(); }

// The app stands still while the player reads the page, so the time counts from her return on.
void GDPRPresenter::ShowBrowser() {
  WaitForAnswer();
  Get<GDPRModel>()->PopUpShownComplete();
}

void GDPRView::Initialize() {
  Prefab()->Title->SetText(Translate(TranslationKeys::POPUP_GDPR_TITLE));
  Prefab()->Message->SetText(Translate(TranslationKeys::POPUP_GDPR_MESSAGE));
  Prefab()->ButtonText->SetText(Translate(TranslationKeys::POPUP_GDPR_BUTTON));
  Prefab()->Button->Clicked.Add(Presenter().Get(), &GDPRPresenter::ShowBrowser);
}

}  // namespace Veltro
