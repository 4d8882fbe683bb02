#pragma once

#include "app/clubs/realtime/IChat.h"
#include "contracts/clubs/Club.h"
#include "framework/mvp/PresenterBehaviour.h"

namespace Lumen {
class Texture;
}

namespace Veltro {

namespace Analytics {
class IAnalyticsModel;
}

// What is said in the player's club, and what she says there.
class ClubChatPresenter final : public PresenterBehaviour {
 public:
  Event<std::vector<std::string>, std::vector<std::string>> MessagesReceived;  // who wrote, and what
  Event<> ChannelSubscribed;
  Event<> ChatDisconnected;

  void Initialize() override;

  Ref<IClubMembers> ProfileInfo() const { return member_; }  // the player's place in the club
  std::int32_t MessageHistory() { return Get<IChat>()->MessageHistory(); }

  bool SendChatMessage(const std::string& message);  // false when it can't be sent
  bool IsSelfMessage(const std::string& sender) { return Get<IChat>()->UserName() == sender; }
  Ref<Lumen::Texture> GetUserAvatar(std::int32_t avatar);

  void OnChatOpened();
  void OnChatClosed();

 private:
  void OnPublicMessages(const std::vector<std::string>& senders, const std::vector<std::string>& messages) {
    MessagesReceived.Raise(senders, messages);
  }
  void OnSubscribed(const std::vector<std::string>&, const std::vector<bool>&) { ChannelSubscribed.Raise(); }
  void OnDisconnected() { ChatDisconnected.Raise(); }
  void Tell(void (Analytics::IAnalyticsModel::*event)(std::int32_t clubId));

  Ref<ClubsClient::IClub> club_;
  Ref<IClubMembers> member_;
};

}  // namespace Veltro
