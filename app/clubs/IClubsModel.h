#pragma once

#include "app/clubs/ClubsUserProfile.h"
#include "contracts/campaigns/CrmTarget.h"
#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

namespace ClubsClient {
struct Club;
struct Clubs;
using IClub = const Club;
using IClubs = const Clubs;
}  // namespace ClubsClient

// The player's club.
class IClubsModel : public virtual IModel {
 public:
  Event<> UserRemovedFromClubNotified;
  // What a campaign wants the club's home to open next.
  Veltro::CrmUiElementType CrmUiElementType = Veltro::CrmUiElementType::None;

  virtual Ref<Promise<>> InitClubs() = 0;
  virtual Ref<Promise<>> UpdateClubInfo() = 0;  // nothing to do for who has no club

  virtual Ref<ClubsClient::IClub> Club() const = 0;  // none, or one without an id, outside of clubs
  virtual void ResetClubInfo() = 0;                  // the player has left or lost her club
  virtual bool CheckKickedOut() = 0;                 // once: she had a club and has none any more

  virtual Ref<Promise<Ref<ClubsClient::IClubs>>> FindClubsInLeague(const List<std::int32_t>& clubIds) = 0;

  virtual Ref<IClubsUserProfile> ClubsUserProfile() const = 0;  // the player herself
  // In the club's own tournament, as screens show them.
  virtual IBindableProperty<std::int32_t>& DisplayClubPlayerPoints() = 0;
  virtual IBindableProperty<std::int32_t>& DisplayClubPlayerRank() = 0;
};

}  // namespace Veltro
