/*
 * Passes the chat's messages and connection changes on to the view as events, and sends what the
 * player writes. The club and her membership are fetched once in Initialize; the club's id then
 * goes with each analytics event.
 */
#include "app/clubs/chat/ClubChatPresenter.h"

#include "app/clubs/IClubsModel.h"
#include "app/economy/IProfileModel.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "games/assets/TextureLibraries.h"

namespace Veltro {

DESCRIBE(ClubChatPresenter, (PresenterBehaviour), ())

void ClubChatPresenter::Initialize() {
  const auto chat = Get<IChat>();
  chat->PublicMessages.Add(this, &ClubChatPresenter::OnPublicMessages);
  chat->Subscribed.Add(this, &ClubChatPresenter::OnSubscribed);
  chat->Disconnected.Add(this, &ClubChatPresenter::OnDisconnected);
  club_ = Get<IClubsModel>()->Club();
  member_ = Get<IClubsModel>()->UserInClub();
}

bool ClubChatPresenter::SendChatMessage(const std::string& message) {
  // Only a message the chat accepted is logged, and the result tells the view whether to empty the
  // field.
  if (!Get<IChat>()->SendMessage(message)) return false;
  Tell(&Analytics::IAnalyticsModel::LogEnterChatMessage);
  return true;
}

Ref<Lumen::Texture> ClubChatPresenter::GetUserAvatar(std::int32_t avatar) {
  return PictureOfPlayer(avatar, Get<IProfileModel>()->PlayerAvatarLibrary());
}

void ClubChatPresenter::OnChatOpened() { Tell(&Analytics::IAnalyticsModel::LogOpenChatRoom); }
void ClubChatPresenter::OnChatClosed() { Tell(&Analytics::IAnalyticsModel::LogCloseChatRoom); }

void ClubChatPresenter::Tell(void (Analytics::IAnalyticsModel::*event)(std::int32_t clubId)) {
  // The event is a pointer to a member function, so one check for a missing club or id serves all
  // callers.
  if (club_ && club_->Id) (*Get<Analytics::IAnalyticsModel>().*event)(*club_->Id);
}

}  // namespace Veltro
