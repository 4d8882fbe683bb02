#include "platform/device/facts/DeviceOwner.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/routing/TestUser.h"
#include "contracts/player/Player.h"
#include "platform/files/TestStore.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class DeviceOwnerTest : public testing::Test {
 protected:
  // A process in which these accounts play.
  std::vector<std::string> Changes(const std::vector<std::string>& accounts) {
    const auto user = MakeRef<TestUser>();
    store->Strings = store->Kept;
    DeviceOwner owner(store, user);
    std::vector<std::string> changes;
    DeviceOwner::Changed.RemoveAll();
    DeviceOwner::Changed.Add([&](const std::string& before, const std::string& now) {
      changes.push_back(before + " to " + now);
      if (isKilled) throw Exception("The process has ended");
    });
    for (const std::string& account : accounts) {
      const auto player = MakeRef<Player>();
      player->GameAccountId = account;
      try {
        user->UserChanged.Raise(player);
      } catch (const Exception&) {
        break;
      }
    }
    return changes;
  }

  const Ref<TestStore> store = MakeRef<TestStore>();
  bool isKilled = false;
};

TEST_F(DeviceOwnerTest, TellsOfAnotherAccountAlsoAfterARestart) {
  EXPECT_THAT(Changes({"ann"}), IsEmpty());
  EXPECT_THAT(Changes({"ann", "bob", "ann"}), ElementsAre("ann to bob", "bob to ann"));
  EXPECT_THAT(Changes({"", "bob"}), ElementsAre("ann to bob"));
  EXPECT_THAT(Changes({"bob"}), IsEmpty());
}

TEST_F(DeviceOwnerTest, AChangeThatWasCutOffComesAgain) {
  Changes({"ann"});
  isKilled = true;
  EXPECT_THAT(Changes({"bob"}), ElementsAre("ann to bob"));
  isKilled = false;
  EXPECT_THAT(Changes({"bob"}), ElementsAre("ann to bob"));
}

}  // namespace
}  // namespace Veltro
