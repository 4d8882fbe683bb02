/*
 * Fills one selectable picture from the avatar library, passes its clicks on, and moves it between
 * two marked positions as it is selected or not.
 */
#include "app/clubs/profile/AvatarComponent.h"

#include "base/Classes.h"
#include "games/assets/TextureLibraries.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::AvatarComponentProperties, (PrefabBehaviour),
         (Avatar, Shadow, Button, OriginalPosition, HighlightedPosition))
DESCRIBE(AvatarComponentPresenter, (PresenterBehaviour), ())
DESCRIBE(AvatarComponentView, (AvatarComponentView::Base), ())

AvatarComponentDecorator::AvatarComponentDecorator(const Lumen::Handle<IProfileModel>& profiles,
                                                   std::int32_t id)
    : Id(id) {
  const auto pictures = profiles->PlayerAvatarLibrary();
  // Without a library or with an id below 0 the texture stays empty until SetCustomImageTexture
  // gives one.
  if (pictures && id >= 0) avatar_.Set(pictures->GetAvatar(id));
}

void AvatarComponentView::Initialize(const Ref<IAvatarComponentDecorator>& decorator) {
  Decorator = decorator;
  Prefab()->Button->Clicked.Add(this, [this] { Pressed.Raise(this); });
  ToggleSelected(false);
}

void AvatarComponentView::ToggleSelected(bool selected) {
  const auto row = Prefab();
  row->Shadow->SetEnabled(!selected);
  // The two positions are markers in the prefab, so selecting twice in a row does not move the
  // picture further.
  row->Avatar->Owner().Transform().SetPosition(
      (selected ? row->HighlightedPosition : row->OriginalPosition)->Position());
}

}  // namespace Veltro
