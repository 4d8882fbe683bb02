#pragma once

#include <optional>

#include "base/DateTime.h"
#include "base/Json.h"
#include "games/engineclient/IHaldenConnection.h"
#include "games/engineclient/host/CallbackInterface.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// Has a page opened for each game that the kit creates, and brings it fingers and calls.
class HaldenConnection final : public Lumen::Component, public IHaldenConnection {
 public:
  static constexpr const char* URL_SPACE = "%20";
  static constexpr const char* TRUE_RETURN = R"({"r":"true"})";
  static constexpr const char* FALSE_RETURN = R"({"r":"false"})";
  static constexpr double WATCHDOG_TIMEOUT = 5;  // seconds
  static constexpr TimeSpan LongestSilence =
      TimeSpan::FromSeconds(30);  // of a page before its game has loaded

  std::string MessageFromLobby(const std::string& command, const std::string& payload) override;
  void SetCallbackHandler(std::function<void(const char* event, const char* values)> callback) override;
  void WatchdogStart() override;
  void WatchdogKick() override;
  void InformGameLoaded() override;
  void SetRecordingMode(bool on) override { recordingMode_ = on; }
  CallbackInterface* GetCallbackInterface() override { return callbackInterface_.Get(); }

  // The page's address, from the kit's configuration of the game.
  std::string GenerateConnectString(const JsonValue& game) const;

  // With all that it has loaded, drawn and played.
  void EndGame();

 protected:
  void WhenCreated() override;
  void EachFrame() override;
  void AfterUpdates() override;
  void WhenDestroyed() override { Dispose(); }

 private:
  std::string HandleCreateGameRequest(const std::string& payload, bool fastWebkitReload);
  void ShowGame(const JsonValue& game);
  void LoadGame(const std::string& url);
  void Fail(const std::string& why);
  void Dispose();

  void HandleTouches();
  void ProcessTouch(Lumen::Vector2 position, Lumen::TouchPhase phase) const;

  Lumen::Routine StartWatchdogTimer();
  void StopWatchdogTimer() { StopRoutine(std::exchange(watchdogTimer_, {})); }
  void HandleWebviewRecovery();

  void WhenAppPaused(bool paused);
  void HandleLowMemoryWarning();

  std::function<void(const char* event, const char* values)> callbackHandler_;
  Ref<CallbackInterface> callbackInterface_;
  std::string cachedInitData_;
  bool recordingMode_ = false;
  bool touchesGame_ = false;  // the finger that is down

  bool enableWatchdogTimer_ = false;
  bool autoRecoverLostWebkit_ = false;
  bool receivedContact_ = false;
  Lumen::RoutineHandle watchdogTimer_;
  std::optional<TimeSpan> silentSince_;  // while the page loads its game
};

}  // namespace Veltro
