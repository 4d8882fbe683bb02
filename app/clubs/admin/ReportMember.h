#pragma once

#include "app/clubs/ClubRows.h"
#include "app/economy/IProfileModel.h"
#include "app/holders/Views.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

// The popup in which a player reports a member of the club.
namespace Veltro {

struct ReportReasonDecorator {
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
  void Initialize(const Ref<IReportReasonDecorator>& decorator) { Decorator = decorator; }
  void OnEnterState() override;

  void ToggleSelected(bool selected);
};

class ReportMemberPresenter final
    : public PresenterBehaviour,
      public IStateComponentWithPayload<Ref<PlayerProfileClient::IPlayerProfile>> {
 public:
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

  ClubRows<ReportReasonView, IReportReasonDecorator> reasons_;
};

}  // namespace Veltro
