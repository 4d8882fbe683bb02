/*
 * Keeps the player's profile and her points and rank in the club's own tournament. InitClubs loads
 * the profile first, because the place is found on the leaderboard by its user id. Pushed updates
 * and reconnections refresh the place later. A new place goes through SetPlace, which keeps the
 * profile and the two bindable properties in step.
 */
#include "app/clubs/ClubsModel.h"

#include <algorithm>
#include <limits>

#include "app/clubs/realtime/IFayeDispatcherModel.h"
#include "app/clubs/realtime/ILocalFayeModel.h"
#include "app/competitions/ITournamentsModel.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/pushes/Updates.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseChain.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

ClubsModel::ClubsModel() {
  // Made here so that Club() has something to return from the start and OnSessionStart finds an id
  // for the channel.
  const auto club = MakeRef<ClubsClient::Club>();
  club->Id = 1;
  club->MembersNumber = 4;
  club_ = club;
}

void ClubsModel::Initialize() {
  VeltroContext()->Router()->Subscribe<IInitData>(this, &ClubsModel::OnSessionStart);
  Get<IFayeDispatcherModel>()->Subscribe<IIntraGroupTournamentUpdate>(this,
                                                                      &ClubsModel::OnTournamentContribution);
  // The exchange returns the old value, so the first connection only sets the flag; later ones
  // load the place again if the profile is known.
  Get<IClubsFayeModel>()->Connected.Add(this, [this] {
    // What was pushed since the last connection is lost.
    if (std::exchange(wasConnected_, true) && profile_->ProfileInfo) LoadPlace();
  });
}

void ClubsModel::OnSessionStart(const Ref<IInitData>& session) {
  if (!session->Settings || !session->Settings->Faye) return;
  const auto channel = MakeRef<Faye>();
  channel->SecureUrl = session->Settings->Faye->SecureUrl;
  // With the id 1 from the constructor this gives /clubs/1.
  channel->Channel = Format("/clubs/{0}", *club_->Id);
  Get<IClubsFayeModel>()->Service()->SetConfig(channel);
}

Ref<Promise<>> ClubsModel::InitClubs() {
  return PromiseChain::Make()
      ->Chain(this, &ClubsModel::LoadProfile)
      ->Chain(this, &ClubsModel::LoadPlace)
      ->Do();
}

Ref<Promise<>> ClubsModel::LoadProfile() {
  const auto answer = Get<IProfileModel>()->RetrieveProfile();
  answer->Then(
      this, [this](const Ref<PlayerProfileClient::IPlayerProfile>& own) { profile_->SetProfileInfo(own); });
  return OutcomeOf(answer);
}

Ref<Promise<>> ClubsModel::LoadPlace() {
  return Get<ITournamentsModel>()->RetrieveIntraGroupLeaderboard()->Then(
      this, &ClubsModel::TakePlaceFromLeaderboard);
}

void ClubsModel::TakePlaceFromLeaderboard() {
  const auto tournaments = Get<ITournamentsModel>();
  // Without a leaderboard the place stays as it was, as it does when the player isn't listed.
  if (!tournaments->IsThereALeaderboard()) return;
  const auto& members = *tournaments->Leaderboard()->Instance->Leaderboard;
  // Reads the user id unchecked, so the profile must be there: InitClubs loads it first, and the
  // reconnection handler tests for it.
  const auto own = std::ranges::find_if(
      members, [this](const auto& member) { return member->UserId == profile_->ProfileInfo->UserId; });
  if (own != members.end()) SetPlace((*own)->UserPoints.value_or(0), (*own)->UserRank.value_or(0));
}

void ClubsModel::OnTournamentContribution(const Ref<IIntraGroupTournamentUpdate>& standing) {
  const auto& own = profile_->ProfileInfo;
  // The update may be about another member, whose standing must not replace the player's own.
  if (own && own->UserId == standing->UserId) SetPlace(standing->Points, standing->Rank);
}

void ClubsModel::SetPlace(std::int64_t points, std::int32_t rank) {
  using Shown = std::numeric_limits<std::int32_t>;
  // Points arrive in 64 bits and are kept in 32: 3000000000 becomes 2147483647, where a plain cast
  // would turn negative.
  profile_->UserPoints =
      static_cast<std::int32_t>(std::clamp<std::int64_t>(points, Shown::min(), Shown::max()));
  profile_->UserRank = rank;
  // Set after both profile fields, so whoever reacts to the points already finds the new rank in
  // the profile.
  points_.Set(*profile_->UserPoints);
  rank_.Set(rank);
}

// Nothing is known of them but their ids.
Ref<Promise<Ref<ClubsClient::IClubs>>> ClubsModel::FindClubsInLeague(const List<std::int32_t>& clubIds) {
  std::vector<Ref<ClubsClient::IClub>> found;
  // Each id gets one entry, in the order given and with duplicates kept.
  for (const std::int32_t id : *clubIds) {
    const auto club = MakeRef<ClubsClient::Club>();
    club->Id = id;
    found.push_back(club);
  }
  const auto clubs = MakeRef<ClubsClient::Clubs>();
  clubs->ClubsData = MakeList(std::move(found));
  return PromiseFactory::CreateFulfilledPromise(Ref<ClubsClient::IClubs>(clubs));
}

}  // namespace Veltro
