/*
 * Shows the region popup from a small template and checks that its header is translated and that
 * taps reach the presenter's triggers. The models come first, because the view asks for its texts
 * as soon as it is entered.
 */
#include "app/clubs/rows/ClubRegion.h"

#include <gtest/gtest.h>

#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"

namespace Veltro {
namespace {

// Has a text for one header only, the one that the test reads.
class RegionTexts final : public Norvik::LocaleModel {
 public:
  void Initialize() override { locale_ = {{"POPUP_REGION_HEADER", "Where are you at home?"}}; }
};

class RegionModels final : public TestModels {
  void CreateModels() override {
    // The usual models are made first, and the texts are added to them.
    TestModels::CreateModels();
    AddModel<RegionTexts>();
  }
};

class RegionSelectorTest : public testing::Test, public WaysOut {};

TEST_F(RegionSelectorTest, AButtonStandsForTheCountryThatItIsNamedBy) {
  const auto models = Lumen::Object::Make("Models")->Add<RegionModels>();
  const auto popup = ShowScreen(
      Part("Popup", "Prefabs.Views.RegionSelectorProperties",
           {Each("Lumen.Label",
                 "SelectRegionHeaderText AmericasHeaderText EuropeHeaderText InternationalHeaderText"),
            Part("RegionButtonsParent", "Lumen.RectTransform", {Each("Lumen.Button", "norway south_africa")}),
            Each("Lumen.Button", "CloseButton")}));
  EXPECT_EQ(TextOf(popup, "SelectRegionHeaderText"), "Where are you at home?");

  const auto presenter = popup->Get<RegionSelectorPresenter>();
  // Differs from the country tapped below, so the result shows that the code comes from the button
  // and not from the payload.
  presenter->SetPayload("norway");  // the present one
  presenter->SelectedCountry.Add(this, [this](const Text& code) { ways += ToText(code) + " "; });
  Note(presenter->Closed, "closed");
  Tap(popup, "RegionButtonsParent/south_africa");
  Tap(popup, "CloseButton");
  // Both taps in their order, each followed by a space.
  EXPECT_EQ(ways, "south_africa closed ");
}

}  // namespace
}  // namespace Veltro
