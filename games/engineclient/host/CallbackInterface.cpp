/*
 * Carries messages between a game's web page and the lobby's kit. Message takes the page's texts:
 * numbers to draw go to the render processor, materials to their factory, and JSON events mostly
 * on to the kit's callback handler. The other way, SendCommandToGame and its siblings build
 * JavaScript calls and queue them, and Flush hands a whole queue to the page at once. Two flags
 * govern the order: until prepared_ is set, incoming texts are kept in early_, and while Loading
 * is set, commands to the game wait for the page's "loaded" event.
 */
#include "games/engineclient/host/CallbackInterface.h"

#include <algorithm>
#include <cstdlib>

#include "base/Json.h"
#include "core/log/Log.h"
#include "games/engineclient/IHaldenConnection.h"
#include "games/engineclient/host/CommunicationWrapper.h"
#include "games/engineclient/host/HaldenConnection.h"
#include "games/engineclient/host/IEnginePage.h"
#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/packs/TovianFiles.h"
#include "games/engineclient/render/StringPayloadDecoder.h"
#include "games/engineclient/render/TovianObjects.h"
#include "games/engineclient/render/TovianSoundManager.h"
#include "games/engineclient/tools/DebugText.h"
#include "games/engineclient/tools/ProfileManager.h"
#include "games/engineclient/tools/TLXRecorder.h"
#include "lumen/device/App.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

// The instance constructed last, until it is disposed of. It is a plain pointer and owns nothing.
CallbackInterface* latest = nullptr;

// Calls that set a state, which a new page has to learn.
constexpr std::string_view LastingCalls[] = {"setBalance",         "setEnabled",        "setPaused",
                                             "setMuted",           "updateMinBetLevel", "updateMaxBetLevel",
                                             "updateJackpotLevels"};

// Takes the text up to the next comma, and the comma with it.
std::string_view TakeField(std::string_view& text) {
  // Without a comma the whole text is the field and the rest becomes empty. The second min keeps
  // the removal within the text: "render,2,1" gives "render" and leaves "2,1", while "1" gives "1"
  // and leaves nothing.
  const std::size_t end = std::min(text.find(','), text.size());
  const std::string_view field = text.substr(0, end);
  text.remove_prefix(std::min(end + 1, text.size()));
  return field;
}

// Parse returns an optional value. A text that it refuses ends the whole message with a
// FormatException, which quotes at most 20 characters because a body can be long.
template <class Number, auto Parse>
Number NumberIn(std::string_view text) {
  const auto number = Parse(text);
  if (!number) throw FormatException(Format("\"{0}\" is no number", text.substr(0, 20)));
  return static_cast<Number>(*number);
}

constexpr auto CountIn = NumberIn<std::uint32_t, ParseInteger<std::uint32_t>>;

// What developers want to know of a game's events.
void Measure(std::string_view command) {
  static const OnScreenDebug::DisplayParams average{
      .display_average = true, .always_display = true, .true_average = true, .report_in_seconds = true};
  ProfileManager& points = ProfileManager::Instance();
  // Both points start with the round but stop apart: GameDuration when the round has been
  // presented, RoundDuration when it has ended.
  if (command == "roundStarted") {
    points.CreateProfilePoint(ProfileTaskNames::GameDuration, average);
    points.CreateProfilePoint(ProfileTaskNames::RoundDuration, average);
  } else if (command == "roundPresented") {
    points.StopAndReport(ProfileTaskNames::GameDuration);
  } else if (command == "roundEnded") {
    points.StopAndReport(ProfileTaskNames::RoundDuration);
  } else if (command == "connectionDropped" || command == "connectionRecovered") {
    if (const auto window = OnScreenDebug::Instance()) window->IncrementDebugValue(std::string(command), 1);
  }
}

}  // namespace

// What stands before the numbers or the JSON of a message.
struct CallbackInterface::TLXCommHeader {
  // Points into the message's text, so a header must not outlive that text.
  std::string_view Command;
  std::uint32_t NumUint32;
  std::uint32_t NumFloat;
};

CallbackInterface* CallbackInterface::Instance() { return latest; }

CallbackInterface::CallbackInterface(IHaldenConnection& connection,
                                     Lumen::Handle<MaterialsFactory> materialsFactory,
                                     Lumen::Handle<TovianFiles> tovianFiles,
                                     Lumen::Handle<TovianSoundManager> soundManager, bool localBuild)
    : connection_(connection),
      materialsFactory_(std::move(materialsFactory)),
      tovianFiles_(std::move(tovianFiles)),
      soundManager_(std::move(soundManager)),
      localBuild_(localBuild) {
  latest = this;
  // Stays silent until DoOnLoadActivity lifts the mute, so nothing is heard while the game loads.
  soundManager_->SetMasterMute(true);
}

CallbackInterface::~CallbackInterface() { Dispose(); }

// Can run twice, once by a caller and again from the destructor. Finish finds no recorder the
// second time, and without a handler TellKit does nothing.
void CallbackInterface::Dispose() {
  Finish();
  EndLife();
  prepared_ = false;
  callbackHandler_ = nullptr;
  page_ = nullptr;
  // A newer instance may have taken the place already, and the end of an older one must not clear
  // it.
  if (latest == this) latest = nullptr;
}

void CallbackInterface::Prepare() {
  // Has to be set before the replay, or Message would put each text back into early_. The list is
  // taken out first, so the loop runs over its own copy, in the order of arrival.
  prepared_ = true;
  for (const std::string& text : std::exchange(early_, {})) Message(text);
}

void CallbackInterface::Unprepare() {
  prepared_ = false;
  // Texts of the page that goes away must not be replayed to the one that comes next.
  early_.clear();
  renderProcessor_.HandleFastReload();
}

void CallbackInterface::Preload(const std::string& serverUrl, const std::string& gameName,
                                std::function<void()> completed) {
  // A recording belongs to one preload, so the previous one is closed before another begins.
  Finish();
  if (Recording) Lumen::Frames::Attempt(this, [&] { StartRecording(serverUrl, gameName); });
  Preload(serverUrl, std::move(completed));
}

void CallbackInterface::Preload(const std::string& serverUrl, std::function<void()> completed) {
  // The same address gives the same key each time. The hash is widened to 64 bits before abs
  // because the smallest 32-bit value, -2147483648, has no positive counterpart in 32 bits.
  const auto hash = static_cast<std::int32_t>(StringHash::Calculate(serverUrl));
  tovianFiles_->PreloadAssets(
      ToText(std::abs(std::int64_t{hash})), serverUrl, Listener<>(this, std::move(completed)),
      Listener<std::string>(this, &CallbackInterface::Error),
      Listener<std::int32_t, std::int32_t>(this, [this](std::int32_t done, std::int32_t total) {
        // The download fills the first half of the bar: 30 of 120 files give 12.5. The page's own
        // "loading" events fill the second half. A total of zero is skipped, as it can't be
        // divided by.
        if (total > 0) PostProgressMessage(static_cast<float>(done) * 50 / static_cast<float>(total));
      }));
}

void CallbackInterface::StartRecording(const std::string& serverUrl, const std::string& gameName) {
  auto recorder = std::make_unique<TLXRecorder>();
  recorder->Initialize(serverUrl, gameName);
  // Kept only once Initialize has returned. If that throws, recorder_ stays as it was and no
  // half-made recorder receives frames.
  recorder_ = std::move(recorder);
}

void CallbackInterface::Finish() {
  // Taken out of the member before it is finished, so that it is gone even if Finish throws, and a
  // second call finds nothing to do.
  if (const auto recorder = std::exchange(recorder_, nullptr)) {
    Lumen::Frames::Attempt(this, [&] { recorder->Finish(); });
  }
}

// ---- What the page tells

void CallbackInterface::StartedGameDownload(const std::string& url) {
  Log::Debug(this, "The page is being loaded: {0}", url);
  Loading = true;
  ProfileManager::Instance().CreateProfilePoint(ProfileTaskNames::FrontendJsLoad);
}

void CallbackInterface::CompletedGameDownload(const std::string& url) {
  Log::Debug(this, "The page has been loaded: {0}", url);
  ProfileManager::Instance().StopAndReport(ProfileTaskNames::FrontendJsLoad);
  // Starts before Prepare, whose replay of an early text may already be the first message that
  // stops it.
  ProfileManager::Instance().CreateProfilePoint(ProfileTaskNames::JitTime);
  Prepare();
}

void CallbackInterface::Message(const std::string& text) {
  // Only the first message after the download finds this point running; it marks the change from
  // JitTime to PostJitToLoad.
  if (ProfileManager::Instance().IsRunning(ProfileTaskNames::JitTime)) {
    ProfileManager::Instance().StopAndReport(ProfileTaskNames::JitTime);
    ProfileManager::Instance().CreateProfilePoint(ProfileTaskNames::PostJitToLoad);
  }
  // Comes before the check of prepared_, so that texts which are only put aside also count as a
  // sign of life.
  connection_.WatchdogKick();
  if (!prepared_) return early_.push_back(text);
  if (recorder_) recorder_->SaveFrame(text);
  Lumen::Frames::Attempt(this, [&] { HandleMessage(text); });
}

void CallbackInterface::HandleMessage(std::string_view text) {
  if (text.starts_with('J')) text.remove_prefix(1);
  // Members in a braced list are initialized from left to right, so the three calls take the
  // command, then the two counts. Text is then left at the body, whose own commas stay untouched:
  // "render,2,1,..." gives "render", 2 and 1.
  const TLXCommHeader header{.Command = TakeField(text),
                             .NumUint32 = CountIn(TakeField(text)),
                             .NumFloat = CountIn(TakeField(text))};
  if (header.Command == "render") return Render(header, text);
  if (header.Command == "load") return Load(header, text);
  if (header.Command == "sendMessage") return HandleHaldenCallback(text);
  if (header.Command != "bootCompleted") Log::Warn(this, "Unknown command type: {0}", header.Command);
}

void CallbackInterface::Render(const TLXCommHeader& header, std::string_view body) {
  // The numbers are decoded into buffers of fixed use, so larger counts are refused before
  // decoding starts. Counts equal to the sizes still fit.
  if (header.NumUint32 > uintData_.size() || header.NumFloat > floatData_.size()) {
    throw FormatException(Format("A message of {0} and {1} numbers is too large to be drawn",
                                 header.NumUint32, header.NumFloat));
  }
  std::size_t position = 0;
  const auto numbers = StringPayloadDecoder::ConvertToUInts(body, header.NumUint32, position, uintData_);
  // Steps over the one character between the integers and the floats; both decoders go on from the
  // same position.
  ++position;
  const auto floats = StringPayloadDecoder::ConvertToFloats(body, header.NumFloat, position, floatData_);
  renderProcessor_.Process(numbers, floats);
}

void CallbackInterface::Load(const TLXCommHeader& header, std::string_view body) {
  std::size_t position = 0;
  // Asks for at least one value, even where the header counts none.
  const auto take = [&](const auto& parse, std::uint32_t count) {
    return StringPayloadDecoder::GetAllValues(body, ',', parse, std::max(count, 1U), position);
  };
  const auto numbers = take(CountIn, header.NumUint32);
  // At the end of the text position is npos, and adding one would wrap it to 0 and read the floats
  // from the start of the body.
  if (position != std::string_view::npos) ++position;
  const auto floats = take(NumberIn<float, ParseReal>, header.NumFloat);
  materialsFactory_->LoadMaterials(numbers, floats);
}

void CallbackInterface::HandleHaldenCallback(std::string_view body) {
  // Stands in for a missing payload, so that the code below can look up keys without a special
  // case. It is static, so values taken from it stay usable.
  static const KeptJson nothing = KeptJson::Parse("{}");
  const KeptJson message = KeptJson::Parse(body);
  const std::string command = (*message)["command"].AsString();
  const JsonValue payload = message->Find("payload").value_or(*nothing);
  if (command == "testDestroyGame" || command == "preloadAssets") {
    if (!localBuild_) return Log::Warn(this, "Only a test page may ask for {0}", command);
    return command == "preloadAssets" ? PreloadForTests(payload) : TestDestroyGame();
  }
  // Asset requests and the test commands are dealt with here and are not passed on to the kit as
  // events.
  if (command == "assetUpdate") return UpdateAsset(payload);
  if (const auto spawner = DebugTextSpawner::Instance()) spawner->SpawnText(command, payload.Compact());
  if (command == "loading") {
    const auto percentage = payload.Find("percentage");
    // Maps the page's 0 to 100 onto the second half of the bar: 40 gives 70, and an event without
    // a percentage gives 50.
    return PostProgressMessage(50 + (percentage ? percentage->AsFloat() / 2 : 0));
  }
  const std::string told = CommunicationWrapper::GetPayload(command, payload);
  Measure(command);
  // The state changes before the kit hears of it, so a handler that reacts to "loaded" with a
  // command finds Loading already false. TellKit comes last because the handler may end the game.
  if (command == "loaded") DoOnLoadActivity(payload.Has("success") && payload["success"].AsBool());
  TellKit(command, told);
}

void CallbackInterface::TestDestroyGame() {
  tovianFiles_->CleanUp();
  soundManager_->Dispose();
  Lumen::App::ReleaseUnused();
  // Lets the next PreloadForTests initialize TovianObjects again; otherwise that happens only on
  // the first one.
  isTovianInitializedForTests_ = false;
}

void CallbackInterface::PreloadForTests(const JsonValue& payload) {
  Preload(payload["serverurl"].AsString(), [this] {
    SendCallbackToTestHarnessLobby("preloadAssetCallback", "{}");
    if (!std::exchange(isTovianInitializedForTests_, true)) TovianObjects::Instance()->Init();
  });
}

void CallbackInterface::UpdateAsset(const JsonValue& payload) {
  const std::string name = payload["asset"].AsString();
  if (!payload["load"].AsBool()) return tovianFiles_->UnloadTovianFile(name);
  const std::string point = "load " + name;
  ProfileManager::Instance().CreateProfilePoint(point, {.group = "deserializer", .report_in_seconds = true});
  const bool isLoaded = tovianFiles_->LoadTovianFile(name);
  ProfileManager::Instance().StopAndReport(point);
  // A copy, so that the loop below doesn't depend on the file store after the first event. A
  // failed load is reported as fatal first, and the single errors follow as not fatal.
  const auto errors = tovianFiles_->LoadingErrors;  // a fatal one ends the game
  if (!isLoaded) FireErrorEvent(Format("Could not load file {0}", name), true);
  for (const std::string& error : errors) FireErrorEvent(error, false);
}

// Also runs for a load that failed: waiting commands are released and the sound comes on, but the
// watchdog isn't started. A "loaded" event without "success" counts as failed.
void CallbackInterface::DoOnLoadActivity(bool success) {
  Loading = false;
  if (success) connection_.WatchdogStart();
  ProfileManager::Instance().StopAndReport(ProfileTaskNames::PostJitToLoad);
  connection_.InformGameLoaded();
  FlushOnLoadQueue();
  soundManager_->SetMasterMute(false);
}

// ---- What the kit is told

// It may end the game, and with it this object. Until the end of the frame that is only silent.
void CallbackInterface::TellKit(const std::string& command, const std::string& payload) const {
  // Calls a copy, because the handler may lead to Dispose, which clears callbackHandler_ while the
  // function is still running.
  if (const auto handler = callbackHandler_) handler(command.c_str(), payload.c_str());
}

void CallbackInterface::PostProgressMessage(float percentage) const {
  TellKit("loading", JsonWriter().BeginObject().Key("percentage").Value(percentage).EndObject().Text());
}

void CallbackInterface::FireErrorEvent(const std::string& message, bool fatal) const {
  TellKit("error", Format(R"({"fatal":{0}, "code":0, "message":{1}})", fatal ? "true" : "false",
                          JsonWriter().Value(message).Text()));
}

void CallbackInterface::Error(const std::string& text) {
  Log::Warn(this, "The game can't go on: {0}", text);
  FireErrorEvent(text, true);
}

// ---- What the page is told

std::string CallbackInterface::SendCommandToGame(const std::string& command, const std::string& parameters,
                                                 bool onLoadCommand) {
  // A command that waits needs no page yet, so a missing page is a failure only for one that would
  // go out at once.
  const bool waits = onLoadCommand || Loading;
  if (!page_ && !waits) {
    Log::Warn(this, "There is no web view for {0}", command);
    return HaldenConnection::FALSE_RETURN;
  }
  const std::string_view name = CommunicationWrapper::GetOutboundCommandName(command);
  // The page has no counterpart for this command. That counts as done, not as a failure.
  if (name.empty()) return HaldenConnection::TRUE_RETURN;
  std::string payload;
  try {
    payload = CommunicationWrapper::GetOutboundPayload(name, parameters);
  } catch (const Exception& refusal) {
    Log::Warn(this, "{0}", refusal.what());
    return HaldenConnection::FALSE_RETURN;
  }
  const bool isOn = payload == "1";
  // Repeating the present state is dropped; the exchange stores the new state and compares the old
  // one in a single step.
  if (command == "setEnabled" && std::exchange(enabledState_, isOn) == isOn) {
    return HaldenConnection::TRUE_RETURN;
  }
  // Keeps the parameters as the kit gave them, not the translated payload, since RepeatCalls sends
  // them through this method again. A later call replaces the earlier one of the same command.
  if (std::ranges::find(LastingCalls, command) != std::end(LastingCalls)) lastCalls_[command] = parameters;
  std::string call = Format("{0}gameClient.legacy.{1}({2})", BaseStringToGame(), name, payload);
  if (waits) {
    QueueOnLoadCommand(std::move(call));
  } else {
    QueueOutboundCommand(std::move(call));
  }
  return HaldenConnection::TRUE_RETURN;
}

void CallbackInterface::RepeatCalls() {
  // Takes a new page to be enabled. A kept call that disables it is therefore sent, while one that
  // enables it is dropped as no change.
  enabledState_ = true;
  // The calls are moved out first because SendCommandToGame writes to lastCalls_ during the loop.
  // They go out as load commands, to wait until the new page can take them.
  for (const auto& [command, parameters] : std::exchange(lastCalls_, {})) {
    SendCommandToGame(command, parameters, true);
  }
}

void CallbackInterface::SendClick(std::int32_t x, std::int32_t y, Lumen::TouchPhase phase) {
  const bool isDown = phase == Lumen::TouchPhase::Began;
  // Only the start and the end of a touch are sent, as button states 0 and 1. Moves are dropped,
  // and so is every touch while the game loads.
  if (Loading || (!isDown && phase != Lumen::TouchPhase::Ended)) return;
  SendUserInputToGame(Format("{{ buttonState: {0}, position: {{ x:{1}, y:{2} }} }}", isDown ? 0 : 1, x, y));
}

void CallbackInterface::SendUserInputToGame(const std::string& text) {
  if (page_) {
    QueueOutboundCommand(Format("{0}gameClient.userInput.onMouseClick({1})", BaseStringToGame(), text));
  }
}

// The parameters are inserted without quotes, so they must be a JavaScript expression such as an
// object literal. Without a page the command is dropped.
void CallbackInterface::SendCommandToTovian(const std::string& command, const std::string& parameters) {
  if (page_) {
    QueueOutboundCommand(
        Format(R"({0}receiveMessage("{1}", {2}))", BaseStringToTovian(), command, parameters));
  }
}

std::string CallbackInterface::SendCallbackToTestHarness(const std::string& command,
                                                         const std::string& parameters,
                                                         std::string_view base) {
  if (page_) {
    QueueOutboundCommand(
        Format(R"({0}{1}("{2}"))", base, CommunicationWrapper::GetOutboundCommandName(command), parameters));
  }
  return "";
}

std::string CallbackInterface::SendCallbackToTestHarnessLobby(const std::string& command,
                                                              const std::string& parameters) {
  return SendCallbackToTestHarness(command, parameters, BaseStringToTestHarnessLobby());
}

// On a local test page the game sits in an iframe, which has to be reached through the document.
// Otherwise it is in the page's own window.
std::string_view CallbackInterface::BaseStringToGame() const {
  return localBuild_ ? R"(document.children[0].getElementsByTagName("iframe")[0].contentWindow.halden.Game.)"
                     : "window.halden.Game.";
}
std::string_view CallbackInterface::BaseStringToTovian() const {
  return localBuild_
             ? R"(document.children[0].getElementsByTagName("iframe")[0].contentWindow.tovian.Native.)"
             : "window.tovian.Native.";
}
std::string_view CallbackInterface::BaseStringToTestHarnessLobby() const {
  return localBuild_ ? "window.lobby." : "window.window.";
}

void CallbackInterface::Flush(std::vector<std::string>& calls) const {
  // Emptied before the page runs them, so that calls queued meanwhile land in the next batch.
  // Without a page the batch is discarded.
  const auto all = std::exchange(calls, {});
  if (page_ && !all.empty()) page_->Run(all);
}

}  // namespace Veltro
