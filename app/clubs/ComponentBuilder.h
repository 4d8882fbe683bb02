#pragma once

#include "framework/statemachine/PrefabObject.h"

namespace Veltro {

// Makes the rows of a list from one template. Whoever has them built gives each row its item and removes it.
//
//   rows_.WithPrefab(Prefab()->RowPrefab).WithInitialParent(Prefab()->Container);
//   rows_.Build(member, Prefab()->Container)->Initialize(member);
template <class View, class Decorator>
class ComponentBuilder {
 public:
  ComponentBuilder& WithPrefab(const Lumen::Handle<Lumen::Object>& prefab) {
    prefab_ = prefab;
    return *this;
  }
  ComponentBuilder& WithInitialParent(const Lumen::Handle<Lumen::Object>& parent) {
    parent_ = parent;
    return *this;
  }
  // Initialised and entered, and then moved there.
  Lumen::Handle<View> Build(const Ref<Decorator>&, const Lumen::Handle<Lumen::Object>& parent) const {
    const auto row = PrefabObject::Instantiate(prefab_, parent_, false, true, true);
    row->SetParent(parent, Lumen::Object::Keep::LocalPlacement);
    return row->template Get<View>();
  }

 private:
  Lumen::Handle<Lumen::Object> prefab_;
  Lumen::Handle<Lumen::Object> parent_;
};

}  // namespace Veltro
