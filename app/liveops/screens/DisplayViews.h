/*
 * Each popup here is a pair: a Properties class with handles to the parts of its prefab, and a
 * view that connects those parts to a presenter. Popups with a picture share
 * LiveOpsDisplayProperties and the template LiveOpsViewOf, which shapes the popup and handles its
 * close button. Their views override Initialize and OnEnterState where they need more and call
 * Base from there, or they lose that shared part. The two gift popups have neither the picture nor
 * the close button and build on ViewBehaviour directly.
 */
#pragma once

#include "app/liveops/screens/DisplayPresenters.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/widgets/RectTransformResize.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/Values.h"
#include "lumen/ui/AspectFitter.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Popups {

// The parts of the picture itself, held by a component of their own inside the popup and reached
// through LiveOpsDisplayProperties::Image.
class LiveOpsImageDisplayProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::RawImage> Image;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::AspectFitter> AspectRatio;
  Lumen::Handle<Lumen::RectTransform> Container;
  Lumen::Handle<Lumen::Object> Frame;
  // Offsets for Container, used only when the frame is hidden: X and W for the lower corner, Z and
  // Y for the upper one.
  Lumen::Vector4 ContainerSizeWithoutFrame;
};

class LiveOpsDisplayProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<LiveOpsImageDisplayProperties> Image;
  // The container holds the close button and is moved under the anchor when the picture has no
  // frame.
  Lumen::Handle<Lumen::Transform> CloseButtonAnchor, CloseButtonContainer;
  Lumen::Handle<RectTransformResize> RectTranfromResize;
};

class LiveOpsCatalogDisplayProperties : public LiveOpsDisplayProperties {
 public:
  // Copies of ButtonPrefab become children of this layout, one for each product.
  Lumen::Handle<Lumen::Layout> LayoutGroup;
  Lumen::Handle<Lumen::Object> ButtonPrefab;
};

class LiveOpsFormDisplayProperties : public LiveOpsDisplayProperties {
 public:
  // Its upper anchor is moved when the action asks for a height of its own.
  Lumen::Handle<Lumen::RectTransform> TextTransform;
  // InputField is only a label. What the player has typed is read from InputFormatting.
  Lumen::Handle<Lumen::Label> InputField, SubmitButtonText, IncorrectDetailsMessage;
  Lumen::Handle<Lumen::InputField> InputFormatting;
  Lumen::Handle<Lumen::Button> SubmitButton;
  // Turned on by the first text that is refused.
  Lumen::Handle<Lumen::Object> IncorrectDetailsContainer;
};

// Does not derive from LiveOpsDisplayProperties, so its view cannot be a LiveOpsViewOf.
class LiveOpsAllocatedItemDisplayProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> EarlyAccess, SlotName;
  Lumen::Handle<Lumen::RawImage> Icon;
  Lumen::Handle<Lumen::Button> PlayNowButton, PlayLaterButton;
  Lumen::Handle<LiveOpsAllocatedItemAnimation> IntroAnimation;
};

class LiveOpsCoinsDisplayProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Title, Balance, CollectButtonText;
  Lumen::Handle<Lumen::RawImage> Icon;
  Lumen::Handle<Lumen::Button> CollectButton;
  Lumen::Handle<LiveOpsCoinsAnimation> IntroAnimation;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// Shapes the popup after the item's picture.
void ShowLiveOpsPicture(Prefabs::Popups::LiveOpsDisplayProperties& popup,
                        ILiveOpsImageDisplayAction& displayAction);

// The view of a picture that can be closed.
template <class TPresenterBehaviour,
          std::derived_from<Prefabs::Popups::LiveOpsDisplayProperties> TPrefabBehaviour>
class LiveOpsViewOf : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = LiveOpsViewOf;

  // The presenter must already have a display action, as it is dereferenced here. The members are
  // reached through this because the base depends on the template's parameters.
  void Initialize() override { ShowLiveOpsPicture(*this->Prefab(), *this->Presenter()->DisplayAction()); }
  void OnEnterState() override {
    this->Prefab()->CloseButton->Clicked.Add(this->Entered(), [this] { this->Presenter()->Close(); });
  }

 private:
  // The description stands inside the class because this is a template; the finished views have
  // theirs in the source file.
  BOOST_DESCRIBE_CLASS(LiveOpsViewOf, (Bound), (), (), ())
};

// The whole picture acts as one button: pressing it clicks the item.
class LiveOpsView final : public LiveOpsViewOf<PallowLiveOpsImageDisplayActionPresenter,
                                               Prefabs::Popups::LiveOpsDisplayProperties> {
 public:
  void OnEnterState() override;
};

// With a button for each product.
class LiveOpsCatalogDisplayView final
    : public LiveOpsViewOf<PallowLiveOpsCatalogDisplayActionPresenter,
                           Prefabs::Popups::LiveOpsCatalogDisplayProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  // Filled by Initialize and read in OnEnterState, which relies on that order.
  std::vector<std::pair<Lumen::Handle<Lumen::Button>, Ref<IProduct>>> buttons_;
};

// Asks the player for an address or the like.
class LiveOpsFormDisplayView final : public LiveOpsViewOf<PallowLiveOpsFormDisplayActionPresenter,
                                                          Prefabs::Popups::LiveOpsFormDisplayProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  // Runs on each press of the submit button, so a refused text can be corrected and sent again.
  void Submit();
};

class LiveOpsAllocatedItemDisplayView final
    : public ViewBehaviour<LiveOpsAllocatedItemDisplayActionPresenter,
                           Prefabs::Popups::LiveOpsAllocatedItemDisplayProperties> {
 public:
  void OnEnterState() override;
};

// Has one button, which clicks the item; the view itself offers no way to close it.
class LiveOpsCoinsDisplayView final : public ViewBehaviour<LiveOpsCoinsDisplayActionPresenter,
                                                           Prefabs::Popups::LiveOpsCoinsDisplayProperties> {
 public:
  void OnEnterState() override;
};

}  // namespace Veltro
