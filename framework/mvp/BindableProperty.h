#pragma once

#include <cmath>
#include <concepts>
#include <optional>
#include <string>
#include <utility>

#include "base/Event.h"
#include "base/Fields.h"

namespace Veltro {

namespace Bindable {

template <class T>
inline constexpr bool IsOptional = false;
template <class T>
inline constexpr bool IsOptional<std::optional<T>> = true;

template <class T>
bool IsAbsent(const T& value) {
  if constexpr (IsOptional<T>) return !value;
  if constexpr (requires { value == nullptr; }) return value == nullptr;
  return false;
}

// Not a number equals itself here, or it would be news each time. What is referred to counts by its own
// equality, if it has one.
template <class T>
bool AreEqual(const T& a, const T& b) {
  if constexpr (std::floating_point<T>) {
    return a == b || (std::isnan(a) && std::isnan(b));
  } else if constexpr (
      requires { typename T::element_type; } && requires { *a == *b; }) {
    return a == b || (a && b && *a == *b);
  } else {
    return a == b;
  }
}

// An absent value that is set again counts as a change.
template <class T>
bool IsNews(const T& old, const T& value) {
  return IsAbsent(old) || !AreEqual(old, value);
}

}  // namespace Bindable

// A value that tells when it changes. Models hand out this side of it.
template <class TValue>
class BindableProperty : public Tracked {
 public:
  BindableProperty() = default;
  explicit BindableProperty(TValue value) : value_(std::move(value)) {}

  const TValue& Value() const { return value_; }

  // Raised with the new value, on real changes only.
  Event<TValue> OnChange;

  void FlushListeners() { OnChange.RemoveAll(); }

  // An absent value isn't told.
  template <class... Named>
  void AddListenerAndCallIt(Named&&... named) {
    const Listener<TValue> listener(std::forward<Named>(named)...);
    if (!listener) return;
    OnChange.Add(listener);
    if (Bindable::IsAbsent(value_)) return;
    const TValue now = value_;  // the listener may set the next one
    listener(now);
  }

  // Takes over the other's value now and whenever that changes.
  void BindTo(BindableProperty& source) {
    value_ = source.value_;
    source.OnChange.Add(this, &BindableProperty::UpdateValue);
    UpdateValue(source.value_);
  }
  void UnbindFrom(BindableProperty& source) { source.OnChange.Remove(this, &BindableProperty::UpdateValue); }

  std::string ToString() const {
    return Format("Type: {0} Bound by: {1} Value: {2}", TypeName<TValue>(), OnChange.Count(),
                  Bindable::IsAbsent(value_) ? "" : FieldType::Of<TValue>().Text(&value_));
  }

 protected:
  void UpdateValue(Passed<TValue> value) {
    if (!Bindable::IsNews(value_, value)) return;
    value_ = value;
    const TValue now = value_;  // a listener may set the next one
    OnChange.Raise(now);
  }

 private:
  TValue value_{};
};

// The side that the model keeps to itself.
template <class TValue>
class MutableBindableProperty : public BindableProperty<TValue> {
 public:
  using BindableProperty<TValue>::BindableProperty;

  void Set(Passed<TValue> value) { this->UpdateValue(value); }
  void SetValue(Passed<TValue> value) { Set(value); }
};

template <class TValue>
using IBindableProperty = BindableProperty<TValue>;
template <class TValue>
using IMutableBindableProperty = MutableBindableProperty<TValue>;

}  // namespace Veltro
