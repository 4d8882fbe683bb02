/*
 * Lets two selectors, one by name and one by number, work on the same image and checks its
 * override sprite and whether it is on.
 */
#include "framework/ui/widgets/ImageVariants.h"

#include <gtest/gtest.h>

#include "lumen/scene/Object.h"
#include "lumen/ui/Image.h"

namespace Veltro {
namespace {

TEST(ImageVariantsTest, TheImageIsOffWhileThereIsNothingToShow) {
  const auto object = Lumen::Object::Make("Badge");
  const auto image = object->Add<Lumen::Image>();
  const auto gold = MakeRef<Lumen::Sprite>();
  const auto silver = MakeRef<Lumen::Sprite>();
  const auto expect = [&image](const Ref<Lumen::Sprite>& sprite, bool on) {
    EXPECT_EQ(image->OverrideSprite(), sprite);
    EXPECT_EQ(image->Enabled(), on);
  };

  // Holds back WhenEnabled, which would use TargetGraphic before the next lines have set it.
  Lumen::Making making;
  const auto named = making.Add("Names").Add<ImageVariantString>();
  named->TargetGraphic = image;
  named->Variants = {{"Gold", gold}, {"Silver", silver}};
  named->SetCurrentVariant("Silver");
  expect(silver, true);
  named->SetCurrentVariant("Bronze");
  expect(nullptr, false);
  EXPECT_FALSE(named->IsAssigned());
  named->IsEnabledByDefault = true;
  // The flag alone changes nothing; it is read when a variant is set, so the call is repeated.
  named->SetCurrentVariant("Bronze");
  expect(nullptr, true);

  // This kind does nothing when enabled, so it can be added to a finished object and get its
  // target afterwards.
  const auto numbered = object->Add<ImageVariant>();
  numbered->TargetGraphic = image;
  numbered->Variants = {gold, silver};
  numbered->SetCurrentVariant(0);
  expect(gold, true);
  // The nearest numbers outside the valid range of 0 to 1.
  for (const int none : {-1, 2}) {
    numbered->SetCurrentVariant(none);
    expect(nullptr, false);
  }
}

}  // namespace
}  // namespace Veltro
