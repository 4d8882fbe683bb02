#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Event.h"
#include "games/engineclient/render/RenderMessageProcessor.h"
#include "lumen/device/Input.h"
#include "lumen/scene/Handle.h"

namespace Veltro {

class IEnginePage;
class IHaldenConnection;
class JsonValue;
class MaterialsFactory;
class TLXRecorder;
class TovianFiles;
class TovianSoundManager;

// The channel between the page of a game and everybody else.
class CallbackInterface final : public Tracked {
 public:
  using CallbackHandler = std::function<void(const char* command, const char* payload)>;

  // The one that was made last; none once it is gone.
  static CallbackInterface* Instance();

  // A local build's page lies in a frame of a test page.
  CallbackInterface(IHaldenConnection& connection, Lumen::Handle<MaterialsFactory> materialsFactory,
                    Lumen::Handle<TovianFiles> tovianFiles, Lumen::Handle<TovianSoundManager> soundManager,
                    bool localBuild = false);
  ~CallbackInterface() override;

  bool Recording = false;  // what the pages of the next games post
  bool Loading = false;    // the game; it hears of all calls once it has loaded

  void SetCallbackHandler(CallbackHandler callback) { callbackHandler_ = std::move(callback); }
  void UpdateWebView(Ref<IEnginePage> page) { page_ = std::move(page); }
  void Prepare();    // the page has been loaded, and is heard
  void Unprepare();  // a new page begins
  void Finish();     // the recording, if there is one
  void Dispose();    // nobody hears of it any more

  // Has all that the game at this address needs on the disk. A failure goes to the kit. With a name it is
  // recorded from here on, if that is wanted.
  void Preload(const std::string& serverUrl, const std::string& gameName, std::function<void()> completed);
  void Preload(const std::string& serverUrl, std::function<void()> completed);

  // ---- What the page does

  void StartedGameDownload(const std::string& url);
  void CompletedGameDownload(const std::string& url);
  void Message(const std::string& text);
  void Error(const std::string& text);  // the game can't go on
  void TestDestroyGame();               // the test page is done with it

  // ---- What it is told

  // Names and values are the kit's. Those that come before the game has loaded wait for that.
  std::string SendCommandToGame(const std::string& command, const std::string& parameters,
                                bool onLoadCommand);
  // The page is a new one, and knows nothing of the calls before.
  void RepeatCalls();
  void SendClick(std::int32_t x, std::int32_t y, Lumen::TouchPhase phase);
  void SendUserInputToGame(const std::string& text);
  // Tells the engine's side of the page something, with its values as JSON. Does nothing without a page.
  void SendCommandToTovian(const std::string& command, const std::string& parameters);
  std::string SendCallbackToTestHarness(const std::string& command, const std::string& parameters,
                                        std::string_view base);
  std::string SendCallbackToTestHarnessLobby(const std::string& command, const std::string& parameters);

  void QueueOutboundCommand(std::string call) { outboundCommands_.push_back(std::move(call)); }
  void QueueOnLoadCommand(std::string call) { onLoadCommands_.push_back(std::move(call)); }
  void FlushOutboundQueue() { Flush(outboundCommands_); }
  void FlushOnLoadQueue() { Flush(onLoadCommands_); }

  std::string_view BaseStringToGame() const;
  std::string_view BaseStringToTovian() const;
  std::string_view BaseStringToTestHarnessLobby() const;

 private:
  struct TLXCommHeader;

  void StartRecording(const std::string& serverUrl, const std::string& gameName);
  void HandleMessage(std::string_view text);
  void Render(const TLXCommHeader& header, std::string_view body);
  void Load(const TLXCommHeader& header, std::string_view body);
  void HandleHaldenCallback(std::string_view body);

  void PreloadForTests(const JsonValue& payload);
  void UpdateAsset(const JsonValue& payload);
  void DoOnLoadActivity(bool success);

  void TellKit(const std::string& command, const std::string& payload) const;
  void PostProgressMessage(float percentage) const;
  void FireErrorEvent(const std::string& message, bool fatal) const;
  void Flush(std::vector<std::string>& calls) const;

  IHaldenConnection& connection_;
  const Lumen::Handle<MaterialsFactory> materialsFactory_;
  const Lumen::Handle<TovianFiles> tovianFiles_;
  const Lumen::Handle<TovianSoundManager> soundManager_;
  const bool localBuild_;
  CallbackHandler callbackHandler_;
  Ref<IEnginePage> page_;

  std::vector<std::string> outboundCommands_;
  std::vector<std::string> onLoadCommands_;
  std::map<std::string, std::string> lastCalls_;  // with their parameters
  bool enabledState_ = true;                      // as the page has been told

  bool prepared_ = false;
  std::vector<std::string> early_;  // what a page tells before it has been loaded to its end
  RenderMessageProcessor renderProcessor_;
  std::array<std::uint32_t, 4096> uintData_;
  std::array<float, 32768> floatData_;
  bool isTovianInitializedForTests_ = false;
  std::unique_ptr<TLXRecorder> recorder_;
};

}  // namespace Veltro
