/*
 * Follows one dimming image while a plain object and two overlays come to a layer and go.
 */
#include "framework/statemachine/Overlay.h"

#include <gtest/gtest.h>

#include "lumen/scene/Object.h"
#include "lumen/ui/Image.h"

namespace Veltro {
namespace {

TEST(OverlayTest, ALayerIsDimmedBehindWhileAnOverlayIsOnIt) {
  const auto shade = Lumen::Object::Make("Shade")->Add<Lumen::Image>();
  shade->SetEnabled(false);
  const auto layer = Lumen::Object::Make("Layer");
  layer->Add<OverlayWatcher>()->Image = shade;

  const auto plain = Lumen::Object::Make("Plain", layer);
  EXPECT_FALSE(shade->Enabled());
  const auto show = [&] {
    const auto overlay = Lumen::Object::Make("Overlay");
    overlay->Add<Overlay>();
    // Moved to the layer last, so that the watcher finds the overlay component when it hears of
    // the new child.
    overlay->SetParent(layer);
    return overlay;
  };
  const auto first = show();
  EXPECT_TRUE(shade->Enabled());
  const auto second = show();
  first->Destroy();  // switches the image off, and the other one takes it over
  EXPECT_TRUE(shade->Enabled());
  // The plain child is still there, so it is the overlay itself that switches the image off.
  second->Destroy();
  EXPECT_FALSE(shade->Enabled());

  // Switched on by hand, to show that the watcher switches it off once the layer is empty.
  shade->SetEnabled(true);
  plain->Destroy();  // nobody is left
  EXPECT_FALSE(shade->Enabled());
}

}  // namespace
}  // namespace Veltro
