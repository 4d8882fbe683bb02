#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

namespace ClubsClient {
struct Club;
using IClub = const Club;
}  // namespace ClubsClient

// The player's club.
class IClubsModel : public virtual IModel {
 public:
  Event<> UserRemovedFromClubNotified;

  virtual Ref<ClubsClient::IClub> Club() const = 0;  // none, or one without an id, outside of clubs
  virtual void ResetClubInfo() = 0;                  // the player has left or lost her club
  virtual bool CheckKickedOut() = 0;                 // once: she had a club and has none any more
};

}  // namespace Veltro
