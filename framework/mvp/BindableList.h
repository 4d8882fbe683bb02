#pragma once

#include "framework/mvp/MutableList.h"

namespace Veltro {

// A list that models show to others, as a property that holds many values.
template <class TValue>
class BindableList : public Tracked {
 public:
  BindableList() : BindableList(MakeRef<std::vector<TValue>>()) {}
  explicit BindableList(Ref<std::vector<TValue>> items) : value_(std::move(items)) {
    value_.OnChange.Add(this, [this](ImmutableList<TValue>&) { PublishChange(); });
  }

  ImmutableList<TValue>& Value() const { return value_.Immutable(); }

  Event<std::vector<TValue>> OnChange;

  void FlushListeners() { OnChange.RemoveAll(); }

  template <class... Named>
  void AddListenerAndCallIt(Named&&... named) {
    const Listener<std::vector<TValue>> listener(std::forward<Named>(named)...);
    if (!listener) return;
    OnChange.Add(listener);
    listener(Value());
  }

  // For changes inside of the items.
  void PublishChange() { OnChange.Raise(Value()); }

  // Takes over the other's items now and whenever they change.
  void BindTo(BindableList& source) { source.AddListenerAndCallIt(this, &BindableList::SetItems); }
  void UnbindFrom(BindableList& source) { source.OnChange.Remove(this, &BindableList::SetItems); }

  std::string ToString() const {
    return Format("Type: {0} Bound by: {1} Value: {2}", TypeName<TValue>(), OnChange.Count(),
                  ToText(Value()));
  }

 protected:
  void SetItems(ImmutableList<TValue>& items) { value_.SetItems(items); }

  MutableList<TValue> value_;
};

// The side that the model keeps to itself.
template <class T>
class MutableBindableList : public BindableList<T> {
 public:
  using BindableList<T>::BindableList;

  MutableList<T>& Value() { return this->value_; }
  void Set(ImmutableList<T>& items) { this->SetItems(items); }
};

template <class TValue>
using IBindableList = BindableList<TValue>;

}  // namespace Veltro
