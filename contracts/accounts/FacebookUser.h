#pragma once

#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

struct FacebookLocation {
  Text Id;
  Text Name;
};
using IFacebookLocation = const FacebookLocation;

// The player as that network knows them.
struct FacebookUser {
  Text Id;
  Text Name;
  Text FirstName;
  Text LastName;
  Text Link;
  Text Gender;
  Text EMail;
  Text Locale;
  Text Bio;
  Text Birthday;
  Text ProfileImageUrl;
  Text LargeProfileImageUrl;
  Ref<IFacebookLocation> Location;
  float TimeZone = 0;  // hours ahead of UTC
  Text TrackingMode;
};
using IFacebookUser = const FacebookUser;

}  // namespace Veltro
