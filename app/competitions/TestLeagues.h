/*
 * Answers the questions about a league with fixed, empty values, so that a test model derived from
 * it overrides just what it cares about. The loads without a result are fulfilled at once, and
 * nothing is sent. LeaguePoints is the one piece of state: a test sets it and CurrentLeaguePoints
 * hands out the same property.
 */
#pragma once

#include "app/competitions/ILeaguesModel.h"
#include "core/promises/PromiseFactory.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

// For test models that only some questions concern. Everything that is asked for has arrived at once, but
// there is nothing in it.
class TestLeagues : public virtual ILeaguesModel {
 public:
  MutableBindableProperty<std::int64_t> LeaguePoints;

  Ref<Promise<>> InitLeagues() override { return PromiseUtil::CreateSuccessfulPromise(); }
  Ref<Promise<>> UpdateLeaderboard() override { return PromiseUtil::CreateSuccessfulPromise(); }
  Ref<Promise<>> UpdateClubsCache(const Ref<LeaguesClient::ILeaderboard>&) override {
    return PromiseUtil::CreateSuccessfulPromise();
  }
  // These three return no promise at all, not a fulfilled one with null in it. A test whose code
  // chains on the result has to override them.
  Ref<Promise<Ref<ILeague>>> RequestLeagues() override { return nullptr; }
  Ref<Promise<Ref<IParticipantStatusResponse>>> ParticipantStatus() override { return nullptr; }
  Ref<Promise<Ref<ITopContributors>>> RequestTopContributors() override { return nullptr; }

  Ref<ILeague> League() const override { return nullptr; }
  Ref<LeaguesClient::ILeaderboard> Leaderboard() const override { return nullptr; }
  Ref<ITopContributors> TopContributors() const override { return nullptr; }
  // An empty list and not null, so callers can walk it without a check.
  List<Ref<ClubsClient::IClub>> Clubs() const override { return EmptyList(); }

  IBindableProperty<std::int64_t>& CurrentLeaguePoints() override { return LeaguePoints; }
  std::int64_t CurrentLeagueRank() const override { return 0; }
  bool ShowRoundStandings() const override { return false; }
  LastRoundResultTypes::PromotionStatusEnum GetLastRoundPromotionStatus() const override {
    return LastRoundResultTypes::PromotionStatusEnum::NEUTRAL;
  }

  std::int32_t CurrentDivision() const override { return 0; }
  std::int32_t TierInCurrentDivision() const override { return 0; }
  std::int32_t GetDivisionForTier(std::int64_t) const override { return 0; }
  // Name and color belong to the same division, and go with the division 0 given above.
  TranslationKeys GetCurrentLeagueName() const override { return TranslationKeys::LEAGUE_NAME_CYAN; }
  TranslationKeys GetCurrentLeagueColor() const override { return TranslationKeys::LEAGUE_COLOR_CYAN; }

  Rewards TryGetLeagueUncollectedRewards() const override { return nullptr; }
  Rewards TryGetIntraTournamentUncollectedRewards() const override { return nullptr; }
  // Nothing is remembered here, as the getters have no rewards to begin with.
  void ClearLeagueUncollectedRewards(const Rewards&) override {}
  void ClearIntraTournamentUncollectedRewards(const Rewards&) override {}
};

}  // namespace Veltro
