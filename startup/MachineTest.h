#pragma once

#include "app/economy/IWalletModel.h"
#include "games/kit/native/PavexMethod.h"
#include "games/kit/native/PavexPlatformAndroid.h"
#include "sandbox/services/BackendServer.h"
#include "startup/LobbyTest.h"

namespace Veltro {

// What a player does at a machine.
class MachineTest : public LobbyTest {
 protected:
  using LobbyTest::LobbyTest;

  // Which symbol of each reel is to stop in the top row.
  static void SetNextNumbers(const std::string& numbers) {
    PavexPlatformAndroid().LumenHandleCall(std::string(PavexTestMethod::SetRandomNumbers.Name),
                                           "[true," + numbers + "]");
  }
  void PressSpin() {
    finger.Down({1020, 76});  // whether or not the machine leaves room for a jackpot bar
    finger.Up();
  }

  static std::int64_t Shown() { return Get<IWalletModel>()->DisplayBalance().Value(); }
  std::int64_t Booked() {
    return sandbox->Backend().Change([](BackendWorld& world) { return world.Accounts[0].Balance; });
  }
  std::size_t Calls(const std::string& path) { return sandbox->Network().Requests(path).size(); }
};

}  // namespace Veltro
