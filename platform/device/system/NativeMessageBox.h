#pragma once

#include <string>

#include "core/promises/Promise.h"

namespace Veltro {

class IScheduler;

class INativeMessageBox {
 public:
  virtual ~INativeMessageBox() = default;

  // Fulfilled on the main thread when the player has pressed the button.
  virtual Ref<Promise<>> ShowMessageBox(std::string title, std::string message, std::string button) = 0;
};

// One dialog of the system, with one button.
class IMessageBox {
 public:
  virtual ~IMessageBox() = default;

  Event<> ButtonClickEvent;  // raised on a thread of the system's

  virtual void ShowDialog(std::string title, std::string message, std::string button) = 0;
};

class AndroidMessageBox final : public IMessageBox, public std::enable_shared_from_this<AndroidMessageBox> {
 public:
  void ShowDialog(std::string title, std::string message, std::string button) override;
  void FireButtonClickEvent() { ButtonClickEvent.Raise(); }
};

class NativeMessageBox final : public INativeMessageBox {
 public:
  // For systems without such dialogs: as if the player had pressed the button at once.
  class Stub final : public IMessageBox {
   public:
    void ShowDialog(std::string title, std::string message, std::string button) override;
  };

  explicit NativeMessageBox(Ref<IScheduler> scheduler) : scheduler_(std::move(scheduler)) {}

  Ref<Promise<>> ShowMessageBox(std::string title, std::string message, std::string button) override;
  // The action runs on the thread that the system presses the button on.
  void ShowMessageBox(std::string title, std::string message, std::string button,
                      std::function<void()> whenPressed);

  Ref<IMessageBox> CreateMessageBox() const;
  // An action that hands the given one to the main thread.
  std::function<void()> ConvertToUiThreadAction(std::function<void()> action) const;

 private:
  const Ref<IScheduler> scheduler_;
};

class IRatingMessageBox {
 public:
  virtual ~IRatingMessageBox() = default;
};

// The app has no dialog for ratings.
class RatingMessageBox final : public IRatingMessageBox {
 public:
  void ShowRatingBox() {}
};

}  // namespace Veltro
