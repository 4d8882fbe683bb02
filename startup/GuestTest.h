#pragma once

#include <gmock/gmock.h>

#include "app/accounts/signin/ISocialSignInModel.h"
#include "sandbox/device/SignIn.h"
#include "startup/MachineTest.h"

namespace Veltro {

// The player begins anew, as one who has seen everything but has no account elsewhere.
inline void MakeGuest(BackendWorld& world) {
  const std::string token = world.Accounts[0].ApiToken;
  world.Keep<AccountRules>().AreSettled = false;
  world.Accounts.clear();
  world.Settled.Raise(world.AddAccount(token));
}

// A guest, on the screen that offers to connect an account.
class GuestTest : public MachineTest {
 protected:
  static inline const std::string Landing = "Screen/View_Landing";
  static inline const std::string Connect = "/api//social_networks/connect";

  GuestTest() {
    sandbox->Backend().Change(&MakeGuest);
    Get<IApplicationModel>()->RestartApplication();
    WaitFor(Landing);
  }

  // Presses the network's button, and that one of its plug-in's own dialogue.
  void SignInAt(const std::string& network, const std::string& answer) {
    SignIn::PressNext(answer);
    Press(Landing + "/Stage/Networks/" + network, "Button");
  }
  static bool CanSignIn() {
    return std::ranges::all_of(Find(Landing)->GetAllBelow<Lumen::Button>(),
                               [](const auto& button) { return button->Interactable(); });
  }

  void CloseError() {
    finger.Tap(Find("Errors")->ChildAt(0)->Find("Panel/ButtonArea/Button"));
    Lumen::StepUntil([] { return !IsErrorShown(); });
  }
  void WaitForLobby() {
    Lumen::StepUntil([] { return !Find(Landing) && IsInLobby(); });
  }

  // The names of connected accounts, by network.
  static std::vector<std::string> Connected() {
    std::vector<std::string> names;
    const auto accounts = Get<ISocialSignInModel>()->ConnectedAccounts();
    for (const auto& account : *accounts) {
      names.push_back(ToText(account->AccountType) + ": " + account->Name.value_or(""));
    }
    return names;
  }
  // What analytics have heard of signing in.
  std::vector<std::string> SignInEvents() {
    std::vector<std::string> found;
    for (const auto& request : sandbox->Network().Requests("/api/log_events")) {
      const auto event = KeptJson::Parse(request.Field("events").value());
      const std::string action = event->TextOf("action_type");
      if (action.starts_with("social_")) found.push_back(action + " " + event->TextOf("item_id"));
    }
    return found;
  }
};

}  // namespace Veltro
