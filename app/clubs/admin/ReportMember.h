/*
 * Declares the popup's prefabs, its data and its two pairs of presenter and view. The profile of
 * the reported member arrives through SetPayload, and the view's Initialize reads both it and
 * ReasonItems, so they have to be set before that. A row raises Pressed with itself as the
 * argument, which lets the popup's view keep the choice among the rows in reasons_.
 */
#pragma once

#include "app/clubs/ClubRows.h"
#include "app/economy/IProfileModel.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

// The popup in which a player reports a member of the club.
namespace Veltro::Prefabs::Views {

class ReportReasonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> ReasonText;
  Lumen::Handle<Lumen::Object> Highlight;
  Lumen::Handle<Lumen::Button> Button;
};

class ReportMemberProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::PlainLabel> ReportedNameText, DescriptionText, ReportText, ReasonText;
  Lumen::Handle<Lumen::Button> ReportButton, CloseButton;
  // Rows are made from this prefab and put under the object that owns
  // ReportReasonContentTransform.
  Lumen::Handle<Lumen::Object> ReportReasonPrefab;
  Lumen::Handle<Lumen::RectTransform> ReportReasonContentTransform;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

struct ReportReasonDecorator {
  // Sent with the report, whereas Reason serves to find the text.
  const std::int32_t Id;
  const std::string Reason;  // a code, such as "SPAM"
  bool IsSelected = false;

  void ToggleSelected(bool selected) { IsSelected = selected; }
};
using IReportReasonDecorator = ReportReasonDecorator;

class ReportReasonPresenter final : public PresenterBehaviour {};

class ReportReasonView final
    : public ViewBehaviour<ReportReasonPresenter, Prefabs::Views::ReportReasonProperties> {
 public:
  Ref<IReportReasonDecorator> Decorator;
  Event<Lumen::Handle<ReportReasonView>> Pressed;

  using Base::Initialize;
  // The using line above keeps the base's Initialize visible, which this overload would otherwise
  // hide.
  void Initialize(const Ref<IReportReasonDecorator>& decorator) { Decorator = decorator; }
  void OnEnterState() override;

  void ToggleSelected(bool selected);
};

class ReportMemberPresenter final
    : public PresenterBehaviour,
      public IStateComponentWithPayload<Ref<PlayerProfileClient::IPlayerProfile>> {
 public:
  // Fired both by ClosePopup and after a report has gone through, so a listener can't tell the two
  // apart.
  Trigger<> Close;

  Ref<PlayerProfileClient::IPlayerProfile> ProfileInfo;  // of whom is reported
  std::vector<Ref<IReportReasonDecorator>> ReasonItems;

  void SetPayload(const Ref<PlayerProfileClient::IPlayerProfile>& profile) override { ProfileInfo = profile; }
  void Initialize() override;
  IBindableProperty<bool>& UIEnabled();

  void ReportMember(std::int32_t reasonId);
  void ClosePopup() { Close.Fire(); }
};

class ReportMemberView final
    : public ViewBehaviour<ReportMemberPresenter, Prefabs::Views::ReportMemberProperties> {
 public:
  static constexpr const char* ReportReasonPrefix = "POPUP_REPORT_";

  void Initialize() override;
  void OnEnterState() override;

 private:
  void OnUIEnabledChanged(bool enabled);
  void Choose(const Lumen::Handle<ReportReasonView>& reason);
  void Report();

  // Holds the rows and the selected one; Report does nothing while there is none.
  ClubRows<ReportReasonView, IReportReasonDecorator> reasons_;
};

}  // namespace Veltro
