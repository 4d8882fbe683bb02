#pragma once

#include "app/clubs/IClubsModel.h"
#include "contracts/clubs/Club.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Every player is in the house's own club, which has no rooms yet.
class ClubsModel final : public Model, public virtual IClubsModel {
 public:
  ClubsModel();

  Ref<Promise<>> InitClubs() override;
  Ref<Promise<>> UpdateClubInfo() override { return PromiseFactory::CreateFulfilledPromise(); }

  Ref<ClubsClient::IClub> Club() const override { return club_; }
  void ResetClubInfo() override {}
  bool CheckKickedOut() override { return false; }

  Ref<IClubsUserProfile> ClubsUserProfile() const override { return profile_; }
  IBindableProperty<std::int32_t>& DisplayClubPlayerPoints() override { return points_; }
  IBindableProperty<std::int32_t>& DisplayClubPlayerRank() override { return rank_; }

 private:
  Ref<ClubsClient::IClub> club_;
  const Ref<IClubsUserProfile> profile_ = MakeRef<IClubsUserProfile>();
  MutableBindableProperty<std::int32_t> points_, rank_;
};

}  // namespace Veltro
