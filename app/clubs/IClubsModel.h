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
  virtual Ref<ClubsClient::IClub> Club() const = 0;  // none, or one without an id, outside of clubs
};

}  // namespace Veltro
