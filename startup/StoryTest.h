#pragma once

#include <atomic>
#include <iostream>
#include <map>
#include <set>
#include <sstream>

#include "app/economy/IUserModel.h"
#include "lumen/device/Memory.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/web/TestPage.h"
#include "platform/device/facts/DeviceOwner.h"
#include "startup/MachineTest.h"

namespace Veltro {

// Runs as the clock before, and is ahead of it.
class LaterClock final : public Clock {
 public:
  void Advance(TimeSpan length) { ahead_ += length.Ticks(); }

  DateTime UtcNow() override { return place_.Before().UtcNow() + TimeSpan::FromTicks(ahead_); }
  TimeSpan UtcOffset(DateTime utc) override { return place_.Before().UtcOffset(utc); }
  TimeSpan Steady() override { return place_.Before().Steady(); }
  void Sleep(TimeSpan length) override { place_.Before().Sleep(length); }
  TimerId StartTimer(TimeSpan delay, std::function<void()> due) override {
    return place_.Before().StartTimer(delay, std::move(due));
  }
  void StopTimer(TimerId timer) override { place_.Before().StopTimer(timer); }

 private:
  std::atomic<std::int64_t> ahead_ = 0;
  const ClockInPlace place_{*this};
};

struct PassingTime {
  LaterClock clock;
};

// Plays an evening from a story: lines such as "press Canvas/Popup/Popup_Shop/Panel/CloseButton", "type Mary"
// or "cut /api/settle_bet". What can't be done at that moment is left out, so a story stays one without some
// of its lines.
class StoryTest : private PassingTime, public MachineTest {
 public:
  static bool IsStep(const std::string& line) { return Steps().contains(line.substr(0, line.find(' '))); }

 protected:
  StoryTest() : MachineTest(false, Player::Stranger) { Prepare(); }

  // Says each step before it takes it, so that what a process has said before it died is a story, too.
  // Whatever is no step means nothing.
  void Do(const std::string& line) {
    if (!IsStep(line)) return;
    std::cout << line << std::endl;
    const std::string late = std::exchange(late_, "");
    const auto blank = line.find(' ');
    (this->*Steps().at(line.substr(0, blank)))(blank == std::string::npos ? "" : line.substr(blank + 1));
    if (!late.empty()) WaitForLateAnswers(late);
    if (!line.starts_with("hasten ")) Within(.5, [] { return false; });
    ReportNeedlessError();
  }

  // What a finger reaches, each by its path.
  static std::map<std::string, Lumen::Handle<Lumen::Object>> Reachable() {
    std::map<std::string, Lumen::Handle<Lumen::Object>> found;
    for (const auto& control : Lumen::World::FindAll<Lumen::Selectable>()) {
      if (!control->TakesInput()) continue;
      const Lumen::Handle<Lumen::Object> object = &control->Owner();
      const Lumen::Vector2 middle = Lumen::TestFinger::MiddleOf(object);
      if (!Lumen::Rect{0, 0, static_cast<float>(Lumen::Screen::Width()),
                       static_cast<float>(Lumen::Screen::Height())}
               .Contains(middle)) {
        continue;
      }
      const auto hit = Lumen::EventSystem::HitAt(middle);
      if (hit && hit->IsBelow(*object)) found.emplace(PathOf(*object), object);
    }
    return found;
  }

  // In the lobby, with nothing above it.
  static bool IsAtHome() {
    return IsInLobby() && Find("Screen/View_Lobby") && Find("Popup")->ChildCount() == 0 && !IsErrorShown();
  }

 private:
  using Step = void (StoryTest::*)(const std::string& details);
  static const std::map<std::string, Step>& Steps() {
    static const std::map<std::string, Step> steps{
        {"press", &StoryTest::PressControl},  {"twice", &StoryTest::PressTwice},
        {"hasten", &StoryTest::PressHastily}, {"touch", &StoryTest::Touch},
        {"drag", &StoryTest::Drag},           {"type", &StoryTest::Type},
        {"back", &StoryTest::GoBack},         {"wait", &StoryTest::WaitSome},
        {"play", &StoryTest::PlayGame},       {"follow", &StoryTest::Follow},
        {"cut", &StoryTest::Cut},             {"refuse", &StoryTest::Refuse},
        {"stop", &StoryTest::StopService},    {"empty", &StoryTest::AnswerEmpty},
        {"garble", &StoryTest::Garble},       {"delay", &StoryTest::Delay},
        {"hold", &StoryTest::HoldCall},       {"release", &StoryTest::ReleaseCall},
        {"offline", &StoryTest::GoOffline},   {"online", &StoryTest::GoOnline},
        {"fill", &StoryTest::FillDisk},       {"free", &StoryTest::FreeDisk},
        {"leave", &StoryTest::LeaveApp},      {"restart", &StoryTest::Restart},
        {"kill", &StoryTest::Kill},           {"later", &StoryTest::StartLater},
        {"double", &StoryTest::DoublePushes}, {"house", &StoryTest::ChangeHouse},
        {"join", &StoryTest::JoinClub},       {"home", &StoryTest::GoToLobby},
        {"explore", &StoryTest::Explore},     {"check", &StoryTest::Check}};
    return steps;
  }

  static void Note(const std::string& what) { std::cout << "  " << what << std::endl; }
  // The first fault ends the evening.
  static void Report(const std::string& fault) {
    if (HasFailure()) return;
    Picture("Fault");
    ADD_FAILURE() << fault;
  }

  static std::string WhatIsShown() {
    std::string all;
    for (const char* layer : {"Screen", "Popup", "Alert", "Message", "Errors"}) {
      const auto found = Find(layer);
      if (!found) continue;
      for (const auto& child : found->Children()) all += Format(" {0}/{1}", layer, child->Name());
    }
    return all;
  }
  static std::string ErrorText() {
    std::string text;
    for (const auto& label : Find("Errors")->GetAllBelow<Lumen::Label>()) text += label->Text() + " | ";
    return text;
  }

  void ReportNeedlessError() const {
    if (!IsErrorShown() || isTroubled_) return;
    Report("The app wants to start anew for no reason: " + ErrorText() + error_);
  }

  // Those of one name are counted: "Row", "Row#2".
  static std::string PathOf(const Lumen::Object& object) {
    const auto above = object.Parent();
    if (!above) return object.Name();
    int number = 0;
    for (const auto& child : above->Children()) {
      number += child->Name() == object.Name();
      if (child->Id() == object.Id()) break;
    }
    return PathOf(*above) + "/" + object.Name() + (number > 1 ? "#" + std::to_string(number) : "");
  }

  void Prepare() {
    Lumen::App::SetOpener("true");
    Lumen::EngineLog::Received.Add([](const std::string& line, const std::string&, Lumen::LogKind kind) {
      if (kind == Lumen::LogKind::Warning || kind == Lumen::LogKind::Log) return;
      error_ = line.substr(0, line.find('\n'));
      Note("Error: " + error_);
    });
    // Whatever went wrong before is over with it.
    Get<IApplicationModel>()->RestartRequired.Add([this] { isTroubled_ = isTroubled_ && !isMended_; });
  }

  // Whether it comes to that in so many seconds. Servers have as much time as a player's would.
  template <class Condition>
  static bool Within(double seconds, const Condition& holds) {
    for (; seconds > 0; seconds -= .05) {
      if (holds()) return true;
      Lumen::World::Step(.05);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return holds();
  }

  // The same for what only fails when it never comes to that, on however busy a machine.
  template <class Condition>
  static bool InTheEnd(const Condition& holds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!Within(1, holds) && std::chrono::steady_clock::now() < end) {
    }
    return holds();
  }

  // ---- What players do

  void PressControl(const std::string& path) { PressAt(path, 1); }
  void PressHastily(const std::string& path) { PressAt(path, 1); }  // the next step follows at once
  void PressTwice(const std::string& path) { PressAt(path, 2); }  // however fast the first press works
  void PressAt(const std::string& path, int times) {
    std::map<std::string, Lumen::Handle<Lumen::Object>> controls;
    if (!Within(2, [&] { return (controls = Reachable()).contains(path); })) return Note("It isn't there");
    if (path.find("/ScrollerContent/") != std::string::npos) games_.insert(path.substr(path.rfind('/') + 1));
    const Lumen::Vector2 middle = Lumen::TestFinger::MiddleOf(controls.at(path));
    for (; times > 0; --times) finger.Tap(middle);
  }
  static std::vector<Lumen::Vector2> Places(const std::string& text) {
    std::istringstream numbers(text);
    std::vector<Lumen::Vector2> places;
    for (Lumen::Vector2 place; numbers >> place.X >> place.Y;) places.push_back(place);
    return places;
  }
  void Touch(const std::string& places) {
    for (const auto& place : Places(places)) finger.Tap(place);
  }
  void Drag(const std::string& places) {
    const auto way = Places(places);
    if (way.empty()) return;
    finger.Down(way[0]);
    for (const auto& place : way) finger.MoveTo(place);
    finger.Up();
  }
  void Type(const std::string& text) {
    Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Text, .Text = text});
  }
  void GoBack(const std::string&) { PressBack(); }
  void WaitSome(const std::string& seconds) { Wait(std::stod(seconds)); }
  // With the smallest bet.
  void PlayGame(const std::string& game) {
    if (!IsAtHome()) return Note("The lobby isn't open");
    games_.insert(game);
    if (!FindBelow(Strip(), game)) Tap("Screen/View_LobbyCategories/Tabs/All");
    Within(3, [&] { return IsAtHome() && FindBelow(Strip(), game); });
    const auto tile = IsAtHome() ? BringTile(game) : nullptr;
    if (!tile) return Note("It isn't there");
    finger.Tap(tile);
    if (!Within(5, [] { return Find("Popup/Popup_GameInfoScroller").operator bool(); })) return;
    Wait(1);
    const auto bets = Bets();
    if (!bets.empty()) Bet(bets.back());
    InTheEnd([] { return Find("Screen/View_Game") || IsErrorShown(); });
  }
  void Follow(const std::string& link) { FollowLink(link); }
  void LeaveApp(const std::string& seconds) {
    Lumen::App::SetPaused(true);
    Lumen::World::Step(std::stod(seconds));
    Lumen::App::SetPaused(false);
  }
  void Restart(const std::string&) { Get<IApplicationModel>()->RestartApplication(); }
  void Kill(const std::string&) { StartLater("0"); }
  void StartLater(const std::string& hours) {
    FreeDisk({});
    StartAgain([&] { clock.Advance(TimeSpan::FromHours(std::stod(hours))); });
    Prepare();
    isOffline_ = false;
  }

  // ---- What happens to them

  void Cut(const std::string& call) {
    sandbox->Network().CutNext(call, 1);
    isTroubled_ = true;
  }
  void AnswerNext(const std::string& call, int times, const ServerAnswer& answer) {
    for (; times > 0; --times) sandbox->Network().AnswerNext(call, answer);
    isTroubled_ = true;
  }
  void Refuse(const std::string& call) { AnswerNext(call, 6, {.Status = 503}); }
  void StopService(const std::string& call) { AnswerNext(call, 1000, {.Status = 503}); }  // until the check
  void AnswerEmpty(const std::string& call) { AnswerNext(call, 1, {.Body = "{}"}); }
  void Garble(const std::string& call) { AnswerNext(call, 1, {.Body = R"({"user":{"bal)"}); }
  // What the next step asks there is answered after 25 seconds, for which the player waits.
  void Delay(const std::string& call) {
    HoldCall(call);
    late_ = call;
  }
  void WaitForLateAnswers(const std::string& call) {
    for (int frame = 0; frame < 500; ++frame) {
      Lumen::World::Step(.05);
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
    ReleaseCall(call);
  }
  void HoldCall(const std::string& call) {
    sandbox->Network().Hold(call);
    isTroubled_ = true;
  }
  void ReleaseCall(const std::string& call) { sandbox->Network().Release(call); }
  void GoOffline(const std::string&) {
    if (!std::exchange(isOffline_, true)) sandbox->BreakOff();
    isTroubled_ = true;
  }
  void GoOnline(const std::string&) {
    if (std::exchange(isOffline_, false)) sandbox->Return();
  }
  void FillDisk(const std::string&) {
    Lumen::TestFolders::FillDisk();
    isTroubled_ = true;
  }
  void FreeDisk(const std::string&) { Lumen::TestFolders::FreeDisk(); }
  // From now on each comes twice.
  void DoublePushes(const std::string&) {
    for (auto* pushes : {&sandbox->Backend().Pushed(), &sandbox->Backend().Published()}) {
      pushes->Add([pushes](const std::string& channel, const JsonValue& message) {
        thread_local bool isSecond = false;
        if (std::exchange(isSecond, true)) return;
        pushes->Raise(channel, message);
        isSecond = false;
      });
    }
  }
  // What its people do, some of it for the next start.
  void ChangeHouse(const std::string& how) {
    if (how == "asks for consent") sandbox->AskForConsent(true);
    if (how == "has news") sandbox->ShowNotices(true);
    if (how == "brings luck") sandbox->BringLuck(true);
    if (how == "holds short contests") sandbox->SetRoundLength(60);
    if (how == "expels") sandbox->ExpelPlayers();
  }
  void JoinClub(const std::string& club) {
    sandbox->Backend().Change([&](BackendWorld& world) {
      const auto account = AccountOfPlayer(world);
      if (!account || HomeOf(world, *account)) return;
      MoveIn(world, *account, std::stoi(club));
      if (club.ends_with(" as admin")) Promote(*account);
    });
  }

  // ---- What must hold, once everything works again

  // Within a few presses the player is in the lobby and has all that is theirs, and so after the next start.
  void Check(const std::string&) {
    GoOnline({});
    sandbox->Network().Recover();
    FreeDisk({});
    isMended_ = true;
    CompareAtHome();
    Kill({});
    isMended_ = isTroubled_ = false;
    CompareAtHome();
    // A busy computer may not be through with a web-hosted game at the first visit.
    for (int visit = 0; visit < 3 && !HasFailure() && !Outstanding().empty(); ++visit) FinishRounds();
    for (const std::string& debt : Outstanding()) Report("Never got: " + debt);
  }
  void CompareAtHome() {
    const auto isLevel = [this] { return Shown() == BookedNow(); };
    do {  // more may come to be collected meanwhile
      GoToLobby({});
      if (HasFailure()) return;
      InTheEnd([&] { return isLevel() || !IsAtHome(); });
    } while (!isLevel() && !IsAtHome());
    if (!isLevel()) Report(Format("{0} coins are shown, and {1} booked", Shown(), BookedNow()));
    for (const std::string& difference : sandbox->Audit()) Report("Audit: " + difference);
  }
  // Machines do that by themselves when they are opened again, and a lost bet returns with the next one.
  void FinishRounds() {
    for (const std::string& game : std::set<std::string>(games_)) {
      Note("Finishing " + game);
      PlayGame(game);
      for (int round = 0; round < 2 && Find("Screen/View_Game"); ++round) {
        Get<IPavexModel>()->SetGameSpeed(10);
        if (round == 1) PressSpin();
        if (InTheEnd([this] { return Outstanding().empty() || IsErrorShown(); })) break;
      }
      CompareAtHome();
    }
  }

  // What the process has more of than it ever needed for the lobby, or nothing.
  std::string Excess() {
    const auto entriesOf = [](const char* folder) {
      return std::distance(std::filesystem::directory_iterator(folder),
                           std::filesystem::directory_iterator());
    };
    struct Belonging {
      const char* Name;
      std::int64_t Count;
      std::int64_t Slack;  // for the pictures of each screen, and for the browser
    };
    for (const auto& [name, count, slack] : std::initializer_list<Belonging>{
             {"objects", std::ssize(Lumen::World::FindAll<Lumen::Transform>()), 100},
             {"threads", entriesOf("/proc/self/task"), 8},
             {"open files", entriesOf("/proc/self/fd"), 60},
             {"megabytes", Lumen::Memory::Now().UsedHeap >> 20, 70},
             {"listeners of Paused", std::int64_t(Lumen::App::Paused.Count()), 0},
             {"listeners of Focused", std::int64_t(Lumen::App::Focused.Count()), 0},
             {"listeners of Quitting", std::int64_t(Lumen::App::Quitting.Count()), 0},
             {"listeners of MemoryLow", std::int64_t(Lumen::App::MemoryLow.Count()), 0},
             {"listeners of UrlOpened", std::int64_t(Lumen::App::UrlOpened.Count()), 0},
             {"listeners of Received", std::int64_t(Lumen::EngineLog::Received.Count()), 0},
             {"listeners of ReceivedThreaded", std::int64_t(Lumen::EngineLog::ReceivedThreaded.Count()), 0},
             {"listeners of another owner", std::int64_t(DeviceOwner::Changed.Count()), 0}}) {
      std::int64_t& least = least_.try_emplace(name, count).first->second;
      least = std::min(least, count);
      if (count > least + slack) return Format("{0} {1}, where {2} were enough", count, name, least);
    }
    return "";
  }

  // Each button of the lobby opens something, or brings other tiles or coins.
  void Explore(const std::string&) {
    GoToLobby({});
    for (const auto& [path, control] : Reachable()) {
      GoToLobby({});
      std::map<std::string, Lumen::Handle<Lumen::Object>> controls;
      if (HasFailure() || !Within(3, [&] { return (controls = Reachable()).contains(path); })) continue;
      const auto look = [] {
        return WhatIsShown() + (IsAtHome() ? Join(Tiles(), " ") + std::to_string(Shown()) : "");
      };
      const std::string before = look();
      finger.Tap(controls.at(path));
      if (!InTheEnd([&] { return look() != before; })) Report("Nothing happens by " + path);
    }
  }

  void GoToLobby(const std::string&) {
    if (!ComeHome()) return Report("No way to the lobby from" + WhatIsShown());
    if (!InTheEnd([this] { return Excess().empty(); })) Report("There are " + Excess());
  }
  // Web pages keep the back key to themselves.
  bool PressCrossOfPage() {
    const auto view = Lumen::World::Find<Lumen::WebPageView>();
    if (!view || !view->Page()) return false;
    try {
      finger.Tap(Lumen::PlaceOf(view, "#close"));
      return true;
    } catch (const Exception&) {
      return false;  // it has none, or not yet
    }
  }
  // Like somebody who wants to go on playing, and tries first what they haven't tried yet.
  bool ComeHome() {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    std::map<std::string, int> tries;
    for (int press = 0; press < 40 || std::chrono::steady_clock::now() < end; ++press) {
      if (Within(3, &IsAtHome)) return true;
      ReportNeedlessError();
      if (PressCrossOfPage()) continue;
      if (Find("Screen/View_Game") && !Get<IApplicationModel>()->UIEnabled().Value()) {
        PressSpin();  // or it would go on by itself
        Within(3, [] { return Get<IApplicationModel>()->UIEnabled().Value(); });
      }
      const auto controls = Reachable();
      std::string next = tries["back"] > tries["read"] ? "read" : "back";
      for (const auto& [path, control] : controls) {
        if (tries[path] < tries[next]) next = path;
      }
      ++tries[next];
      Note("Home by " + next + " from" + WhatIsShown());
      if (next == "back") {
        PressBack();
      } else if (next == "read") {
        for (int stroke = 0; stroke < 8; ++stroke) Drag("640 300 640 400 640 500 640 600 640 700");
      } else {
        finger.Tap(controls.at(next));
      }
    }
    return false;
  }

  static std::string PlayerId() { return Get<IUserModel>()->PlatformAccountId().value_or(""); }
  static BackendWorld::Account* AccountOfPlayer(BackendWorld& world) {
    return world.FindAccount(&BackendWorld::Account::PlatformAccountId, PlayerId());
  }
  std::vector<std::string> Outstanding() { return sandbox->Outstanding(PlayerId()); }
  std::int64_t BookedNow() {
    return sandbox->Backend().Change([](BackendWorld& world) -> std::int64_t {
      const auto account = AccountOfPlayer(world);
      return account ? account->Balance : -1;
    });
  }

  static inline std::string error_;  // the latest line
  std::string late_;  // the call that is answered late

  bool isOffline_ = false;
  bool isTroubled_ = false;                    // since the last check
  bool isMended_ = false;                      // all works again
  std::set<std::string> games_;                // that were opened
  std::map<std::string, std::int64_t> least_;  // of what there was in the lobby, by name
};

}  // namespace Veltro
