/*
 * Assembles a badge by hand, with a library that knows a single icon, and checks the picture, the
 * widths and the swap with the default image. A small test model supplies the id, which the test
 * then changes to unknown values and back.
 */
#include "app/economy/topbar/BalanceLevelScreen.h"

#include <gtest/gtest.h>

#include "app/economy/IBalanceLevelModel.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

class TestBalanceLevel final : public Model, public virtual IBalanceLevelModel {
 public:
  MutableBindableProperty<std::int32_t> IconId{-1};

  IBindableProperty<std::int32_t>& BalanceLevelIconId() override { return IconId; }
  Ref<Promise<>> UpdateBalanceLevelList() override { return {}; }
  // The id starts at -1, so a visible badge proves that the presenter made this call.
  void InitializeBalanceLevels() override { IconId.SetValue(2); }
};

class BadgeModels final : public TestModels {
  void CreateModels() override { AddModel<TestBalanceLevel>(); }
};

TEST(BalanceLevelScreenTest, ShowsTheBadgeOfTheBandOrTheDefaultOne) {
  const auto models = Lumen::Object::Make("Models")->Add<BadgeModels>();
  const auto screen = Lumen::Object::Make("Balance");
  const auto badge = Lumen::Object::Make("Badge", screen);
  const auto holder = badge->Add<Prefabs::Components::BalanceLevel::BalanceLevelProperties>();
  // The default image is a sibling of the badge, not its child, so it can show while the badge is
  // switched off.
  holder->DefaultImage = Lumen::Object::Make("Default", screen);
  holder->Image = Lumen::Object::Make("Image", badge)->Add<Lumen::Image>();
  holder->ImageTransform = &holder->Image->Owner().Rectangle();
  // The width should change from 10 to the library's 64, while the height of 30 must survive.
  holder->ImageTransform->SetSize({10, 30});
  holder->BackgroundTransform = &Lumen::Object::Make("Glow", badge)->Rectangle();
  const auto library = MakeRef<BalanceLevelIconLibrary>();
  const auto silver = Lumen::Sprite::FromTexture(MakeRef<Lumen::Texture>(4, 4));
  // The four lists run in parallel: entries at the same index belong to one icon.
  library->_iconId = {2};
  library->_iconImage = {silver};
  library->_iconWidth = {64};
  library->_backingGlowWidth = {80};
  holder->BalanceLevelIconLibrary = library;
  // With the presenter initialised first, the model already holds 2 when the view asks for it.
  badge->Add<BalanceLevelPresenter>()->Initialize();
  badge->Add<BalanceLevelView>()->Initialize();

  EXPECT_TRUE(badge->Active());
  EXPECT_FALSE(holder->DefaultImage->Active());
  EXPECT_EQ(holder->Image->Sprite(), silver);
  EXPECT_EQ(holder->ImageTransform->Rect().Size(), Lumen::Vector2(64, 30));
  EXPECT_EQ(holder->BackgroundTransform->Rect().Width, 80);
  // The view stops at -1 by itself, while 7 reaches the library and finds no icon.
  for (const std::int32_t unknown : {-1, 7}) {
    models->Get<TestBalanceLevel>()->IconId.SetValue(unknown);
    EXPECT_FALSE(badge->Active());
    EXPECT_TRUE(holder->DefaultImage->Active());
  }
  // The badge is inactive at this point, so the test also shows that it still hears the change.
  models->Get<TestBalanceLevel>()->IconId.SetValue(2);
  EXPECT_TRUE(badge->Active());
}

}  // namespace
}  // namespace Veltro
