/*
 * Plays the phone's permission dialogs and settings with panels. The app gets an object from the
 * "context" member and calls its methods, which read the shared decisions or open a panel. What
 * the player chooses isn't returned by the call but sent later as a message to the app. Decisions
 * are reached under their mutex, and last until the process state is made fresh.
 */
#include <atomic>
#include <map>
#include <mutex>

#include "base/Clock.h"
#include "base/Format.h"
#include "base/ProcessState.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/World.h"
#include "sandbox/device/AndroidClass.h"
#include "sandbox/device/Panel.h"

namespace Veltro {
namespace {

using Lumen::Java;

constexpr const char* AllPermissions[] = {"READ_EXTERNAL_STORAGE", "WRITE_EXTERNAL_STORAGE",
                                          "READ_PHONE_STATE"};

// Open has to stay the first value, since a new entry in the map begins with it.
enum class Decision { Open, Allowed, Never };  // open: the dialog would ask

std::mutex decisionsMutex;
std::map<std::string, Decision> decisions;
// Atomic, because it is read without the mutex.
std::atomic<bool> isVerbose = false;

const ProcessState freshPermissions([] {
  const std::scoped_lock lock(decisionsMutex);
  decisions.clear();
  isVerbose = false;
});

Decision DecisionOn(const std::string& permission) {
  const std::scoped_lock lock(decisionsMutex);
  // Adds an open entry for a permission not seen before, so even this reading changes the map and
  // needs the lock.
  return decisions[permission];
}

void Decide(const std::string& permission, Decision decision) {
  const std::scoped_lock lock(decisionsMutex);
  decisions[permission] = decision;
}

void TellApp(const std::string& text) {
  Lumen::World::Send("AndroidPermissions", "OnPermissionPopupComplete", text);
}

void AskPlayer(const std::string& permission) {
  if (DecisionOn(permission) != Decision::Open) {
    // Nothing is left to ask, but the app still waits for its message. It comes from a timer of
    // zero length rather than directly from this call.
    Clock::Current().StartTimer(TimeSpan(), [permission] { TellApp(permission); });
    return;
  }
  // The outer function is used only while AskPlayer runs and may refer to its argument. The inner
  // one is called when the button is pressed, so it owns a copy.
  const auto button = [&permission](const char* text, Decision decision) {
    return Panel::Button{text, [permission, decision] {
                           // Decided before the app is told, so that an app which checks the
                           // permission on this message sees the new state.
                           Decide(permission, decision);
                           TellApp(permission);
                         }};
  };
  // "Deny" leaves the decision open, so the next request shows this panel again. After the other
  // two buttons it is answered without one.
  Panel{.Title = "May the app have this permission?",
        .Message = permission,
        .Buttons = {button("Allow", Decision::Allowed), button("Deny", Decision::Open),
                    button("Never ask again", Decision::Never)}}
      .Show();
}

void ShowSettings() {
  Panel settings{.Title = "Permissions",
                 .Buttons = {{"Back to the app", [] { TellApp("SHOW_SETTINGS_REQUEST"); }}}};
  for (const std::string name : AllPermissions) {
    const std::string permission = "android.permission." + name;
    // Off means open and not never: switching a permission on and off again lets the app ask for
    // it once more.
    settings.Switches.push_back({name, DecisionOn(permission) == Decision::Allowed, [permission](bool on) {
                                   Decide(permission, on ? Decision::Allowed : Decision::Open);
                                 }});
  }
  settings.Show();
}

class ApplicationActivity final : public Java::Object {
  Java::Value Answer(std::string_view method, std::span<const Java::Value> arguments) override {
    // The last argument has to be a text, whatever the method. Those before it are ignored.
    const std::string last = arguments.empty() ? "" : std::get<Text>(arguments.back()).value();
    if (isVerbose) Lumen::EngineLog::Information(Format("ApplicationActivity.{0} {1}", method, last));
    // After "Never ask again" both this and the next question are answered with false.
    if (method == "hasPermissionFor") return DecisionOn(last) == Decision::Allowed;
    if (method == "willPermissionRequestShowPopup") return DecisionOn(last) == Decision::Open;
    if (method == "requestUserPermissionFor") {
      AskPlayer(last);
    } else if (method == "launchPermissionsSettings") {
      ShowSettings();
    } else if (method == "toggleVerbose") {
      isVerbose = last == "true";
    } else {
      throw Lumen::JavaException(Format("There is no ApplicationActivity.{0}", method));
    }
    return {};
  }
};

const AndroidClass applicationActivity("com.kelvane.application.ApplicationActivity",
                                       {{"context", [](auto) -> Java::Value {
                                           // Each call makes a new object. That loses nothing,
                                           // since the decisions are kept outside it.
                                           return Ref<Java::Object>(MakeRef<ApplicationActivity>());
                                         }}});

}  // namespace
}  // namespace Veltro
