#pragma once

#include <concepts>
#include <functional>

#include "base/Exception.h"
#include "base/FieldsFwd.h"
#include "base/Tracked.h"

namespace Lumen {

// Refers to an object, a component or an interface of one without owning it, and reads null once that is
// destroyed. Using a null handle throws a NullReferenceException.
template <class T>
class Handle {
 public:
  using element_type = T;

  Handle() noexcept = default;
  Handle(std::nullptr_t) noexcept {}
  template <class U>
    requires(std::convertible_to<U*, T*>)
  Handle(U* target) : target_(target) {
    if (!target) return;
    if constexpr (std::derived_from<U, Veltro::Tracked>) {
      life_ = target->Life();
    } else {
      life_ = dynamic_cast<const Veltro::Tracked&>(*target).Life();
    }
  }
  template <class U>
    requires(std::convertible_to<U*, T*>)
  Handle(const Handle<U>& other) : target_(other.target_), life_(other.life_) {}

  T* Get() const noexcept { return life_.Ended() ? nullptr : target_; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* target = Get();
    if (!target) Veltro::ThrowNullReference();
    return *target;
  }
  explicit operator bool() const noexcept { return Get() != nullptr; }

  template <class U>
  bool operator==(const Handle<U>& other) const noexcept {
    return Get() == other.Get();
  }
  bool operator==(const T* other) const noexcept { return Get() == other; }
  bool operator==(std::nullptr_t) const noexcept { return Get() == nullptr; }

 private:
  template <class U>
  friend class Handle;

  T* target_ = nullptr;
  Veltro::Lifeline life_;
};

template <class T>
Handle(T*) -> Handle<T>;

// A field whose being empty has a meaning of its own. What a template leaves out of it is never looked for.
template <class T>
class ExplicitHandle : public Handle<T> {
 public:
  using Handle<T>::Handle;
  ExplicitHandle(const Handle<T>& other) : Handle<T>(other) {}
};

// Fields lead to an object, or to the first of its components that fits.
using Fits = void* (*)(Veltro::Tracked& candidate);
void* FindOn(Veltro::Tracked& object, Fits fits);
Veltro::Tracked* FindObject(Veltro::JsonValue path, Veltro::FieldContext& context);  // none for null
[[noreturn]] void ThrowNoneFits(Veltro::JsonValue path);
Veltro::Tracked* CopyOf(Veltro::Tracked* original, Veltro::FieldContext& context);

template <class T>
bool ReferTo(Handle<T>& reference, Veltro::Tracked& object) {
  void* fitting =
      FindOn(object, [](Veltro::Tracked& candidate) -> void* { return dynamic_cast<T*>(&candidate); });
  if (fitting) reference = static_cast<T*>(fitting);
  return fitting != nullptr;
}
template <class T>
bool ReferTo(ExplicitHandle<T>& reference, Veltro::Tracked& object) = delete;

template <class T, class Json>
  requires(std::same_as<Json, Veltro::JsonValue>)  // complete only where fields are read
void ReadField(Handle<T>& value, Json json, Veltro::FieldContext& context) {
  Veltro::Tracked* object = FindObject(json, context);
  if (!object) {
    value = nullptr;
  } else if (!ReferTo(value, *object)) {
    ThrowNoneFits(json);
  }
}
template <class T>
void CopyField(Handle<T>& to, const Handle<T>& from, Veltro::FieldContext& context) {
  to = from ? dynamic_cast<T*>(CopyOf(dynamic_cast<Veltro::Tracked*>(from.Get()), context)) : nullptr;
}

}  // namespace Lumen

template <class T>
struct std::hash<Lumen::Handle<T>> {
  std::size_t operator()(const Lumen::Handle<T>& handle) const noexcept {
    return std::hash<T*>()(handle.Get());
  }
};
