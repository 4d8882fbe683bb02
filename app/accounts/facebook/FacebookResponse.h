#pragma once

#include <map>

#include "base/Json.h"

namespace Veltro {

// How the network took what the player has shared.
struct FacebookResponse {
  bool IsSuccess = true;
  Text Message;
  Text Domain;
  std::int32_t Code = 0;
  std::map<std::string, KeptJson> UserInfo;
  Text PostId;
};
using IFacebookResponse = const FacebookResponse;

}  // namespace Veltro
