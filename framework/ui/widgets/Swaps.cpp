/*
 * Switches what is shown between a default and an alternative, by override sprite, by active
 * object or by the image's sprite itself.
 */
#include "framework/ui/widgets/Swaps.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Image.h"

namespace Veltro {

DESCRIBE(ImageOverrider, (Lumen::Component), (TargetGraphic, Sprite, OverrideDefault))
DESCRIBE(GameObjectOverrider, (Lumen::Component), (Default, Overriding, OverrideDefault))
DESCRIBE(ActiveSpriteSwap, (Lumen::Component),
         (_inactiveSprite, _activeSprite, SwitchState, ShowActiveSprite, ShowInactiveSprite))

void ImageOverrider::OverrideDefault(bool value) {
  TargetGraphic->SetOverrideSprite(value ? Sprite : nullptr);
}

void GameObjectOverrider::OverrideDefault(bool value) {
  // Checked before either object changes, so a missing one leaves the other as it was.
  if (!Default || !Overriding) throw Exception("Default and Overriding must be set!");
  Default->SetActive(!value);
  Overriding->SetActive(value);
}

void ActiveSpriteSwap::SwitchState(bool isActive) {
  // Kept apart from the sprite, as ShowActiveSprite and ShowInactiveSprite change the picture
  // without it.
  active_ = isActive;
  Show(isActive ? _activeSprite : _inactiveSprite);
}

void ActiveSpriteSwap::Show(const Ref<Lumen::Sprite>& sprite) {
  Owner().Get<Lumen::Image>()->SetSprite(sprite);
}

}  // namespace Veltro
