#pragma once

#include <gtest/gtest.h>

#include <algorithm>

#include "app/lobby/start/PreloaderPresenter.h"
#include "base/ProcessState.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/app/IApplicationModel.h"
#include "framework/mvp/IModelLocator.h"
#include "framework/statemachine/IStateMachine.h"
#include "framework/ui/device/DeviceFamilyModifiers.h"
#include "lumen/device/App.h"
#include "lumen/device/Java.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/drawing/Painter.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/TestFrames.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/TestFinger.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/services/BackendServer.h"
#include "sandbox/services/TestRules.h"
#include "sandbox/services/world/Accounts.h"
#include "sandbox/services/world/Clubs.h"
#include "sandbox/services/world/Missions.h"
#include "sandbox/services/world/Notices.h"
#include "startup/Sandbox.h"

namespace Veltro {

// The test says what time it is before the app starts.
struct OwnTime {
  TestClock clock;
};

// The app with its real content and the sandbox, from the first scene on until the lobby, a question of the
// house, the landing screen, the daily wheel, a campaign, a league's prize, an unfinished purchase or an
// error shows.
class AppTest : public testing::Test {
 protected:
  enum class Player {
    Member,    // in the first club. No mission pays until a test clears that, and then at once.
    Newcomer,  // in no club, with missions whose rewards wait
    Stranger   // who starts the app for the first time, and is greeted with all that the house has
  };

  // Unless the test says otherwise, the player has turned the wheel today.
  explicit AppTest(bool wheelWaits = true, Player player = Player::Member)
      : wheelWaits(wheelWaits), player(player) {
    Lumen::App::Folders paths = Lumen::App::Paths();
    paths.Packaged = packaged;
    Start(paths);
  }
  ~AppTest() override {
    Lumen::Screen::Close();
    sandbox.reset();
    ResetForTests();  // what the app writes at its end goes into the test's folders
  }

  void Start(const Lumen::App::Folders& paths) {
    Lumen::App::SetPaths(paths);
    Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
    Lumen::Screen::Open(1280, 720, false);
    if (std::getenv("PICTURES")) {
      Lumen::Screen::Painter()->Mistaken = [](const Lumen::Rect& where) {
        ADD_FAILURE() << "This frame isn't as if painted whole: " << Lumen::ToText(where);
      };
    } else {
      Lumen::Screen::DrawOnlyCaptures();
    }
    PreloaderPresenter::Patience = TimeSpan::FromMinutes(2);  // the machine may be busy
    sandbox.emplace(ApplicationConfigurationStorage::Instance());
    sandbox->Backend().Change([this](BackendWorld& world) {
      world.Keep<BonusRules>().WheelWaits = wheelWaits;
      if (!world.Accounts.empty()) return;  // a test may have cleared these
      SetTestRules(world);
      if (player == Player::Stranger) return;
      world.Keep<CampaignRules>().AreOff = true;
      world.Keep<AccountRules>().AreSettled = true;
      if (player == Player::Newcomer) return;
      world.Keep<ClubRules>().FirstClub = 1;
      world.Keep<MissionRules>() = {.AreOff = true, .Wait = false};
    });
    Lumen::World::Load(0);
    Lumen::StepUntil([] {
      if (!Lumen::World::FindRoot("Canvas")) return false;
      const auto errors = Find("Errors");
      return IsInLobby() ||
             std::ranges::any_of(WhatWaits, [](const char* path) { return bool(Find(path)); }) ||
             (errors && errors->ChildCount() > 0);
    });
  }

  // What a start can end at, before the lobby is free.
  static constexpr const char* WhatWaits[] = {
      "Popup/Popup_GDPR",           "Popup/Popup_PlayerNotices",
      "Screen/View_Landing",        "Popup/Popup_DailyWheel",
      "Popup/Popup_LiveOpsDisplay", "Popup/Popup_LiveOpsFormDisplay",
      "Popup/Popup_ManualBonus",    "Popup/Popup_SocialConnectBonus",
      "Popup/Popup_Tutorial",       "Popup/Popup_UserRemovedFromClub",
      "Popup/Popup_RewardedAdvert", "Alert/Popup_PaymentResumptionRequired",
      "Message/Popup_LeagueReward", "Message/Popup_ClubTournamentReward"};

  // And can press its buttons.
  static bool IsInLobby() {
    const auto models = Lumen::World::Find<IModelLocator>();
    if (!models) return false;
    const auto application = models->Get<IApplicationModel>();
    return application->CurrentLocation().Value() == "Lobby" && application->UIEnabled().Value();
  }

  // As after the end of the process, when this has happened meanwhile.
  void StartAgain(const std::function<void()>& change = [] {}) {
    const Lumen::App::Folders paths = Lumen::App::Paths();
    sandbox.reset();
    ResetForTests();
    change();
    Start(paths);
  }

  static void PressBack() {
    Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Key, .Key = Lumen::Key::Escape});
    Lumen::World::Step(0.02);
  }

  // From another app, such as "campaign=209".
  static void FollowLink(const std::string& link) {
    Lumen::Preferences::SetText("launchUrl", link);
    Lumen::App::SetPaused(true);
    Lumen::App::SetPaused(false);
  }

  static void Wait(double seconds) {
    for (; seconds > 0; seconds -= 0.1) Lumen::World::Step(0.1);
  }
  static void WaitFor(const std::string& screen,
                      const std::source_location& caller = std::source_location::current()) {
    Lumen::StepUntil([&] { return Find(screen).operator bool(); }, 0.02, caller);
  }
  // In earnest: the app waits ten seconds for the backend, and here they would be over at once.
  static void WaitForConsent() {
    Lumen::StepUntil(
        [] {
          std::this_thread::sleep_for(std::chrono::milliseconds(1));
          return Find("Popup/Popup_GDPR").operator bool();
        },
        0.001);
  }

  void WatchStates() {
    Lumen::World::Find<IStateMachine>()->TransitionEnded.Add(
        [this](const Ref<StateInfo>& state, const auto&) { entered.push_back(state->Name()); });
  }
  // To the lobby, which has been left since then.
  void WaitForReturn() {
    Lumen::StepUntil([this] { return !entered.empty() && entered.back() == "Lobby" && IsInLobby(); });
  }

  template <class T>
  static Lumen::Handle<T> Get() {
    return Lumen::World::Find<IModelLocator>()->Get<T>();
  }

  // On a layer of the canvas.
  static Lumen::Handle<Lumen::Object> Find(const std::string& path) {
    return Lumen::World::FindRoot("Canvas")->Find(path);
  }

  // With PICTURES=folder in the environment, writes what the player sees.
  static void Picture(const std::string& name) {
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    std::filesystem::create_directories(folder);
    Lumen::Screen::Capture()->SavePng(std::filesystem::path(folder) / (name + ".png"));
  }

  // Looks on a wide phone, on a tablet, and on the screen that tests have. Screens fit themselves in when
  // they open. What family a device belongs to is known from its start on.
  template <class Look>
  static void OnEachScreen(const Look& look) {
    const DeviceFamily family = DeviceFamilyModifier::CurrentDeviceFamily;
    for (const auto& [width, height] : {std::pair(1600, 720), {1024, 768}, {1280, 720}}) {
      Lumen::Screen::SetResolution(width, height);
      DeviceFamilyModifier::CurrentDeviceFamily =
          width > 2 * height ? DeviceFamily::AndroidWidePhone : family;
      Wait(.5);
      look(Format("{0}x{1}", width, height));
    }
  }

  // Whether what lies below a layer is dimmed.
  static bool IsDimmedBelow(const std::string& layer) {
    return Find(layer + "Shade")->Get<Lumen::Image>()->Enabled();
  }

  const std::filesystem::path packaged = Lumen::App::Paths().Packaged;  // those of this build
  const Lumen::TestFolders folders;
  const bool wheelWaits;
  const Player player;
  std::optional<Sandbox> sandbox;
  Lumen::TestLog log;
  Lumen::TestFinger finger;
  std::vector<std::string> entered;  // states, since WatchStates
};

}  // namespace Veltro
