/*
 * Carries an account status from the state's payload to the popup: the presenter keeps it, and the
 * view asks the presenter for the text to show.
 */
#pragma once

#include "contracts/configuration/Account.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class UserBlockedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText, MessageText;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// The backend won't let this player in. She can only leave.
class UserBlockedPresenter : public PresenterBehaviour,
                             public IStateComponentWithPayload<Ref<IAccountStatus>> {
 public:
  const Ref<IAccountStatus>& AccountStatus() const { return accountStatus_; }
  // Needs a payload, since it reads through the stored status. The reference points into that
  // status and is good only as long as the status lives.
  const Text& UserBlockedMessage() const { return accountStatus_->DisplayText; }

  void SetPayload(const Ref<IAccountStatus>& status) override { accountStatus_ = status; }
  void ApplicationQuit();  // for the template's button

 private:
  Ref<IAccountStatus> accountStatus_;
};

class UserBlockedView : public ViewBehaviour<UserBlockedPresenter, Prefabs::Popups::UserBlockedProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
