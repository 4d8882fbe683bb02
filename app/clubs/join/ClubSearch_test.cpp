/*
 * Drives the search popup through its real widgets and checks what reaches the clubs model. Each
 * case sets a country and a name, taps confirm, and expects either the stored criteria or none at
 * all.
 */
#include "app/clubs/join/ClubSearch.h"

#include <gtest/gtest.h>

#include "app/clubs/TestClubsModel.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"
#include "lumen/ui/Dropdown.h"
#include "lumen/ui/InputField.h"

namespace Veltro {
namespace {

class SearchedClubs final : public Model, public TestClubsModel {};

// Skips the locale model's own initialization, as the cases do not depend on translated texts.
class NoTexts final : public Norvik::LocaleModel {
 public:
  void Initialize() override {}
};

class ClubSearchModels final : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<NoTexts>();
    AddModel<SearchedClubs>();
  }
};

TEST(ClubSearchTest, TakesThreeLettersOrACountry) {
  struct Case {
    std::string Typed;
    std::int32_t Country;
    bool IsEnough;
    std::string Name;  // that is searched for
    std::string Region;
  };
  // Country is an index into the dropdown: 0 yields "all" and 1 yields "albania". " Jade-Tide "
  // loses its hyphen while it is typed and its outer spaces on confirming.
  const Case cases[] = {{"ab", 0, false, "", ""},       {"ab!?", 0, false, "", ""},  // what is left counts
                        {"été", 0, true, "été", "all"}, {" Jade-Tide ", 0, true, "JadeTide", "all"},
                        {"ab", 1, false, "", ""},       {"", 1, true, "", "albania"},
                        {"   ", 0, true, "", "all"}};
  const auto models = Lumen::Object::Make("Models")->Add<ClubSearchModels>();
  const auto clubs = models->Get<SearchedClubs>();
  for (const Case& each : cases) {
    // The models outlive the single case, so a name stored by the one before would otherwise look
    // like a result of this one.
    clubs->ClearClubSearchCriteria();
    const auto popup = ShowScreen(
        Part("Popup", "Prefabs.Views.ClubSearchProperties",
             {Each("Lumen.Button", "CloseButton ConfirmButton"),
              Each("Lumen.Label", "ClubSearchTitle ConfirmButtonText"),
              Each("Lumen.PlainLabel", "ClubNamePlaceholder"), Each("Lumen.InputField", "ClubNameInputField"),
              Each("Lumen.Dropdown", "CountryDropdown")}));
    // Starting from a disabled button, only the popup's own change handlers can make the tap
    // count.
    popup->Find("ConfirmButton")->Get<Lumen::Button>()->SetInteractable(false);
    // The country is set before the name. In the case of "ab" with country 1, the country alone is
    // enough at first, and the typed letters must then disable the button again.
    popup->Find("CountryDropdown")->Get<Lumen::Dropdown>()->SetIndex(each.Country);
    popup->Find("ClubNameInputField")->Get<Lumen::InputField>()->SetText(each.Typed);
    Tap(popup, "ConfirmButton");
    EXPECT_EQ(clubs->SearchName.has_value(), each.IsEnough) << each.Typed;
    EXPECT_EQ(clubs->SearchName.value_or(""), each.Name);
    EXPECT_EQ(clubs->SearchCountry.value_or(""), each.Region);
    popup->Destroy();
  }
}

}  // namespace
}  // namespace Veltro
