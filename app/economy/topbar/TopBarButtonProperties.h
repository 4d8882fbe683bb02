/*
 * Gives the button views typed handles to the objects, buttons and labels of their prefabs. The
 * classes hold no logic: a view reaches them through Prefab() and decides itself what to press,
 * write or hide.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Components::TopBar {

class BuyButtonProperties : public PrefabBehaviour {
 public:
  // BuyButtonView::ShowCampaign switches these two against each other, so after its first call one
  // is active and the other isn't.
  Lumen::Handle<Lumen::Object> BuyButtonGroup, SaleButtonGroup;
  Lumen::Handle<Lumen::Button> BuyButton, SaleBuyButton, SaleButton;
  Lumen::Handle<Lumen::Label> BuyButtonText, SaleBuyButtonText, SaleButtonText;
};

class SpecialOfferButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
};

class HomeButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> Text;
};

class FeedbackButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Components::TopBar

namespace Veltro::Prefabs::Components {

class WatchAdButtonProperties : public PrefabBehaviour {
 public:
  // WatchAdButtonView shows and hides the object that owns this animator, not the view's own
  // object.
  Lumen::Handle<Lumen::Animator> Animator;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> FreeCoinsText, WatchVideoText;
};

}  // namespace Veltro::Prefabs::Components
