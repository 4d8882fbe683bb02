/*
 * Declares the chat drawer, its prefab and the prefab of a message box. The view gets messages and
 * connection changes as events from ClubChatPresenter and sends the player's text back through it.
 * The boxes are a pool: boxes_ keeps its size after Initialize, while messages_ says how many of
 * them, counted from the front, show a message. drawer_ and isMoving_ together describe the
 * drawer, since drawer_ keeps the old state while it moves.
 */
#pragma once

#include "app/clubs/chat/ClubChatPresenter.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/motion/Tween.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro::Prefabs::Views {

class ClubChatProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RectTransform> MessagesTransform;
  Lumen::Handle<Lumen::Button> ClubChatCloseButton, ClubChatOpenCloseButton, SendButton;
  // ChatMessageBox is the template the view copies into MessagesTransform; NotificationMark tells
  // of messages not yet seen.
  Lumen::Handle<Lumen::Object> ChatMessageBox, NotificationMark;
  Lumen::Handle<Lumen::InputField> MessageInputField;
  Lumen::Handle<Lumen::ScrollView> MessagesScrollRect;
  Lumen::Handle<AnimationBehaviour> ChatAnimationBehaviour;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs {

class ChatMessageBoxProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> AvatarImage;
  Lumen::Handle<Lumen::PlainLabel> MessageText, NameText;
};

}  // namespace Veltro::Prefabs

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
  // Callers check isMoving_ first, so that no second move starts before whenThere is due.
  void Move(Drawer way, void (ClubChatView::*whenThere)());
  void OnClubChatOpened();
  void OnClubChatClosed();

  std::vector<Box> boxes_;  // those in use come first, from the oldest message on
  // Never above boxes_.size(), and the index of the next free box while it is below that.
  std::size_t messages_ = 0;
  Drawer drawer_ = Drawer::CloseChat;
  bool isMoving_ = false;
  // Kept so that a new scroll can stop the one before; null until the first.
  Ref<Lumen::Tween> scrolling_;
};

}  // namespace Veltro
