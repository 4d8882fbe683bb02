/*
 * Describes one picture in a list of choices. The decorator holds its id and a texture that can be
 * observed, so a picture that is set later still reaches whoever listens. The view keeps that
 * decorator and raises Pressed with itself, which lets a listener get from the click to the id.
 */
#pragma once

#include "app/economy/IProfileModel.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/Shadow.h"

// The pictures that players choose from for their profile.
namespace Veltro::Prefabs::Views {

class AvatarComponentProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> Avatar;
  Lumen::Handle<Lumen::Shadow> Shadow;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Transform> OriginalPosition, HighlightedPosition;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// Below 0 it stands for the picture of a connected account, which its owner sets.
class AvatarComponentDecorator {
 public:
  AvatarComponentDecorator(const Lumen::Handle<IProfileModel>& profiles, std::int32_t id);

  const std::int32_t Id;
  // This is separate from the look of the view: neither ToggleSelected calls the other, so both
  // have to be called for them to agree.
  bool IsSelected = false;

  IBindableProperty<Ref<Lumen::Texture>>& Avatar() { return avatar_; }
  void SetCustomImageTexture(const Ref<Lumen::Texture>& picture) { avatar_.Set(picture); }
  void ToggleSelected(bool selected) { IsSelected = selected; }

 private:
  MutableBindableProperty<Ref<Lumen::Texture>> avatar_;
};
using IAvatarComponentDecorator = AvatarComponentDecorator;

class AvatarComponentPresenter final : public PresenterBehaviour {};

// The chosen picture stands out.
class AvatarComponentView final
    : public ViewBehaviour<AvatarComponentPresenter, Prefabs::Views::AvatarComponentProperties> {
 public:
  Ref<IAvatarComponentDecorator> Decorator;
  Event<Lumen::Handle<AvatarComponentView>> Pressed;

  using Base::Initialize;
  // Declaring this overload would hide those of the base, hence the using line above.
  void Initialize(const Ref<IAvatarComponentDecorator>& decorator);

  void ToggleSelected(bool selected);
};
using IAvatarComponentView = AvatarComponentView;

}  // namespace Veltro
