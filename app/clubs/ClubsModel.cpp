#include "app/clubs/ClubsModel.h"

#include "core/promises/Follow.h"

namespace Veltro {

ClubsModel::ClubsModel() {
  const auto club = MakeRef<ClubsClient::Club>();
  club->Id = 1;
  club_ = club;
}

Ref<Promise<>> ClubsModel::InitClubs() {
  const auto answer = Get<IProfileModel>()->RetrieveProfile();
  answer->Then(
      this, [this](const Ref<PlayerProfileClient::IPlayerProfile>& own) { profile_->SetProfileInfo(own); });
  return OutcomeOf(answer);
}

}  // namespace Veltro
