#pragma once

#include <functional>
#include <string>

#include "games/engineclient/IHaldenConnection.h"
#include "games/engineclient/host/CallbackInterface.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// Opens a test page that plays the lobby's part and has the game in a frame. So the client of web-hosted
// games can be tried without lobby, kit and player.
class HaldenConnectionTest final : public Lumen::Component, public IHaldenConnection {
 public:
  float Fps = 0;
  bool RecordingMode = false;

  std::string MessageFromLobby(const std::string& command, const std::string& payload) override;
  void SetCallbackHandler(std::function<void(const char* event, const char* values)> callback) override;
  void SetRecordingMode(bool on) override { RecordingMode = on; }
  CallbackInterface* GetCallbackInterface() override { return callbackInterface_.Get(); }

  // The page's address, at the server that the preference "TestHarnessIP" names. The game gets that part of
  // the screen, in pixels from the top left.
  static std::string GenerateConnectString(const Lumen::Rect& gameView);

 private:
  void WhenCreated() override;
  void WhenStarted() override { CreateCallbackInterface(); }
  void EachFrame() override;
  void AfterUpdates() override { callbackInterface_->FlushOutboundQueue(); }
  void WhenDebugGui() override;
  void WhenDestroyed() override;

  void CreateCallbackInterface();
  void CreateGame(const std::string& cachePath, bool clearsCache, const Lumen::Rect& gameView);
  void LoadPage(const std::string& url);
  void DestroyGame();

  Ref<CallbackInterface> callbackInterface_;
  bool hasPage_ = false;
};

}  // namespace Veltro
