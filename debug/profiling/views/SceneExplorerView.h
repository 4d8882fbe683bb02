#pragma once

#include <cstdint>
#include <string>

#include "debug/profiling/ToolPanel.h"

namespace Lumen {
class PlainLabel;
}

namespace Veltro {

class SceneExplorerView;

// Where a row of the tree stands to the selected object.
enum class SceneGameObjectHierarchyRelationship : std::int32_t { CurrentObject = 1, Parent, Child };

class SceneGameObjectView final : public ToolRow {
 public:
  Lumen::Handle<Lumen::Button> _button;
  Lumen::Handle<Lumen::PlainLabel> _nameText;

  // No object: the scene itself.
  void AssignGameObject(const Lumen::Handle<Lumen::Object>& object, std::int32_t depth,
                        SceneExplorerView& explorer, SceneGameObjectHierarchyRelationship relationship);
  void OverrideText(const std::string& text);
};

class SceneComponentView final : public ToolRow {
 public:
  Lumen::Handle<Lumen::Button> _button;
  Lumen::Handle<Lumen::PlainLabel> _nameText;

  void AssignComponent(const Lumen::Handle<Lumen::Component>& component, SceneExplorerView& explorer,
                       bool isSelected);
};

// Walks through the objects that there are: what each of them has, what its fields hold, and how large it is.
// The lists are made anew with each step, and only then.
class SceneExplorerView final : public ToolPanel {
 public:
  Lumen::Handle<Lumen::PlainLabel> _selectedGameObjectNameText;
  Lumen::Handle<Lumen::RectTransform> _sceneGameObjectParent;
  Lumen::Handle<Lumen::Object> _sceneGameObjectPrefab;
  Lumen::Handle<Lumen::Button> _toggleRendererButton;
  Lumen::Handle<Lumen::Button> _toggleEnabledButton;
  Lumen::Handle<Lumen::Button> _calculateMemoryUseButton;
  Lumen::Handle<Lumen::RectTransform> _sceneComponentParent;
  Lumen::Handle<Lumen::Object> _sceneComponentPrefab;
  Lumen::Handle<Lumen::PlainLabel> _selectedComponentFields;
  Lumen::Handle<Lumen::PlainLabel> _memoryDisplayForGameObject;

  // Selects the object, or with none the scene.
  void PopulateGameObjectViewsForChildrenOf(const Lumen::Handle<Lumen::Object>& parent);
  void ShowDetailsForComponent(const Lumen::Handle<Lumen::Component>& component);

  // Of the selected object, if there is one.
  void ToggleSelectedGameObjectRenderer();
  void ToggleSelectedGameObjectEnabled();
  void CalculateMemoryUse();

 private:
  void WhenCreated() override;
  SceneGameObjectView& AddObject(const Lumen::Handle<Lumen::Object>& object, std::int32_t depth,
                                 SceneGameObjectHierarchyRelationship relationship);
  void PopulateComponentViewsForSelectedGameObject();

  Lumen::Handle<Lumen::Object> currentlyExploringGameObject_;
  Lumen::Handle<Lumen::Component> currentlyExploringComponent_;
};

}  // namespace Veltro
