#pragma once

#include <map>
#include <vector>

#include "app/accounts/notices/PlayerNotice.h"
#include "app/holders/PopupsPlayerNotices.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/PointerEvent.h"

namespace Veltro {

// Leads to the next notice as long as there is one.
class PlayerNoticesCheckPresenter final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> ShowPlayerNotices;
  Trigger<> Complete;

  void OnStartState() override;
};

// One notice. It counts as shown from the start, whether or not the player answers.
class PlayerNoticesPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Complete;

  void Initialize() override;

  const Ref<IPlayerNotice>& CurrentNotice() const { return notice_; }
  void SendResponse(const Text& actionType);

 private:
  void WhenAnswered(const Ref<IActionList>& action);

  Ref<IPlayerNotice> notice_;
};

// Its buttons wait until the player has seen the end of the text, and has ticked the box where there is one.
class PlayerNoticesView final
    : public ViewBehaviour<PlayerNoticesPresenter, Prefabs::Popups::PlayerNotices::PlayerNoticesProperties>,
      public Lumen::IPointerClickHandler {
 public:
  void Initialize() override;

  void WhenClicked(const Lumen::PointerEvent& event) override;  // on a link

 private:
  using ButtonGroup = Prefabs::Groups::Shared::ButtonGroup;

  void AddButton(const ButtonGroup& group, const Ref<IActionList>& action);
  void AddCheckBox();
  std::string WithLinks(const std::string& body);

  void FitPaper();
  Lumen::Routine WatchBody();
  void WhenScrolled(Lumen::Vector2 position);
  void WhenRead();
  void WhenTicked();
  void SetInteractable(bool interactable);

  std::map<std::string, std::string> links_;  // addresses by the ids in the text
  std::vector<ButtonGroup> buttons_;
  bool isRead_ = false;
};

}  // namespace Veltro
