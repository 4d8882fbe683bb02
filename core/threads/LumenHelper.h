#pragma once

#include <string>
#include <string_view>

#include "base/Event.h"
#include "core/log/Log.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Component.h"

namespace Veltro {
namespace Infrastructure {

class ILumenLifecycle {
 public:
  virtual ~ILumenLifecycle() = default;

  Event<bool> ApplicationFocused;
  Event<bool> ApplicationPaused;
  Event<> OnUpdate;
  Event<> Destroyed;
};

}  // namespace Infrastructure

class ILumenApplication {
 public:
  virtual ~ILumenApplication() = default;

  // Text, stack trace and level of what the engine logs: on the main thread, and on any, raised there.
  Event<std::string, std::string, LogLevel> LogMessageReceived;
  Event<std::string, std::string, LogLevel> LogMessageReceivedThreaded;

  virtual void OpenUrl(std::string_view url, const Listener<bool>& ended) = 0;  // whether that worked
  virtual std::string ExtractStackTrace() const = 0;
  virtual std::string GetPlayerPrefsString(std::string_view key) const = 0;  // empty when there is none
  virtual bool IsIos() const = 0;
  virtual bool IsAndroid() const = 0;
};

// Relays what the engine calls as events, for all who are no component themselves.
class LumenHelper : public Lumen::Component,
                    public Infrastructure::ILumenLifecycle,
                    public ILumenApplication {
 public:
  Event<> ApplicationQuit;
  Event<> OnLateUpdate;
  Event<> OnBackButtonPressed;

  void OpenUrl(std::string_view url, const Listener<bool>& ended) override;
  std::string ExtractStackTrace() const override;
  std::string GetPlayerPrefsString(std::string_view key) const override;
  bool IsIos() const override { return isIos_; }
  bool IsAndroid() const override { return isAndroid_; }
  virtual bool IsEditor() const { return isEditor_; }

 protected:
  void WhenCreated() override;
  void EachFrame() override;
  void AfterUpdates() override { OnLateUpdate.Raise(); }
  void WhenFocused(bool focused) override { ApplicationFocused.Raise(focused); }
  void WhenPaused(bool paused) override { ApplicationPaused.Raise(paused); }
  void WhenQuitting() override { ApplicationQuit.Raise(); }
  void WhenDestroyed() override { Destroyed.Raise(); }

 private:
  bool isIos_ = false;
  bool isAndroid_ = false;
  bool isEditor_ = false;
};

}  // namespace Veltro
