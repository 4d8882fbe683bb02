/*
 * Lets the user walk through the scene's objects, look at a component's fields, switch objects or
 * their drawing on and off, and measure memory. Clicking an object row makes that object the
 * current one and rebuilds the list with the scene, its ancestors, itself and its children;
 * clicking a component row rebuilds the component list and prints its fields. Two handles, for the
 * current object and component, steer all of this. A null object stands for the scene itself, so
 * the actions on an object do nothing then.
 */
#include "debug/profiling/views/SceneExplorerView.h"

#include <algorithm>
#include <ranges>

#include "base/Classes.h"
#include "base/Format.h"
#include "base/Redact.h"
#include "debug/profiling/MemoryService.h"
#include "lumen/assets/Template.h"
#include "lumen/drawing/MeshRenderer.h"
#include "lumen/scene/References.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Graphic.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(SceneGameObjectView, (ToolRow), (_button, _nameText))
DESCRIBE(SceneComponentView, (ToolRow), (_button, _nameText))
DESCRIBE(SceneExplorerView, (ToolPanel),
         (_selectedGameObjectNameText, _sceneGameObjectParent, _sceneGameObjectPrefab, _toggleRendererButton,
          _toggleEnabledButton, _calculateMemoryUseButton, _sceneComponentParent, _sceneComponentPrefab,
          _selectedComponentFields, _memoryDisplayForGameObject))

namespace {

using Relationship = SceneGameObjectHierarchyRelationship;

constexpr Lumen::Color SelectedRow{.5f, 1, .5f, 1};
// A deeper object loses its topmost ancestors, as the walk starts from the object: at 15 levels,
// the four nearest the root are left out.
constexpr std::size_t MostAncestors = 11;  // with the object itself
constexpr std::int32_t DeepestIndentation = 9;

// Destroys the rows but keeps the list's own object, which takes the new ones.
void Clear(const Lumen::RectTransform& list) {
  for (const auto& row : list.Owner().Children()) row->Destroy();
}

// References give the name of the type they refer to, and lists that of their items with brackets,
// so a list of lists of text reads "String[][]". Text is handled before the general case because
// both of its types should read the same.
std::string TypeOf(const FieldType& type) {
  if (type.Target()) return std::string(SimpleTypeName(*type.Target()));
  if (type.Item()) return TypeOf(*type.Item()) + "[]";
  if (type.Type() == typeid(std::string) || type.Type() == typeid(Text)) return "String";
  // All others bear their name in that of the class that handles them: "Field<Lumen.Color>".
  constexpr std::string_view Before = "Field<";
  // For "Field<Lumen.Color>" the steps give "Lumen.Color>", "Lumen.Color" and "Color". Cutting at
  // the first bracket comes before the search for the last dot, so dots inside template arguments
  // don't count. Without a dot, rfind gives npos, and adding 1 makes it 0, which keeps the whole
  // name. The name must be at least as long as the prefix.
  std::string_view name = TypeName(typeid(type));
  name.remove_prefix(Before.size());
  name = name.substr(0, name.find_first_of("<>"));
  return std::string(name.substr(name.rfind('.') + 1));
}

// Hears of the object or component that a field refers to, when that is copied.
class Reference final : public Lumen::CopyContext {
 public:
  explicit Reference(const FieldInfo& field, void* owner) {
    field.Change(owner, [&](void* value) {
      // The copy goes into a temporary value that is gone after this statement; its only use is to
      // make Copy call CopyOf on this object with what the field refers to. The field's own value
      // is left as it was, hence the false below.
      field.Type->Copy(field.Type->Make().get(), value, *this);
      return false;
    });
  }
  // An object gives its own name and a component that of its owner. An empty reference fails both
  // casts and gives an empty text.
  std::string Name() const {
    if (const auto* object = dynamic_cast<const Lumen::Object*>(target_)) return object->Name();
    const auto* component = dynamic_cast<const Lumen::Component*>(target_);
    return component ? component->Owner().Name() : "";
  }

  // Handing back the original lets the temporary refer to the same target, so nothing more is
  // copied.
  Tracked* CopyOf(Tracked* original) override { return target_ = original; }
  void Warn(const std::string&) override {}

 private:
  Tracked* target_ = nullptr;
};

// Only references to objects and components are shown by name. Classes::Find may return null for a
// type, which then counts as no component, and the field's own text is used.
std::string ValueOf(const FieldInfo& field, void* owner) {
  const std::type_info* target = field.Type->Target();
  const ClassInfo* info = target ? Classes::Find(*target) : nullptr;
  const bool isReference =
      target && (*target == typeid(Lumen::Object) || (info && info->IsA(typeid(Lumen::Component))));
  return isReference ? Reference(field, owner).Name() : field.Text(owner);
}

std::string FieldsOf(Lumen::Component& component) {
  const ClassInfo* info = Classes::Of(component);
  if (!info) return "";
  std::string text;
  // The cast to void* gives the address of the complete object, whatever base the reference was
  // made through. The fields are looked up for the component's actual class, so the address has to
  // belong to that class as well.
  info->EachField(dynamic_cast<void*>(&component), [&](const FieldInfo& field, void* owner) {
    text += Format("{0} ({1}) = {2}\n", field.Name, TypeOf(*field.Type), ValueOf(field, owner));
  });
  // Redacts the finished text as a whole, so names and types pass through it together with the
  // values.
  return Redact(text);
}

}  // namespace

// ---- Rows

void SceneGameObjectView::AssignGameObject(const Lumen::Handle<Lumen::Object>& object, std::int32_t depth,
                                           SceneExplorerView& explorer, Relationship relationship) {
  constexpr Lumen::Color parentRow{.8f, .9f, .8f, 1};
  // The button's object must carry a Graphic, as the result is used without a check.
  _button->Owner().Get<Lumen::Graphic>()->SetColor(relationship == Relationship::CurrentObject ? SelectedRow
                                                   : relationship == Relationship::Parent      ? parentRow
                                                                                          : Lumen::White);
  // The depth must not be negative, since it becomes an unsigned length. From 9 on the indentation
  // stays the same, so a row at depth 12 gets 9 spaces.
  const std::string indentation(static_cast<std::size_t>(std::min(depth, DeepestIndentation)), ' ');
  _nameText->SetText(indentation + (object ? object->Name() : "Scene"));
  // The handle is captured by value, so the row still knows its object when clicked; a null one
  // leads back to the roots. Add doesn't replace earlier handlers, so a row should be assigned
  // once.
  _button->Clicked.Add(&explorer,
                       [&explorer, object] { explorer.PopulateGameObjectViewsForChildrenOf(object); });
}

void SceneGameObjectView::OverrideText(const std::string& text) { _nameText->SetText(text); }

void SceneComponentView::AssignComponent(const Lumen::Handle<Lumen::Component>& component,
                                         SceneExplorerView& explorer, bool isSelected) {
  _button->Owner().Get<Lumen::Graphic>()->SetColor(isSelected ? SelectedRow : Lumen::White);
  // typeid looks at the object itself and so names its actual class, not Component; the handle
  // must not be null.
  _nameText->SetText(std::string(SimpleTypeName(typeid(*component))));
  _button->Clicked.Add(&explorer, [&explorer, component] { explorer.ShowDetailsForComponent(component); });
}

// ---- The panel

void SceneExplorerView::WhenCreated() {
  // Null opens the panel on the roots of the scene.
  PopulateGameObjectViewsForChildrenOf(nullptr);
  _toggleRendererButton->Clicked.Add(this, &SceneExplorerView::ToggleSelectedGameObjectRenderer);
  _toggleEnabledButton->Clicked.Add(this, &SceneExplorerView::ToggleSelectedGameObjectEnabled);
  _calculateMemoryUseButton->Clicked.Add(this, &SceneExplorerView::CalculateMemoryUse);
  ToolPanel::WhenCreated();
}

void SceneExplorerView::PopulateGameObjectViewsForChildrenOf(const Lumen::Handle<Lumen::Object>& parent) {
  _memoryDisplayForGameObject->SetText("Memory displays");
  currentlyExploringGameObject_ = parent;
  Clear(*_sceneGameObjectParent);
  _sceneGameObjectParent->SetAnchoredPosition({0, 0});
  _selectedGameObjectNameText->SetText(parent ? parent->Name() : "Scene");

  std::vector<Lumen::Handle<Lumen::Object>> ancestors;
  // Collects from the object upwards, so the list is walked in reverse below to put the topmost
  // ancestor first.
  for (auto object = parent; object && ancestors.size() < MostAncestors; object = object->Parent()) {
    ancestors.push_back(object);
  }
  std::int32_t depth = 0;
  // The scene's row comes first at depth 0. For an object with one parent, that parent follows at
  // 1, the object at 2 and its children at 3.
  AddObject(nullptr, depth++, parent ? Relationship::Parent : Relationship::CurrentObject);
  for (const auto& object : ancestors | std::views::reverse) {
    AddObject(object, depth++, object == parent ? Relationship::CurrentObject : Relationship::Parent);
  }
  // An object that holds an explorer gets one notice instead of its children. The notice is a row
  // for a null object with its text replaced, so clicking it leads to the scene.
  if (parent && parent->Get<SceneExplorerView>()) {
    AddObject(nullptr, depth, Relationship::Child).OverrideText(">> Cannot view Scene Explorer hierarchy <<");
  } else {
    for (const auto& child : parent ? parent->Children() : Lumen::World::Roots()) {
      AddObject(child, depth, Relationship::Child);
    }
  }
  // Drops the component of the previous object and fills the component list for the new one, so it
  // must come after currentlyExploringGameObject_ is set.
  ShowDetailsForComponent(nullptr);
}

// Makes the row beneath the list's object and returns it, so that the caller can still change its
// text. The prefab must carry a SceneGameObjectView.
SceneGameObjectView& SceneExplorerView::AddObject(const Lumen::Handle<Lumen::Object>& object,
                                                  std::int32_t depth, Relationship relationship) {
  const auto row = Lumen::Instantiate(_sceneGameObjectPrefab, &_sceneGameObjectParent->Owner())
                       ->Get<SceneGameObjectView>();
  row->AssignGameObject(object, depth, *this, relationship);
  return *row;
}

void SceneExplorerView::ShowDetailsForComponent(const Lumen::Handle<Lumen::Component>& component) {
  // Set before the rows are rebuilt, because they compare each component with it to colour the
  // selected one.
  currentlyExploringComponent_ = component;
  PopulateComponentViewsForSelectedGameObject();
  _selectedComponentFields->SetText(component ? FieldsOf(*component) : "");
}

void SceneExplorerView::PopulateComponentViewsForSelectedGameObject() {
  Clear(*_sceneComponentParent);
  if (!currentlyExploringGameObject_) return;
  for (const auto& component : currentlyExploringGameObject_->GetAll<Lumen::Component>()) {
    Lumen::Instantiate(_sceneComponentPrefab, &_sceneComponentParent->Owner())
        ->Get<SceneComponentView>()
        ->AssignComponent(component, *this, component == currentlyExploringComponent_);
  }
}

// ---- What is done with the selected object

void SceneExplorerView::ToggleSelectedGameObjectRenderer() {
  if (!currentlyExploringGameObject_) return;
  // A mesh renderer takes precedence, and a Graphic is tried only without one. An object with
  // neither is left as it is.
  Lumen::Handle<Lumen::Component> drawn = currentlyExploringGameObject_->Get<Lumen::MeshRenderer>();
  if (!drawn) drawn = currentlyExploringGameObject_->Get<Lumen::Graphic>();
  if (drawn) drawn->SetEnabled(!drawn->Enabled());
}

void SceneExplorerView::ToggleSelectedGameObjectEnabled() {
  if (!currentlyExploringGameObject_) return;
  currentlyExploringGameObject_->SetActive(!currentlyExploringGameObject_->Active());
}

// Measures the object alone, with its components and with its children, and adds the selected
// component if there is one. The result stays when another component is chosen, and goes when the
// object list is rebuilt.
void SceneExplorerView::CalculateMemoryUse() {
  if (!currentlyExploringGameObject_) return;
  const Lumen::Object& object = *currentlyExploringGameObject_;
  std::string text = Format("Object: {0}\nGO + Components: : {1}\nGO + Children: {2}",
                            MemoryService::MemorySizeForObject(object),
                            MemoryService::MemorySizeForGameObjectWithComponents(object),
                            MemoryService::MemorySizeForGameObjectWithChildren(object));
  if (currentlyExploringComponent_) {
    // Starts with a line break because the text above ends without one.
    text += Format("\n{0}: {1}\n", TypeName(typeid(*currentlyExploringComponent_)),
                   MemoryService::MemorySizeForObject(*currentlyExploringComponent_));
  }
  _memoryDisplayForGameObject->SetText(text);
}

}  // namespace Veltro
