/*
 * Fills the popup with the reasons the chat settings offer, lets one be chosen and sends the
 * report. The presenter first turns the settings into ReasonItems; the view then makes a row for
 * each and listens to its Pressed event. The chosen row is kept in reasons_, where Report picks up
 * its Id and hands it to the presenter. The presenter locks the UI until the answer comes and
 * fires Close on success.
 */
#include "app/clubs/admin/ReportMember.h"

#include "app/clubs/IClubsModel.h"
#include "app/clubs/realtime/IChat.h"
#include "base/Classes.h"
#include "contracts/session/ServerConfiguration.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/Error.h"
#include "framework/ui/text/KeepWords.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ReportReasonProperties, (PrefabBehaviour), (ReasonText, Highlight, Button))
DESCRIBE(Prefabs::Views::ReportMemberProperties, (PrefabBehaviour),
         (ReportedNameText, DescriptionText, ReportText, ReasonText, ReportButton, CloseButton,
          ReportReasonPrefab, ReportReasonContentTransform))
DESCRIBE(ReportReasonPresenter, (PresenterBehaviour), ())
DESCRIBE(ReportReasonView, (ReportReasonView::Base), ())
DESCRIBE(ReportMemberPresenter, (PresenterBehaviour), (Close))
DESCRIBE(ReportMemberView, (ReportMemberView::Base), ())

// ---- A reason

void ReportReasonView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Entered(), [this] { Pressed.Raise(this); });
}

// The decorator and the highlight change together, so that the data and what is seen agree.
void ReportReasonView::ToggleSelected(bool selected) {
  Decorator->ToggleSelected(selected);
  Prefab()->Highlight->SetActive(selected);
}

// ---- The popup

void ReportMemberPresenter::Initialize() {
  // The settings or their list may be null; ReasonItems then stays empty and the popup has no
  // reasons to choose from.
  const auto settings = Get<IChat>()->ChatSettings();
  if (!settings || !settings->ReportingReasons) return;
  for (const auto& reason : *settings->ReportingReasons) {
    ReasonItems.push_back(
        MakeRef<IReportReasonDecorator>(IReportReasonDecorator{reason->Id, reason->Reason.value_or("")}));
  }
}

IBindableProperty<bool>& ReportMemberPresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

void ReportMemberPresenter::ReportMember(std::int32_t reasonId) {
  // The lock reaches the view through OnUIEnabledChanged, which turns the report button off while
  // the request runs. Success gives the UI back before Close fires; a failure goes to the error
  // restart instead and doesn't unlock it here.
  Get<IApplicationModel>()->DisableUI();
  Get<IClubsModel>()
      ->ReportClubMember(ProfileInfo->UserId, reasonId)
      ->Then(this,
             [this] {
               Get<IApplicationModel>()->EnableUI();
               Close.Fire();
             })
      ->Fail(this, [this](const Failure&) { ThrowErrorAndRestart(Error::GenericError); });
}

void ReportMemberView::Initialize() {
  using enum TranslationKeys;
  const auto popup = Prefab();
  reasons_.WithPrefab(popup->ReportReasonPrefab, &popup->ReportReasonContentTransform->Owner());
  for (const auto& reason : Presenter()->ReasonItems) {
    const auto row = reasons_.Add(reason);
    row->Pressed.Add(this, &ReportMemberView::Choose);
    // The code completes the translation key: "SPAM" becomes POPUP_REPORT_SPAM.
    row->Prefab()->ReasonText->SetText(Translate(ReportReasonPrefix + reason->Reason));
  }
  Presenter()->UIEnabled().OnChange.Add(this, &ReportMemberView::OnUIEnabledChanged);
  popup->ReportedNameText->SetText(
      Translate(POPUP_REPORT_REPORTED_MEMBER, Presenter()->ProfileInfo->Name.value_or("")));
  popup->DescriptionText->SetText(Translate(POPUP_REPORT_DESCRIPTION));
  popup->ReportText->SetText(InCapitals(Translate(POPUP_REPORT_BUTTON)));
  popup->ReasonText->SetText(Translate(POPUP_REPORT_REASON_HEADER));
}

void ReportMemberView::OnEnterState() {
  Prefab()->CloseButton->Clicked.Add(Entered(), Presenter().Get(), &ReportMemberPresenter::ClosePopup);
  Prefab()->ReportButton->Clicked.Add(Entered(), this, &ReportMemberView::Report);
}

void ReportMemberView::OnUIEnabledChanged(bool enabled) {
  Prefab()->CloseButton->SetInteractable(enabled);
  // Getting the UI back isn't enough: without a chosen reason the report button stays off.
  Prefab()->ReportButton->SetInteractable(enabled && reasons_.Selected());
}

void ReportMemberView::Choose(const Lumen::Handle<ReportReasonView>& reason) {
  reasons_.Select(reason);
  // A choice is there now, so the UI's state alone decides.
  Prefab()->ReportButton->SetInteractable(Presenter()->UIEnabled().Value());
}

void ReportMemberView::Report() {
  if (reasons_.Selected()) Presenter()->ReportMember(reasons_.Selected()->Decorator->Id);
}

}  // namespace Veltro
