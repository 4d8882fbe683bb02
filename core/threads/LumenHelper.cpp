/*
 * Passes the engine's log lines, frames and key presses on as events, and answers questions about
 * the platform. WhenCreated subscribes to the log and reads the platform flags once; the getters
 * return these stored values, which are false before that.
 */
#include "core/threads/LumenHelper.h"

#include "base/Classes.h"
#include "core/log/Logger.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Input.h"
#include "lumen/device/Preferences.h"

namespace Veltro {

DESCRIBE(LumenHelper, (Lumen::Component), ())

void LumenHelper::WhenCreated() {
  const auto relayTo = [](Event<std::string, std::string, LogLevel>& event) {
    // Holds a reference to the event, not a copy, so listeners added later are reached too.
    return [&event](const std::string& text, const std::string& stack, Lumen::LogKind kind) {
      event.Raise(text, stack, ConvertToLogLevel(kind));
    };
  };
  Lumen::EngineLog::Received.Add(this, relayTo(LogMessageReceived));
  Lumen::EngineLog::ReceivedThreaded.Add(this, relayTo(LogMessageReceivedThreaded));

  const auto platform = Lumen::App::Platform();
  isEditor_ = Lumen::App::IsEditor();
  isAndroid_ = platform == Lumen::RuntimePlatform::Android;
  // A device model containing "iPad" counts as iOS whatever platform is reported.
  isIos_ = platform == Lumen::RuntimePlatform::IPhone ||
           Lumen::Facts::DeviceModel().find("iPad") != std::string::npos;
}

void LumenHelper::EachFrame() {
  OnUpdate.Raise();
  // Raised after OnUpdate in the same frame; without listeners the key isn't even asked for.
  if (OnBackButtonPressed.HasListeners() && Lumen::Input::WentDown(Lumen::Key::Escape))
    OnBackButtonPressed.Raise();
}

void LumenHelper::OpenUrl(std::string_view url, const Listener<bool>& ended) {
  Lumen::App::OpenUrl(url, ended);
}

std::string LumenHelper::ExtractStackTrace() const { return Lumen::EngineLog::StackTrace(); }

std::string LumenHelper::GetPlayerPrefsString(std::string_view key) const {
  // A missing key and a stored empty text look the same to the caller.
  return Lumen::Preferences::GetText(key).value_or("");
}

}  // namespace Veltro
