/*
 * Keeps the one Facebook client of the process and makes it when it is first asked for.
 */
#include "app/accounts/facebook/FacebookFactory.h"

#include "app/accounts/facebook/FacebookClient.h"
#include "base/ProcessState.h"
#include "bridges/signin/FacebookLoginNativeBridgeFactory.h"
#include "framework/app/ApplicationConfigurationStorage.h"

namespace Veltro::Facebook {
namespace {

Ref<IFacebookClient> processClient;
// Hands ProcessState a way to drop the client. The next Instance() then makes a new one, with a
// new native bridge and the graph URL read again.
const ProcessState freshFacebookFactory([] { processClient = nullptr; });

}  // namespace

Ref<IFacebookClient> FacebookFactory::Instance() {
  if (!processClient) {
    processClient = MakeRef<FacebookClient>(FacebookLogin::NativeBridgeFactory().Create(),
                                            ApplicationConfigurationStorage::Instance().FacebookGraphUrl);
  }
  return processClient;
}

}  // namespace Veltro::Facebook
