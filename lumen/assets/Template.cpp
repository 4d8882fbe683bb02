#include "lumen/assets/Template.h"

#include <algorithm>
#include <unordered_map>

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/assets/AssetKind.h"
#include "lumen/assets/FileContext.h"
#include "lumen/device/EngineLog.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
namespace {

const AssetKind prefab("prefab", typeid(Template), [](const AssetFile& file) -> Veltro::Ref<Asset> {
  return Veltro::MakeRef<Template>(std::string(file.Path), Veltro::KeptJson::Parse(file.Bytes));
});

// Below it, never active, lie the trees that copies are taken from.
Handle<Object> shelf;

const Handle<Object>& Shelf() {
  if (!shelf) {
    Making making;
    Object& made = making.Add("Templates");
    made.SetActive(false);
    made.Persist();
    shelf = &made;
  }
  return shelf;
}

// Makes all objects and components first and fills their fields then, since references may lead forward.
// Everything wakes when this goes.
class TreeReader : public FileContext {
 public:
  using FileContext::FileContext;

  Object& AddRoot(Veltro::JsonValue json, const Handle<Object>& parent = {}) {
    Object& root = Add(json, parent);
    roots_.push_back(&root);
    return root;
  }

  void Fill() {
    for (const Part& part : parts_) {
      filled_ = &part.component->Owner();
      Veltro::ReadRecord(*Veltro::Classes::Of(*part.component), dynamic_cast<void*>(part.component),
                         part.json, *this);
    }
  }

  // Below the root of a template, while a scene has several roots.
  Handle<Object> FindObject(std::string_view path) override {
    if (!path.starts_with('#')) return nullptr;
    path.remove_prefix(1);
    Object* root = roots_.front();
    if (!root->Parent()) {
      const std::string_view name = path.substr(0, path.find('/'));
      const auto named = std::ranges::find(roots_, name, &Object::Name);
      if (named == roots_.end()) return nullptr;
      root = *named;
      path.remove_prefix(std::min(path.size(), name.size() + 1));
    }
    return path.empty() ? root : root->Find(path);
  }

  void Warn(const std::string& message) override { Warn(*filled_, message); }

 private:
  struct Part {
    Component* component;
    Veltro::JsonValue json;
  };

  Object& Add(Veltro::JsonValue json, const Handle<Object>& parent) {
    Object& object = making_.Add("", parent);
    for (const auto& [key, value] : json.EachMember()) {
      try {
        if (key == "name") {
          object.SetName(value.AsString());
        } else if (key == "active") {
          object.SetActive(value.AsBool());
        } else if (key == "tag") {
          object.SetTag(value.AsString());
        } else if (key == "layer") {
          object.SetLayer(value.AsInt());
        } else if (key == "components") {
          for (const Veltro::JsonValue component : value.EachItem()) AddComponent(object, component);
        } else if (key == "children") {
          for (const Veltro::JsonValue child : value.EachItem()) Add(child, &object);
        } else {
          Warn(object, "an object has no " + std::string(key));
        }
      } catch (const std::exception& exception) {
        Warn(object, Veltro::Format("{0}: {1}", key, exception.what()));
      }
    }
    return object;
  }

  void AddComponent(Object& object, Veltro::JsonValue json) {
    const std::string name = json["class"].AsString();
    const Veltro::ClassInfo* info = Veltro::Classes::Find(name);
    // Every object has one from the start.
    const Handle<Component> component =
        info && info->IsA(typeid(Transform)) ? &object.Transform() : object.Add(name);
    if (!component) return Warn(object, "there is no component class " + name);
    parts_.push_back({component.Get(), json});
  }

  void Warn(const Object& object, const std::string& message) {
    std::string place = object.Name();
    for (auto above = object.Parent(); above && above != shelf; above = above->Parent()) {
      place = above->Name() + "/" + place;
    }
    EngineLog::Warning(Veltro::Format("{0}, {1}: {2}", Path(), place, message));
  }

  std::vector<Object*> roots_;
  std::vector<Part> parts_;
  const Object* filled_ = nullptr;
  Making making_;
};

// Copies a tree in the same two steps.
class TreeCopy : public FileContext {
 public:
  explicit TreeCopy(const Object& original) : FileContext(original.Name()) {}

  Object& Add(const Object& original, const Handle<Object>& parent = {}) {
    Object& copy = making_.Add(original.Name(), parent);
    copies_.emplace(&original, &copy);
    copy.SetTag(original.Tag());
    copy.SetLayer(original.Layer());
    if (!original.Active()) copy.SetActive(false);
    for (const auto& component : original.GetAll<Component>()) {
      if (component == &original.Transform()) {
        copies_.emplace(component.Get(), &copy.Transform());
        copy.Rectangle().PlaceLike(original.Rectangle());
        continue;
      }
      const Veltro::ClassInfo* info = Veltro::Classes::Of(*component);
      const Handle<Component> added = info ? copy.Add(info->Name) : nullptr;
      if (!added) {
        Warn(Veltro::Format("a {0} can't be copied", Veltro::TypeName(typeid(*component))));
        continue;
      }
      copies_.emplace(component.Get(), added.Get());
      parts_.push_back({info, dynamic_cast<void*>(component.Get()), dynamic_cast<void*>(added.Get())});
    }
    for (const auto& child : original.Children()) Add(*child, &copy);
    return copy;
  }

  void Fill() {
    for (const Part& part : parts_) {
      try {
        Veltro::CopyRecord(*part.info, part.copy, part.original, *this);
      } catch (const std::exception& exception) {
        Warn(Veltro::Format("{0}: {1}", part.info->Name, exception.what()));
      }
    }
  }

  Veltro::Tracked* CopyOf(Veltro::Tracked* original) override {
    const auto copy = copies_.find(original);
    return copy == copies_.end() ? original : copy->second;
  }

 private:
  struct Part {
    const Veltro::ClassInfo* info;
    void* original;
    void* copy;
  };

  std::unordered_map<const Veltro::Tracked*, Veltro::Tracked*> copies_;
  std::vector<Part> parts_;
  Making making_;
};

}  // namespace

Template::~Template() {
  if (original_) original_->Destroy();
}

Handle<Object> Template::Original() {
  if (!original_) {
    TreeReader reader(path_);
    original_ = &reader.AddRoot(*tree_, Shelf());
    reader.Fill();
  }
  return original_;
}

Handle<Object> Instantiate(const Veltro::Ref<Template>& original, const Handle<Object>& parent,
                           Object::Keep keep) {
  return Instantiate(original->Original(), parent, keep);
}

Handle<Object> Instantiate(const Handle<Object>& original, const Handle<Object>& parent, Object::Keep keep) {
  TreeCopy tree(*original);
  Object& copy = tree.Add(*original);
  copy.SetName(original->Name() + "(clone)");
  tree.Fill();
  if (keep == Object::Keep::WorldPose) {
    copy.Transform().SetLocalScale(original->Transform().Scale());
    copy.Transform().SetRotation(original->Transform().Rotation());
    copy.Transform().SetPosition(original->Transform().Position());
  }
  copy.SetParent(parent, keep);
  return &copy;
}

void MakeScene(const Template& scene) {
  TreeReader reader(scene.Path());
  if (const auto roots = scene.Tree().Find("children")) {
    for (const Veltro::JsonValue root : roots->EachItem()) reader.AddRoot(root);
  }
  reader.Fill();
}

}  // namespace Lumen
