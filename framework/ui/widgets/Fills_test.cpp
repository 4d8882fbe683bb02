/*
 * Checks how an amount is shared among four images and how a single bar respects its minimum. The
 * fractions are exact in binary, so the results can be compared without a tolerance.
 */
#include "framework/ui/widgets/Fills.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(FillsTest, ImagesFillOneAfterTheOther) {
  const auto bar = Lumen::Object::Make("Bar");
  const auto glowing = bar->Add<UIMultiFill>();
  const auto plain = bar->Add<MultiUIImageFillController>();
  for (int i = 0; i < 4; ++i) {
    glowing->Fills.push_back(Lumen::Object::Make("Part", bar)->Add<Lumen::Image>());
    // One glow fewer than images, so that the last image has none.
    if (i < 3) glowing->Glows.push_back(Lumen::Object::Make("Glow", bar));
  }
  const auto amounts = [&glowing] {
    std::vector<float> all;
    for (const auto& image : glowing->Fills) all.push_back(image->FillAmount());
    return all;
  };

  // Half of four images is 2: the second is exactly full and glows, the third has nothing left.
  glowing->Fill(.5f);
  EXPECT_THAT(amounts(), ElementsAre(1, 1, 0, 0));
  EXPECT_TRUE(glowing->Glows[1]->Active());
  EXPECT_FALSE(glowing->Glows[2]->Active());

  plain->_imageFills = glowing->Fills;
  // Only the field is set; the next frame has to apply it. .625 * 4 = 2.5 fills two images and
  // half of the third.
  plain->_totalFillAmount = .625f;  // as a clip does it
  Lumen::World::Step(0.02);
  EXPECT_THAT(amounts(), ElementsAre(1, 1, .5f, 0));
}

TEST(FillsTest, ABarNeverGetsShorterThanItsMinimum) {
  const auto bar = Lumen::Object::Make("Bar");
  // The height .75 must survive, since SetFill may change only the width.
  bar->Rectangle().SetAnchorMax({1, .75f});
  const auto fill = bar->Add<RectTransformFill>();
  fill->MinFill = .125f;
  fill->SetFill(0);
  EXPECT_EQ(bar->Rectangle().AnchorMax(), Lumen::Vector2(.125f, .75f));
  fill->SetFill(.5f);
  EXPECT_EQ(bar->Rectangle().AnchorMax(), Lumen::Vector2(.5f, .75f));
}

}  // namespace
}  // namespace Veltro
