/*
 * Builds object trees from JSON data and copies trees that already exist. TreeReader and TreeCopy
 * both work in two steps: Add makes the objects and components, then Fill sets their fields and
 * references, and the Making they hold keeps everything asleep until they go. A template is read
 * once into a tree below an inactive shelf, and Instantiate copies from there. MakeScene reads its
 * data straight into root objects instead.
 */
#include "lumen/assets/Template.h"

#include <algorithm>
#include <unordered_map>

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/assets/AssetKind.h"
#include "lumen/assets/FileReader.h"
#include "lumen/assets/NameSearch.h"
#include "lumen/device/EngineLog.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
namespace {

// Loading only parses the data. Objects are made when Original or MakeScene reads the tree.
const AssetKind prefab("prefab", typeid(Template), [](const AssetFile& file) -> Veltro::Ref<Asset> {
  return Veltro::MakeRef<Template>(std::string(file.Path), Veltro::KeptJson::Parse(file.Bytes));
});

// Below it, never active, lie the trees that copies are taken from.
Handle<Object> shelf;

// Made on first use, and again if the handle has become empty. It is inactive before its Making
// goes, so what is put below it doesn't wake.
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
class TreeReader : public FileReader {
 public:
  explicit TreeReader(Template& whole) : FileReader(whole.Path(), whole) {}

  Handle<Object> AddRoot(Veltro::JsonValue json, const Handle<Object>& parent = {}) {
    Handle<Object> root;
    At({NameOf(json)}, [&] {
      root = &Add(json, parent);
      roots_.push_back(root.Get());
    });
    return root;
  }

  // Call this once, after the last AddRoot: a path can be followed only when the object it leads
  // to exists.
  void Fill() {
    FillParts();
    for (const Filled& one : filled_) {
      const Veltro::ClassInfo& info = *Veltro::Classes::Of(*one.component);
      // The field descriptions belong to the most derived class, so this takes the address of the
      // whole object, which may differ from that of its Component base.
      void* fields = dynamic_cast<void*>(one.component);
      At({one.place, ", ", info.Name}, [&] {
        Veltro::ReadRecord(info, fields, one.json, *this, {"class"});
        // Gets the data too, so that a field they mention is left alone, even when it is null
        // there.
        FindByName(info, fields, one.json, one.component->Owner(), *this);
      });
    }
  }

  // Below the root of a template, while a scene has several roots.
  Handle<Object> FindObject(std::string_view path) override {
    if (!path.starts_with('#')) return FileReader::FindObject(path);
    path.remove_prefix(1);
    Object* root = roots_.front();
    // A template's root hangs below the shelf, so its paths start beneath that root. Scene roots
    // have no parent, and the first step of the path picks one: "#C/D" gives the name "C" and
    // leaves "D". For "#C" the minimum keeps the cut within the single character, and the empty
    // rest means the root itself.
    if (!root->Parent()) {
      const std::string_view name = path.substr(0, path.find('/'));
      const auto named = std::ranges::find(roots_, name, &Object::Name);
      if (named == roots_.end()) return nullptr;
      root = *named;
      path.remove_prefix(std::min(path.size(), name.size() + 1));
    }
    return path.empty() ? root : root->Find(path);
  }

 private:
  struct Filled {
    Component* component;
    Veltro::JsonValue json;
    std::string place;
  };

  static std::string_view NameOf(Veltro::JsonValue json) {
    const auto name = json.Find("name");
    return name && name->IsString() ? name->StringView() : "";
  }

  Object& Add(Veltro::JsonValue json, const Handle<Object>& parent) {
    // Taken before the object is made, so that none is left behind if this throws.
    const auto members = json.EachMember();
    Object& object = making_.Add(std::string(NameOf(json)), parent);
    // Kept while no key is attached to it, since Fill names the components' places with it later.
    const std::string place = Place();
    for (const auto& [key, value] : members) {
      At({", ", key}, [&] {
        if (key == "name") {
          object.SetName(std::string(value.StringView()));
        } else if (key == "active") {
          object.SetActive(value.AsBool());
        } else if (key == "tag") {
          object.SetTag(value.AsString());
        } else if (key == "layer") {
          object.SetLayer(value.AsInt());
        } else if (key == "components") {
          AtEachItem(value, [&](Veltro::JsonValue component) { AddComponent(object, component, place); });
        } else if (key != "children") {
          throw Veltro::JsonException("an object has no such key");
        } else if (!value.IsArray()) {
          throw Veltro::JsonException("children are written as an array");
        }
      });
    }
    // Outside the steps above, since each child is a place of its own.
    const auto children = json.Find("children");
    if (children && children->IsArray()) {
      for (const Veltro::JsonValue child : children->EachItem()) {
        At({"/", NameOf(child)}, [&] { Add(child, &object); });
      }
    }
    return object;
  }

  void AddComponent(Object& object, Veltro::JsonValue json, const std::string& place) {
    const std::string name = json["class"].AsString();
    const Veltro::ClassInfo* info = Veltro::Classes::Find(name);
    // Every object has one from the start.
    const Handle<Component> component =
        info && info->IsA(typeid(Transform)) ? &object.Transform() : object.Add(name);
    if (!component) throw Veltro::JsonException("there is no component class " + name);
    MakeParts(*info, json, place);
    filled_.push_back({component.Get(), json, place});
  }

  std::vector<Object*> roots_;
  std::vector<Filled> filled_;
  // Declared last and so destroyed first, when the reader goes: by then Fill has run.
  Making making_;
};

// Copies a tree in the same two steps.
class TreeCopy : public CopyContext {
 public:
  // Copies an object with all that is below it and notes in copies_ which copy belongs to which
  // original. Fields are left to Fill, since one may refer to an object that is copied later.
  Object& Add(const Object& original, const Handle<Object>& parent = {}) {
    Object& copy = making_.Add(original.Name(), parent);
    copies_.emplace(&original, &copy);
    copy.SetTag(original.Tag());
    copy.SetLayer(original.Layer());
    // This is the object's own flag, not whether its parents are active. Otherwise every copy from
    // below the shelf would be inactive.
    if (!original.Active()) copy.SetActive(false);
    for (const auto& component : original.GetAll<Component>()) {
      // The transform comes with the object, so it is only placed and noted, not added.
      if (component == &original.Transform()) {
        copies_.emplace(component.Get(), &copy.Transform());
        copy.Rectangle().PlaceLike(original.Rectangle());
        continue;
      }
      const Veltro::ClassInfo* info = Veltro::Classes::Of(*component);
      const Handle<Component> added = info ? copy.Add(info->Name) : nullptr;
      if (!added) {
        Warn(Veltro::Format("{0}: a {1} can't be copied", original.Name(),
                            Veltro::TypeName(typeid(*component))));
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
      At({part.info->Name}, [&] { Veltro::CopyRecord(*part.info, part.copy, part.original, *this); });
    }
  }

  void Warn(const std::string& message) override { EngineLog::Warning(message); }

  // Decides where a copied reference leads: into the copy if its target was copied, else to the
  // same target as before. Null isn't in the map and stays null.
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

// Copies are objects of their own and stay; only the tree on the shelf goes.
Template::~Template() {
  if (original_) original_->Destroy();
}

Handle<Object> Template::Original() {
  if (!original_) {
    TreeReader reader(*this);
    // Stored before Fill runs. If two templates refer to each other, filling one may ask for the
    // other's tree and then for this one again, which must find it here instead of reading without
    // end.
    original_ = reader.AddRoot(*tree_, Shelf());
    reader.Fill();
  }
  return original_;
}

Veltro::Ref<Asset> Template::Part(std::string_view name, const std::type_info& type) {
  Original();  // makes them
  return Asset::Part(name, type);
}

Handle<Object> Instantiate(const Veltro::Ref<Template>& original, const Handle<Object>& parent,
                           Object::Keep keep) {
  return Instantiate(original->Original(), parent, keep);
}

// The new tree wakes when the TreeCopy goes at the end, so its components already see their final
// name, fields, pose and parent.
Handle<Object> Instantiate(const Handle<Object>& original, const Handle<Object>& parent, Object::Keep keep) {
  TreeCopy tree;
  Object& copy = tree.Add(*original);
  copy.SetName(original->Name() + "(clone)");
  tree.Fill();
  // The copy has no parent yet, so its local scale is its world scale, and SetParent can then keep
  // the whole pose.
  if (keep == Object::Keep::WorldPose) {
    copy.Transform().SetLocalScale(original->Transform().Scale());
    copy.Transform().SetRotation(original->Transform().Rotation());
    copy.Transform().SetPosition(original->Transform().Position());
  }
  // Done last because the parent may lie within the original. Put there earlier, the copy would
  // become one of the children that are still being copied.
  copy.SetParent(parent, keep);
  return &copy;
}

// Adds all roots before it fills any, so that a reference may lead from one root to a later one.
void MakeScene(Template& scene) {
  TreeReader reader(scene);
  for (const auto& [key, value] : scene.Tree().EachMember()) {
    if (key == "children" && value.IsArray()) {
      for (const Veltro::JsonValue root : value.EachItem()) reader.AddRoot(root);
    } else if (key != "name") {
      // Children that aren't an array end up here too.
      reader.Warn(std::string(key) + ": a scene has a name and an array of children, and nothing else");
    }
  }
  reader.Fill();
}

}  // namespace Lumen
