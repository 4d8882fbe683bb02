/*
 * Checks effects by their result on the screen: a grey picture fills it, the world takes a step
 * and one pixel is read. The expected places follow from the band's sums in ApplyEffect and from
 * the shadow's shift.
 */
#include "lumen/drawing/Effects.h"

#include <gtest/gtest.h>

#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/Shadow.h"

namespace Lumen {
namespace {

// A grey picture on the whole screen of 200 x 100 pixels.
Handle<Image> ShowPicture() {
  Screen::Open(200, 100, false);
  const auto canvas = Object::Make("Canvas");
  canvas->Add<Canvas>();
  const auto image = Object::Make("Picture", canvas)->Add<Image>();
  const auto texture = Veltro::MakeRef<Texture>(2, 2);
  texture->SetPixels(std::vector<std::uint8_t>{100, 100, 100, 255, 100, 100, 100, 255, 100, 100, 100, 255,
                                               100, 100, 100, 255});
  image->SetSprite(Sprite::FromTexture(texture));
  return image;
}

// The step comes first, so that what the test has just changed is drawn before the capture. Red is
// enough, as picture, light and shadow are all grey or white.
float LightAt(int x, int y) {
  World::Step(.1);
  return Screen::Capture()->PixelAt(x, y).R;
}

TEST(EffectsTest, ABandOfLightRunsOverThePicture) {
  const auto image = ShowPicture();
  const auto material = Veltro::MakeRef<Material>();
  material->Effect = Effect::Shine;
  image->SetMaterial(material);
  const float plain = LightAt(100, 50);
  // The band's middle now crosses the centre, while x = 10 and x = 190 lie about three half widths
  // away from it.
  material->SetReal("_ShinePos", .5f);
  EXPECT_GT(LightAt(100, 50), plain + .2f);
  EXPECT_FLOAT_EQ(LightAt(10, 50), plain);
  EXPECT_FLOAT_EQ(LightAt(190, 50), plain);
  // The middle moves to .18, and the centre at .675 is out of the band's reach.
  material->SetReal("_ShinePos", .2f);
  EXPECT_FLOAT_EQ(LightAt(100, 50), plain);
  // At 1 no light is added at all.
  material->SetReal("_ShinePos", 1);
  EXPECT_FLOAT_EQ(LightAt(190, 90), plain);
}

TEST(ShadowTest, LiesBehindAndCanBeSwitchedOff) {
  const auto image = ShowPicture();
  // Leaves the picture the upper half, from 50 to 100. The shadow, 20 lower, spans 30 to 80, so 40
  // shows it alone and 60 has the picture above it.
  image->Owner().Rectangle().SetOffsetMin({0, 50});
  const auto shadow = image->Owner().Add<Shadow>();
  shadow->Color = White;
  shadow->Distance = {0, -20};
  EXPECT_NEAR(LightAt(100, 60), 100 / 255.f, .01f);
  EXPECT_NEAR(LightAt(100, 40), 100 / 255.f, .01f) << "the picture itself, in white";
  shadow->SetEnabled(false);
  EXPECT_EQ(LightAt(100, 40), 0);
}

}  // namespace
}  // namespace Lumen
