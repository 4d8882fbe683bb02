/*
 * Links the consent service with whoever shows the popup: the service calls back with a message,
 * ShowPopUp is raised, and PopUpShownComplete settles the promise that the service waits on.
 */
#include "bridges/consent/GDPRModel.h"

#include "platform/context/IVeltroContext.h"
#include "platform/device/consent/IGDPRService.h"

namespace Veltro {

void GDPRModel::CheckForGDPRCompliance() {
  const auto request =
      VeltroContext()->GDPR()->RequestConsent([model = Lumen::Handle(this)](const std::string& message) {
        return model ? model->ShowGDPRPopUp(message) : MakeRef<Promise<>>();
      });
  // If the service returns the same request again, OnComplete is already attached and must not be
  // added twice.
  if (std::exchange(request_, request) != request) {
    request->Then(this, &GDPRModel::OnComplete);
  } else if (popupShown_ && popupShown_->State() == PromiseState::Pending) {
    ShowPopUp.Raise();  // the question came when nobody waited for it any more
  }
}

Ref<Promise<>> GDPRModel::ShowGDPRPopUp(const std::string& message) {
  const auto shown = MakeRef<Promise<>>();
  popupShown_ = shown;
  message_ = message;
  ShowPopUp.Raise();
  return shown;
}

void GDPRModel::PopUpShownComplete() {
  // The local copy keeps the promise alive if a listener replaces popupShown_.
  if (const auto shown = popupShown_) shown->Dispatch();
}

void GDPRModel::OnComplete() {
  request_ = popupShown_ = nullptr;  // a listener may have the player asked again
  ComplianceComplete.Raise();
}

bool GDPRModel::CanReviewConsent() const { return VeltroContext()->GDPR()->CanReviewConsent(); }
void GDPRModel::ReviewConsent() { VeltroContext()->GDPR()->ReviewConsent(); }

}  // namespace Veltro
