/*
 * Shows the club's messages in a fixed pool of boxes and slides the drawer that holds them open
 * and shut. Initialize makes the boxes and leaves the open button off until the channel is
 * subscribed. From then on messages fill the boxes in order, and the oldest box is used again once
 * all are taken. The drawer's state changes only when an animation ends; isMoving_ holds off
 * further presses until then. What the player types is filtered, sent through the presenter and
 * taken out of the field when sent.
 */
#include "app/clubs/chat/ClubChatView.h"

#include <algorithm>

#include "base/Classes.h"
#include "framework/ui/text/KeepWords.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Input.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubChatProperties, (PrefabBehaviour),
         (MessagesTransform, ClubChatCloseButton, ClubChatOpenCloseButton, SendButton, ChatMessageBox,
          NotificationMark, MessageInputField, MessagesScrollRect, ChatAnimationBehaviour))
DESCRIBE(Prefabs::ChatMessageBoxProperties, (PrefabBehaviour), (AvatarImage, MessageText, NameText))
DESCRIBE(ClubChatView, (ClubChatView::Base), ())

namespace {

constexpr double ScrollDownTime = .4;
constexpr float DesiredScrollPos = 0;  // the end of the list

bool IsTouched() { return Lumen::Input::FirstFinger() || Lumen::Input::MouseButton(); }

}  // namespace

void ClubChatView::Initialize() {
  const auto chat = Prefab();
  const auto presenter = Presenter();
  chat->ClubChatOpenCloseButton->SetInteractable(false);
  presenter->MessagesReceived.Add(this, &ClubChatView::OnMessagesReceived);
  presenter->ChannelSubscribed.Add(this, &ClubChatView::OnChannelSubscribed);
  presenter->ChatDisconnected.Add(this, &ClubChatView::OnChatDisconnected);
  // As many boxes as the chat keeps messages, made up front and hidden; AddMessage makes none of
  // its own.
  for (std::int32_t i = 0; i < presenter->MessageHistory(); ++i) {
    const auto box = Lumen::Instantiate(chat->ChatMessageBox, &chat->MessagesTransform->Owner());
    box->SetActive(false);
    boxes_.push_back(box->Get<Prefabs::ChatMessageBoxProperties>());
  }
}

void ClubChatView::OnEnterState() {
  const auto chat = Prefab();
  const auto member = Presenter()->ProfileInfo();
  // Only an explicit false hides the button: with no membership, or with IsChatAllowed unset, it
  // stays.
  chat->ClubChatOpenCloseButton->Owner().SetActive(!member || member->IsChatAllowed.value_or(true));
  chat->ClubChatOpenCloseButton->Clicked.Add(Entered(), this, &ClubChatView::PlayClubChatAnimation);
  chat->ClubChatCloseButton->Clicked.Add(Entered(), this, &ClubChatView::CloseChat);
  chat->SendButton->Clicked.Add(Entered(), this, &ClubChatView::OnSendButtonClicked);
  chat->MessageInputField->Changed.Add(Entered(), this, &ClubChatView::OnInputMessageTextChanged);
  chat->MessageInputField->Ended.Add(Entered(), this, &ClubChatView::OnMessageSubmitted);
}

// Else the keyboard covers what comes next.
void ClubChatView::OnExitState() { Prefab()->MessageInputField->Leave(); }

// ---- What the others write

void ClubChatView::OnChannelSubscribed() {
  ClearAllMessages();
  Prefab()->ClubChatOpenCloseButton->SetInteractable(true);
  Prefab()->SendButton->SetInteractable(true);
}

void ClubChatView::OnChatDisconnected() {
  Prefab()->ClubChatOpenCloseButton->SetInteractable(false);
  Prefab()->SendButton->SetInteractable(false);
}

// Several at once are the room's history.
void ClubChatView::OnMessagesReceived(const std::vector<std::string>& senders,
                                      const std::vector<std::string>& messages) {
  const bool isHistory = messages.size() > 1;
  if (isHistory) ClearAllMessages();
  // A history sets the mark even in an open drawer, where ScrollToLastMessage takes it off again
  // at the end of the scroll. A single message sets it only while the drawer is closed.
  Prefab()->NotificationMark->SetActive(isHistory || (!messages.empty() && drawer_ == Drawer::CloseChat));
  for (std::size_t i = 0; i < messages.size(); ++i) AddMessage(senders[i], messages[i]);
  if (!messages.empty()) ScrollToLastMessage();
}

void ClubChatView::AddMessage(const std::string& sender, const std::string& message) {
  // With a history length of 0 there are no boxes, and the rotation below would have no first one
  // to move.
  if (boxes_.empty()) return;
  if (messages_ == boxes_.size()) {
    // The oldest box moves to the end and is written anew. With 100 boxes in use, messages_ drops
    // to 99, the new message goes into boxes_[99] and the count is 100 again.
    std::ranges::rotate(boxes_, boxes_.begin() + 1);
    --messages_;
  }
  const Box& box = boxes_[messages_++];
  const bool isOwn = Presenter()->IsSelfMessage(sender);
  box->MessageText->SetText(message);
  box->NameText->SetText(sender);
  for (const auto& text : {box->MessageText, box->NameText}) {
    text->Owner().Transform().SetLocalScale({isOwn ? -1.f : 1.f, 1, 0});  // so that they can be read
    text->SetAlignment(isOwn ? Lumen::Alignment::MiddleRight : Lumen::Alignment::MiddleLeft);
  }
  // Mirrors the whole box; the texts inside were mirrored too, and -1 times -1 leaves them
  // readable. The scale is set for the others' messages as well, because a reused box may have
  // held one of the player's own.
  box->Owner().Transform().SetLocalScale({isOwn ? -1.f : 1.f, 1, 0});
  if (const auto ground = box->Owner().GetBelow<ActiveSpriteSwap>(Lumen::Object::Search::All))
    ground->SwitchState(isOwn);
  // The order on screen follows the siblings, so a reused box has to move behind the others.
  box->Owner().Transform().SetLastSibling();
  box->Owner().SetActive(true);
}

void ClubChatView::ClearAllMessages() {
  for (const Box& box : boxes_) box->Owner().SetActive(false);
  messages_ = 0;
}

// Not while the player may be reading further up, which nobody does in a closed drawer.
void ClubChatView::ScrollToLastMessage() {
  const auto list = Prefab()->MessagesScrollRect;
  if (!list || (drawer_ == Drawer::OpenChat && IsTouched())) return;
  // Two scrolls at once would both set the list's position.
  if (scrolling_) scrolling_->Stop();
  scrolling_ = Lumen::Tween::Make(this, list->VerticalPosition(), DesiredScrollPos, ScrollDownTime,
                                  [list](float position) { list->SetVerticalPosition(position); });
  if (Prefab()->NotificationMark->Active() && drawer_ == Drawer::OpenChat)
    scrolling_->Then(this, [this] { Prefab()->NotificationMark->SetActive(false); });
  scrolling_->Start();
}

void ClubChatView::SetAvatarIcon(const Prefabs::ChatMessageBoxProperties& box, std::int32_t avatar) {
  box.AvatarImage->SetTexture(Presenter()->GetUserAvatar(avatar));
}

// ---- What the player writes

void ClubChatView::OnInputMessageTextChanged(const std::string& text) {
  Prefab()->MessageInputField->SetText(KeepWords(text, " ().,\n:;-"));
}

void ClubChatView::OnSendButtonClicked() {
  const auto field = Prefab()->MessageInputField;
  // A message that couldn't be sent stays in the field for another try.
  if (!field->Text().empty() && Presenter()->SendChatMessage(field->Text())) field->SetText("");
}

// The typing also ends when something else is touched, which sends nothing.
void ClubChatView::OnMessageSubmitted(const std::string& text) {
  if (text.empty() || !Lumen::Input::WentDown(Lumen::Key::Return)) return;
  OnSendButtonClicked();
  Prefab()->MessageInputField->Focus();  // for the next one
}

// ---- The drawer

void ClubChatView::PlayClubChatAnimation() {
  // drawer_ still says OpenChat while it closes, so a second press comes here too and CloseChat
  // turns it away by isMoving_.
  if (drawer_ == Drawer::OpenChat) return CloseChat();
  if (isMoving_) return;
  Prefab()->ClubChatOpenCloseButton->SetInteractable(false);
  Move(Drawer::OpenChat, &ClubChatView::OnClubChatOpened);
}

void ClubChatView::CloseChat() {
  if (drawer_ == Drawer::CloseChat || isMoving_) return;
  Prefab()->ClubChatCloseButton->SetInteractable(false);
  Prefab()->MessageInputField->Leave();  // the back key doesn't take the focus away
  Move(Drawer::CloseChat, &ClubChatView::OnClubChatClosed);
}

// Starts the animation and sets drawer_ and isMoving_ when it ends, before whenThere runs. The
// listener is taken off at the end, so that it doesn't pile up with the one the next move in that
// direction adds.
void ClubChatView::Move(Drawer way, void (ClubChatView::*whenThere)()) {
  isMoving_ = true;
  const auto animation = Prefab()->ChatAnimationBehaviour;
  animation->AddListener(way, this, [this, animation, way, whenThere] {
    animation->RemoveListener(way);
    drawer_ = way;
    isMoving_ = false;
    (this->*whenThere)();
  });
  animation->PlayAnimation(way);
}

void ClubChatView::OnClubChatOpened() {
  Prefab()->ClubChatCloseButton->SetInteractable(true);
  Prefab()->NotificationMark->SetActive(false);
  Presenter()->OnChatOpened();
}

void ClubChatView::OnClubChatClosed() {
  Prefab()->ClubChatOpenCloseButton->SetInteractable(true);
  Presenter()->OnChatClosed();
}

}  // namespace Veltro
