/*
 * Carries calls to the engine and events back from it. A call goes straight through Publish to the
 * platform, and its answer comes back untouched. An event enters by a static function, which finds
 * the current channel's subscriptions in one atomic pointer shared by the whole process, and these
 * parse the values and call the handlers. Constructing a channel makes it the current one; Dispose
 * and the destructor take it out again, but only if no newer one has replaced it.
 */
#include "games/kit/native/PavexNative.h"

#include <map>
#include <mutex>

namespace Veltro {

// Who hears which event. No lock is held while they are called.
class PavexNative::Subscriptions {
 public:
  explicit Subscriptions(Ref<IPavexLogger> logger) : logger_(std::move(logger)) {}

  // Those of the current channel, or none. It is never destroyed: engines call while the process ends.
  static std::atomic<std::shared_ptr<Subscriptions>>& Current() {
    static auto& current = *new std::atomic<std::shared_ptr<Subscriptions>>;
    return current;
  }

  void Add(std::string_view event, Listener<KeptJson> handler) {
    const std::scoped_lock lock(mutex_);
    // The first handler of an event makes its list. One that is added twice is called twice.
    handlers_[std::string(event)].push_back(std::move(handler));
  }
  void Remove(std::string_view event) {
    const std::scoped_lock lock(mutex_);
    handlers_.erase(std::string(event));
  }
  void Clear() {
    const std::scoped_lock lock(mutex_);
    handlers_.clear();
  }

  void Trigger(const std::string& event, const std::string& values) const {
    Log(Enums::LogLevel::Debug, "PavexInfo: TriggerCallback: {0}, {1}", event, values);
    // A copy, taken under the lock and used without it, so a handler may subscribe or unsubscribe
    // without a deadlock. One removed meanwhile still hears this event.
    const auto handlers = Find(event);
    if (handlers.empty())
      return Log(Enums::LogLevel::Debug, "PavexInfo: TriggerCallback: {0} ignored.", event);
    try {
      const KeptJson json = KeptJson::Parse(values);
      if (!json->IsObject()) throw JsonException("The values are no object");
      // All handlers share one parsed object. If one throws, those after it miss this event.
      for (const auto& handler : handlers) handler(json);
    } catch (...) {
      // Nothing may be thrown further, since the caller is the engine, behind a plain function
      // pointer.
      Log(Enums::LogLevel::Warning, "PavexInfo: TriggerCallback Exception: {0}", CurrentFailure()->what());
    }
  }

 private:
  std::vector<Listener<KeptJson>> Find(const std::string& event) const {
    const std::scoped_lock lock(mutex_);
    const auto found = handlers_.find(event);
    return found == handlers_.end() ? std::vector<Listener<KeptJson>>() : found->second;
  }

  template <class... Arguments>
  void Log(Enums::LogLevel level, std::string_view format, const Arguments&... arguments) const {
    LogTo(logger_, "PavexNative", level, format, arguments...);
  }

  // Held here as well, so an event can finish logging after its channel is gone.
  const Ref<IPavexLogger> logger_;
  mutable std::mutex mutex_;
  std::map<std::string, std::vector<Listener<KeptJson>>> handlers_;
};

PavexNative::PavexNative(Ref<IPavexPlatform> platform, Ref<IPavexRenderer> renderer, Ref<IPavexLogger> logger)
    : platform_(std::move(platform)),
      renderer_(std::move(renderer)),
      logger_(std::move(logger)),
      subscriptions_(std::make_shared<Subscriptions>(logger_)) {
  if (!platform_) throw ArgumentException("platform");
  if (!renderer_) throw ArgumentException("renderer");
  // Comes before the channel becomes current: if the engine can't be reached and this throws, the
  // previous channel goes on hearing.
  platform_->LumenSetEventCallbackFunction(EventCallbackHandler);
  Subscriptions::Current() = subscriptions_;
}

PavexNative::~PavexNative() { Leave(); }

void PavexNative::Leave() {
  // The exchange needs a variable it may overwrite when it fails, so it gets a copy. If the first
  // channel leaves after a second was made, the pointers differ and the second stays.
  auto own = subscriptions_;
  Subscriptions::Current().compare_exchange_strong(own, nullptr);  // a newer channel stays
}

Text PavexNative::Publish(const PavexMethod& method, const Text& parameters) {
  return Publish(method.Name, parameters, !method.IsTouch());
}

Text PavexNative::Publish(const PavexTestMethod& method, const Text& parameters) {
  return Publish(method.Name, parameters, true);
}

Text PavexNative::Publish(std::string_view method, const Text& parameters, bool logs) {
  if (logs) LogTo(logger_, this, Enums::LogLevel::Debug, "PavexInfo: Publish: {0}, {1}", method, parameters);
  // Absent parameters go to the engine as empty text.
  return platform_->LumenHandleCall(std::string(method), parameters.value_or(""));
}

void PavexNative::Subscribe(const PavexEvent& event, Listener<KeptJson> handler) {
  subscriptions_->Add(event.Name, std::move(handler));
}
void PavexNative::Unsubscribe(const PavexEvent& event) { subscriptions_->Remove(event.Name); }
void PavexNative::UnsubscribeAll() { subscriptions_->Clear(); }

void PavexNative::Render() {
  constexpr std::int32_t RenderFrame = 1;
  // Asked anew at each call, so a function that the engine offers later is picked up.
  if (const auto function = platform_->LumenGetRenderEventFunc()) renderer_->Render(function, RenderFrame);
}

void PavexNative::Dispose() {
  LogTo(logger_, this, Enums::LogLevel::Info, "PavexInfo: PavexNative Dispose");
  UnsubscribeAll();
  Leave();
}

void PavexNative::EventCallbackHandler(const char* name, const char* values) {
  // The callback has no room for an object, hence the shared pointer. With no current channel the
  // event vanishes without a line.
  if (const auto current = Subscriptions::Current().load()) current->Trigger(ToText(name), ToText(values));
}

}  // namespace Veltro
