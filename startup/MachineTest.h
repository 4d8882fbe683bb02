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

  // A button of a screen, as soon as it can be pressed.
  static Lumen::Handle<Lumen::Object> Ready(const std::string& screen, const std::string& button) {
    Lumen::Handle<Lumen::Object> found;
    Lumen::StepUntil([&] {
      found = Find(screen) ? FindBelow(Find(screen), button) : nullptr;
      const auto pressed = found ? found->Get<Lumen::Button>() : nullptr;
      return pressed && found->ActiveInHierarchy() && pressed->Interactable();
    });
    return found;
  }
  void Press(const std::string& screen, const std::string& button) { finger.Tap(Ready(screen, button)); }
  static void WaitFor(const std::string& screen) {
    Lumen::StepUntil([&] { return Find(screen).operator bool(); });
  }

  static std::int64_t Shown() { return Get<IWalletModel>()->DisplayBalance().Value(); }
  std::int64_t Booked() {
    return sandbox->Backend().Change([](BackendWorld& world) { return world.Accounts[0].Balance; });
  }
  std::size_t Calls(const std::string& path) { return sandbox->Network().Requests(path).size(); }
};

}  // namespace Veltro
