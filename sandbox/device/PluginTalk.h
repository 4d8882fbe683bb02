#pragma once

#include <algorithm>
#include <deque>
#include <functional>
#include <mutex>
#include <set>
#include <string>

#include "base/Clock.h"
#include "base/Text.h"
#include "lumen/scene/Frames.h"
#include "sandbox/device/Panel.h"

namespace Veltro {

// How a plug-in asks the player and tells the app, on a thread of its own and in this order. Tests press
// buttons beforehand, and hold back what the app is told.
template <class Reply>
class PluginTalk {
 public:
  void Ask(const Panel& panel) {
    const Text pressed = TakeNextButton();
    if (!pressed) return panel.Show();
    for (const auto& button : panel.Buttons) {
      if (button.Text == *pressed) button.Pressed();
    }
  }

  void Tell(Reply kind, std::function<void()> tell) {
    {
      const std::scoped_lock lock(mutex_);
      waiting_.push_back({kind, std::move(tell)});
    }
    TellSoon();
  }

  void PressNext(std::string button) {
    const std::scoped_lock lock(mutex_);
    nextButton_ = std::move(button);
  }
  void Hold(Reply kind) {
    const std::scoped_lock lock(mutex_);
    held_.insert(kind);
  }
  void Release() {
    {
      const std::scoped_lock lock(mutex_);
      held_.clear();
    }
    TellSoon();
  }

  void Reset() {
    std::deque<Waiting> dropped;
    const std::scoped_lock lock(mutex_);
    dropped.swap(waiting_);
    held_.clear();
    nextButton_.reset();
  }

 private:
  struct Waiting {
    Reply Kind;
    std::function<void()> Tell;
  };

  Text TakeNextButton() {
    const std::scoped_lock lock(mutex_);
    return std::exchange(nextButton_, Text());
  }

  void TellSoon() {
    Clock::Current().StartTimer(TimeSpan(), [this] { TellAll(); });
  }

  // One thread at a time tells, and takes along what comes meanwhile.
  void TellAll() {
    std::unique_lock lock(mutex_);
    if (isTelling_) return;
    isTelling_ = true;
    const auto isFree = [this](const Waiting& reply) { return !held_.contains(reply.Kind); };
    while (true) {
      const auto next = std::ranges::find_if(waiting_, isFree);
      if (next == waiting_.end()) break;
      const auto tell = std::move(next->Tell);
      waiting_.erase(next);
      lock.unlock();
      Lumen::Frames::Guard(nullptr, tell);
      lock.lock();
    }
    isTelling_ = false;
  }

  std::mutex mutex_;
  std::deque<Waiting> waiting_;
  std::set<Reply> held_;
  bool isTelling_ = false;
  Text nextButton_;
};

}  // namespace Veltro
