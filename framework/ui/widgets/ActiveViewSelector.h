#pragma once

#include <vector>

#include "lumen/scene/Object.h"

namespace Veltro {

// Shows exactly one of the children that its object had when it was created, at first the first one.
class ActiveViewSelector : public Lumen::Component {
 public:
  // The child that is shown now; none, and nothing has changed, without a child of that index.
  Lumen::Handle<Lumen::Object> SelectViewGameObject(std::int32_t index);
  // Throws where it is no child.
  Lumen::Handle<Lumen::Object> SelectViewGameObject(const Lumen::Handle<Lumen::Object>& child);

  // The child's component. Throws where there is no such child, and where it has no such component; then it
  // is shown nevertheless.
  template <class T>
  Lumen::Handle<T> SelectViewGameObject(std::int32_t index) {
    return &*SelectViewGameObject(children_.at(static_cast<std::size_t>(index)))->template Get<T>();
  }
  template <class T>
  Lumen::Handle<T> SelectViewGameObject(const Lumen::Handle<Lumen::Object>& child) {
    return &*SelectViewGameObject(child)->template Get<T>();
  }

  const std::vector<Lumen::Handle<Lumen::Object>>& ChildObjects() const { return children_; }
  std::int32_t SelectedChildIndex() const { return selected_; }
  Lumen::Handle<Lumen::Object> CurrentActiveGameObject() const;

 protected:
  void WhenCreated() override { children_ = Owner().Children(); }
  void WhenStarted() override { SelectViewGameObject(selected_); }

 private:
  std::vector<Lumen::Handle<Lumen::Object>> children_;
  std::int32_t selected_ = 0;
};

}  // namespace Veltro
