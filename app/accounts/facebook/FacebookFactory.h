#pragma once

#include "app/accounts/facebook/IFacebookClient.h"

namespace Veltro::Facebook {

class FacebookFactory {
 public:
  // The client of the whole process, made on first use. Main thread only.
  static Ref<IFacebookClient> Instance();
};

}  // namespace Veltro::Facebook
