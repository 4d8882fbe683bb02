/*
 * Offers a machine to the lobby as a library with C functions: one takes calls, one sets the
 * callback for events, and one hands out the function that draws. All lead to a single Kit, whose
 * mutex guards the machine, cabinet, sound and queue of events. Calls and drawing first bring the
 * machine's time up to now, then do their work. Events go into the queue, from which the Kit's own
 * thread hands them to the callback. That thread otherwise sleeps until the machine's next moment
 * or until a call wakes it.
 */
#include <SDL.h>
#include <dlfcn.h>
#include <sys/utsname.h>

#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>

#include "lumen/drawing/LumenFrame.h"
#include "sandbox/kit/Cabinet.h"
#include "sandbox/kit/Machine.h"
#include "sandbox/kit/Sound.h"

namespace Ferrowane {
namespace {

namespace json = boost::json;

using EventCallback = void (*)(const char* event, const char* values);
using SteadyClock = std::chrono::steady_clock;

// The one machine that the lobby has started, and the thread on which the lobby hears from it.
class Kit {
 public:
  Kit() : thread_([this] { Run(); }) {}
  ~Kit() {
    {
      // Set under the lock, so that Run can't miss it between its check and its wait. The join has
      // to come before the members that Run uses are destroyed.
      const std::lock_guard lock(mutex_);
      isEnding_ = true;
    }
    changed_.notify_all();
    thread_.join();
  }

  void SetCallback(EventCallback callback) {
    const std::lock_guard lock(mutex_);
    callback_ = callback;
  }

  json::value Call(std::string_view method, std::string_view parameters) {
    const std::lock_guard lock(mutex_);
    // Time up to the call still counts at the old speed: with 0.3 seconds gone at speed 10, "[0]"
    // stops the machine only after those 3 seconds have been added.
    Advance();
    const json::value answer = Handle(method, parameters);
    TakeEvents();
    if (sound_) sound_->Follow(*machine_);
    // The call may have changed the speed, the next moment or the queue, so Run has to work out
    // its wait anew.
    changed_.notify_all();
    return answer;
  }

  void Draw(const LumenFrame& frame) {
    const std::lock_guard lock(mutex_);
    Advance();
    if (!machine_) return;
    Follow(frame.width, frame.height);
    cabinet_->Draw(*machine_, frame);
    if (sound_) sound_->Follow(*machine_);
  }

 private:
  json::value Handle(std::string_view method, std::string_view parameters) {
    if (method == "createGame" || method == "restartGame") {
      Create(json::parse(parameters).as_object(), method == "restartGame");
      return true;
    }
    if (method == "destroyGame") {
      // Only handed over here: Run destroys it without the lock, so this call needn't wait. sound_
      // is empty from now on, which matters because Call and Draw follow machine_ whenever there
      // is a sound.
      ended_ = std::move(sound_);
      cabinet_.reset();
      machine_.reset();
      events_.push_back({"destroyed", R"({"success":true})"});
      return true;
    }
    if (method == "setTimerModifier") {
      // A negative speed would run time backwards, so it counts as 0.
      speed_ = std::max(json::parse(parameters).at(0).to_number<double>(), 0.);
      return true;
    }
    if (method == "pavexVersion") return "Ferrowane 1.0";
    if (method == "getDeviceName" || method == "getSystemInfo") {
      utsname system{};
      uname(&system);
      if (method == "getDeviceName") return system.nodename;
      return json::value_from(std::string(system.sysname) + " " + system.release);
    }
    // The methods above work without a machine. The others are answered with true and do nothing.
    if (!machine_) return true;
    if (method == "startTouch" || method == "endTouch") {
      const json::value touch = json::parse(parameters);
      Touch(method == "startTouch", touch.at("x").to_number<float>(), touch.at("y").to_number<float>());
      return true;
    }
    return machine_->Call(method,
                          parameters.starts_with('[') ? json::parse(parameters).as_array() : json::array());
  }

  void Create(const json::object& configuration, bool replaces) {
    // Both are built aside, so if either constructor throws, the old machine and cabinet stay in
    // place. Moving the pointers later doesn't move the machine, so what the cabinet was given
    // stays valid.
    auto machine = std::make_unique<Machine>(configuration);
    auto cabinet = std::make_unique<Cabinet>(*machine);
    if (replaces && machine_) machine->Replace(*machine_);
    machine->Load();
    machine_ = std::move(machine);
    cabinet_ = std::move(cabinet);
    ended_ = std::move(sound_);
    if (SDL_WasInit(SDL_INIT_AUDIO)) sound_ = std::make_unique<Sound>(*machine_);
    advanced_ = SteadyClock::now();  // reading the pictures is no time of the machine's
  }

  // The player may give the window another size. In a tiny one the old cabinet is cut off.
  void Follow(int width, int height) {
    constexpr int Tiny = 200;
    if (cabinet_->Fits(width, height) || std::min(width, height) < Tiny) return;
    cabinet_ = std::make_unique<Cabinet>(*machine_, SDL_Point{width, height});
    // Rebuilding the cabinet takes time that the machine must not catch up on at the next Advance.
    advanced_ = SteadyClock::now();
  }

  void Touch(bool begins, float x, float y) {
    if (!begins) {
      const auto button = cabinet_->Release(x, y);
      const bool isPressed = button && machine_->CanPress(*button);
      // Clicks when the release does something: it presses a button, or it falls on one that can't
      // be pressed now but hurries the round.
      if (sound_ && button && (isPressed || machine_->CanHurry())) sound_->Click();
      if (isPressed) {
        machine_->Press(*button);
      } else {
        machine_->Hurry();
      }
    } else if (machine_->ShowsWins()) {
      // While wins are shown, a touch at any place counts as that button, and the cabinet isn't
      // told of it.
      machine_->Press(Button::Wins);
    } else if (machine_->IsEnabled() || machine_->CanPress(Button::AutoPlay)) {
      cabinet_->Touch(x, y);
    }
  }

  void Advance() {
    const auto now = SteadyClock::now();
    const double seconds = std::chrono::duration<double>(now - advanced_).count() * speed_;
    // Moved on even when the machine is paused or there is none, so that this time isn't made up
    // for later. At speed 10, 0.3 seconds add 3.
    advanced_ = now;
    if (machine_ && !machine_->IsPaused()) machine_->Advance(seconds);
    TakeEvents();
  }

  void TakeEvents() {
    if (!machine_) return;
    for (Event& event : machine_->Events) events_.push_back(std::move(event));
    machine_->Events.clear();
  }

  void Run() {
    std::unique_lock lock(mutex_);
    while (!isEnding_) {
      if (auto ended = std::move(ended_)) {  // nobody else has to wait until it has faded out
        lock.unlock();
        ended.reset();
        lock.lock();
      }
      Advance();
      if (events_.empty()) {
        // Turns the machine's time into real time: a moment 2 seconds ahead at speed 10 is 0.2
        // seconds away. Without a machine or with time stopped, only a notification ends the wait.
        const double seconds = machine_ && speed_ > 0 ? machine_->NextMoment() / speed_ : Machine::Never;
        if (seconds == Machine::Never) {
          changed_.wait(lock);
        } else {
          changed_.wait_for(lock, std::chrono::duration<double>(seconds));
        }
        // Whatever ended the wait, the loop starts again and looks at the flag, the time and the
        // queue, so waking too early does no harm.
        continue;
      }
      const Event event = std::move(events_.front());
      events_.pop_front();
      const EventCallback callback = callback_;
      // The callback runs without the lock, so it can call back into the library without blocking
      // itself, and drawing needn't wait for it. The event and the callback were taken out under
      // the lock, and one thread delivers them all, which keeps their order.
      lock.unlock();
      if (callback) callback(event.Name.c_str(), event.Values.c_str());
      lock.lock();
    }
  }

  std::mutex mutex_;
  std::condition_variable changed_;
  std::unique_ptr<Machine> machine_;
  std::unique_ptr<Cabinet> cabinet_;
  std::unique_ptr<Sound> sound_;  // none where the process is silent
  std::unique_ptr<Sound> ended_;
  std::deque<Event> events_;
  EventCallback callback_ = nullptr;
  double speed_ = 1;
  SteadyClock::time_point advanced_ = SteadyClock::now();
  bool isEnding_ = false;
  // Must stay the last member: Run starts during construction and uses the members above, which
  // have to be initialised by then.
  std::thread thread_;
};

Kit& TheKit() {
  static Kit kit;
  return kit;
}

// No exception may leave the library.
template <typename Action>
void Guard(const char* what, const Action& act) {
  try {
    act();
  } catch (const std::exception& why) {
    std::fprintf(stderr, "Ferrowane: %s: %s\n", what, why.what());
  }
}

void Render(int) {
  // Looked up once, at the first frame, among the symbols loaded in the process. If it isn't
  // found, nothing is drawn.
  static const auto find = reinterpret_cast<decltype(&lumenFrame)>(dlsym(RTLD_DEFAULT, "lumenFrame"));
  LumenFrame frame;
  if (find && find(&frame)) Guard("drawing", [&] { TheKit().Draw(frame); });
}

}  // namespace
}  // namespace Ferrowane

extern "C" {

// Whoever calls does so on one thread, and copies the answer before the next call.
const char* lumenHandleCall(const char* method, const char* parameters) {
  // Static, so that the returned pointer stays valid until the next call overwrites the text.
  static std::string answer;
  // Stays false when the call throws, so the lobby gets {"r": false} and the reason goes to
  // stderr.
  boost::json::value result = false;
  if (!method) method = "";
  Ferrowane::Guard(method, [&] { result = Ferrowane::TheKit().Call(method, parameters ? parameters : ""); });
  answer = "{\"r\": " + boost::json::serialize(result) + "}";
  return answer.c_str();
}

void lumenSetEventCallbackFunction(void (*callback)(const char* event, const char* values)) {
  Ferrowane::TheKit().SetCallback(callback);
}

void (*GetRenderEventFunc())(int event) { return Ferrowane::Render; }

}  // extern "C"
