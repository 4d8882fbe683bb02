#include "platform/device/facts/DeviceInfoDaemon.h"

#include <gtest/gtest.h>

#include "backend/api/RequestRecords.h"
#include "backend/api/TestEbrix.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/configuration/Account.h"
#include "contracts/session/InitData.h"
#include "core/threads/LumenHelper.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/Object.h"
#include "platform/device/facts/DeviceDataProvider.h"
#include "sandbox/device/AndroidHost.h"

namespace Veltro {
namespace {

TEST(DeviceInfoDaemonTest, TellsTheBackendOnceForEachPlayer) {
  const Lumen::TestFolders folders;
  const auto phone = MakeRef<AndroidHost>("");
  Lumen::Java::SetHost(phone);
  phone->SetAnswer("android.os.Build.BOARD", Text("goldfish"));
  phone->SetAnswer("com.kelvane.android.Utility.getThirdUniqueDeviceId", Text("id-3"));
  Lumen::Preferences::SetText("fbAppAttribution", "fb-1");
  const auto router = MakeRef<DataRouterService>();
  const auto ebrix = MakeRef<TestEbrix>();
  const auto device = MakeRef<DeviceDataProvider>();
  const Ref<LumenHelper> application =
      Lumen::Object::Make("Application")->Add<LumenHelper>()->Shared<LumenHelper>();
  const DeviceInfoDaemon daemon(
      router, ebrix, [device] { return device; }, application);
  const auto startSession = [&](const char* account = "ann") {
    const auto session = MakeRef<InitData>();
    const auto player = MakeRef<Player>();
    player->GameAccountId = account;
    session->User = player;
    router->Publish<IInitData>(session);
  };

  startSession();
  startSession();
  ASSERT_EQ(ebrix->Calls.size(), 1u);
  const auto request = ebrix->Calls[0].Argument<Ref<SaveDeviceInfoRequest>>();
  EXPECT_EQ(request->DeviceOs, device->DeviceOs());
  EXPECT_EQ(request->Board, "goldfish");
  EXPECT_EQ(request->DeviceIdThree, "id-3");
  EXPECT_EQ(request->FbAttributionId, "fb-1");

  ebrix->Refuse("busy");
  startSession();
  ASSERT_EQ(ebrix->Calls.size(), 2u);
  ebrix->Reply(MakeRef<DataContracts::DeviceData>());
  startSession();
  EXPECT_EQ(ebrix->Calls.size(), 2u);

  startSession("ben");
  startSession("ann");
  startSession("ben");
  EXPECT_EQ(ebrix->Calls.size(), 3u);
}

}  // namespace
}  // namespace Veltro
