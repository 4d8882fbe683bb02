/*
 * Defines what can be put before the player as an in-game notification. Each type carries the data
 * to show, and its PolicyType tells how it is to be treated: those derived from QueuedNotification
 * share the Queued policy, while the others give none.
 */
#pragma once

#include "app/economy/ILevelUpModel.h"
#include "app/ingame/INotificationsModel.h"
#include "base/Text.h"

namespace Veltro {

// Declared only, since the notifications below hold no more than a Ref to it.
class ClubLogoLibrary;
namespace ClubsClient {
struct Club;
using IClub = const Club;
}  // namespace ClubsClient

struct QueuedNotification : INotification {
  std::optional<PolicyTypes> PolicyType() const override { return PolicyTypes::Queued; }
};

struct LevelUpNotification final : QueuedNotification {
  explicit LevelUpNotification(CumulativeLevelUpReward reward) : Reward(std::move(reward)) {}

  // The reward as it stood when collection was asked for; LevelUpHandler reads its Level and Coins
  // once the answer is there.
  CumulativeLevelUpReward Reward;
};

struct MissionRewardNotification final : QueuedNotification {
  // The number becomes text at once, so whoever shows it has nothing left to format.
  explicit MissionRewardNotification(std::int64_t pointsAwarded) : PointsAwarded(NumberText(pointsAwarded)) {}

  std::string PointsAwarded;
};

// The player's club has its first points of the season.
struct InitialLeaguePointsNotification final : QueuedNotification {
  InitialLeaguePointsNotification(Ref<ClubsClient::IClub> club, Ref<Veltro::ClubLogoLibrary> clubLogoLibrary,
                                  std::int32_t divisionIndex)
      : Club(std::move(club)), ClubLogoLibrary(std::move(clubLogoLibrary)), DivisionIndex(divisionIndex) {}

  Ref<ClubsClient::IClub> Club;
  // The type needs its namespace here, because the member of the same name hides it inside the
  // struct.
  Ref<Veltro::ClubLogoLibrary> ClubLogoLibrary;  // has the club's picture
  std::int32_t DivisionIndex;
};

// Nobody sends these two yet, so how they would queue is open.

struct ClubMemberOvertakeNotification final : INotification {
  explicit ClubMemberOvertakeNotification(Text memberName) : MemberName(std::move(memberName)) {}
  // An empty optional, so a reader must check it before using the value.
  std::optional<PolicyTypes> PolicyType() const override { return {}; }

  Text MemberName;
};

struct ClubOvertakeNotification final : INotification {
  explicit ClubOvertakeNotification(Text clubName) : ClubName(std::move(clubName)) {}
  std::optional<PolicyTypes> PolicyType() const override { return {}; }

  Text ClubName;
};

}  // namespace Veltro
