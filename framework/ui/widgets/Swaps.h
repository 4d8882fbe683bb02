#pragma once

#include "base/Ref.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class Image;
class Object;
class Sprite;
}  // namespace Lumen

namespace Veltro {

// Shows another sprite on an image, and its own again.
class ImageOverrider : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Image> TargetGraphic;
  Ref<Lumen::Sprite> Sprite;

  void OverrideDefault(bool value);
};

// Shows one of two objects.
class GameObjectOverrider : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Object> Default;
  Lumen::Handle<Lumen::Object> Overriding;

  void OverrideDefault(bool value);
};

// Shows one of two sprites on the image beside it.
class ActiveSpriteSwap : public Lumen::Component {
 public:
  Ref<Lumen::Sprite> _inactiveSprite;
  Ref<Lumen::Sprite> _activeSprite;

  void SwitchState(bool isActive);
  bool IsActive() const { return active_; }

  // For a moment: the state stays.
  void ShowActiveSprite() { Show(_activeSprite); }
  void ShowInactiveSprite() { Show(_inactiveSprite); }

 private:
  void Show(const Ref<Lumen::Sprite>& sprite);

  bool active_ = false;
};

}  // namespace Veltro
