#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "lumen/scene/Component.h"

namespace Lumen {

class RectTransform;
class Transform;

// A named thing in a scene: it has components and children, and is active or not. Objects belong to the main
// thread; making one elsewhere throws.
class Object final : public Veltro::Tracked, public std::enable_shared_from_this<Object> {
 public:
  // Without a parent it belongs to the main loaded scene and goes with it.
  static Handle<Object> Make(std::string name, const Handle<Object>& parent = {});
  ~Object() override;

  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  const std::string& Tag() const { return tag_; }
  void SetTag(std::string tag) { tag_ = std::move(tag); }
  int Layer() const { return layer_; }  // 0 to 31; cameras choose by it
  void SetLayer(int layer);
  std::int32_t Id() const { return id_; }  // unique, never -1

  bool Active() const { return active_; }
  bool ActiveInHierarchy() const { return activeInHierarchy_; }
  // Deactivating ends the routines of the whole subtree.
  void SetActive(bool active);

  // Its last callbacks run inside the call, parents first. Then it is no child any more, is found no more and
  // its handles read null. The memory lives to the end of the frame, so that its running code finishes.
  void Destroy();

  // Keeps the object and its children across scene loads.
  void Persist();
  bool Persistent() const { return persistent_; }

  Lumen::Transform& Transform() const { return *transform_; }
  RectTransform& Rectangle() const;

  // ---- Tree
  Handle<Object> Parent() const { return parent_; }
  enum class Keep { WorldPose, LocalPlacement };  // local placement includes anchors and offsets
  void SetParent(const Handle<Object>& parent, Keep keep = Keep::WorldPose);
  Handle<Object> Root() const;
  // A copy, safe to walk while destroying.
  std::vector<Handle<Object>> Children() const;
  std::size_t ChildCount() const { return children_.size(); }
  Handle<Object> ChildAt(std::size_t index) const { return children_.at(index).get(); }
  Handle<Object> Find(std::string_view path) const;  // "a/b", below this object
  bool IsBelow(const Object& other) const;           // or is it

  // ---- Components, by class or interface, in the order of adding
  template <std::derived_from<Component> T>
  Handle<T> Add() {
    auto component = std::make_shared<T>();
    T* added = component.get();
    Attach(std::move(component));
    return added;
  }
  // By the name under which the class is described; none when there is no such component.
  Handle<Component> Add(std::string_view className);

  template <class T>
  Handle<T> Get() const {
    for (const auto& component : components_) {
      if (T* fitting = dynamic_cast<T*>(component.get())) return fitting;
    }
    return nullptr;
  }
  template <class T>
  std::vector<Handle<T>> GetAll() const {
    std::vector<Handle<T>> found;
    Collect(found);
    return found;
  }

  // Below includes the object itself; depth first, parents before children.
  enum class Search { ActiveOnly, All };
  template <class T>
  Handle<T> GetBelow(Search search = Search::ActiveOnly) const {
    if (search == Search::ActiveOnly && !activeInHierarchy_) return nullptr;
    if (auto found = Get<T>()) return found;
    for (const auto& child : children_) {
      if (auto found = child->GetBelow<T>(search)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<Handle<T>> GetAllBelow(Search search = Search::ActiveOnly) const {
    std::vector<Handle<T>> found;
    CollectBelow(found, search);
    return found;
  }
  // Upwards, from the object itself.
  template <class T>
  Handle<T> GetAbove() const {
    for (const Object* object = this; object; object = object->parent_) {
      if (auto found = object->Get<T>()) return found;
    }
    return nullptr;
  }
  // Whether the test holds for every running T, from the object upwards.
  template <class T, class Test>
  bool AllAbove(const Test& test) const {
    for (const Object* object = this; object; object = object->parent_) {
      const auto component = object->Get<T>();
      if (component && component->Running() && !test(*component)) return false;
    }
    return true;
  }

  // Calls the method of each running component, guarded.
  void Tell(void (Component::*what)()) const;

 private:
  friend class Component;
  friend class RectTransform;
  friend class Transform;
  friend class World;
  friend class Making;

  explicit Object(std::string name);

  void Attach(std::shared_ptr<Component> component);
  void Detach();
  static void TellChildrenChanged(const Handle<Object>& parent);
  // Sets the flags of the whole subtrees first, so that the callbacks find them as they will stay.
  static void RefreshActivity(const std::vector<std::shared_ptr<Object>>& objects);
  void End();

  template <class T>
  void Collect(std::vector<Handle<T>>& found) const {
    for (const auto& component : components_) {
      if (T* fitting = dynamic_cast<T*>(component.get())) found.push_back(fitting);
    }
  }
  template <class T>
  void CollectBelow(std::vector<Handle<T>>& found, Search search) const {
    if (search == Search::ActiveOnly && !activeInHierarchy_) return;
    Collect(found);
    for (const auto& child : children_) child->CollectBelow(found, search);
  }

  std::string name_;
  std::string tag_;
  int layer_ = 0;
  std::int32_t id_;
  bool active_ = true;
  bool activeInHierarchy_ = false;
  bool making_ = false;  // its fields are still being filled
  bool ended_ = false;
  bool persistent_ = false;  // of a root object
  Object* parent_ = nullptr;
  Lumen::Transform* transform_ = nullptr;
  std::vector<std::shared_ptr<Object>> children_;
  std::vector<std::shared_ptr<Component>> components_;
};

// While it lives, the objects that it adds stay asleep with all that is put below them, so that their fields
// can be filled before any of their components is called. Then all wake together, in their creation order.
class Making {
 public:
  Making() = default;
  Making(const Making&) = delete;
  ~Making();

  Object& Add(std::string name, const Handle<Object>& parent = {});

 private:
  std::vector<std::shared_ptr<Object>> objects_;
};

}  // namespace Lumen
