#pragma once

#include "contracts/leagues/Leaderboard.h"
#include "contracts/leagues/League.h"
#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

enum class TranslationKeys : std::int32_t;
struct TopContributors;
using ITopContributors = const TopContributors;

namespace ClubsClient {
struct Club;
using IClub = const Club;
}  // namespace ClubsClient

// The league that the player's club plays in.
class ILeaguesModel : public virtual IModel {
 public:
  using Rewards = List<Ref<IUncollectedReward>>;

  Event<Ref<ILeague>> LeagueDataUpdated;
  Event<Ref<LeaguesClient::ILeaderboard>> LeaderboardDataUpdated;  // none if there hasn't been any yet
  Event<Ref<IParticipantStatus>> ParticipantStatusUpdated;         // none for a club that takes no part

  virtual Ref<Promise<>> InitLeagues() = 0;  // the league, its leaderboard, and the clubs on that
  virtual Ref<Promise<>> UpdateLeaderboard() = 0;
  virtual Ref<Promise<>> UpdateClubsCache(const Ref<LeaguesClient::ILeaderboard>& leaderboard) = 0;
  virtual Ref<Promise<Ref<ILeague>>> RequestLeagues() = 0;  // only for the caller
  virtual Ref<Promise<Ref<IParticipantStatusResponse>>> ParticipantStatus() = 0;
  virtual Ref<Promise<Ref<ITopContributors>>> RequestTopContributors() = 0;

  // As they were last loaded; none until then.
  virtual Ref<ILeague> League() const = 0;
  virtual Ref<LeaguesClient::ILeaderboard> Leaderboard() const = 0;
  virtual Ref<ITopContributors> TopContributors() const = 0;
  virtual List<Ref<ClubsClient::IClub>> Clubs() const = 0;  // those on the leaderboard

  // The club in the present round. Without a status both are 0.
  virtual IBindableProperty<std::int64_t>& CurrentLeaguePoints() = 0;
  virtual std::int64_t CurrentLeagueRank() const = 0;
  virtual bool ShowRoundStandings() const = 0;
  virtual LastRoundResultTypes::PromotionStatusEnum GetLastRoundPromotionStatus() const = 0;

  // Counted from 0.
  virtual std::int32_t CurrentDivision() const = 0;
  virtual std::int32_t TierInCurrentDivision() const = 0;
  virtual std::int32_t GetDivisionForTier(std::int64_t tierId) const = 0;  // the last one has unknown tiers
  virtual TranslationKeys GetCurrentLeagueName() const = 0;
  virtual TranslationKeys GetCurrentLeagueColor() const = 0;

  // None where there is nothing to collect.
  virtual Rewards TryGetLeagueUncollectedRewards() const = 0;
  virtual Rewards TryGetIntraTournamentUncollectedRewards() const = 0;
  // Those that were paid, or can't be, don't come back with a later answer of this session. Others stay: a
  // further round may have ended meanwhile.
  virtual void ClearLeagueUncollectedRewards(const Rewards& paid) = 0;
  virtual void ClearIntraTournamentUncollectedRewards(const Rewards& paid) = 0;
};

}  // namespace Veltro
