#pragma once

#include "app/clubs/chat/ClubChatPresenter.h"
#include "app/holders/Prefabs.h"
#include "app/holders/Views.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/motion/Tween.h"

namespace Veltro {

// A drawer with the latest messages and a field for the next one. Each message has a box; the player's own
// ones are mirrored.
class ClubChatView final : public ViewBehaviour<ClubChatPresenter, Prefabs::Views::ClubChatProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
  void OnExitState() override;

  void SetAvatarIcon(const Prefabs::ChatMessageBoxProperties& box, std::int32_t avatar);

 private:
  using Drawer = ClubChatAnimationState;
  using Box = Lumen::Handle<Prefabs::ChatMessageBoxProperties>;

  void OnMessagesReceived(const std::vector<std::string>& senders, const std::vector<std::string>& messages);
  void OnChannelSubscribed();
  void OnChatDisconnected();
  void AddMessage(const std::string& sender, const std::string& message);
  void ClearAllMessages();
  void ScrollToLastMessage();

  void OnSendButtonClicked();
  void OnInputMessageTextChanged(const std::string& text);
  void OnMessageSubmitted(const std::string& text);

  void PlayClubChatAnimation();
  void CloseChat();
  void Move(Drawer way, void (ClubChatView::*whenThere)());
  void OnClubChatOpened();
  void OnClubChatClosed();

  std::vector<Box> boxes_;  // those in use come first, from the oldest message on
  std::size_t messages_ = 0;
  Drawer drawer_ = Drawer::CloseChat;
  bool isMoving_ = false;
  Ref<Lumen::Tween> scrolling_;
};

}  // namespace Veltro
