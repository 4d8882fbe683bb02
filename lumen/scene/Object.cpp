/*
 * Builds the object tree, wakes its components or puts them to sleep, and takes it apart again.
 * New objects stay asleep until their Making ends; RefreshActivity then sets the flags down the
 * subtree before it calls the components. Parents own their children and Frames owns the roots,
 * while parent_ is a plain pointer that Detach and SetParent keep in step. Callbacks may change
 * the tree, so the loops that make them walk copies, and Destroy leaves the freeing to Frames.
 */
#include "lumen/scene/Object.h"

#include <algorithm>

#include "base/Classes.h"
#include "base/Format.h"
#include "base/Text.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
namespace {

std::int32_t NextId() {
  static std::int32_t last = 0;
  if (++last < 0) last = 1;
  return last;
}

}  // namespace

Object::Object(std::string name) : name_(std::move(name)), id_(NextId()) {}

Object::~Object() = default;

Handle<Object> Object::Make(std::string name, const Handle<Object>& parent) {
  // The temporary Making ends with this statement, so the object is awake before the caller gets
  // it.
  return &Making().Add(std::move(name), parent);
}

Object& Making::Add(std::string name, const Handle<Object>& parent) {
  if (!World::OnMainThread()) {
    throw Veltro::InvalidOperationException("Objects are made on the main thread only: " + name);
  }
  const std::shared_ptr<Object> object(new Object(std::move(name)));
  object->making_ = true;
  auto rectangle = std::make_shared<RectTransform>();
  object->transform_ = rectangle.get();
  object->Attach(std::move(rectangle));
  if (parent) {
    object->parent_ = parent.Get();
    object->layer_ = parent->layer_;
    parent->children_.push_back(object);
  } else {
    Frames::Current().Roots.push_back(object);
  }
  return *objects_.emplace_back(object);
}

Making::~Making() {
  // Gathered while making_ still tells new parents from old ones; only the old ones are told.
  std::vector<Handle<Object>> parents;  // that get new children
  for (const auto& object : objects_) {
    if (object->parent_ && !object->parent_->making_) parents.emplace_back(object->parent_);
  }
  for (const auto& object : objects_) object->making_ = false;
  Object::RefreshActivity(objects_);
  for (const auto& parent : parents) Object::TellChildrenChanged(parent);
}

void Object::SetLayer(int layer) {
  if (layer < 0 || layer > 31)
    throw Veltro::ArgumentException(Veltro::Format("There is no layer {0}", layer));
  layer_ = layer;
}

void Object::SetActive(bool active) {
  active_ = active;
  RefreshActivity({shared_from_this()});
}

void Object::RefreshActivity(const std::vector<std::shared_ptr<Object>>& objects) {
  std::vector<std::shared_ptr<Component>> changed;
  const auto refresh = [&changed](const auto& self, Object& object) -> void {
    const bool active = object.active_ && !object.making_ && !object.ended_ &&
                        (!object.parent_ || object.parent_->activeInHierarchy_);
    // Children depend on this flag and their own, so where it stays the same the walk can stop:
    // below an object that was asleep anyway, nothing changes.
    if (active == object.activeInHierarchy_) return;
    object.activeInHierarchy_ = active;
    changed.insert(changed.end(), object.components_.begin(), object.components_.end());
    for (const auto& child : object.children_) self(self, *child);
  };
  for (const auto& object : objects) {
    const std::size_t before = changed.size();
    refresh(refresh, *object);
    if (changed.size() != before && object->parent_) object->parent_->Rectangle().ChildrenChanged();
  }

  const auto order = [](const std::shared_ptr<Component>& component) {
    const Veltro::ClassInfo* info = Veltro::Classes::Of(*component);
    return info ? info->CreationOrder : 0;
  };
  // Stable, so that equal orders keep the order of the tree, parents first: of 2, 0, 2 the 0 moves
  // to the front and the two 2s stay in sequence. Classes without a description count as 0.
  std::ranges::stable_sort(changed, {}, order);
  for (const auto& component : changed) {
    component->Refresh();
    if (!component->owner_->activeInHierarchy_) component->StopRoutines();
  }
}

void Object::Destroy() {
  if (ended_) return;
  // Detach drops the owning entry, so this pointer keeps the object alive until KeepToEndOfFrame
  // takes it over.
  const auto self = shared_from_this();
  // Taken before Detach clears parent_; as a handle it reads null if the last callbacks destroy
  // the parent too.
  const Handle<Object> parent = parent_;
  // Comes before Detach, so that the last callbacks still find the object in its place.
  End();
  Detach();
  Frames::Current().KeepToEndOfFrame(self);
  TellChildrenChanged(parent);
}

void Object::TellChildrenChanged(const Handle<Object>& parent) {
  if (parent) parent->Tell(&Component::WhenChildrenChanged);
}

void Object::Tell(void (Component::*what)()) const {
  for (const auto& component : GetAll<Component>()) {
    if (component && component->Running()) Frames::Guard(component.Get(), [&] { (*component.*what)(); });
  }
}

void Object::End() {
  // Set before any callback, so that a Destroy from within one returns at once and Attach refuses
  // new components.
  if (std::exchange(ended_, true)) return;
  for (const auto& component : std::vector(components_)) component->End();
  activeInHierarchy_ = false;
  for (const auto& child : std::vector(children_)) child->End();
  EndLife();
}

void Object::Detach() {
  auto& siblings = parent_ ? parent_->children_ : Frames::Current().Roots;
  // The object must be in this list, which is why SetParent puts it into the new one right after
  // detaching it.
  siblings.erase(std::ranges::find(siblings, this, &std::shared_ptr<Object>::get));
  if (Object* parent = std::exchange(parent_, nullptr)) parent->Rectangle().ChildrenChanged();
}

void Object::Persist() { Root()->persistent_ = true; }

RectTransform& Object::Rectangle() const { return static_cast<RectTransform&>(*transform_); }

void Object::SetParent(const Handle<Object>& parent, Keep keep) {
  if (ended_ || parent == parent_) return;
  if (parent && parent->IsBelow(*this)) {
    throw Veltro::InvalidOperationException(Veltro::Format("{0} can't move below itself", name_));
  }
  // Read before Detach, since the pose in the world depends on the parents above.
  const Vector3 position = transform_->Position();
  const Quaternion rotation = transform_->Rotation();
  const Vector3 scale = transform_->Scale();
  const Vector2 size = Rectangle().Rect().Size();
  const bool persistent = Root()->persistent_;

  const auto self = shared_from_this();
  const Handle<Object> before = parent_;
  Detach();
  parent_ = parent.Get();
  (parent_ ? parent_->children_ : Frames::Current().Roots).push_back(self);
  // A child taken out of a persistent tree to the top stays persistent, as a root of its own.
  persistent_ = persistent;
  Rectangle().ParentChanged();
  ++Frames::Current().TreeChanges;
  if (keep == Keep::WorldPose) {
    // A world scale of 6 under a parent of scale 2 becomes a local 3; at the top it is divided by
    // 1.
    const Vector3 above = parent_ ? parent_->transform_->Scale() : Vector3{1, 1, 1};
    transform_->SetLocalScale(scale / above);
    transform_->SetRotation(rotation);
    transform_->SetPosition(position);
    Rectangle().SetSize(size);
  }
  RefreshActivity({self});
  TellChildrenChanged(before);
  TellChildrenChanged(parent);
}

Handle<Object> Object::Root() const {
  const Object* object = this;
  while (object->parent_) object = object->parent_;
  return const_cast<Object*>(object);
}

std::vector<Handle<Object>> Object::Children() const {
  std::vector<Handle<Object>> children;
  children.reserve(children_.size());
  for (const auto& child : children_) children.emplace_back(child.get());
  return children;
}

// Goes down one level for each name, to the first child that bears it, asleep or not. It doesn't
// try a second child of the same name if the rest of the path is missing below the first.
Handle<Object> Object::Find(std::string_view path) const {
  const Object* object = this;
  for (const std::string_view name : Veltro::Split(path, '/')) {
    const auto child =
        std::ranges::find_if(object->children_, [&](const auto& one) { return one->name_ == name; });
    if (child == object->children_.end()) return nullptr;
    object = child->get();
  }
  return const_cast<Object*>(object);
}

bool Object::IsBelow(const Object& other) const {
  for (const Object* object = this; object; object = object->parent_) {
    if (object == &other) return true;
  }
  return false;
}

Handle<Component> Object::Add(std::string_view className) {
  auto component = Veltro::Classes::Create<Component>(className).Shared();
  if (!component) return nullptr;
  Component* added = component.get();
  Attach(std::move(component));
  return added;
}

void Object::Attach(std::shared_ptr<Component> component) {
  // End has already gone through the components, so one added now would miss its own End.
  if (ended_) throw Veltro::InvalidOperationException(Veltro::Format("{0} is destroyed", name_));
  Component& added = *component;
  added.owner_ = this;
  components_.push_back(std::move(component));
  if (activeInHierarchy_) added.Refresh();
}

}  // namespace Lumen
