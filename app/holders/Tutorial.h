/*
 * Declares the fields of a tutorial with tabs: a tab prefab, the parent and toggle group for its
 * tabs, and the texts and image to show.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Button;
class Image;
class Label;
class Sprite;
class ToggleGroup;
class Transform;
}  // namespace Lumen

namespace Veltro::Prefabs::Tutorial {

class TutorialProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> TabPrefab;
  Lumen::Handle<Lumen::Transform> TabParent;
  Lumen::Handle<Lumen::ToggleGroup> TabsToggleGroup;
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<Lumen::Label> TitleText, InformationText;
  Lumen::Handle<Lumen::Image> TutorialImage;
  // Held through Ref as an asset, while TutorialImage is the scene component that displays a
  // sprite. Changing this reference does not by itself change the picture on screen.
  Ref<Lumen::Sprite> DefaultImage;
};

}  // namespace Veltro::Prefabs::Tutorial
