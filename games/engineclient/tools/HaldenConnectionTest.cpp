#include "games/engineclient/tools/HaldenConnectionTest.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "base/Classes.h"
#include "base/Json.h"
#include "core/log/Log.h"
#include "games/engineclient/host/HaldenConnection.h"
#include "games/engineclient/host/IEnginePage.h"
#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/packs/TovianFiles.h"
#include "games/engineclient/render/TovianCamera.h"
#include "games/engineclient/render/TovianSoundManager.h"
#include "games/kit/native/PavexConstants.h"
#include "lumen/debug/DebugGui.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/Object.h"

namespace Veltro {

DESCRIBE(HaldenConnectionTest, (Lumen::Component), (Fps, RecordingMode))

namespace {

using Lumen::RuntimePlatform;

constexpr const char* UsualPort = "3000";
constexpr const char* UsualEnvironment = "local";

std::string PreferenceText(std::string_view key) { return Lumen::Preferences::GetText(key).value_or(""); }

bool IsTablet() {
  const auto width = static_cast<float>(Lumen::Screen::Width());
  const auto height = static_cast<float>(Lumen::Screen::Height());
  const float dotsPerInch = Lumen::Screen::DotsPerInch();
  const float squaredInches = (width * width + height * height) / (dotsPerInch * dotsPerInch);
  return squaredInches > 6.5f && std::max(width, height) < 2 * std::min(width, height);
}

std::string SystemVersion() {
  const std::string& system = Lumen::Facts::OperatingSystem();
  const std::size_t blank = system.rfind(' ');
  const bool isMac = Lumen::App::Platform() == RuntimePlatform::MacEditor;
  return isMac || blank == system.npos ? "UNKNOWN" : system.substr(blank + 1);
}

}  // namespace

// ---- What the lobby would ask

std::string HaldenConnectionTest::MessageFromLobby(const std::string& command, const std::string& payload) {
  if (!HasOwner()) return "";
  if (command == "pavexVersion") {
    return Format(R"({"r":"{0}"})", TovianNativeFactory::TOVIAN_NATIVE_VERSION);
  }
  if (command == "createGame") {
    const KeptJson game = KeptJson::Parse(payload);
    const auto number = [&](std::string_view key) { return static_cast<float>((*game)[key].AsInt()); };
    CreateGame((*game)["game-cache-path"].AsString(), (*game)["clear-game-cache"].AsBool(),
               {number("gameX"), number("gameY"), number("gameWidth"), number("gameHeight")});
  } else if (command == "destroyGame") {
    DestroyGame();
  } else if (callbackInterface_) {
    callbackInterface_->SendCommandToGame(command, payload, false);
  }
  return "";
}

void HaldenConnectionTest::SetCallbackHandler(std::function<void(const char*, const char*)> callback) {
  if (!HasOwner()) return;
  CreateCallbackInterface();
  callbackInterface_->SetCallbackHandler(std::move(callback));
}

void HaldenConnectionTest::CreateCallbackInterface() {
  if (callbackInterface_) return;
  callbackInterface_ =
      MakeRef<CallbackInterface>(*this, Owner().Get<MaterialsFactory>(), Owner().Get<TovianFiles>(),
                                 Owner().Get<TovianSoundManager>(), true);
}

// ---- The page

void HaldenConnectionTest::CreateGame(const std::string& cachePath, bool clearsCache,
                                      const Lumen::Rect& gameView) {
  if (hasPage_) callbackInterface_->TestDestroyGame();  // whose sounds would play on
  const auto files = Owner().Get<TovianFiles>();
  files->GameAssetBasePath = cachePath;
  files->ClearGameCache = clearsCache;
  TovianCamera::Instance()->SetGameViewRectangle(gameView.X, gameView.Y, gameView.Width, gameView.Height);
  CreateCallbackInterface();
  LoadPage(GenerateConnectString(gameView));
}

std::string HaldenConnectionTest::GenerateConnectString(const Lumen::Rect& gameView) {
  const std::string server = PreferenceText("TestHarnessIP");
  const std::size_t colon = server.find(':');
  const std::string port = colon == server.npos ? UsualPort : server.substr(colon + 1);
  std::string environment = PreferenceText("EnvId");
  if (environment.empty()) environment = UsualEnvironment;

  const RuntimePlatform platform = Lumen::App::Platform();
  const bool isAndroid = platform == RuntimePlatform::Android;
  const bool isMobile = isAndroid || platform == RuntimePlatform::IPhone;
  const std::string& model = Lumen::Facts::DeviceModel();
  const std::string agent = Format("{0}-{1}", model, Lumen::Facts::Address());

  std::string url = Format("http://{0}:{1}/env-{2}/tools/test-harness/index.html", server.substr(0, colon),
                           port, environment);
  const auto add = [&url](std::string_view key, const auto& value) { url += Format("{0}{1}", key, value); };
  add("?envName=", environment);
  add("&agentName=", agent);
  add("&browser=", TovianNativeFactory::TOVIAN_NATIVE_VERSION);
  add("&browserVersion=", PreferenceText("PavexVersion"));
  add("&name=", agent);
  add("&os=", isAndroid ? "Android" : isMobile ? "iOS" : Lumen::Facts::OperatingSystem());
  add("&osVersion=", SystemVersion());
  add("&type=", !isMobile ? "Computer" : IsTablet() ? "Tablet" : "Phone");
  add("&client_type=", isAndroid ? "Android" : "iPhone");
  add("&device_type=", IsTablet() ? "tablet" : "phone");
  add("&gameWidth=", gameView.Width);
  add("&gameHeight=", gameView.Height);
  add("&gameX=", gameView.X);
  add("&gameY=", gameView.Y);
  add("&runtime_device=", isAndroid ? "" : "mobile");
  add("&deviceModel", model);
  return url;
}

void HaldenConnectionTest::LoadPage(const std::string& url) {
  const auto page = IEnginePage::Open();
  page->Loaded.Add(this, [this, url](int status) {
    if (status >= 400) return callbackInterface_->Error(Format("The test page's server answers {0}", status));
    callbackInterface_->CompletedGameDownload(url);
  });
  page->Failed.Add(this, [this](const std::string& why) { callbackInterface_->Error(why); });
  page->MessageReceived.Add(this, [this](const std::string& text) { callbackInterface_->Message(text); });
  callbackInterface_->Unprepare();
  callbackInterface_->UpdateWebView(page);
  callbackInterface_->StartedGameDownload(url);
  page->Load(Replace(url, " ", HaldenConnection::URL_SPACE));
  hasPage_ = true;
}

void HaldenConnectionTest::DestroyGame() {
  if (!hasPage_) return;
  Owner().Get<TovianFiles>()->CleanUp();
  Owner().Destroy();
  Lumen::App::ReleaseUnused();
}

// ---- Frames

void HaldenConnectionTest::EachFrame() {
  if (const double seconds = Lumen::FrameTime::Delta(); seconds > 0) Fps = static_cast<float>(1 / seconds);
  const auto finger = Lumen::Input::FirstFinger();
  const auto touch = finger ? finger : Lumen::Input::MouseButton();
  if (!touch) return;
  const Lumen::Vector2 place = TovianCamera::Instance()->ScreenToGamePosition(touch->Position);
  callbackInterface_->SendClick(static_cast<std::int32_t>(place.X), static_cast<std::int32_t>(place.Y),
                                touch->Phase);
}

void HaldenConnectionTest::WhenDebugGui() {
  if (!Lumen::DebugGui::Button({0, 0, 100, 100}, "test")) return;
  CreateGame(PavexConstants::GameCachePath(), false,
             {0, 0, static_cast<float>(Lumen::Screen::Width()), static_cast<float>(Lumen::Screen::Height())});
}

// ---- Its life

void HaldenConnectionTest::WhenCreated() {
  Lumen::App::MemoryLow.Add(this, [this] {
    Log::Warn(this, "Received low memory warning");
    Lumen::App::ReleaseUnused();
  });
}

// Whoever calls may be on its way back through the bridge.
void HaldenConnectionTest::WhenDestroyed() {
  if (!callbackInterface_) return;
  callbackInterface_->Dispose();
  Lumen::Frames::Current().KeepToEndOfFrame(std::exchange(callbackInterface_, nullptr).Shared());
}

}  // namespace Veltro
