/*
 * Reads the packed bundles back and reports what is wrong in them. CheckContent opens the bundles,
 * loads their assets into one map and goes through it: templates get their behaviours, then the
 * calls of their events and their animators are checked, while other assets have their values
 * compared before and after Validate. Graphs and texts come last, as they compare assets with each
 * other and need the whole map.
 */
#include <vector>

#include "base/Classes.h"
#include "base/Format.h"
#include "base/Json.h"
#include "framework/statemachine/BehaviourFactory.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/FileContext.h"
#include "lumen/assets/IValidated.h"
#include "lumen/assets/Template.h"
#include "lumen/device/EngineLog.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/BoundEvent.h"
#include "sandbox/content/Content.h"

namespace Veltro {
namespace {

// The calls that a template's events make. The template itself looks for them only when they fire.
class CallCheck : public Lumen::FileContext {
 public:
  // The whole check runs in the constructor, so making a temporary is enough. The walk starts in
  // the body, when root_ is already set.
  explicit CallCheck(Lumen::Template& checked) : FileContext(checked.Path()), root_(checked.Original()) {
    At({root_->Name()}, [&] { CheckObject(checked.Tree()); });
  }

  // Within a template "#" is the root and "#Sign" is looked up as Sign from the root; other paths
  // are left to the base class.
  Lumen::Handle<Lumen::Object> FindObject(std::string_view path) override {
    if (!path.starts_with('#')) return FileContext::FindObject(path);
    return path == "#" ? root_ : root_->Find(path.substr(1));
  }

 private:
  // Walks the JSON as written and extends the place on the way, which gives messages such as
  // "Popup_Door/BellButton, Lumen.Button.Clicked[1]".
  void CheckObject(JsonValue object) {
    if (const auto components = object.Find("components")) {
      for (const JsonValue component : components->EachItem()) {
        At({", ", component["class"].StringView()}, [&] { CheckValue(component); });
      }
    }
    if (const auto children = object.Find("children")) {
      for (const JsonValue child : children->EachItem()) {
        const auto name = child.Find("name");
        At({"/", name ? name->StringView() : ""}, [&] { CheckObject(child); });
      }
    }
  }

  // Doesn't need the types of the fields: an object with both "object" and "method" counts as a
  // call, however deep it lies.
  void CheckValue(JsonValue value) {
    if (value.IsArray()) return AtEachItem(value, [this](JsonValue item) { CheckValue(item); });
    if (!value.IsObject()) return;
    if (value.Has("object") && value.Has("method")) return CheckCall(value);
    for (const auto& [name, member] : value.EachMember()) {
      At({".", name}, [this, member = member] { CheckValue(member); });
    }
  }

  void CheckCall(JsonValue call) {
    const auto target = FindObject(call["object"].StringView());
    if (!target) return;  // the template has complained already
    const std::string name = call["method"].AsString();
    const MethodInfo* method = Lumen::FindMethod(*target, name).first;
    if (!method) throw JsonException(Format("no component of {0} has the method {1}", target->Name(), name));
    const auto argument = call.Find("argument");
    if (argument && method->Parameter) {
      // Reads into a temporary that is thrown away, to learn whether the argument fits: for Knock,
      // 3 does and "hard" doesn't.
      method->Parameter->Read(method->Parameter->Make().get(), *argument, *this);
    }
  }

  Lumen::Handle<Lumen::Object> root_;
};

// What the asset would put right itself is for its designer to decide.
void CheckValues(const std::string& path, Lumen::Asset& asset) {
  auto* validated = dynamic_cast<Lumen::IValidated*>(&asset);
  if (!validated) return;
  const ClassInfo& info = *Classes::Of(asset);
  // Casting to void* gives the address of the complete object, which belongs to the info of its
  // actual class; the address of the Asset in it may be another.
  void* fields = dynamic_cast<void*>(&asset);
  std::map<std::string_view, std::string> written;
  // Validate changes the asset in place, so the written values have to be noted first. With Gloss
  // true and Varnish false, Paints clears Gloss, and that field alone is told.
  info.EachField(fields,
                 [&](const FieldInfo& field, void* owner) { written[field.Name] = field.Text(owner); });
  validated->Validate();
  info.EachField(fields, [&](const FieldInfo& field, void* owner) {
    const std::string right = field.Text(owner);
    if (written[field.Name] == right) return;
    Lumen::EngineLog::Warning(Format("{0}: {1}, {2}.{3}: with the other values it can only be {4}", path,
                                     asset.Name(), info.Name, field.Name, right));
  });
}

}  // namespace

void CheckContent(const ContentBundles& bundles, const ContentFiles& files) {
  std::vector<Ref<Lumen::Bundle>> open;
  for (const auto& [name, contents] : bundles) open.push_back(Lumen::Bundle::FromBytes(contents, name));

  ContentAssets assets;  // all are kept, so that each is read once
  for (const auto& bundle : open) {
    for (const std::string& path : bundle->Paths()) {
      // What can't be loaded stays out of the map, so the checks below meet no null.
      if (auto asset = bundle->Load<Lumen::Asset>(path)) assets.emplace(path, std::move(asset));
    }
  }
  for (const auto& [path, asset] : assets) {
    if (const auto shown = dynamic_pointer_cast<Lumen::Template>(asset)) {
      // Has to come before CallCheck: a template may hold just DoorProperties, while its button
      // calls Knock, which belongs to the presenter that is added here.
      BehaviourFactorySingleton::Instance().AddBehaviours(shown->Original());
      CallCheck{*shown};
      for (const auto& animator :
           shown->Original()->GetAllBelow<Lumen::Animator>(Lumen::Object::Search::All)) {
        animator->Check();
      }
    } else {
      CheckValues(path, *asset);
    }
  }
  CheckGraphs(assets, files);
  CheckTexts(assets);
}

}  // namespace Veltro
