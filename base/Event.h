#pragma once

#include <atomic>
#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <boost/smart_ptr/intrusive_ref_counter.hpp>
#include <concepts>
#include <functional>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "base/Ref.h"
#include "base/Tracked.h"

namespace Veltro {

// How a value of type T is handed to a listener.
template <class T>
using Passed = std::conditional_t<std::is_scalar_v<T> || std::is_reference_v<T>, T, const T&>;

// A listener without the types that it takes, so that lists of listeners are compiled only once.
class AnyListener {
 public:
  AnyListener() noexcept = default;

  explicit operator bool() const noexcept { return static_cast<bool>(target_); }

  // Whether a call would still reach anybody.
  bool Silent() const noexcept { return !target_ || target_->owner.Ended(); }

  bool operator==(const AnyListener& other) const noexcept {
    return target_ == other.target_ || (target_ && other.target_ && target_->Equals(*other.target_));
  }

  // Only whoever keeps the list knows the types.
  template <class... Arguments>
  void Call(Passed<Arguments>... arguments) const {
    if (!target_) ThrowNullReference();
    if (!target_->owner.Ended()) static_cast<Taker<Arguments...>&>(*target_).Call(arguments...);
  }

 protected:
  // It counts its own users, since a std::shared_ptr would bring each lambda a family of classes.
  struct Target : boost::intrusive_ref_counter<Target> {
    explicit Target(Lifeline life) : owner(std::move(life)) {}
    virtual ~Target() = default;
    virtual bool Equals(const Target&) const noexcept { return false; }

    Lifeline owner;
  };

  template <class... Arguments>
  struct Taker : Target {
    using Target::Target;
    virtual void Call(Passed<Arguments>... arguments) = 0;
  };

  boost::intrusive_ptr<Target> target_;
};

// Something to call, and the owner on whose behalf it is called: once the owner is gone, the listener is
// silent. A method may be another object's, which then has to outlive the owner. Two listeners are equal when
// owner and method are; a lambda equals only itself.
template <class... Arguments>
class Listener : public AnyListener {
 public:
  Listener() noexcept = default;
  Listener(std::nullptr_t) noexcept {}

  template <class Function>
    requires(!std::same_as<std::remove_cvref_t<Function>, Listener> &&
             std::invocable<std::decay_t<Function>&, Passed<Arguments>...>)
  Listener(Function&& function) {
    if constexpr (!std::is_function_v<std::remove_reference_t<Function>> &&
                  requires { function == nullptr; }) {
      if (function == nullptr) return;
    }
    target_ = new Callable<std::decay_t<Function>>(Lifeline(), std::forward<Function>(function));
  }

  template <std::derived_from<Tracked> Owner, class Function>
  Listener(Owner* owner, Function&& function) {
    if constexpr (std::is_member_function_pointer_v<std::decay_t<Function>>) {
      target_ = new Method<Owner, std::decay_t<Function>>(owner->Life(), owner, function);
    } else {
      target_ = new Callable<std::decay_t<Function>>(owner->Life(), std::forward<Function>(function));
    }
  }
  template <class Object, class MethodPointer>
  Listener(const Tracked* owner, Object* object, MethodPointer method) {
    target_ = new Method<Object, MethodPointer>(owner->Life(), object, method);
  }

  void operator()(Passed<Arguments>... arguments) const { Call<Arguments...>(arguments...); }

 private:
  template <class Function>
  struct Callable final : Taker<Arguments...> {
    template <class F>
    Callable(Lifeline life, F&& f) : Taker<Arguments...>(std::move(life)), function(std::forward<F>(f)) {}
    void Call(Passed<Arguments>... arguments) override { std::invoke(function, arguments...); }

    Function function;
  };

  template <class Object, class MethodPointer>
  struct Method final : Taker<Arguments...> {
    Method(Lifeline life, Object* o, MethodPointer m)
        : Taker<Arguments...>(std::move(life)), object(o), method(m) {}
    void Call(Passed<Arguments>... arguments) override { std::invoke(method, object, arguments...); }
    bool Equals(const Target& other) const noexcept override {
      if (typeid(other) != typeid(Method)) return false;
      const auto& same = static_cast<const Method&>(other);
      return this->owner == same.owner && object == same.object && method == same.method;
    }

    Object* object;
    MethodPointer method;
  };
};

// The list behind an event. It is never changed, only replaced, so whoever runs over it needs no copy.
class EventListeners {
 public:
  using List = std::shared_ptr<const std::vector<AnyListener>>;

  List Now() const { return all_.load(); }
  void Add(AnyListener listener);
  void Remove(const AnyListener& listener);
  void RemoveAll() { all_.store(nullptr); }
  std::size_t Count() const;

 private:
  template <class Edit>
  void Change(Edit edit);

  std::atomic<List> all_;
};

// Listeners that are called in the order of adding. They run over a snapshot, so adding and removing
// meanwhile is allowed, from any thread. Nothing is guarded: an exception skips the listeners behind it and
// reaches whoever raised the event.
template <class... Arguments>
class Event {
 public:
  Event() = default;
  Event(const Event&) = delete;
  Event& operator=(const Event&) = delete;

  void Add(Listener<Arguments...> listener) { listeners_.Add(std::move(listener)); }
  template <std::derived_from<Tracked> Owner, class... Called>
  void Add(Owner* owner, Called&&... called) {
    Add(Listener<Arguments...>(owner, std::forward<Called>(called)...));
  }

  // Removes the latest of the equal listeners.
  void Remove(const Listener<Arguments...>& listener) { listeners_.Remove(listener); }
  template <std::derived_from<Tracked> Owner, class Function>
  void Remove(Owner* owner, Function&& function) {
    Remove(Listener<Arguments...>(owner, std::forward<Function>(function)));
  }

  void RemoveAll() { listeners_.RemoveAll(); }

  // Those that a call would still reach.
  std::size_t Count() const { return listeners_.Count(); }
  bool HasListeners() const { return Count() > 0; }

  void Raise(Passed<Arguments>... arguments) const {
    if (const auto all = listeners_.Now()) {
      for (const AnyListener& listener : *all) listener.Call<Arguments...>(arguments...);
    }
  }

 private:
  EventListeners listeners_;
};

}  // namespace Veltro
