/*
 * Takes a game from the kit's createGame to a running page, and clears it away again at the end. A
 * request is parsed, its files are preloaded, and only then is the page opened, at an address made
 * from the same configuration. From then on each frame brings the page touches and queued calls.
 * Two timers look for a page that has gone quiet: silentSince_ until the game has loaded, and the
 * watchdog routine if the configuration wants it. SetCallbackHandler has to come before
 * createGame, since it makes the CallbackInterface through which page and kit talk.
 */
#include "games/engineclient/host/HaldenConnection.h"

#include "base/Clock.h"
#include "core/log/Log.h"
#include "games/engineclient/IGameTouchArea.h"
#include "games/engineclient/host/IEnginePage.h"
#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/packs/TovianFiles.h"
#include "games/engineclient/render/TovianCamera.h"
#include "games/engineclient/render/TovianObjects.h"
#include "games/engineclient/render/TovianSoundManager.h"
#include "games/engineclient/tools/ProfileManager.h"
#include "lumen/device/App.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/EventSystem.h"

namespace Veltro {
namespace {

constexpr std::string_view Script = "frontend.js";  // what the backend names
constexpr std::string_view Page = "mobile.html";    // what shows it

bool IsOn(const JsonValue& game, std::string_view key) { return game.Has(key) && game[key].AsBool(); }

std::string GetServerUrl(const std::string& url) {
  const std::size_t script = url.find(Script);
  return script == std::string::npos || script == 0 ? url : url.substr(0, script - 1);
}

std::string GetPageUrl(const std::string& url) {
  return url.find(Script) == std::string::npos ? Format("{0}/{1}", url, Page) : Replace(url, Script, Page);
}

std::string GetDeviceString(const JsonValue& game) {
  // A device that is named wins over one judged by its size. If either side is absent, the camera
  // decides by itself.
  if (game.Has("device")) return game["device"].AsString();
  const auto side = [&](std::string_view key) { return static_cast<std::int32_t>(game[key].AsDouble()); };
  const bool isPhone = game.Has("deviceWidth") && game.Has("deviceHeight")
                           ? TovianCamera::IsPhoneFromDimensions(side("deviceWidth"), side("deviceHeight"))
                           : TovianCamera::IsPhone();
  return isPhone ? "phone" : "tablet";
}

// Older games don't know that -1 stands for no limit.
std::int32_t FixUpBetLevel(std::int32_t level, std::int32_t limit) {
  // With a 3.0 manifest the lowest level -1 becomes 0 and the highest becomes 9, the limits that
  // GenerateConnectString passes. From 3.1 on, -1 goes to the page as it is.
  return level == -1 && !TovianNativeFactory::MANIFEST_VERSION.MatchesOrExceeds(3, 1) ? limit : level;
}

// An absent list is an empty one.
template <class Write>
std::string ListOf(const JsonValue& game, std::string_view key, const Write& write) {
  std::vector<std::string> items;
  if (const auto list = game.Find(key)) {
    for (const JsonValue item : list->EachItem()) items.push_back(ToText(write(item)));
  }
  return Format("[{0}]", Join(items, ","));
}

}  // namespace

// ---- What the kit asks

std::string HaldenConnection::MessageFromLobby(const std::string& command, const std::string& payload) {
  if (!HasOwner()) return FALSE_RETURN;  // another connection may have its game by now
  if (command == "pavexVersion") {
    return Format(R"({"r":"{0}"})", TovianNativeFactory::TOVIAN_NATIVE_VERSION);
  }
  if (command == "createGame") return HandleCreateGameRequest(payload, false);
  if (command == "destroyGame") return TovianNativeFactory::Destroy() ? TRUE_RETURN : FALSE_RETURN;
  return callbackInterface_ ? callbackInterface_->SendCommandToGame(command, payload, false) : FALSE_RETURN;
}

void HaldenConnection::SetCallbackHandler(std::function<void(const char*, const char*)> callback) {
  if (!HasOwner()) return;
  callbackHandler_ = std::move(callback);
  // The interface is made at the first call, and again after a Dispose has dropped it. While it
  // lives, another call only exchanges the handler and the recording flag, and a running game goes
  // on.
  if (!callbackInterface_) {
    callbackInterface_ =
        MakeRef<CallbackInterface>(*this, Owner().Get<MaterialsFactory>(), Owner().Get<TovianFiles>(),
                                   Owner().Get<TovianSoundManager>());
  }
  callbackInterface_->Recording = recordingMode_;
  callbackInterface_->SetCallbackHandler(callbackHandler_);
}

std::string HaldenConnection::HandleCreateGameRequest(const std::string& payload, bool fastWebkitReload) {
  if (const auto window = OnScreenDebug::Instance()) window->Clear();
  ProfileManager::Instance().CreateProfilePoint(ProfileTaskNames::CompleteLoadTime);
  if (!callbackInterface_) {
    Log::Warn(this, "SetCallbackHandler has to be called before createGame");
    return "";
  }
  // A cached configuration means that a game was created before. EndGame drops its interface, so
  // the new game gets a fresh one with the same handler. A fast reload skips this, because the
  // interface holds the calls that the new page must hear again.
  if (!fastWebkitReload && !cachedInitData_.empty()) {
    EndGame();
    SetCallbackHandler(callbackHandler_);
  }
  // In a fast reload payload refers to cachedInitData_ itself. A std::string may be assigned to
  // itself.
  cachedInitData_ = payload;
  const KeptJson game = KeptJson::Parse(payload);
  const auto files = Owner().Get<TovianFiles>();
  files->GameAssetBasePath = (*game)["game-cache-path"].AsString();
  files->ClearGameCache = (*game)["clear-game-cache"].AsBool();
  enableWatchdogTimer_ = IsOn(*game, "watchdog-timer");
  autoRecoverLostWebkit_ = IsOn(*game, "webkit-autorecovery");
  ShowGame(*game);

  callbackInterface_->Loading = true;
  if (fastWebkitReload) {
    // No setMuted from the configuration here: the kit may have changed the sound since, and the
    // repeated calls bring its last state.
    callbackInterface_->RepeatCalls();
    LoadGame(GenerateConnectString(*game));
  } else {
    // As an on-load command it waits until the game has loaded, ahead of what the kit asks in the
    // meantime.
    callbackInterface_->SendCommandToGame("setMuted", Format("[{0}]", IsOn(*game, "muted")), true);
    ProfileManager::Instance().CreateProfilePoint(ProfileTaskNames::TovianFilesDownload);
    // The address is made only once the files are there, because FixUpBetLevel needs the version
    // from the manifest. The lambda holds game by value, so the parsed configuration outlives this
    // call.
    callbackInterface_->Preload(GetServerUrl((*game)["halden-url"].AsString()),
                                game->Has("gameName") ? game->TextOf("gameName") : "unknown",
                                [this, game] { LoadGame(GenerateConnectString(*game)); });
  }
  return TRUE_RETURN;
}

void HaldenConnection::ShowGame(const JsonValue& game) {
  const auto number = [&](std::string_view key) { return static_cast<float>(game[key].AsInt()); };
  if (const auto camera = TovianCamera::Instance()) {
    camera->IsPortrait = number("gameWidth") < number("gameHeight");
    camera->SetGameViewRectangle(number("gameX"), number("gameY"), number("gameWidth"), number("gameHeight"));
    camera->Camera->Depth = game.Has("camera-depth") ? number("camera-depth") : 0;
  }
  TovianObjects::Instance()->Init();
}

std::string HaldenConnection::GenerateConnectString(const JsonValue& game) const {
  std::vector<std::string> query;
  const auto add = [&](std::string_view key, const auto& value) {
    query.push_back(Format("{0}={1}", key, value));
  };
  const auto number = [](const JsonValue& value) { return value.AsLong(); };
  add("server_host", game["service-url"].AsString());
  add("game_session_id", game["game-session-id"].AsString());
  add("platform_account_id", game["player-id"].AsLong());
  add("game_id", game["game-id"].AsUnsigned());
  add("client_type", game["client"].AsString());
  add("device_type", GetDeviceString(game));
  // The page learns the fixed size that it renders at, with its origin at 0. The rectangle on the
  // screen goes to the camera instead, in ShowGame.
  add("gameWidth", TovianCamera::InternalRenderWidth);
  add("gameHeight", TovianCamera::InternalRenderHeight);
  add("gameX", 0);
  add("gameY", 0);
  add("bets", game["bets"].Compact());
  add("betIndex", game["betIndex"].AsUnsigned());
  add("minBetLevel", FixUpBetLevel(game["minBetLevel"].AsInt(), 0));
  add("maxBetLevel", FixUpBetLevel(game["maxBetLevel"].AsInt(), 9));
  add("balance", game["balance"].AsLong());
  add("clearRecoveryData", game["clearRecoveryData"].AsBool());
  add("runtime_device", "");
  add("jackpotLevels", ListOf(game, "jackpotLevels", number));
  add("jackpotTickerLevels", ListOf(game, "jackpotTickerLevels", number));
  // Milliseconds become whole seconds, cut towards zero: 60000 gives 60, 1500 gives 1 and -1500
  // gives -1.
  add("jackpotTickingIntervals", ListOf(game, "jackpotTickingIntervals", [](const JsonValue& milliseconds) {
        return milliseconds.AsLong() / 1000;
      }));
  // The quotes are encoded here already, since LoadGame replaces nothing but spaces.
  add("jackpotTypes", ListOf(game, "jackpotTypes",
                             [](const JsonValue& type) { return Format("%22{0}%22", type.AsString()); }));
  if (game.Has("variation")) add("variation", game["variation"].AsString());
  return Format("{0}?{1}", GetPageUrl(game["halden-url"].AsString()), Join(query, "&"));
}

// ---- The page

void HaldenConnection::LoadGame(const std::string& url) {
  ProfileManager::Instance().StopAndReport(ProfileTaskNames::TovianFilesDownload);
  ProfileManager::Instance().CreateProfilePoint(ProfileTaskNames::WebKitInit);
  const auto page = IEnginePage::Open();
  // The listeners are added before the page begins to load, so that they miss none of its events.
  page->Loaded.Add(this, [this, url](int status) {
    if (status >= 400) return Fail(Format("The game's page answers {0}", status));
    if (!silentSince_) silentSince_ = Clock::Current().Steady();  // a page may load itself again
    callbackInterface_->CompletedGameDownload(url);
  });
  page->Failed.Add(this, &HaldenConnection::Fail);
  page->MessageReceived.Add(this, [this](const std::string& text) { callbackInterface_->Message(text); });
  callbackInterface_->UpdateWebView(page);
  callbackInterface_->StartedGameDownload(url);
  silentSince_.reset();
  // While a page loads, the browser itself sees to it that this ends. It may have to start first.
  if (url.starts_with("http")) {
    page->Load(Replace(url, " ", URL_SPACE));
  } else {
    // Without a web address nothing is loaded, so no Loaded would start the count. Started here,
    // it leads to Fail once LongestSilence is over.
    silentSince_ = Clock::Current().Steady();
  }
  ProfileManager::Instance().StopAndReport(ProfileTaskNames::WebKitInit);
}

void HaldenConnection::InformGameLoaded() {
  silentSince_.reset();
  ProfileManager::Instance().StopAndReport(ProfileTaskNames::CompleteLoadTime);
}

void HaldenConnection::Fail(const std::string& why) {
  // Both timers end before the error goes out, so that neither reports a second one. The kit may
  // destroy the game from within Error, so nothing may follow that call.
  silentSince_.reset();
  StopWatchdogTimer();
  callbackInterface_->Error(why);
}

void HaldenConnection::EachFrame() {
  HandleTouches();
  // silentSince_ is set only while there is an interface, as Dispose clears both. Fail relies on
  // that, for it doesn't check.
  if (silentSince_ && Clock::Current().Steady() - *silentSince_ >= LongestSilence) {
    Fail("The game's page keeps silent");
  }
}

// All calls of a frame reach the page together.
void HaldenConnection::AfterUpdates() {
  if (callbackInterface_) callbackInterface_->FlushOutboundQueue();
}

// In the background there is no frame that would tell the page to pause, and its silence there is none.
void HaldenConnection::WhenAppPaused(bool) {
  if (callbackInterface_) callbackInterface_->FlushOutboundQueue();
  // This runs on the way back too, so the time in the background doesn't count: after an hour
  // there the page has its full 30 seconds again.
  if (silentSince_) silentSince_ = Clock::Current().Steady();
}

// ---- Fingers

void HaldenConnection::HandleTouches() {
  const auto finger = Lumen::Input::FirstFinger();
  const auto touch = finger ? finger : Lumen::Input::MouseButton();
  if (!touch) return;
  if (touch->Phase == Lumen::TouchPhase::Began) {
    // Where the finger goes down decides for the whole gesture. A drag that begins on a button
    // never reaches the game, and one that begins on the game stays with it even above a button.
    const auto hit = Lumen::EventSystem::HitAt(touch->Position);
    touchesGame_ = !hit || hit->Get<IGameTouchArea>();
  }
  if (touchesGame_) ProcessTouch(touch->Position, touch->Phase);
}

void HaldenConnection::ProcessTouch(Lumen::Vector2 position, Lumen::TouchPhase phase) const {
  if (!callbackInterface_) return;
  // On a screen of 1280 x 800 that the game fills with 1680 x 1050, (320, 400) becomes (420, 525).
  // The casts below cut off fractions.
  const Lumen::Vector2 place = TovianCamera::Instance()->ScreenToGamePosition(position);
  callbackInterface_->SendClick(static_cast<std::int32_t>(place.X), static_cast<std::int32_t>(place.Y),
                                phase);
}

// ---- Whether the page still lives

void HaldenConnection::WatchdogStart() {
  if (!enableWatchdogTimer_) return;
  // A second start replaces the routine that runs, so two never watch at once.
  StopWatchdogTimer();
  watchdogTimer_ = StartRoutine(StartWatchdogTimer());
}

void HaldenConnection::WatchdogKick() {
  receivedContact_ = true;
  // Contact moves the count on but never starts it: once the game has loaded, only the watchdog
  // measures silence.
  if (silentSince_) silentSince_ = Clock::Current().Steady();
}

Lumen::Routine HaldenConnection::StartWatchdogTimer() {
  do {
    // Contact counts for the window in which it comes. The loss is therefore noticed between 5 and
    // 10 seconds after the last kick: one just after a window begins still earns the whole next
    // window.
    receivedContact_ = false;
    co_yield Lumen::Seconds{WATCHDOG_TIMEOUT};
  } while (receivedContact_ || !callbackInterface_);
  // The handle is cleared first because Fail calls StopWatchdogTimer, which would otherwise stop
  // the very routine that is running here.
  watchdogTimer_ = {};
  if (autoRecoverLostWebkit_) {
    HandleWebviewRecovery();
  } else {
    Fail("Connection to webkit instance lost");
  }
}

void HaldenConnection::HandleWebviewRecovery() {
  // Unlike EndGame, this keeps the interface with the calls it remembers. The old page is let go
  // before the cached configuration opens a new one.
  callbackInterface_->Unprepare();
  callbackInterface_->UpdateWebView(nullptr);
  TovianObjects::Instance()->SetFastReloadPending();
  Owner().Get<TovianSoundManager>()->Dispose();
  Owner().Get<TovianFiles>()->ResetRefsForFastReload();
  HandleCreateGameRequest(cachedInitData_, true);
}

// ---- Its life

void HaldenConnection::WhenCreated() {
  Lumen::App::Paused.Add(this, &HaldenConnection::WhenAppPaused);
  Lumen::App::MemoryLow.Add(this, &HaldenConnection::HandleLowMemoryWarning);
}

void HaldenConnection::HandleLowMemoryWarning() {
  Log::Warn(this, "Received low memory warning");
  Lumen::App::ReleaseUnused();
}

void HaldenConnection::EndGame() {
  Owner().Get<TovianFiles>()->CleanUp();
  Owner().Get<TovianSoundManager>()->Dispose();
  Dispose();
  // This comes last, when files, sounds and page have been let go and can be released.
  Lumen::App::ReleaseUnused();
}

// Whoever calls may be on its way back through the bridge.
void HaldenConnection::Dispose() {
  StopWatchdogTimer();
  silentSince_.reset();
  if (!callbackInterface_) return;
  callbackInterface_->Dispose();
  // The member is emptied at once, so whatever runs later in this frame finds no interface, while
  // the object itself lives until the frame ends.
  Lumen::Frames::Current().KeepToEndOfFrame(std::exchange(callbackInterface_, nullptr).Shared());
}

}  // namespace Veltro
