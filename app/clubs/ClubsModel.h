/*
 * A clubs model whose club stays the same: updating it succeeds at once, resetting it does
 * nothing, and the check for being kicked out says no. What changes is the player's place, held in
 * the profile and in two bindable properties.
 */
#pragma once

#include "app/clubs/IClubsModel.h"
#include "contracts/clubs/Club.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct InitData;
struct IntraGroupTournamentUpdate;

// Every player is in the house's own club, which has no rooms yet.
class ClubsModel final : public Model, public virtual IClubsModel {
 public:
  ClubsModel();

  void Initialize() override;

  Ref<Promise<>> InitClubs() override;
  Ref<Promise<>> UpdateClubInfo() override { return PromiseFactory::CreateFulfilledPromise(); }

  Ref<ClubsClient::IClub> Club() const override { return club_; }
  void ResetClubInfo() override {}
  bool CheckKickedOut() override { return false; }

  Ref<Promise<Ref<ClubsClient::IClubs>>> FindClubsInLeague(const List<std::int32_t>& clubIds) override;

  Ref<IClubsUserProfile> ClubsUserProfile() const override { return profile_; }
  IBindableProperty<std::int32_t>& DisplayClubPlayerPoints() override { return points_; }
  IBindableProperty<std::int32_t>& DisplayClubPlayerRank() override { return rank_; }

 private:
  void OnSessionStart(const Ref<const InitData>& session);
  void OnTournamentContribution(const Ref<const IntraGroupTournamentUpdate>& standing);
  Ref<Promise<>> LoadProfile();
  Ref<Promise<>> LoadPlace();
  void TakePlaceFromLeaderboard();
  void SetPlace(std::int64_t points, std::int32_t rank);

  Ref<ClubsClient::IClub> club_;
  // Only the reference is const: callers of ClubsUserProfile share this object and see later
  // changes to it.
  const Ref<IClubsUserProfile> profile_ = MakeRef<IClubsUserProfile>();
  // Repeat the profile's points and rank for display; SetPlace writes both pairs.
  MutableBindableProperty<std::int32_t> points_, rank_;
  // Stays true once set, so it tells of a past connection and not of a present one.
  bool wasConnected_ = false;  // to the club's channel
};

}  // namespace Veltro
