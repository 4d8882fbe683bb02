/*
 * Starts the application while outside services throw or stay silent and the first replies of the
 * store and the sign-in are held back. The player must still reach support, win a round and get
 * home without an error message.
 */
#include <gmock/gmock.h>

#include "sandbox/device/ServiceLog.h"
#include "sandbox/device/SignIn.h"
#include "sandbox/device/ThirdParty.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

class BrokenServicesTest : public MachineTest, public testing::WithParamInterface<ThirdParty::Outage> {};

TEST_P(BrokenServicesTest, KeepNobodyFromPlaying) {
  // As the ServiceLog calls them.
  const std::vector<std::string> services{"NewRelic", "Notifications", "Adverts", "AppsFlyer", "Support"};
  // Handed over as a function, so that the outages and the held replies belong to the new start
  // and not to the one already running.
  StartAgain([&] {
    for (const auto& service : services) ThirdParty::Break(service, GetParam());
    for (const auto reply : {Store::Reply::Init, Store::Reply::Fetch, Store::Reply::Resync})
      Store::Hold(reply);
    for (const auto reply : {SignIn::Reply::GoogleStatus, SignIn::Reply::FacebookStatus}) SignIn::Hold(reply);
  });
  OpenSettings();
  Press("Popup/Popup_Settings/Panel/Support", "Button");
  Press("Popup/Popup_Settings", "CloseButton");
  Lumen::StepUntil(&IsInLobby);
  WinARound();
  GoHome();
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
  // An empty log would mean that the service was not called at all, and its outage had tested
  // nothing.
  for (const auto& service : services)
    EXPECT_THAT(ServiceLog::Lines(service), testing::Not(testing::IsEmpty()));
}

INSTANTIATE_TEST_SUITE_P(Outages, BrokenServicesTest,
                         testing::Values(ThirdParty::Outage::Throws, ThirdParty::Outage::Silent));

}  // namespace
}  // namespace Veltro
