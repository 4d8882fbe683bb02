/*
 * Plays whole requests through a simulated device, whose dialogs and settings appear as panels
 * with buttons to press. The component, its service and the provider are the real ones, so a press
 * travels the same way back as a player's decision.
 */
#include "platform/device/permissions/AndroidPermissions.h"

#include <gtest/gtest.h>

#include "core/threads/VeltroSingleton.h"
#include "lumen/device/Java.h"
#include "lumen/device/TestFolders.h"
#include "lumen/ui/Toggle.h"
#include "platform/device/permissions/PermissionsService.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/TestPanel.h"

namespace Veltro {
namespace {

class AndroidPermissionsTest : public testing::Test {
 protected:
  AndroidPermissionsTest() { Lumen::Java::SetHost(host); }

  // What the promise has told by now.
  static std::string Outcome(const Ref<Promise<bool>>& promise) {
    std::string outcome = "pending";
    // This relies on a settled promise calling a new listener at once; otherwise the outcome stays
    // "pending".
    promise->Then([&outcome](bool granted) { outcome = granted ? "granted" : "refused"; });
    promise->Fail([&outcome](const Failure&) { outcome = "failed"; });
    // The listeners refer to a local variable and must not outlive this call. It also removes
    // those that others have added.
    promise->RemoveAllListeners();
    return outcome;
  }

  TestClock clock;
  const Lumen::TestFolders folders;
  const Ref<AndroidHost> host = MakeRef<AndroidHost>(folders.Root() / "system.log");
  const Lumen::Handle<AndroidPermissions> permissions =
      VeltroSingleton::GetMonoBehaviourSingletonObject<AndroidPermissions>(true);
  // Its constructor hands the provider to the component, which can't ask the device without one.
  PermissionsService service{MakeRef<PermissionsProvider>(), permissions};
};

TEST_F(AndroidPermissionsTest, AsksOnceForAllWhoWantToKnow) {
  const auto storage = permissions->EscalatePermissionIfRequired(Permission::WriteExternalStorage);
  const auto phone = permissions->EscalatePermissionIfRequired(Permission::ReadPhoneState);
  // The same promise, not just an equal outcome, and no second dialog.
  EXPECT_EQ(permissions->EscalatePermissionIfRequired(Permission::ReadPhoneState), phone);
  PressOnPanel(clock, "Allow");  // the later question lies above the first
  EXPECT_EQ(Outcome(phone), "granted");
  EXPECT_EQ(Outcome(storage), "pending");
  PressOnPanel(clock, "Deny");
  EXPECT_EQ(Outcome(storage), "refused");
  EXPECT_TRUE(service.IsGranted("android.permission.READ_PHONE_STATE"));
  EXPECT_FALSE(service.IsGranted("android.permission.CAMERA"));  // nobody has asked for it

  EXPECT_EQ(Outcome(permissions->EscalatePermissionIfRequired(Permission::ReadPhoneState)), "granted");
  // A plain refusal isn't final: asking again opens a new question, while the granted permission
  // above is settled at once.
  EXPECT_EQ(Outcome(permissions->EscalatePermissionIfRequired(Permission::WriteExternalStorage)), "pending");
}

TEST_F(AndroidPermissionsTest, OnlyTheSettingsHelpAfterARefusalForGood) {
  const auto first = permissions->EscalatePermissionIfRequired(Permission::ReadPhoneState);
  PressOnPanel(clock, "Never ask again");
  EXPECT_EQ(Outcome(first), "refused");

  std::function<void()> goOn;
  permissions->Show.Add(
      [&goOn](Permission permission, bool showsSettings, const std::function<void()>& next) {
        EXPECT_EQ(permission, Permission::ReadPhoneState);
        EXPECT_TRUE(showsSettings);
        // Keeps the function instead of calling it, as a screen does while the player is still
        // reading.
        goOn = next;
      });
  const auto second = permissions->EscalatePermissionIfRequired(Permission::ReadPhoneState);
  Lumen::World::Step(0.02);
  // The settings stay closed until the listener goes on.
  EXPECT_FALSE(FindOnPanels("Back to the app"));
  goOn();
  Lumen::World::Step(0.02);
  // Switches the permission on in the simulated settings. The return to the app then settles what
  // is pending by checking the device again.
  FindOnPanels("READ_PHONE_STATE/Box")->Get<Lumen::Toggle>()->SetOn(true);
  PressOnPanel(clock, "Back to the app");
  EXPECT_EQ(Outcome(second), "granted");
}

TEST_F(AndroidPermissionsTest, CanAskAgainAfterADeviceThatFailed) {
  Lumen::Java::SetHost(nullptr);
  // The check for the permission throws, which fails the promise and removes it, so the next
  // request starts afresh.
  EXPECT_EQ(Outcome(permissions->EscalatePermissionIfRequired(Permission::ReadPhoneState)), "failed");
  Lumen::Java::SetHost(host);
  const auto asked = permissions->EscalatePermissionIfRequired(Permission::ReadPhoneState);
  // These 16 characters are fewer than the 19 of the prefix that is cut off. The throw leaves the
  // request pending, and the press below still answers it.
  EXPECT_THROW(permissions->OnPermissionPopupComplete("READ_PHONE_STATE"), std::out_of_range);
  PressOnPanel(clock, "Allow");
  EXPECT_EQ(Outcome(asked), "granted");
}

}  // namespace
}  // namespace Veltro
