#pragma once

#include "app/clubs/IClubsModel.h"
#include "contracts/clubs/Club.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

// For test models that only some questions concern.
class TestClubsModel : public virtual IClubsModel {
 public:
  MutableBindableProperty<std::int32_t> ClubPoints, ClubRank;

  Ref<Promise<>> InitClubs() override { return PromiseUtil::CreateSuccessfulPromise(); }
  Ref<Promise<>> UpdateClubInfo() override { return PromiseUtil::CreateSuccessfulPromise(); }
  Ref<ClubsClient::IClub> Club() const override { return nullptr; }
  void ResetClubInfo() override {}
  bool CheckKickedOut() override { return false; }
  Ref<Promise<Ref<ClubsClient::IClubs>>> FindClubsInLeague(const List<std::int32_t>&) override {
    return nullptr;
  }
  Ref<IClubsUserProfile> ClubsUserProfile() const override { return nullptr; }
  IBindableProperty<std::int32_t>& DisplayClubPlayerPoints() override { return ClubPoints; }
  IBindableProperty<std::int32_t>& DisplayClubPlayerRank() override { return ClubRank; }
};

}  // namespace Veltro
