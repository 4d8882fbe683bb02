#pragma once

#include "lumen/motion/Particles.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RawImage.h"

namespace Veltro {

// The festival's page as it is drawn: a harbour at night, and before it a card with all that changes.
struct EventPageLook {
  // The object has a canvas that is 720 units high, or as wide where it is upright.
  static EventPageLook Build(const Lumen::Handle<Lumen::Object>& canvas);

  void ShowHarbour(const Ref<Lumen::Texture>& picture) const;  // a square one
  void SetProgress(float part) const;                          // the bar runs there

  Lumen::Handle<Lumen::RawImage> Harbour;
  Lumen::Handle<Lumen::Label> Title;
  Lumen::Handle<Lumen::Label> Progress;
  Lumen::Handle<Lumen::Label> Reward;
  Lumen::Handle<Lumen::Label> RewardNote;
  Lumen::Handle<Lumen::Label> Offer;
  Lumen::Handle<Lumen::Label> Price;
  Lumen::Handle<Lumen::Label> Note;
  Lumen::Handle<Lumen::Label> Sound;
  Lumen::Handle<Lumen::Button> Collect;
  Lumen::Handle<Lumen::Button> Buy;
  Lumen::Handle<Lumen::Button> Close;
  Lumen::Handle<Lumen::Particles> Coins;  // fly up when they are played
  Lumen::Handle<Lumen::RectTransform> Bar;
};

}  // namespace Veltro
