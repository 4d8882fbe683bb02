#pragma once

#include <boost/describe/class.hpp>
#include <map>
#include <vector>

#include "app/accounts/notices/PlayerNotice.h"
#include "app/holders/ButtonGroup.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/widgets/HyperlinkTextConfiguration.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/PointerEvent.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro::Prefabs::Groups::PlayerNotices {

// A check box made of a button.
struct CheckBoxGroup {
  Lumen::Handle<Lumen::Object> Container, Marker;
  Prefabs::Groups::Shared::ButtonGroup ButtonGroup;
  bool IsChecked = false;
};
BOOST_DESCRIBE_STRUCT(CheckBoxGroup, (), (Container, Marker, ButtonGroup, IsChecked))

namespace CheckBoxGroupExtensions {

inline void SetActive(const CheckBoxGroup& group, bool active) { group.Container->SetActive(active); }
inline void Refresh(const CheckBoxGroup& group) { group.Marker->SetActive(group.IsChecked); }
inline void SetStatus(CheckBoxGroup& group, bool state) {
  group.IsChecked = state;
  Refresh(group);
}

}  // namespace CheckBoxGroupExtensions

}  // namespace Veltro::Prefabs::Groups::PlayerNotices

namespace Veltro::Prefabs::Popups::PlayerNotices {

class PlayerNoticesProperties : public PrefabBehaviour {
 public:
  float MinimumScrollThreshold = 0, MaximumScrollThreshold = 0, ScrollThreshold = 0;
  Lumen::Handle<Lumen::ScrollView> BodyScrollRect;
  Lumen::Handle<Lumen::LayoutElement> BodyLayoutElement;
  Lumen::Handle<Lumen::Label> Header, Body;
  Veltro::HyperlinkTextConfiguration HyperlinkTextConfiguration;
  Prefabs::Groups::PlayerNotices::CheckBoxGroup CheckBoxSource;
  Prefabs::Groups::Shared::ButtonGroup ButtonSource;
  Lumen::Handle<Lumen::Canvas> Canvas;
};

}  // namespace Veltro::Prefabs::Popups::PlayerNotices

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
