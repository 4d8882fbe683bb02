/*
 * Checks both halves of the factory: what the backend hears of the app's id in the whole app, and
 * the permission provider alone with a tracking service made by hand.
 */
#include "startup/FirebaseFactory.h"

#include <gmock/gmock.h>

#include "startup/AppTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class FirebaseFactoryTest : public AppTest {
 protected:
  // Under which the backend was told to know the app.
  std::vector<std::string> Ids() {
    std::vector<std::string> ids;
    for (const auto& call : sandbox->Network().Requests("/api/mobile_payload")) {
      // A payload may lack this field; such a call is passed over.
      if (const Text id = call.Field("payload[app_instance_id]")) ids.push_back(*id);
    }
    return ids;
  }
};

TEST_F(FirebaseFactoryTest, TheBackendHearsOneAndTheSameIdOnceAStart) {
  const auto isTold = [this] { return !Ids().empty(); };
  Lumen::StepUntil(isTold);
  const std::string id = Ids()[0];
  WatchStates();
  Get<IApplicationModel>()->RestartApplication();  // isn't a start of the process
  // The lobby of before the restart would satisfy IsInLobby alone, so a newly entered state is
  // awaited too.
  Lumen::StepUntil([this] { return !entered.empty() && IsInLobby(); });
  // Leaves time for a second telling, which would then show as another element in Ids.
  Wait(3);
  EXPECT_THAT(Ids(), ElementsAre(id));

  StartAgain();
  Lumen::StepUntil(isTold);
  // The id kept from the first start is compared, so a new start may not bring a new one.
  EXPECT_THAT(Ids(), ElementsAre(id));
}

TEST(AnalyticsCollectionPermissionProviderTest, OnlyWhoMayBeFollowedElsewhereIsCounted) {
  struct Tracking final : IAppTrackingService {
    Event<Veltro::AppTrackingStatus>& AppTrackingStatusUpdated() override { return updated; }
    Veltro::AppTrackingStatus AppTrackingStatus() const override { return now; }
    // The provider never asks for permission, so nothing needs to be returned.
    Ref<Promise<Veltro::AppTrackingStatus>> RequestAppTrackingPermission() override { return nullptr; }

    Event<Veltro::AppTrackingStatus> updated;
    Veltro::AppTrackingStatus now{};
  };
  const auto tracking = MakeRef<Tracking>();
  FirebaseFactory::AnalyticsCollectionPermissionProvider permission(tracking);
  bool told = false;
  permission.OnPermissionChanged.Add([&](bool isPermitted) { told = isPermitted; });
  using enum AppTrackingStatus;
  // Authorized comes first, so that told becomes true and has to fall back at Unknown. Had the
  // others come first, their false would prove nothing, as told begins with it.
  for (const auto status : {Authorized, Unknown, Denied, Restricted, NotDetermined}) {
    // The provider reads the status for IsCollectionEnabled but takes it from the event for
    // OnPermissionChanged, so both have to be set.
    tracking->now = status;
    tracking->updated.Raise(status);
    EXPECT_EQ(permission.IsCollectionEnabled(), status == Authorized);
    EXPECT_EQ(told, status == Authorized);
  }
}

}  // namespace
}  // namespace Veltro
