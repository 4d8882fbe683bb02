#pragma once

#include <string>
#include <utility>

#include "base/ProcessState.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// What measures once a frame: a component on an object of its own that outlives scenes, while all that it has
// measured is static. Each Service has an ObjectName, and a DisplayName for whoever makes a second one.
template <class Service>
class SamplingService : public Lumen::Component {
 public:
  static bool IsInitialized() { return isInitialized_; }
  static inline bool ServiceRunning = false;  // it measures

  static void Initialize() {
    static_cast<void>(&fresh_);  // what nobody mentions is never made
    if (std::exchange(isInitialized_, true)) return;
    const auto object = Lumen::Object::Make(Service::ObjectName);
    object->Persist();
    object->template Add<Service>();
  }

  // Its data stay, and so does what ServiceRunning says.
  static void Dispose() {
    isInitialized_ = false;
    if (const auto instance = std::exchange(instance_, nullptr)) instance->Owner().Destroy();
  }

 protected:
  void WhenCreated() override {
    if (!instance_) {
      instance_ = static_cast<Service*>(this);
      return;
    }
    const std::string text = std::string("Only one instance of ") + Service::DisplayName + " is allowed";
    Lumen::EngineLog::Information(text);
    Lumen::EngineLog::Warning(text);
    Owner().Destroy();
  }

 private:
  static inline Lumen::Handle<Service> instance_;
  static inline bool isInitialized_ = false;
  static inline const ProcessState fresh_{[] {
    instance_ = nullptr;
    isInitialized_ = false;
    ServiceRunning = false;
  }};
};

}  // namespace Veltro
