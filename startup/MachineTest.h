#pragma once

#include <algorithm>

#include "app/economy/IWalletModel.h"
#include "bridges/realtime/IFayeModel.h"
#include "games/kit/native/PavexPlatformAndroid.h"
#include "games/kit/native/PavexTesting.h"
#include "sandbox/device/SignIn.h"
#include "sandbox/device/Store.h"
#include "sandbox/services/BackendServer.h"
#include "startup/LobbyTest.h"

namespace Veltro {

// Asks the engine beside the running game, which alone hears its events.
class EngineChannel final : public IPavexNative {
 public:
  Text Publish(const PavexMethod& method, const Text& parameters) override {
    return Call(method.Name, parameters);
  }
  Text Publish(const PavexTestMethod& method, const Text& parameters) override {
    return Call(method.Name, parameters);
  }
  void Subscribe(const PavexEvent&, Listener<KeptJson>) override {}
  void Unsubscribe(const PavexEvent&) override {}
  void UnsubscribeAll() override {}
  void Render() override {}
  void Dispose() override {}

 private:
  static Text Call(std::string_view method, const Text& parameters) {
    return PavexPlatformAndroid().LumenHandleCall(std::string(method), parameters.value_or(""));
  }
};

// What a player does at a machine.
class MachineTest : public LobbyTest {
 protected:
  using LobbyTest::LobbyTest;

  // Which symbol of each reel is to stop in the top row.
  static void SetNextNumbers(const std::string& numbers) {
    PavexTesting(MakeRef<EngineChannel>()).SetRandomNumbers(numbers, true);
  }
  void PressSpin() {
    finger.Down({1020, 76});  // whether or not the machine leaves room for a jackpot bar
    finger.Up();
  }
  // At Harbour Lights, which pays 220 more than the stake.
  void WinARound() {
    const std::int64_t before = Shown();
    Play("Harbour Lights", "100");
    SetNextNumbers("[0,0,0]");
    PressSpin();
    Lumen::StepUntil([&] { return Shown() == before + 220; });
  }

  // What the backend tells by itself is lost until then, and while the app is left.
  static bool IsReachedByPushes() { return Get<IFayeModel>()->IsConnected(); }

  static bool IsErrorShown() { return Find("Errors")->ChildCount() > 0; }
  void RestartByError() {
    Lumen::StepUntil(&IsErrorShown, .5);  // there are pauses between the attempts
    WatchStates();
    finger.Tap(Find("Errors")->ChildAt(0)->Find("Panel/ButtonArea/Button"));
    WaitForReturn();
    EXPECT_FALSE(IsErrorShown());
  }

  // A button of a screen, as soon as it can be pressed and no longer flies in.
  static Lumen::Handle<Lumen::Object> Ready(const std::string& screen, const std::string& button) {
    Lumen::Handle<Lumen::Object> found;
    Lumen::Vector2 place;
    Lumen::StepUntil([&] {
      found = Find(screen) ? FindBelow(Find(screen), button) : nullptr;
      const auto pressed = found ? found->Get<Lumen::Button>() : nullptr;
      if (!pressed || !found->ActiveInHierarchy() || !pressed->Interactable()) return false;
      const Lumen::Vector2 way =
          Lumen::TestFinger::MiddleOf(found) - std::exchange(place, Lumen::TestFinger::MiddleOf(found));
      return std::hypot(way.X, way.Y) < 3;
    });
    return found;
  }
  void Press(const std::string& screen, const std::string& button) { finger.Tap(Ready(screen, button)); }

  // Presses the network's button, and that one of its plug-in's own dialogue.
  void SignInBySettings(const std::string& network, const std::string& answer) {
    OpenSettings();
    SignIn::PressNext(answer);
    Press("Popup/Popup_Settings/Panel/Account/" + network, "Button");
  }

  // Presses the offer's price, and that button of the store's own dialogue.
  void Buy(const std::string& coins, const std::string& answer) {
    Lumen::StepUntil([] { return Find("Popup/Popup_Shop") && !Rows().empty(); });
    Store::PressNext(answer);
    for (const auto& row : Rows()) {
      if (row->Find("Coins")->Get<Lumen::Label>()->Text() != coins) continue;
      const auto price = row->Find("Button")->Get<Lumen::Button>();
      Lumen::StepUntil([&] { return price->TakesInput(); });
      return finger.Tap(row->Find("Button"));
    }
    throw Exception("The shop doesn't offer " + coins);
  }
  // The player has paid, and the backend refuses to book it.
  void BuyWithoutCredit(const std::string& coins) {
    sandbox->Network().AnswerNext("/api/create_payment",
                                  {200, R"({"payment": {"code": 2002, "message": "No"}})"});
    Press("Screen/View_TopBar/Balance", "Buy");
    Buy(coins, "Buy");
    Lumen::StepUntil(&IsErrorShown);
  }
  static std::vector<Lumen::Handle<Lumen::Object>> Rows() {
    return Find("Popup/Popup_Shop/Stage/Panel/Rows/Container")->Children();
  }

  static std::int64_t Shown() { return Get<IWalletModel>()->DisplayBalance().Value(); }
  std::int64_t Booked() {
    return sandbox->Backend().Change([](BackendWorld& world) { return world.Accounts[0].Balance; });
  }
  std::size_t Calls(const std::string& path) { return sandbox->Network().Requests(path).size(); }
  // What analytics have heard, each as "action type id argument 5".
  std::vector<std::string> Events() {
    std::vector<std::string> events;
    for (const auto& request : sandbox->Network().Requests("/api/log_events")) {
      const auto event = KeptJson::Parse(request.Field("events").value());
      std::string text = event->TextOf("action_type");
      for (const char* member : {"item_type", "item_id", "argument_type", "argument_new_value"}) {
        if (event->Has(member)) text += " " + event->TextOf(member);
      }
      events.push_back(std::move(text));
    }
    return events;
  }
  // Of which the app tells the backend.
  void WaitForEvent(const std::string& action) {
    Lumen::StepUntil([&] {
      return std::ranges::any_of(sandbox->Network().Requests("/api/log_events"), [&](const auto& request) {
        return request.Body.find(action) != std::string::npos;
      });
    });
  }
};

}  // namespace Veltro
